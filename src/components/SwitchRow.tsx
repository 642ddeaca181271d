import alert from '@tabler/icons/outline/alert-circle.svg?raw';
import { Switch } from 'antd-mobile';
import { type ReactNode, useId } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { tapByKey } from './Tap';
import './rows.css';

interface SwitchRowProps {
  checked: boolean;
  disabled?: boolean;
  /** Turns a ring, and takes no tap. */
  loading?: boolean;
  /** Why it could not be switched the last time. */
  fault?: string;
  /** Stands before the switch. */
  note?: ReactNode;
  /** The switch turns when the promise settles, if the page then gives it the new value. */
  onChange: (checked: boolean) => void | Promise<void>;
  children: ReactNode;
}

/** A row that switches something on and off. */
export function SwitchRow(props: SwitchRowProps) {
  const { checked, disabled, loading, fault, note, onChange, children } = props;
  const name = useId();
  return (
    <div className={`adm-list-item row ${fault ? 'failed' : ''}`}>
      <div className="adm-list-item-content">
        <div className="adm-list-item-content-main" id={name}>
          {children}
          {fault && (
            <p className="fault">
              <Icon svg={alert} />
              {fault}
            </p>
          )}
        </div>
        {note && <div className="soft">{note}</div>}
        <div className="adm-list-item-content-extra" onKeyDown={tapByKey}>
          <Switch tabIndex={0} aria-labelledby={name} {...{ checked, disabled, loading, onChange }} />
        </div>
      </div>
    </div>
  );
}
