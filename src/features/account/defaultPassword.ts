import { config } from '@/framework/config';
import { authProvider } from '@/framework/http/authProvider';
import { keepIfRoom } from '@/framework/utils/storage';

const key = 'resetPwd';

/** The installation's first password for everybody. Without the setting there is none. */
export const isDefaultPassword = (password?: string): boolean =>
  Boolean(password) && password === config.client.defaultPassword;

/** Call it with the password that a person has from now on, or without one when it isn't known. */
export function notePassword(password?: string): void {
  localStorage.removeItem(key);
  if (isDefaultPassword(password)) localStorage.setItem(key, '1');
  else if (password !== undefined) keepIfRoom(localStorage, key, '0');
}

/** Whether the person who is signed in has to choose a password of their own before anything else. */
export const mustChangePassword = (): boolean =>
  localStorage.getItem(key) === '1' && authProvider.isSignedIn();
