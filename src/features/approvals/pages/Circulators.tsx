/*
 * Lists the readers of a request, lets each be removed and offers a button for adding more. The
 * list belongs to the parent: a removal passes a new array to `change`, and adding only calls
 * `onAdd`. Whether a long list is unfolded is the only state here.
 */
import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import chevronUp from '@tabler/icons/outline/chevron-up.svg?raw';
import plus from '@tabler/icons/outline/plus.svg?raw';
import { useState } from 'react';
import type { PickedUser } from '@/api/contacts/records';
import { Icon } from '@/framework/frame/Icon';
import { PickedPerson } from '@/shared/pickers/PickedPeople';
import './People.css';

interface CirculatorsProps {
  people?: readonly PickedUser[];
  onAdd: () => void;
  change: (people: PickedUser[]) => void;
}

/** How many show until people ask for all. */
const count = 9;

const Added = ({ svg, text, onTap }: { svg: string; text: string; onTap: () => void }) => (
  <button type="button" className="add" onClick={onTap}>
    <Icon svg={svg} />
    {text}
  </button>
);

/** Who receives a request to read. */
export function Circulators({ people = [], onAdd, change }: CirculatorsProps) {
  // With 12 people, nine show at first and 更多 reveals the other three, since `slice(0, undefined)`
  // takes the whole list. With nine or fewer there is no such button.
  const [isWhole, setWhole] = useState(false);
  return (
    <section className="adm-list">
      <h2 className="adm-list-header">传阅人</h2>
      <div className="people">
        {people.slice(0, isWhole ? undefined : count).map(user => (
          <PickedPerson
            key={user.ID}
            user={user}
            onRemove={({ ID }) => change(people.filter(other => other.ID !== ID))}
          />
        ))}
        {people.length > count && (
          <Added
            svg={isWhole ? chevronUp : chevronDown}
            text={isWhole ? '收起' : '更多'}
            onTap={() => setWhole(!isWhole)}
          />
        )}
        <Added svg={plus} text="添加" onTap={onAdd} />
      </div>
    </section>
  );
}
