import type { ReactNode, Ref } from 'react';
import { Foot, type FootButton } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { PickerBar } from './PickerBar';
import './SelectModal.css';

interface PickerPopupProps {
  title: string;
  visible?: boolean;
  onClose: () => void;
  onOpen?: () => void;
  /** Stands over what there is to choose from, and stays in view: a search box. */
  head?: ReactNode;
  /** What takes the choice. */
  buttons: readonly FootButton[];
  scroll?: Ref<HTMLDivElement>;
  className?: string;
  children?: ReactNode;
}

/** Something to choose from, as a page of its own over the page. */
export const PickerPopup = (props: PickerPopupProps) => {
  const { title, visible, onClose, onOpen, head, buttons, scroll, className = '', children } = props;
  return (
    <Popup name={title} position="full" className="tree-model" {...{ visible, onClose, onOpen }}>
      <PickerBar onBack={onClose}>{title}</PickerBar>
      {head}
      <div className={`container-fill container-column container-scrollable ${className}`} ref={scroll}>
        {children}
      </div>
      <Foot buttons={buttons} />
    </Popup>
  );
};
