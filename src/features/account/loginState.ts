export enum LoginType {
  sms = 0,
  pwd = 1,
}

/** What the login pages share. */
export interface LoginState {
  loginType: LoginType;
  loginName?: string;
  /** The number that receives a code. */
  mobile?: string;
  /** The password, or the code from the SMS. */
  password?: string;
  /** The terms are agreed to. */
  checked?: boolean;
  /** A sign-in is under way. */
  loading?: boolean;
}
