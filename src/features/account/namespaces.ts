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

/** For the pages that the app's routes reach: their login has a model of its own. */
export const AppAccountNamespace = { ...AccountNamespace, login: 'login2' } as const;
