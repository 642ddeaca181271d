/**
 * A component without props or state whose render result is null.
 */
export const Page = () => null;
