import { config } from '@/framework/config';

/** Whether a person's number is not for everybody. */
export const isPrivate = (name: string): boolean =>
  Boolean(config.client.privateContactNames?.includes(name));
