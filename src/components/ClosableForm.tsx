import circleCheck from '@tabler/icons/outline/circle-check.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import './ClosableForm.css';

interface ClosableFormProps {
  /** What has become of the form. */
  closed?: ReactNode;
  children?: ReactNode;
}

/** What has been sent stays on show where there is nothing to go back to. It says so, and nothing in it can be changed. */
export const ClosableForm = ({ closed, children }: ClosableFormProps) => (
  <>
    {closed && (
      <p className="card form-closed">
        <Icon svg={circleCheck} />
        {closed}
      </p>
    )}
    <div inert={!!closed}>{children}</div>
  </>
);
