/** The person who is signed in, as the device knows him. */
export const currentUser = {
  get id(): number {
    return Number(localStorage.getItem('userID'));
  },
  get name(): string {
    return localStorage.getItem('userName') ?? '';
  },
  /** The unit that the person works for. */
  get unitID(): string | undefined {
    return localStorage.getItem('UnitID') ?? undefined;
  },
};

export const isMe = (id?: number | string | null): boolean => Boolean(id) && Number(id) === currentUser.id;

/** Names the unit in a header, as the controllers of customers, contacts, projects and bills ask for it. */
export const ofUnit = (params?: object) => ({ params, headers: { UnitID: currentUser.unitID ?? '' } });
