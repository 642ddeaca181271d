import type { PickedUser } from '@/api/contacts/records';

/** Who was picked in a department may have no ID but that of his place there. */
export const idOf = ({ ID, JoinUserDeptID }: PickedUser) => ID ?? JoinUserDeptID;

export const nameOf = ({ RealName, UserName, Name }: PickedUser) => RealName || UserName || Name;

/** Other records call the names of a person differently. */
export const asPicked = (user: PickedUser): PickedUser => ({
  ...user,
  Name: nameOf(user),
  Code: user.UserName || user.RealName,
});
