/*
 * Lets one option be picked from a short list. A tap on the row runs `load`, which fills the
 * options through the field's list trigger, if it has one, and the picker shows either them or a
 * note in their place. What is confirmed goes through `take` into the form.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { type ControlOption, TemplateItemType } from '@/api/flowstate/records';
import { Picker } from '@/components/Picker';
import { quiet } from '@/framework/utils/quiet';
import { enter } from '../../change';
import { chosen, chosenAmong } from '../../choices';
import { fillMore, fillOptions } from '../../loads';
import { listTrigger, requestOf } from '../../triggers';
import { failedNote, loadingNote } from '../useOptions';
import type { ControlProps } from './ControlProps';
import { canEmpty, ReadOnlyField, shownText, TappedRow } from './rows';

/** One of a few options. */
export function SelectInput(props: ControlProps) {
  const { form, host, code, control, item, view, row } = props;
  /** Stands in place of the options while there are none to choose from. */
  const [missing, setMissing] = useState<ReactNode>();
  // An empty list counts like none, so the template's options step in for both.
  const options = control.Datas?.length ? control.Datas : item.options;
  // Two may have one name.
  const rows = useMemo(() => options.map(({ label }, value) => ({ label, value })), [options]);
  const text = shownText(control);
  if (!view.isEditable) return <ReadOnlyField {...props} text={text} />;

  const trigger = listTrigger(control);
  // Runs with each tap, since the request may depend on other fields that have changed since.
  // Without a trigger or a request, the options at hand stay.
  const load = async () => {
    const request = trigger && requestOf(form, code, trigger);
    if (!request) return;
    if ('missing' in request) {
      setMissing(<p className="list-footer soft">请先选择{request.missing}</p>);
      return;
    }
    // Set before waiting, as any note also empties the picker: old options can't be chosen while
    // new ones are on their way.
    setMissing(loadingNote);
    try {
      await fillOptions(form, host, code, trigger);
      setMissing(undefined);
    } catch {
      setMissing(failedNote(() => void load()));
    }
  };

  // Where the template has a select, the ID of the row counts, as for whoever made the request.
  const isByTag =
    form.policy.selectInputs &&
    item.type !== TemplateItemType.SELECT &&
    control.ControlType === 'SelectControl';
  // An empty tag falls back to the ID. By tag, an option with the ID 7 and the tag A is entered
  // with A, and without a tag with 7.
  const take = (option: ControlOption) => {
    const id = (isByTag && option.tagValue) || option.id;
    enter(form, chosen(form, code, { ...option, id }));
  };
  // With nothing chosen `held` is undefined, and so is the picker's value. The check is on the
  // option and not on its index, so the first one, at 0, still counts as chosen.
  const [held] = chosenAmong(form, code, options, false);
  return (
    <Picker
      title={isByTag ? `选择${row.title ?? ''}` : '选择类型'}
      options={missing ? [] : rows}
      value={held && options.indexOf(held)}
      onClear={canEmpty(props) ? () => enter(form, chosen(form, code)) : undefined}
      onConfirm={index => take(options[index])}
      onEndReached={() => trigger && void quiet(fillMore(form, host, code, trigger))}
      empty={missing}
    >
      <TappedRow {...props} text={text} onClick={() => void load()} />
    </Picker>
  );
}
