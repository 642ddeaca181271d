/** The records `server` and `client` stand in `config.js`, beside the start page; a missing field has a default where it is read. */
export interface ServerConfig {
  url?: string;
  imgURL?: string;
  apiVersion?: number | string;
  /** Goes with the sid in addresses that authorise themselves. */
  rid?: string;
  auth?: { oauth2Url?: string; anonymousLogin?: boolean; autoLogin?: boolean; autoRefreshToken?: boolean };
  apiKey?: { apiKey?: string; secret?: string };
  [field: string]: any;
}

export interface ClientConfig {
  showheader?: boolean;
  showloading?: boolean;
  http?: { timeout?: number; disableTimeout?: boolean };
  allowAnonymous?: boolean;
  logoutRouter?: string;
  isGray?: boolean;
  /** How the login page and the terms name the client, and the address of its logo. */
  productName?: string;
  logo?: string;
  /** The terms, as HTML or as the address where it lies. */
  privacyPolicy?: string;
  userAgreement?: string;
  /** The password that everybody starts with: whoever signs in with it has to choose another one. */
  defaultPassword?: string;
  /** Where missed clocks are entered from, in degrees. */
  attendanceSite?: { longitude: number; latitude: number };
  /** The script of the camera maker's player kit, which plays recordings. */
  cameraKit?: string;
  /** What the Android shell puts on the window, and the document's event that tells of it. */
  androidBridge?: { name?: string; readyEvent?: string };
  [field: string]: any;
}

const records = globalThis as { server?: ServerConfig; client?: ClientConfig };

export const config = {
  get server(): ServerConfig {
    return records.server ?? {};
  },
  get client(): ClientConfig {
    return records.client ?? {};
  },
};
