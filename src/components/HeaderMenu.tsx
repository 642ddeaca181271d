import caretDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { type ReactNode, useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Popup } from './Popup';
import './HeaderMenu.css';
import './widgets.css';

interface MenuOption<V> {
  label: string;
  value: V;
}

interface HeaderMenuProps<V> {
  /** What has been chosen. */
  title: string;
  options: readonly MenuOption<V>[];
  /** In place of options that are not there: that they are coming, or why they aren't. */
  missing?: ReactNode;
  onChoose: (option: MenuOption<V>) => void;
}

interface MenuButtonProps<V> extends HeaderMenuProps<V> {
  /** The option that is chosen. */
  chosen: string;
  className: string;
  position: 'menu' | 'title';
}

function MenuButton<V>(props: MenuButtonProps<V>) {
  const { title, options, missing, onChoose, chosen, className, position } = props;
  const [isOpen, setIsOpen] = useState(false);
  const choose = (option: MenuOption<V>) => {
    setIsOpen(false);
    onChoose(option);
  };
  return (
    <>
      <button
        type="button"
        className={className}
        aria-haspopup
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        {title}
        <Icon svg={caretDown} />
      </button>
      <Popup name={title} position={position} visible={isOpen} onClose={() => setIsOpen(false)}>
        {options.map(option => (
          <button
            key={option.label}
            type="button"
            className={option.label === chosen ? 'header-menu-item active' : 'header-menu-item'}
            onClick={() => choose(option)}
          >
            {option.label}
          </button>
        ))}
        {!options.length && missing}
      </Popup>
    </>
  );
}

/** A choice at the right end of a page's header. */
export const HeaderMenu = <V,>(props: HeaderMenuProps<V>) => (
  <MenuButton {...props} chosen={props.title} className="header-menu-button" position="menu" />
);

/** A title that offers others in its place; they hang below the header. */
export const TitleMenu = <V,>(props: HeaderMenuProps<V> & Pick<MenuButtonProps<V>, 'chosen'>) => (
  <MenuButton {...props} className="picker-label" position="title" />
);
