/*
 * Keeps a draft of the visitor's request while somebody decides on it, and hands that draft to
 * onOk once it is confirmed. Choosing the coupon sets Needs, which both shows the plate field and
 * makes confirm check it. The popup is visible as long as there is a request, so the parent closes
 * it by taking the request away.
 */
import { Input } from 'antd-mobile';
import { useState } from 'react';
import type { VisitorAuditRequest } from '@/api/visitors/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { DialogBox } from '@/components/dialogs';
import { FormRow } from '@/components/FormRow';
import { Popup } from '@/components/Popup';
import { toast } from '@/framework/toast';
import { validatePlateNumbers } from '@/shared/plates';

interface VisitorAuditProps {
  /** What the visitor has asked for; nothing while nobody decides on it. */
  request?: VisitorAuditRequest;
  isBusy: boolean;
  onClose: () => void;
  onOk: (request: VisitorAuditRequest) => unknown;
}

/**
 * The keys are the labels, the values go into Needs. A request without Needs therefore starts with
 * the second choice marked.
 */
const choices = { 需要: '停车券', 不需要: undefined } as const;

function Questions({ request, isBusy, onClose, onOk }: VisitorAuditProps) {
  // The prop is read on the first render alone; later changes to it do not reach the draft.
  // Without a request the next line would throw.
  const [answer, setAnswer] = useState(request!);
  const { Needs, CarNumber = '' } = answer;
  const confirm = () => {
    // With a coupon, an empty plate gets the toast and any other text must pass
    // validatePlateNumbers. Without one the plate is not checked.
    if (Needs && !CarNumber) toast.fail('请填写车牌号');
    else if (!Needs || validatePlateNumbers(CarNumber)) onOk(answer);
  };
  return (
    <DialogBox
      title="审核通过"
      isBusy={isBusy}
      buttons={[
        { text: '取消', onTap: onClose },
        { text: '确定', onTap: confirm },
      ]}
    >
      <p>是否需要停车券</p>
      <div className="adm-list">
        {Object.entries(choices).map(([text, value]) => (
          <ChoiceRow
            key={text}
            type="radio"
            isChosen={Needs === value}
            onChoose={() => setAnswer({ ...answer, Needs: value })}
          >
            {text}
          </ChoiceRow>
        ))}
        {Needs && (
          <FormRow title="车牌号" required>
            <Input value={CarNumber} onChange={text => setAnswer({ ...answer, CarNumber: text })} />
            <span className="soft">（多个车牌用英文逗号隔开）</span>
          </FormRow>
        )}
      </div>
    </DialogBox>
  );
}

/** Lets a visitor in, and asks whether he gets a parking coupon. */
export const VisitorAudit = (props: VisitorAuditProps) => (
  <Popup name="审核通过" position="center" visible={!!props.request} onClose={props.onClose}>
    <Questions {...props} />
  </Popup>
);
