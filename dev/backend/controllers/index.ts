import type { Controllers } from '../backend.ts';
import { account } from './account.ts';

/** Each file holds the controllers of one feature. */
export const controllers: Controllers = {
  ...account,
};
