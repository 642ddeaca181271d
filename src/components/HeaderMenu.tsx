import caretDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Popup } from './Popup';
import './HeaderMenu.css';

interface HeaderMenuProps<V> {
  /** What has been chosen. */
  title: string;
  options: readonly { title: string; value: V }[];
  onChoose: (option: { title: string; value: V }) => void;
}

/** A choice at the right end of a page's header. */
export function HeaderMenu<V>({ title, options, onChoose }: HeaderMenuProps<V>) {
  const [isOpen, setIsOpen] = useState(false);
  const choose = (option: (typeof options)[number]) => {
    setIsOpen(false);
    onChoose(option);
  };
  return (
    <>
      <button
        type="button"
        className="header-menu-button"
        aria-haspopup
        aria-expanded={isOpen}
        onClick={() => setIsOpen(true)}
      >
        {title}
        <Icon svg={caretDown} />
      </button>
      <Popup name={title} position="menu" visible={isOpen} onClose={() => setIsOpen(false)}>
        {options.map(option => (
          <button
            key={option.title}
            type="button"
            className={option.title === title ? 'header-menu-item active' : 'header-menu-item'}
            onClick={() => choose(option)}
          >
            {option.title}
          </button>
        ))}
      </Popup>
    </>
  );
}
