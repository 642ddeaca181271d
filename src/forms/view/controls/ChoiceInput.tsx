/*
 * Draws a field whose value comes from a list of options. A question in a form that can still be
 * changed has its answers laid out underneath, loaded by `useOptions`; a field that can't be
 * edited shows its text; otherwise a row hands the tap on to `tap`. A chosen answer goes into the
 * form through `enter`, and which answers are marked is read back from the form, as no state is
 * held here.
 */
import { DisplayMode, TemplateItemType } from '@/api/flowstate/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { FormBlock } from '@/components/FormRow';
import { enter } from '../../change';
import { chosenAmong, onRadioClick, toggled } from '../../choices';
import { listTrigger } from '../../triggers';
import { tap } from '../events';
import { MoreOptions, useOptions } from '../useOptions';
import type { ControlProps } from './ControlProps';
import { ReadOnlyField, TappedRow } from './rows';

/** One or several of the options that a list gives. Questions have their answers under them, other fields in a drawer. */
export function ChoiceInput(props: ControlProps) {
  const { form, code, control, item, view } = props;
  const isQuestion = form.policy.asksQuestions && form.record.Flow.DisplayMode === DisplayMode.Quest;
  if (isQuestion && !form.isReadOnly) return <Answers {...props} />;
  const text = String(control.Value ?? '');
  if (!view.isEditable) return <ReadOnlyField {...props} text={text} />;
  return <TappedRow {...props} text={text} onClick={() => tap(props, code, item)} />;
}

/**
 * Stands apart from `ChoiceInput` because `useOptions` holds hooks, and those may not come after a
 * conditional return.
 */
function Answers(props: ControlProps) {
  const { form, host, code, control, item, row } = props;
  const type = item.type === TemplateItemType.CHECKBOX ? 'checkbox' : 'radio';
  const { options, note, more } = useOptions(form, host, { code, item, trigger: listTrigger(control) });
  // The set compares objects by identity, so `has` works only if `chosenAmong` hands back members
  // of `options` and not copies.
  const chosen = new Set(chosenAmong(form, code, options, type === 'checkbox'));
  return (
    <FormBlock {...row} className="answers">
      {note ??
        options.map(option => {
          const isOn = chosen.has(option);
          // What an answer changes elsewhere depends on the other answers as they are by then.
          const choose = () => {
            // A checkbox goes on and off, while a radio that is on stays on: choosing it again
            // enters nothing.
            if (type === 'checkbox') enter(form, toggled(form, code, option, !isOn));
            else if (!isOn) enter(form, onRadioClick(form, code, option));
          };
          return (
            <ChoiceRow key={option.value} type={type} isChosen={isOn} onChoose={choose}>
              {option.label}
            </ChoiceRow>
          );
        })}
      <MoreOptions more={more} />
    </FormBlock>
  );
}
