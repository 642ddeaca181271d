/*
 * Draws the people who have been picked as buttons, each with a picture or a letter, and hands a
 * tapped one back through `onRemove`. It keeps no list of its own: the caller owns `people` and
 * must pass a new list for somebody to disappear.
 */
import cross from '@tabler/icons/outline/x.svg?raw';
import { useState } from 'react';
import type { PickedUser } from '@/api/contacts/records';
import { CachedImage } from '@/components/CachedImage';
import { Letter } from '@/components/Letter';
import { Icon } from '@/framework/frame/Icon';
import { ListView } from '@/framework/ListView';
import person from '@/framework/pictures/person.svg';
import { resolveImageUrl } from '@/framework/utils/addresses';
import { chunkList } from '@/framework/utils/lists';
import { idOf, nameOf } from './pickedUsers';
import './PickedPeople.css';

interface PickedPeopleProps {
  people: readonly PickedUser[];
  onRemove: (user: PickedUser) => void;
}

interface PickedPersonProps {
  user: PickedUser;
  onRemove: (user: PickedUser) => void;
}

/** Somebody who has been picked. A tap removes. */
export const PickedPerson = ({ user, onRemove }: PickedPersonProps) => (
  <button type="button" onClick={() => onRemove(user)}>
    {user.AvatarImg ? (
      <CachedImage src={resolveImageUrl(user.AvatarImg)} missing={person} width={44} height={44} />
    ) : (
      <Letter name={nameOf(user)} letter={user.Avatar} />
    )}
    <Icon svg={cross} role="img" aria-label="移除" />
    {nameOf(user)}
  </button>
);

/** Who has been picked, five in a row. */
export function PickedPeople({ people, onRemove }: PickedPeopleProps) {
  // Kept as state and not as a ref, because the element exists only after the first rendering:
  // setting it renders again, and `ListView` then receives its scroller in place of undefined.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  // Draws one chunk of at most five: 12 people make rows of 5, 5 and 2.
  const renderRow = (row: PickedUser[]) => (
    <div className="people">
      {row.map(user => (
        <PickedPerson key={idOf(user)} user={user} onRemove={onRemove} />
      ))}
    </div>
  );
  return (
    <div className="people-picked" ref={setScroller}>
      <ListView
        rows={chunkList(people, 5)}
        renderRow={renderRow}
        dependsOn={people}
        scroller={scroller ?? undefined}
      />
    </div>
  );
}
