import { Icon } from '@/framework/frame/Icon';
import { AddButton } from './AddButton';
import { Popup } from './Popup';
import './HeaderMenu.css';

interface AddMenuProps {
  visible?: boolean;
  onVisibleChange: (visible: boolean) => void;
  entries: readonly { text: string; svg: string; onTap: () => unknown }[];
}

/** The ways to add something, behind the "+" in the corner. What is tapped closes the menu when it has been done. */
export const AddMenu = ({ visible, onVisibleChange, entries }: AddMenuProps) => (
  <>
    <AddButton onTap={() => onVisibleChange(true)} />
    <Popup name="添加" position="corner" visible={visible} onClose={() => onVisibleChange(false)}>
      {entries.map(({ text, svg, onTap }) => (
        <button key={text} type="button" className="header-menu-item" onClick={() => void onTap()}>
          <Icon svg={svg} />
          {text}
        </button>
      ))}
    </Popup>
  </>
);
