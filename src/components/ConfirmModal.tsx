import type { ReactNode } from 'react';
import { DialogBox } from './dialogs';
import { Popup } from './Popup';

interface ConfirmModalProps {
  visible?: boolean;
  title: string;
  isBusy?: boolean;
  onClose: () => void;
  /** The button that goes on. */
  ok?: string;
  onOk: () => unknown;
  children?: ReactNode;
}

/** A dialog with fields of the page's own. It closes when the page hides it. */
export function ConfirmModal(props: ConfirmModalProps) {
  const { visible, title, isBusy, ok = '确定', onClose, onOk, children } = props;
  return (
    <Popup name={title} visible={visible} onClose={onClose} position="center">
      <DialogBox
        title={title}
        isBusy={isBusy}
        buttons={[
          { text: '取消', onTap: onClose },
          { text: ok, onTap: onOk },
        ]}
      >
        {children}
      </DialogBox>
    </Popup>
  );
}
