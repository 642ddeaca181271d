/*
 * Opens a corner popup from the add button and lists the caller's entries in it. One flag holds
 * whether it is open; closing the popup or tapping an entry clears it.
 */
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { AddButton } from './AddButton';
import { Popup } from './Popup';
import './HeaderMenu.css';

interface AddMenuProps {
  /**
   * `text` is also the React key, so no two entries may share it.
   */
  entries: readonly { text: string; svg: string; onTap: () => unknown }[];
}

/** The ways to add something, behind the "+" in the corner. */
export function AddMenu({ entries }: AddMenuProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <AddButton onTap={() => setOpen(true)} />
      <Popup name="添加" position="corner" visible={isOpen} onClose={close}>
        {entries.map(({ text, svg, onTap }) => (
          <button
            key={text}
            type="button"
            className="header-menu-item"
            onClick={() => {
              // Closing comes first, so the menu goes away even if the action throws. A promise
              // from the action is not awaited.
              close();
              void onTap();
            }}
          >
            <Icon svg={svg} />
            {text}
          </button>
        ))}
      </Popup>
    </>
  );
}
