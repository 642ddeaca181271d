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

const { accountBindMobile: _, accountEdit: __, ...routed } = AccountNamespace;

/** The models of the pages that the app's routes reach; its login pages have one of their own. */
export const AppAccountNamespace = { ...routed, login: 'login2' } as const;
