import type { Id } from '@/framework/http/HttpService';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';

/** The person who is signed in. */
export interface LoginUser {
  ID: number;
  LoginName: string;
  RealName: string;
  /** Used when `RealName` is empty. */
  Name?: string;
  NickName?: string;
  Mobile: string;
  [field: string]: unknown;
}

/** The part of a person's record that the person may change. It is sent back whole. */
export interface Account {
  ID: number;
  UserName?: string;
  RealName: string;
  Mobile: string;
  Email?: string;
  Birthday?: string;
  Gender: number;
  Dept?: string;
  [field: string]: unknown;
}

export interface Position {
  /** Absent for whoever works for the whole unit. */
  DeptID?: number;
  DeptName?: string;
  IsPartTime: boolean;
  UnitID?: number;
  UnitName?: string;
  PositionName?: string;
}

export interface LoginUserEdit {
  Account: Account;
  Positions?: Position[];
}

export interface UserProfile {
  /** The avatar, a path of the server. */
  Image?: string;
  /** Holds the IDs of the push scenes that the person has chosen. */
  NotificationScene?: string;
}

export interface MobileCode {
  /** The mobile number. */
  username: string;
  code: string;
  IsOperationUser?: boolean;
}

export interface DebugLogin {
  Token: string;
  AccessToken?: OAuthTokenResponse;
}

export interface SocialLoginRequest {
  grant_type: string;
  client_id?: string;
  client_secret?: string;
  redirect_uri?: string;
  /** What the shell's sign-in at the other platform gave. */
  code: string;
}

/** An account at another platform that is linked with the person's. */
export interface SocialAccount {
  OpenPlatformCode: string;
  OpenID: string;
}

export interface OpenAccount {
  openID: Id;
}

/** 0 stands for not given. */
export const Gender = { Man: 1, Woman: 2 } as const;

const genderTexts: Record<number, string> = { [Gender.Man]: '男', [Gender.Woman]: '女' };
export const genderText = (gender?: number): string => genderTexts[gender ?? 0] ?? '未知';

/** How a field takes a password: masked, or readable. */
export const PasswordInputType = { password: 'password', text: 'text' } as const;
export type PasswordInputType = keyof typeof PasswordInputType;
