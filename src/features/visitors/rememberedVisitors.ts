import type { VisitorEntry } from '@/api/visitors/records';
import { authProvider } from '@/framework/http/authProvider';
import { keepIfRoom } from '@/framework/utils/storage';
import { currentUser } from '@/shared/currentUser';

export type RememberedVisitor = Pick<VisitorEntry, 'Name' | 'Mobile' | 'Company' | 'IDNumber'>;

interface Stored extends RememberedVisitor {
  /** Who has entered the visitor; 0 for somebody without an account. */
  owner: number;
}

const key = 'localVisitors';

const stored = (): Stored[] => JSON.parse(localStorage.getItem(key) ?? '[]');
const me = () => (authProvider.isSignedIn() ? currentUser.id : 0);

/** The visitors whom this person has entered on this phone. What one lacks is there as `undefined`: it takes a place, too. */
export const rememberedVisitors = (): RememberedVisitor[] =>
  stored()
    .filter(({ owner }) => owner === me())
    .map(({ Name, Mobile, Company, IDNumber }) => ({ Name, Mobile, Company, IDNumber }));

export function rememberVisitor({ Name, Mobile, Company, IDNumber }: VisitorEntry): void {
  const visitors = stored();
  const owner = me();
  const place = visitors.findIndex(other => other.Name === Name && other.owner === owner);
  visitors.splice(place < 0 ? visitors.length : place, 1, { Name, Mobile, Company, IDNumber, owner });
  keepIfRoom(localStorage, key, JSON.stringify(visitors));
}
