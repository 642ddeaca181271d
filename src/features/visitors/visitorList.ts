import { pictureCategories, type VisitorEntry } from '@/api/visitors/records';
import { toast } from '@/framework/toast';

const key = 'visitors';
const most = 10;

const stored = (): VisitorEntry[] => JSON.parse(sessionStorage.getItem(key) ?? '[]');
const store = (visitors: readonly VisitorEntry[]) => sessionStorage.setItem(key, JSON.stringify(visitors));

/** By request, the number that its next visitor gets. */
const given = new Map<string, number>();

const isSame = (one: VisitorEntry, other: VisitorEntry) =>
  one.tableId === other.tableId && one.customType === other.customType;

/** The visitors of the form that is open, by the request that they belong to. */
export const visitorList = {
  /** A visitor who was still being saved when his form was closed must not show up in the next one. */
  of: (requestID: number | string | undefined): VisitorEntry[] =>
    stored().filter(({ tableId }) => tableId === String(requestID)),

  clear: (): void => sessionStorage.removeItem(key),

  /** The number of a visitor leads to his pictures, so nobody gets that of somebody who was removed. */
  newVisitor(tableId: string): Partial<VisitorEntry> {
    const [customType, healthCustomType, travelCodeCustomType] = pictureCategories({
      customType: given.get(tableId),
    });
    return { tableId, customType, healthCustomType, travelCodeCustomType };
  },

  /** The number is taken from now on, as there may be pictures under it. */
  keepNumber({ tableId, customType }: VisitorEntry): void {
    given.set(tableId, Math.max(given.get(tableId) ?? 0, customType + 1));
  },

  put(visitor: VisitorEntry): void {
    const visitors = stored();
    const place = visitors.findIndex(other => isSame(other, visitor));
    visitors.splice(place < 0 ? visitors.length : place, 1, visitor);
    store(visitors);
  },

  remove: (visitor: VisitorEntry): void => store(stored().filter(other => !isSame(other, visitor))),
};

export function checkVisitorLimit(visitors: readonly VisitorEntry[], goOn: () => void): void {
  if (visitors.length >= most) toast.fail(`访客最大数量${most}个`);
  else goOn();
}
