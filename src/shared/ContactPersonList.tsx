import type { PersonalContact } from '@/api/contactPersons/records';
import { NoData } from '@/framework/frame/NoData';
import { ContactPersonRow } from './ContactPersonRow';
import { callContact } from './contactPersons';

interface ContactPersonListProps {
  people?: readonly PersonalContact[];
  /** Whoever is in charge of a clue or project may call all of its people. */
  isInCharge: boolean;
  onTap: (id: number) => void;
  /** Loads the person anew, as who may call can have changed, and hands it to `call`. */
  onCall: (id: number, call: (person: PersonalContact) => void) => unknown;
}

/** The people of a clue or project. */
export function ContactPersonList({ people, isInCharge, onTap, onCall }: ContactPersonListProps) {
  if (!people?.length) return <NoData />;
  const withRights = (person: PersonalContact) => ({
    ...person,
    IsAuthority: person.IsAuthority || isInCharge,
  });
  return (
    <section className="adm-list">
      {people.map(person => (
        <ContactPersonRow
          key={person.ID}
          person={withRights(person)}
          note={person.Position}
          onTap={() => onTap(person.ID)}
          onCall={() => void onCall(person.ID, loaded => callContact(withRights(loaded)))}
        />
      ))}
    </section>
  );
}
