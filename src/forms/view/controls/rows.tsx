import type { ReactNode } from 'react';
import type { FormControl } from '@/api/flowstate/records';
import { dialPhone } from '@/components/asking';
import { FormBlock, FormRow, ReadOnlyRow } from '@/components/FormRow';
import { Tap } from '@/components/Tap';
import { formatAmount } from '@/shared/money';
import { amountBehind } from '../../change';
import { totalKind } from '../../totals';
import type { ControlProps } from './ControlProps';

type Shown = Pick<ControlProps, 'form' | 'control' | 'row'>;

export const shownText = ({ Value }: FormControl): string => String(Value ?? '');

/** What an empty field asks for. */
export const placeholderOf = (
  { Placeholder, ControlName = '' }: FormControl,
  does: '请选择' | '请输入',
): string => Placeholder || does + ControlName;

/** What nobody has to fill in can be taken back. */
export const canEmpty = ({ control, view }: Pick<ControlProps, 'control' | 'view'>): boolean =>
  !view.isRequired && !!control.Value;

/** Sums have two decimals at least, so that digits stand under digits. */
function amountText(text: string): string {
  const [, decimals = ''] = text.split('.');
  return Number.isNaN(Number(text)) || decimals.length > 2 ? text : formatAmount(Number(text));
}

interface TappedRowProps extends Shown {
  text: ReactNode;
  onClick?: () => void;
}

/** A field that a tap fills. */
export const TappedRow = ({ control, row, text, onClick }: TappedRowProps) => (
  <FormRow {...row} onClick={onClick}>
    {text || <span className="ellipsis placeholder">{placeholderOf(control, '请选择')}</span>}
  </FormRow>
);

const PhoneLink = ({ number }: { number: string }) => (
  <Tap className="link" onClick={() => dialPhone(number)}>
    {number}
  </Tap>
);

/** A field that only shows what it has. */
export function ReadOnlyField({ form, control, row, text }: Shown & { text: string }) {
  const amount = amountBehind(form, control.ControlCode);
  // An amount in words ends where its figures do.
  const total = amount ? totalKind(form, amount) && 'sum' : totalKind(form, control.ControlCode);
  const isPhone = row.title?.includes('电话');
  const shown = total && text ? amountText(text) : isPhone && text ? <PhoneLink number={text} /> : text;
  // What holds a request up is seen, also by those who can't change it.
  if (row.fault) return <FormRow {...row}>{shown}</FormRow>;
  return (
    <ReadOnlyRow label={row.title} className={total && `form-${total}`}>
      {shown}
    </ReadOnlyRow>
  );
}

interface FilesRowProps extends Omit<Shown, 'control'> {
  extra?: ReactNode;
  children: ReactNode;
}

/** Files need the whole width, but where everything is only read. */
export const FilesRow = ({ form, row, extra, children }: FilesRowProps) =>
  form.isOnlyRead ? (
    <ReadOnlyRow label={row.title} className="flowstate-pic">
      {children}
    </ReadOnlyRow>
  ) : (
    <FormBlock {...row} extra={extra}>
      {children}
    </FormBlock>
  );
