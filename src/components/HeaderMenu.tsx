import caretDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Popup } from './Popup';
import './HeaderMenu.css';

interface MenuOption<V> {
  label: string;
  value: V;
}

interface HeaderMenuProps<V> {
  /** What has been chosen. */
  title: string;
  options: readonly MenuOption<V>[];
  onChoose: (option: MenuOption<V>) => void;
}

/** A choice at the right end of a page's header. */
export function HeaderMenu<V>({ title, options, onChoose }: HeaderMenuProps<V>) {
  const [isOpen, setIsOpen] = useState(false);
  const choose = (option: MenuOption<V>) => {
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
            key={option.label}
            type="button"
            className={option.label === title ? 'header-menu-item active' : 'header-menu-item'}
            onClick={() => choose(option)}
          >
            {option.label}
          </button>
        ))}
      </Popup>
    </>
  );
}
