export const authProvider = {
  isSignedIn: () => false,
};
