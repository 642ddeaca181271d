import type { FlowForm, FormControl, State } from '@/api/flowstate/records';
import { withoutNulls } from '@/framework/http/withoutNulls';

/** The form as it was saved. It is kept as a text, with the nulls of whoever wrote it; a new request may have none. */
export const savedForm = ({ FormData }: Pick<State, 'FormData'>): Partial<FlowForm> =>
  withoutNulls(JSON.parse(FormData || '{}')) as Partial<FlowForm>;

/** Whether a request was saved with all that was sent. */
export const holdsForm = (saved: Partial<FlowForm>, sent: FlowForm): boolean =>
  sent.Controls.every(({ ControlCode, Value }) =>
    saved.Controls?.some(
      control => control.ControlCode === ControlCode && String(control.Value ?? '') === String(Value ?? ''),
    ),
  );

/** What was sent with another value than the request had before. */
export const changesIn = (sent: FlowForm, before: Partial<FlowForm>): FlowForm => ({
  ...sent,
  Controls: sent.Controls.filter(control => !holdsForm(before, { ...sent, Controls: [control] })),
});

/** Numbers may be kept as texts, and a name may stay while the ID behind it changes. */
export const isSameValue = (one?: FormControl, other?: FormControl): boolean =>
  ['Value', 'HidValue'].every(key => String(one?.[key] ?? '') === String(other?.[key] ?? ''));

/** The form as it is saved by now, with what was filled in since it was loaded. */
export function withChanges(now: Partial<FlowForm>, filled: FlowForm, loaded: Partial<FlowForm>): FlowForm {
  const find = (controls: FormControl[] | undefined, { ControlCode: code }: FormControl) =>
    controls?.find(({ ControlCode }) => ControlCode === code);
  const changes = filled.Controls.filter(control => {
    const before = find(loaded.Controls, control);
    // The settings of a field may say by now where its files are kept.
    return !before || !isSameValue(before, control) || before.DefaultHidValue !== control.DefaultHidValue;
  });
  // What stood in the form and does no more is a row that was removed.
  const kept = now.Controls?.filter(
    control => !find(loaded.Controls, control) || find(filled.Controls, control),
  );
  const added = changes.filter(control => !find(now.Controls, control));
  return {
    ...filled,
    Controls: [...(kept ?? []).map(control => find(changes, control) ?? control), ...added],
  };
}
