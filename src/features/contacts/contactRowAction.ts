import { dialPhone } from '@/components/asking';

/** A row of a contact's details. */
export interface ContactRow {
  type?: 'mobile' | 'email' | '';
  value?: string;
  /** The number is not for everybody. */
  isHideMobile?: boolean;
}

/** What a tap on the row does: it calls the number, or writes to the address. */
export function contactRowAction({ type, value, isHideMobile }: ContactRow): void {
  if (!value) return;
  if (type === 'mobile' && !isHideMobile) dialPhone(value);
  if (type === 'email') window.location.assign(`mailto:${encodeURIComponent(value).replace('%40', '@')}`);
}
