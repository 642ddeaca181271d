/*
 * Lays out a list row with the caller's content and a switch; it keeps no state, so the parent has
 * to pass the new `checked` back after `onChange`.
 */
import { Switch } from 'antd-mobile';
import type { ReactNode } from 'react';

interface SwitchRowProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  children: ReactNode;
}

/** A row that switches something on and off. */
export const SwitchRow = ({ checked, onChange, children }: SwitchRowProps) => (
  <div className="adm-list-item">
    <div className="adm-list-item-content">
      <div className="adm-list-item-content-main">{children}</div>
      <div className="adm-list-item-content-extra">
        <Switch checked={checked} onChange={onChange} />
      </div>
    </div>
  </div>
);
