import type { LocationOption } from '@/api/control/records';
import type { lightingControlService } from '@/api/control/services';
import { load } from '@/framework/load';
import type { ListState } from '@/framework/pagedList';

/** What a list of switches is narrowed by: each choice lies in the one before it. */
export interface LocationFilters {
  projects?: LocationOption[];
  buildings?: LocationOption[];
  floors?: LocationOption[];
  curProject?: LocationOption;
  curBuilding?: LocationOption;
  curFloor?: LocationOption;
}

export interface ControlState<T> extends ListState<T>, LocationFilters {
  /** What becomes of rows that are being switched, by their ID, and why others have failed. */
  changing?: Partial<Record<number, Partial<T>>>;
  failures?: Partial<Record<number, string>>;
}

export const currentPark = (): string | undefined => sessionStorage.getItem('parkID') ?? undefined;

type Located = Pick<
  typeof lightingControlService,
  'getRoomProjectPagedList' | 'getRoomBuildingPagedList' | 'getRoomFloorPagedList'
>;

const options = (rows: { ID: number; [field: string]: unknown }[] = [], name: string): LocationOption[] =>
  rows.map(row => ({ ...row, label: String(row[name] ?? ''), value: row.ID }));

/** The effects that fill the filter menus. */
export const locationEffects = (service: Located) => ({
  getRoomProjectPagedList: load('projects', async () => {
    const query = { ParkID: currentPark(), EquipFilter: true, PageSize: 99 };
    return options((await service.getRoomProjectPagedList(query)).Items, 'ProjectName');
  }),

  getRoomBuildingPagedList: load('buildings', async ({ data: ProjectID }: { data: number }) =>
    options((await service.getRoomBuildingPagedList({ ProjectID, PageSize: 99 })).Items, 'BuildingName'),
  ),

  getRoomFloorPagedList: load('floors', async ({ data: BuildingID }: { data: number }) =>
    options((await service.getRoomFloorPagedList({ BuildingID, PageSize: 99 })).Items, 'FloorName'),
  ),
});

export const locationFilters = ['Key', 'curProject', 'curBuilding', 'curFloor'] as const;

interface ChosenLocation extends LocationFilters {
  [filter: string]: unknown;
}

/** Turns the chosen options into what the server understands. */
export const locationQuery = ({ curProject, curBuilding, curFloor, ...query }: ChosenLocation) => ({
  ...query,
  ProjectID: curProject?.value,
  BuildingID: curBuilding?.value,
  FloorID: curFloor?.value,
  ParkID: currentPark(),
});
