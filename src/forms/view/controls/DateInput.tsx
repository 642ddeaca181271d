/*
 * Shows a stored date as text and, where the field is editable, wraps its row in a picker that
 * enters the new date into the form or empties it.
 */
import { DatePicker } from '@/components/DatePicker';
import { enter } from '../../change';
import { dateKindOf, shownDate, storedDate } from '../../dates';
import { parseFormDate } from '../../values';
import type { ControlProps } from './ControlProps';
import { canEmpty, ReadOnlyField, TappedRow } from './rows';

/** A day, a time of day, or both. */
export function DateInput(props: ControlProps) {
  const { form, code, control, item, view } = props;
  // Worked out once, because showing, picking and storing must agree on the kind. The template's
  // format goes into the shown text alone, not into `storedDate`.
  const mode = dateKindOf(form.policy, control, item);
  const text = shownDate(mode, control.Value, item.format);
  if (!view.isEditable) return <ReadOnlyField {...props} text={text} />;
  return (
    <DatePicker
      mode={mode}
      title={mode === 'time' ? '选择时间' : '选择日期'}
      value={parseFormDate(control.Value)}
      onClear={canEmpty(props) ? () => enter(form, [{ code, Value: '' }]) : undefined}
      onConfirm={date => enter(form, [{ code, Value: storedDate(form.policy, mode, date) }])}
    >
      <TappedRow {...props} text={text} />
    </DatePicker>
  );
}
