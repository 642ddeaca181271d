import type { ReactNode } from 'react';
import { DialogBox } from './dialogs';
import { Popup } from './Popup';

interface ConfirmModalProps {
  visible?: boolean;
  title: string;
  onClose: () => void;
  onOk: () => unknown;
  children?: ReactNode;
}

/** A dialog with fields of the page's own. It closes when the page hides it. */
export function ConfirmModal({ visible, title, onClose, onOk, children }: ConfirmModalProps) {
  return (
    <Popup name={title} visible={visible} onClose={onClose} position="center">
      <DialogBox
        title={title}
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
