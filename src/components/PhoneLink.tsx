import phone from '@tabler/icons/outline/phone.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import { dialPhone } from './asking';
import './rows.css';

interface PhoneLinkProps {
  number: string;
  /** What is dialled, when more than what is shown. */
  dials?: string;
  /** Asks in words of its own. */
  ask?: (number: string) => void;
}

/** A number that asks, and then calls. In a row that leads somewhere it doesn't lead there. */
export const PhoneLink = ({ number, dials = number, ask = dialPhone }: PhoneLinkProps) => (
  <button
    type="button"
    className="link phone"
    onClick={event => {
      event.stopPropagation();
      ask(dials);
    }}
  >
    <Icon svg={phone} />
    {number}
  </button>
);
