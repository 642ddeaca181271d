/*
 * Renders a form's text boxes for opinions and its places for signatures, and writes what the user
 * enters straight into the `OpenForm`. Both kinds go through `useOpinion`, which reads the text,
 * the requirement and the fault of one control and gives back a `write` for it. No copy of the
 * text is kept here. A signature is stored as an `<img>` tag in the control's value, while the
 * picture on screen is found by the current user's ID.
 */
import plus from '@tabler/icons/outline/plus.svg?raw';
import { TextArea } from 'antd-mobile';
import { useContext } from 'react';
import { pictureService } from '@/api/files/services';
import type { FormControl } from '@/api/flowstate/records';
import { CachedImage } from '@/components/CachedImage';
import { showAlert } from '@/components/dialogs';
import { FormBlock } from '@/components/FormRow';
import { opinionBoxes, signaturePlaces } from '@/forms/checks';
import type { OpenForm } from '@/forms/OpenForm';
import { viewOf } from '@/forms/shown';
import type { TemplateItem } from '@/forms/template';
import { useReading } from '@/forms/view/useForm';
import { Icon } from '@/framework/frame/Icon';
import { PageContext } from '@/framework/PageContext';
import { toastError } from '@/framework/toastError';
import './Opinions.css';

/** What somebody writes or signs here, and why it has failed the check. */
export function useOpinion(form: OpenForm, code: string) {
  // Ties the component to the version of this one control, so that a `write` shows up in the box
  // that made it.
  useReading(form, () => form.version(code));
  // An empty string is a fault without a message: the row gets the class `failed` but no text. A
  // message goes out as `fault` without that class.
  const fault = form.faultOf(code);
  return {
    text: String(form.control(code)?.Value ?? ''),
    write: (Value: string) => void form.write({ code, Value }),
    required: viewOf(form, code).isRequired,
    fault: fault || undefined,
    className: fault === '' ? 'failed' : '',
  };
}

function Opinion({ form, item }: { form: OpenForm; item: TemplateItem }) {
  const { text, write, ...row } = useOpinion(form, item.code);
  return (
    <FormBlock title={item.title || item.label} {...row}>
      <TextArea
        autoSize={{ minRows: 3, maxRows: 8 }}
        value={text}
        placeholder={form.control(item.code)?.Placeholder || '请填写审批意见'}
        onChange={write}
      />
    </FormBlock>
  );
}

/** The picture by which somebody signs. Its address in a form begins at the server. */
const signatureOf = (BindTableID: number) => ({ BindTableName: 'TQFlowSign', BindTableID, CustomType: 1 });

/** Whoever makes a request may have typed a name in its place. */
const isPicture = (text: string): boolean => text.includes('<img');

/**
 * A value without an image, such as a typed name, is not displayed. The button stays in its place,
 * and signing replaces the value.
 */
function Signature({ form, control }: { form: OpenForm; control: FormControl }) {
  const { text, write, ...row } = useOpinion(form, control.ControlCode);
  const { goTo } = useContext(PageContext);
  const { ID } = form.record.CurrentUser;
  const sign = async () => {
    try {
      // Asked before anything is written, so that the form does not get a tag for a signature that
      // was never saved. If there is none, the user is offered the page for making one.
      const pictures = await pictureService.getPictureUrls(signatureOf(ID));
      // For user 7 this ends in `BindTableID=7&CustomType=1`. The parameters repeat those of
      // `signatureOf`, so a change has to be made in both places.
      const address = `File/Picture/GetPicture?BindTableName=TQFlowSign&BindTableID=${ID}&CustomType=1`;
      if (pictures.length) write(`<img class="img" src="${address}">`);
      else
        showAlert('您还没有手写签名', '保存手写签名后，再回到这里添加。', [
          { text: '取消' },
          { text: '去签名', onTap: () => goTo!('signature') },
        ]);
    } catch (failure) {
      toastError(failure);
    }
  };
  return (
    <FormBlock title="增加签名" {...row}>
      {isPicture(text) ? (
        <CachedImage
          className="signed"
          src={pictureService.getPictureSrc(signatureOf(ID))}
          width={120}
          height={60}
        />
      ) : (
        <button type="button" className="signature" onClick={sign}>
          <Icon svg={plus} />
          添加
        </button>
      )}
    </FormBlock>
  );
}

/** Where somebody writes and signs what the request asks of him. */
export const Opinions = ({ form }: { form: OpenForm }) => (
  <>
    {opinionBoxes(form).map(item => (
      <Opinion key={item.code} form={form} item={item} />
    ))}
    {signaturePlaces(form).map(control => (
      <Signature key={control.ControlCode} form={form} control={control} />
    ))}
  </>
);
