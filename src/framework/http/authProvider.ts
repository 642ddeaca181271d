export const authProvider = {
  isSignedIn: (): boolean => false,
  getCurrentToken: (): string | undefined => undefined,
};
