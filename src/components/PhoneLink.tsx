import phone from '@tabler/icons/outline/phone.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import { dialPhone, tellNoNumber } from './asking';
import './rows.css';

interface PhoneLinkProps {
  /** Without one the telephone is grey, and says why. */
  number?: string;
  /** What is dialled, when more than what is shown. */
  dials?: string;
  /** Asks in words of its own. */
  ask?: (number: string) => void;
}

/** A number that asks, and then calls. In a row that leads somewhere it doesn't lead there. */
export const PhoneLink = ({ number, dials = number, ask = dialPhone }: PhoneLinkProps) => (
  <button
    type="button"
    className={`link phone ${number ? '' : 'off'}`}
    onClick={event => {
      event.stopPropagation();
      if (dials) ask(dials);
      else tellNoNumber();
    }}
  >
    <Icon svg={phone} />
    {number || '暂无'}
  </button>
);
