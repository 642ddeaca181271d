import type { ReactNode } from 'react';
import { DialogBox } from './dialogs';
import { requiredMark } from './FormRow';
import { Popup } from './Popup';

interface ConfirmModalProps {
  visible?: boolean;
  title: string;
  /** The title names a field that must be filled in. */
  required?: boolean;
  isBusy?: boolean;
  onClose: () => void;
  /** The button that goes on. */
  ok?: string;
  onOk: () => unknown;
  children?: ReactNode;
}

/** A dialog with fields of the page's own. It closes when the page hides it. */
export function ConfirmModal(props: ConfirmModalProps) {
  const { visible, title, required, isBusy, ok = '确定', onClose, onOk, children } = props;
  return (
    <Popup name={title} visible={visible} onClose={onClose} position="center">
      <DialogBox
        title={
          <>
            {title}
            {required && requiredMark}
          </>
        }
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
