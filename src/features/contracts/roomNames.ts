import type { ContractPeriod, ContractSubject, RoomOccupy } from '@/api/contracts/records';
import { joinNonEmpty } from '@/framework/utils/texts';
import { formatAmount } from '@/shared/money';

/** The rooms of one kind in one building. */
export interface RoomGroup extends RoomOccupy {
  names: string[];
  RoomCount: number;
  RoomNames: string;
}

/** Rooms by building and kind. Units inside a parent room count under its name: 开放工位(12个). */
export function foldRoomNames(rooms: readonly RoomOccupy[]): RoomGroup[] {
  const groups = new Map<string, RoomGroup>();
  for (const room of rooms) {
    const { BuildingID, RoomTypeID, RoomName, ParentRoomID, ParentRoomName } = room;
    const isUnit = RoomTypeID > 1;
    const units = isUnit ? rooms.filter(other => other.ParentRoomID === ParentRoomID).length : 0;
    const name = isUnit ? `${ParentRoomName ?? ''}(${units}个)` : RoomName;
    const key = `${BuildingID}|${RoomTypeID}`;
    const names = groups.get(key)?.names ?? [];
    if (!isUnit || !names.includes(name)) names.push(name);
    groups.set(key, {
      ...(groups.get(key) ?? room),
      names,
      RoomCount: names.length,
      RoomNames: joinNonEmpty(names, ','),
    });
  }
  return [...groups.values()];
}

/** Gives every period the names of its rooms. */
export function attachRoomFullNames(
  subjects: ContractSubject[] = [],
  occupied: readonly RoomOccupy[] = [],
): ContractSubject[] {
  for (const period of subjects.flatMap(({ Periods }) => Periods ?? [])) {
    const ids = new Set(period.Rooms?.map(({ RoomOccupyID }) => RoomOccupyID));
    period.RoomFullName = foldRoomNames(occupied.filter(({ ID }) => ids.has(ID)))
      .map(({ BuildingName, ProjectName, RoomNames }) =>
        joinNonEmpty([BuildingName, ProjectName, RoomNames], '/'),
      )
      .join(';');
  }
  return subjects;
}

const roomName = ({ ProjectName, BuildingName, RoomName }: RoomOccupy): string =>
  joinNonEmpty([ProjectName, BuildingName, RoomName], '/');

export const roomWithArea = (room: RoomOccupy): string =>
  `${roomName(room)} [${formatAmount(room.ChargingArea, false)}㎡]`;

/** For rooms that are known by their own number only. The last one comes first. */
export const roomsOfPeriod = ({ Rooms = [] }: ContractPeriod, occupied: readonly RoomOccupy[] = []): string =>
  Rooms.flatMap(({ RoomID }) => occupied.filter(room => room.RoomID === RoomID))
    .reverse()
    .map(room => (room.ChargingArea ? roomWithArea(room) : roomName(room)))
    .join('  ');
