/**
 * A page component that takes no props and renders nothing.
 */
export const Page = () => null;
