import { Input } from 'antd-mobile';
import { useState } from 'react';
import { EventType } from '@/api/flowstate/records';
import { FormRow } from '@/components/FormRow';
import { lazyPart } from '@/framework/lazy';
import { plainNumber, shortNumber } from '@/framework/utils/numbers';
import { takesNumber } from '../../shown';
import { isTapped, tap, type } from '../events';
import { useTyping } from '../useTyping';
import type { ControlProps } from './ControlProps';
import { placeholderOf, ReadOnlyField, shownText, TappedRow } from './rows';

const DetailRow = lazyPart(() => import('../../widgets/DetailRow'));

/** What stands in the place of a line while it is empty, unless people can fill it themselves. */
function standIn({ form, code, control, row, view }: ControlProps): string {
  const { showsFirstOption: when, zeros } = form.policy;
  if (view.isTypable || isTapped(form, code, view)) return '';
  const isLoaded = control.TriggerEvent?.some(({ EventType: type }) => type === EventType.LOAD);
  const isOffered = isLoaded && (when === 'always' || (when === 'editable' && view.isEditable));
  // Until its list has come, nobody knows whether there is none.
  const isKnown = !isLoaded || !!control.SourceData;
  // The first option goes before the zero. A field without a load trigger whose title is in
  // `zeros` shows 0 at once; one with such a trigger waits for `SourceData`.
  return (isOffered && control.Datas?.[0]?.value) || (isKnown && zeros?.includes(row.title ?? '') ? '0' : '');
}

/** A line of text, or a number. */
export function TextInput(props: ControlProps) {
  const { form, code, control, item, view, row } = props;
  // The keys as typed, kept beside the form's value. If that value changes by other means, say
  // from 2 to 5, the two no longer match and the form's value is shown.
  const [typed, setTyped] = useState('');
  const typing = useTyping(props);
  const text = shownText(control) || standIn(props);
  if (isTapped(form, code, view)) {
    return <TappedRow {...props} text={text} onClick={() => tap(props, code, item)} />;
  }
  // Built ahead because it serves twice: as the result for a field that can't be typed in, and in
  // place of `DetailRow` while that loads.
  const plain = <ReadOnlyField {...props} text={text} />;
  if (!view.isEditable && form.policy.ownRows?.some(own => own === row.title || own === code)) {
    return <DetailRow loading={plain} {...props} />;
  }
  if (!view.isTypable) return plain;

  const isNumber = takesNumber(form, code);
  // Text passes through `String` unchanged; numbers are shortened only if the policy says so.
  const valueOf = isNumber && form.policy.shortensNumbers ? shortNumber : String;
  const take = (next: string) => {
    const clean = isNumber ? plainNumber(next) : next;
    setTyped(clean);
    type(form, code, valueOf(clean));
  };
  return (
    <FormRow {...row}>
      <Input
        clearable={!isNumber}
        inputMode={isNumber ? 'decimal' : undefined}
        // "2." is on its way to 2.05, and its value is 2 meanwhile.
        value={typed && valueOf(typed) === text ? typed : text}
        placeholder={placeholderOf(control, '请输入')}
        onChange={take}
        {...typing}
      />
    </FormRow>
  );
}
