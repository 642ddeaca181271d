import { Switch } from 'antd-mobile';
import type { ReactNode } from 'react';
import './rows.css';

interface SwitchRowProps {
  checked: boolean;
  disabled?: boolean;
  /** Stands before the switch. */
  note?: ReactNode;
  /** The switch turns when the promise settles, if the page then gives it the new value. */
  onChange: (checked: boolean) => void | Promise<void>;
  children: ReactNode;
}

/** A row that switches something on and off. */
export const SwitchRow = ({ checked, disabled, note, onChange, children }: SwitchRowProps) => (
  <div className="adm-list-item row">
    <div className="adm-list-item-content">
      <div className="adm-list-item-content-main">{children}</div>
      {note && <div className="soft">{note}</div>}
      <div className="adm-list-item-content-extra">
        <Switch checked={checked} disabled={disabled} onChange={onChange} />
      </div>
    </div>
  </div>
);
