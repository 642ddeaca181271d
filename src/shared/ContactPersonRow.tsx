import phone from '@tabler/icons/outline/phone.svg?raw';
import type { PersonalContact } from '@/api/contactPersons/records';
import { FirstCharacter } from '@/components/Letter';
import { PersonRow } from '@/components/PersonRow';
import { Icon } from '@/framework/frame/Icon';
import { canCall } from './contactPersons';

interface ContactPersonRowProps {
  person: PersonalContact;
  note?: string;
  onTap: () => void;
  onCall: () => void;
}

/** A contact person in a list. The telephone is grey for whoever may not call. */
export const ContactPersonRow = ({ person, note, onTap, onCall }: ContactPersonRowProps) => (
  <PersonRow
    name={person.FullName || person.ContactName}
    mark={<FirstCharacter name={person.FullName} />}
    note={note}
    onTap={onTap}
    extra={
      <button
        type="button"
        className={`icon row-button ${canCall(person) ? '' : 'off'}`}
        aria-label="拨打电话"
        onClick={onCall}
      >
        <Icon svg={phone} />
      </button>
    }
  />
);
