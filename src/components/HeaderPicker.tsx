import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import type { MouseEventHandler, ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Tap } from './Tap';
import './HeaderPicker.css';

interface HeaderPickerProps {
  onClick?: MouseEventHandler;
  children?: ReactNode;
}

/** Opens the choice of whose or when the whole page is, as a bar below its header. */
export const HeaderPicker = ({ onClick, children }: HeaderPickerProps) => (
  <Tap className="header-picker" onClick={onClick}>
    {children}
    <Icon svg={chevronDown} />
  </Tap>
);
