import { hasRole, RoleCode } from '@/shared/currentUser';

/** Whether the user may add, change and delete entries of the address book. */
export const isEditor = (): boolean => hasRole(RoleCode.txlbj);
