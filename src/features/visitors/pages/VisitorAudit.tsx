/*
 * Asks, before a visit is approved, whether the visitor gets a parking coupon, and then sends the
 * approval through the submit bar. The answer starts from the request stored in the record and is
 * edited as one object, so switching between the choices keeps the typed plates. Confirming checks
 * the plates if a coupon is wanted, and the dialog closes once the bar reports that the approval
 * was sent.
 */
import { Input } from 'antd-mobile';
import { useState } from 'react';
import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { DialogBox } from '@/components/dialogs';
import { FormRow } from '@/components/FormRow';
import { Popup } from '@/components/Popup';
import { useFault } from '@/components/useFault';
import { flowApprovalFromSubmit } from '@/features/flowstate/models/flowApprovalFromSubmit';
import type { SubmitBar } from '@/features/flowstate/pages/FlowStateSubmitBar';
import { plateFault } from '@/shared/plates';
import { visitRequest } from '../waitingVisitor';

/** A route that lets a visitor in, under the request that he has made. */
export interface Visit {
  record: StateRecord;
  route: FlowRoute;
  bar: SubmitBar;
}

interface VisitorAuditProps {
  /** Nothing while nobody decides on it. */
  visit?: Visit;
  onClose: () => void;
}

/**
 * Maps the text of a choice to the value of Needs. Undefined stands for no coupon, which is why
 * Needs can be tested for truth below.
 */
const choices = { 需要: '停车券', 不需要: undefined } as const;

function Questions({ visit: { record, route, bar }, onClose }: Required<VisitorAuditProps>) {
  // The initializer runs on the first render alone, so a later render doesn't overwrite what has
  // been typed.
  const [answer, setAnswer] = useState(() => visitRequest(record));
  const [isBusy, setBusy] = useState(false);
  const [fault, note] = useFault();
  const { Needs, CarNumber = '' } = answer;
  // The approval goes out under the fixed route name, whatever name the route came with. The same
  // content is also passed along in the options of take.
  const letIn = async () => {
    // Without a coupon, the plates of the form go out as they stand.
    const content = Needs ? answer : visitRequest(record);
    setBusy(true);
    const sent = await bar.take(
      { ...route, RouteName: '审核通过' },
      flowApprovalFromSubmit.visitorAudit(content),
      { content, leave: false },
    );
    setBusy(false);
    // If take resolves to a falsy value, the dialog stays open with the answer intact, and the
    // user can confirm again.
    if (sent) onClose();
  };
  // Without a coupon the condition is met before note is called, so a wrong plate left in the
  // hidden field neither shows a fault nor holds up the approval. With a coupon, an empty field is
  // a fault of its own and other text goes to plateFault.
  const confirm = () => {
    const wrong = CarNumber ? plateFault(CarNumber) : '请填写车牌号';
    if (!Needs || note(wrong)) void letIn();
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
          <FormRow title="车牌号" required fault={fault}>
            <Input
              value={CarNumber}
              onChange={text => {
                setAnswer({ ...answer, CarNumber: text });
                // Drops the fault of the last attempt as soon as the text changes; the next check
                // comes with the next confirmation.
                note();
              }}
            />
            <span className="soft">（多个车牌用英文逗号隔开）</span>
          </FormRow>
        )}
      </div>
    </DialogBox>
  );
}

/** Lets a visitor in, and asks whether he gets a parking coupon. */
export const VisitorAudit = ({ visit, onClose }: VisitorAuditProps) => (
  <Popup name="审核通过" position="center" visible={!!visit} onClose={onClose}>
    {visit && <Questions visit={visit} onClose={onClose} />}
  </Popup>
);
