/*
 * Draws one contact person as a row with a name, its first character as the mark, an optional note
 * and a telephone button. Taps on the row and on the button are handed to the caller separately.
 */
import phone from '@tabler/icons/outline/phone.svg?raw';
import { contactName, type PersonalContact } from '@/api/contactPersons/records';
import { FirstCharacter } from '@/components/Letter';
import { PersonRow } from '@/components/PersonRow';
import { Icon } from '@/framework/frame/Icon';
import { canCall } from './contactPersons';

interface ContactPersonRowProps {
  person: PersonalContact;
  note?: string;
  onTap: () => void;
  /**
   * Runs for a grey button too, as only the look changes; the caller decides what a tap then does.
   */
  onCall: () => void;
}

/** A contact person in a list. The telephone is grey for whoever may not call. */
export function ContactPersonRow({ person, note, onTap, onCall }: ContactPersonRowProps) {
  const name = contactName(person);
  return (
    <PersonRow
      name={name}
      mark={<FirstCharacter name={name} />}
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
}
