/**
 * Takes no props, keeps no state and puts nothing on screen.
 */
export const Page = () => null;
