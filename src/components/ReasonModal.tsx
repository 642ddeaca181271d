import { TextArea } from 'antd-mobile';
import { useState } from 'react';
import { ConfirmModal } from './ConfirmModal';
import { FormRow } from './FormRow';
import { TextCount } from './TextCount';
import { useFault } from './useFault';

interface ReasonModalProps {
  visible?: boolean;
  title?: string;
  placeholder?: string;
  /** What a missing reason is answered with; without it none is needed. */
  missing?: string;
  rows?: number;
  /** A text to begin with, where one is changed. */
  initial?: string;
  /** How many characters it takes. Nothing is cut: what is too long can't be sent. */
  count?: number;
  onClose: () => void;
  /** Receives the reason as it was typed. The dialog closes when this answers something: `send` does once it is done. */
  onOk: (reason: string) => unknown;
}

/** Asks why something is done. The text stays until it has served, so a refusal or a second thought loses nothing. */
export function ReasonModal({
  visible,
  title = '确认驳回？',
  placeholder = '请填写驳回原因',
  missing = placeholder,
  rows = 2,
  initial = '',
  count,
  onClose,
  onOk,
}: ReasonModalProps) {
  const [text, setText] = useState(initial);
  const [fault, note] = useFault();
  const [isBusy, setBusy] = useState(false);
  const change = (typed: string) => {
    setText(typed);
    note();
  };
  const close = () => {
    note();
    onClose();
  };
  const confirm = async () => {
    const wrong =
      missing && !text.trim() ? missing : count && text.length > count ? `最多${count}个字` : undefined;
    if (!note(wrong)) return;
    setBusy(true);
    try {
      if (!(await onOk(text))) return;
      change('');
      onClose();
    } finally {
      setBusy(false);
    }
  };
  return (
    <ConfirmModal visible={visible} title={title} isBusy={isBusy} onClose={close} onOk={confirm}>
      <div className="adm-list">
        <FormRow fault={fault}>
          <TextArea
            rows={rows}
            placeholder={placeholder}
            value={text}
            onChange={change}
            showCount={count ? length => <TextCount length={length} most={count} /> : false}
          />
        </FormRow>
      </div>
    </ConfirmModal>
  );
}
