import type { ReactNode } from 'react';
import { DialogBox } from './dialogs';
import { Popup } from './Popup';

interface ConfirmModalProps {
  visible?: boolean;
  title: string;
  isBusy?: boolean;
  onClose: () => void;
  onOk: () => unknown;
  children?: ReactNode;
}

/** A dialog with fields of the page's own. It closes when the page hides it. */
export function ConfirmModal({ visible, title, isBusy, onClose, onOk, children }: ConfirmModalProps) {
  return (
    <Popup name={title} visible={visible} onClose={onClose} position="center">
      <DialogBox
        title={title}
        isBusy={isBusy}
        buttons={[
          { text: '取消', onTap: onClose },
          { text: '确定', onTap: onOk },
        ]}
      >
        {children}
      </DialogBox>
    </Popup>
  );
}
