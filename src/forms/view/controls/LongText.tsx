import { TextArea } from 'antd-mobile';
import { FormBlock } from '@/components/FormRow';
import { isTapped, tap, type } from '../events';
import { useTyping } from '../useTyping';
import type { ControlProps } from './ControlProps';
import { placeholderOf, ReadOnlyField, shownText, TappedRow } from './rows';

/** One object for all: a new one each time would have the text measured anew with every key in the form. */
const size = { minRows: 3 };

/** A text of several lines. */
export function LongText(props: ControlProps) {
  const { form, code, control, item, view, row } = props;
  const text = shownText(control);
  const typing = useTyping(props);
  if (isTapped(form, code, view)) {
    return <TappedRow {...props} text={text} onClick={() => tap(props, code, item)} />;
  }
  if (!view.isTypable) return <ReadOnlyField {...props} text={text} />;
  return (
    <FormBlock {...row}>
      <TextArea
        rows={3}
        autoSize={size}
        value={text}
        placeholder={placeholderOf(control, '请输入')}
        onChange={next => type(form, code, next)}
        {...typing}
      />
    </FormBlock>
  );
}
