import { TextArea } from 'antd-mobile';
import { useState } from 'react';
import { toast } from '@/framework/toast';
import { ConfirmModal } from './ConfirmModal';
import { FormRow } from './FormRow';

interface ReasonModalProps {
  visible?: boolean;
  title?: string;
  placeholder?: string;
  /** What a missing reason is answered with; without it none is needed. */
  missing?: string;
  rows?: number;
  /** A text to begin with, where one is changed. */
  initial?: string;
  /** How many characters it takes. */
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
  const [fault, setFault] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const change = (typed: string) => {
    setText(typed);
    setFault(undefined);
  };
  const close = () => {
    setFault(undefined);
    onClose();
  };
  const confirm = async () => {
    if (missing && !text.trim()) {
      toast.fail(missing, 1);
      setFault(missing);
      return;
    }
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
            maxLength={count}
            showCount={!!count}
            value={text}
            onChange={change}
          />
        </FormRow>
      </div>
    </ConfirmModal>
  );
}
