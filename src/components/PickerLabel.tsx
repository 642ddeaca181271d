/*
 * Draws text and arrow as one tap target and holds no open state itself. `onClick` has to reach
 * `Tap`: `PickerTrigger` clones its child and hands it the opening of the picker there.
 */
import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import type { MouseEventHandler, ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Tap } from './Tap';
import './widgets.css';

interface PickerLabelProps {
  className?: string;
  onClick?: MouseEventHandler;
  children?: ReactNode;
}

/** What opens a compact picker: small text with an arrow. */
export function PickerLabel({ className = '', onClick, children }: PickerLabelProps) {
  return (
    <Tap className={`picker-label size-12 gray9 ${className}`} onClick={onClick}>
      {children}
      <Icon svg={chevronDown} />
    </Tap>
  );
}
