import type { Person } from './people.ts';

interface Role {
  codes: string[];
  /** Allots clues and projects, and reads the reports of others. */
  isManager?: boolean;
  parkIDs: number[];
}

/** The roles of the leasing staff, and of the head of their department. */
export const leasingRoles = { staff: 'zhaosry', head: 'zhaosbmjl' };

const none: Role = { codes: [], parkIDs: [] };

const team: Record<string, Role> = {
  顾晨: { codes: [leasingRoles.head], isManager: true, parkIDs: [1, 2, 3] },
  程思远: { codes: [leasingRoles.staff], isManager: true, parkIDs: [2] },
  邹明辉: { codes: [leasingRoles.staff], parkIDs: [1] },
  方雨桐: { codes: [leasingRoles.staff], parkIDs: [2] },
};

export const leasingRoleOf = ({ RealName }: Pick<Person, 'RealName'>): Role => team[RealName] ?? none;
