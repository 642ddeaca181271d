import check from '@tabler/icons/outline/check.svg?raw';
import { Icon } from '@/framework/frame/Icon';

interface TickProps {
  /** What is agreed to. The words beside it may be links, so they can't say it. */
  name: string;
  isTicked: boolean;
  onTick: (isTicked: boolean) => void;
}

/** A round mark to agree with. */
export const Tick = ({ name, isTicked, onTick }: TickProps) => (
  <label className={isTicked ? 'adm-checkbox adm-checkbox-checked' : 'adm-checkbox'}>
    <Icon className="adm-checkbox-icon" svg={isTicked ? check : undefined} />
    <input
      type="checkbox"
      aria-label={name}
      checked={isTicked}
      onChange={event => onTick(event.target.checked)}
    />
  </label>
);
