import { TextArea } from 'antd-mobile';
import { useRef, useState } from 'react';
import type { Id } from '@/framework/http/HttpService';
import { ConfirmModal } from './ConfirmModal';
import { FormRow } from './FormRow';
import { TextCount } from './TextCount';
import { useFault } from './useFault';

interface ReasonModalProps {
  visible?: boolean;
  title?: string;
  /** The title names what must be filled in. */
  required?: boolean;
  placeholder?: string;
  /** What a missing reason is answered with; without it none is needed. */
  missing?: string;
  rows?: number;
  /** The record that it is about, where one dialog serves several: each keeps its own text. */
  about?: Id;
  /** A text to begin with, where one is changed. */
  initial?: string;
  /** How many characters it takes. Nothing is cut: what is too long can't be sent. */
  count?: number;
  /** The button that goes on. */
  ok?: string;
  onClose: () => void;
  /** Receives the reason as it was typed. The dialog closes when this answers something: `send` does once it is done. */
  onOk: (reason: string) => unknown;
}

/** Asks why something is done. The text is kept until `onOk` has succeeded: closing or a refusal loses nothing. */
export function ReasonModal({
  visible,
  title = '确认驳回？',
  required,
  placeholder = '请填写驳回原因',
  missing = placeholder,
  rows = 2,
  about = '',
  initial = '',
  count,
  ok,
  onClose,
  onOk,
}: ReasonModalProps) {
  /** By record, what has been typed and `onOk` has not taken yet. */
  const drafts = useRef<Partial<Record<Id, string>>>({});
  const [fault, note] = useFault();
  const [isBusy, setBusy] = useState(false);
  const change = (typed: string) => {
    drafts.current[about] = typed;
    note();
  };
  const close = () => {
    note();
    onClose();
  };
  const confirm = async () => {
    const text = drafts.current[about] ?? initial;
    const wrong =
      missing && !text.trim() ? missing : count && text.length > count ? `最多${count}个字` : undefined;
    if (!note(wrong)) return;
    setBusy(true);
    try {
      if (!(await onOk(text))) return;
      delete drafts.current[about];
      onClose();
    } finally {
      setBusy(false);
    }
  };
  return (
    <ConfirmModal {...{ visible, title, required, isBusy, ok }} onClose={close} onOk={confirm}>
      <div className="adm-list">
        <FormRow fault={fault}>
          <TextArea
            key={about}
            rows={rows}
            placeholder={placeholder}
            defaultValue={drafts.current[about] ?? initial}
            onChange={change}
            showCount={count ? length => <TextCount length={length} most={count} /> : false}
          />
        </FormRow>
      </div>
    </ConfirmModal>
  );
}
