/*
 * Shows the current choice on a button and the options in a popup below it. It keeps no state: the
 * owner says whether the menu is open, and the button and the popup ask for a change through
 * `onToggle`.
 */
import caretDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { Icon } from '@/framework/components/Icon';
import { Popup } from '@/framework/components/Popup';
import './HeaderMenu.css';

interface HeaderMenuProps<V> {
  /** What has been chosen. */
  title: string;
  /**
   * Titles serve as keys and decide which item is marked active, so two options mustn't share one.
   */
  options: readonly { title: string; value: V }[];
  isOpen?: boolean;
  onToggle: (isOpen: boolean) => void;
  /**
   * Choosing doesn't call `onToggle`, so the owner has to close the menu here.
   */
  onChoose: (option: { title: string; value: V }) => void;
}

/** A choice at the right end of a page's header. */
export function HeaderMenu<V>({ title, options, isOpen, onToggle, onChoose }: HeaderMenuProps<V>) {
  return (
    <>
      <button
        type="button"
        className="header-menu-button"
        aria-haspopup
        aria-expanded={!!isOpen}
        onClick={() => onToggle(!isOpen)}
      >
        {title}
        <Icon svg={caretDown} />
      </button>
      <Popup position="menu" visible={isOpen} onClose={() => onToggle(false)}>
        {options.map(option => (
          <button
            key={option.title}
            type="button"
            className={option.title === title ? 'header-menu-item active' : 'header-menu-item'}
            onClick={() => onChoose(option)}
          >
            {option.title}
          </button>
        ))}
      </Popup>
    </>
  );
}
