import { TextArea } from 'antd-mobile';
import { useState } from 'react';
import { toast } from '@/framework/toast';
import { ConfirmModal } from './ConfirmModal';

interface RejectModalProps {
  visible?: boolean;
  title?: string;
  onClose: () => void;
  /** Receives the reason, once there is one and the dialog has closed. */
  onOk: (reason: string) => unknown;
}

/** Asks an auditor why he rejects something. What he has typed is still there when he opens it again. */
export function RejectModal({ visible, title = '确认驳回？', onClose, onOk }: RejectModalProps) {
  const [text, setText] = useState('');
  const reject = () => {
    const reason = text.trim();
    if (!reason) {
      toast.fail('请填写驳回原因', 1);
      return;
    }
    onClose();
    onOk(reason);
  };
  return (
    <ConfirmModal visible={visible} title={title} onClose={onClose} onOk={reject}>
      <TextArea rows={2} placeholder="请填写驳回原因" value={text} onChange={setText} />
    </ConfirmModal>
  );
}
