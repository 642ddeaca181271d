/** The models behind the pages of the account area. */
export const AccountNamespace = {
  user: 'user',
  login: 'login',
  accountinfo: 'accountinfo',
  accountsafe: 'accountsafe',
  signature: 'signature',
  gestures: 'gestures',
  changepassword: 'changepassword',
  accountMobile: 'accountMobile',
  accountBindMobile: 'accountBindMobile',
  pwd: 'pwd',
  accountEdit: 'accountEdit',
} as const;

/** As the pages see them that the app's routes reach: those for signing in have a model of their own. */
export const AppAccountNamespace = { ...AccountNamespace, login: 'login2' } as const;
