/*
 * Keeps the equipment list, the filters that narrow it and the options those filters are chosen
 * from. pagedList supplies the loading and the reducers of the rows. The three option loaders go
 * through optionsOf, which brings differently named rows into one shape.
 */
import type { EquipmentLedgerItem } from '@/api/equipment/records';
import { equipmentService } from '@/api/equipment/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery, PagedResult } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { EquipmentNamespace } from './namespaces';

export interface EquipmentOption {
  label: string;
  value: number | string;
}

export interface EquipmentState extends ListState<EquipmentLedgerItem> {
  /**
   * This and the next two are the chosen filters. Their names recur in the pagedList call below,
   * so rename them in both places.
   */
  ProjectID?: number;
  BuildingID?: number;
  EquipmentParentTypeID?: number | string;
  projects?: EquipmentOption[];
  buildings?: EquipmentOption[];
  /** The systems that equipment belongs to. */
  tags?: EquipmentOption[];
}

const list = pagedList<EquipmentLedgerItem, EquipmentState>(equipmentService.getPaged, [
  'Key',
  'ProjectID',
  'BuildingID',
  'EquipmentParentTypeID',
]);

/** One page of up to 99 rows, as options. */
async function optionsOf(
  ask: (query: PagedQuery) => Promise<PagedResult<Record<string, unknown>>>,
  label: string,
  value: string,
  query: PagedQuery = {},
): Promise<EquipmentOption[]> {
  // PageSize comes after the spread and so wins over one in the query. Only this one page is asked
  // for, and an answer without Items gives no options.
  const { Items = [] } = await ask({ ...query, PageSize: 99 });
  // A project { ID: 7, ProjectName: 'A' } keeps its fields and gains label 'A' and value 7. The
  // two come last, so they replace fields of the same name in the row.
  return Items.map(row => ({ ...row, label: String(row[label]), value: row[value] as number | string }));
}

export const equipment = defineModel<EquipmentState>(EquipmentNamespace.equipment)(
  {
    getList: list.load,
    getProjects: load('projects', () =>
      optionsOf(equipmentService.getRoomProjectPagedList, 'ProjectName', 'ID'),
    ),
    /** Without a project, the buildings of all. */
    getBuildings: load('buildings', ({ data }: { data?: { ProjectID?: number } }) =>
      optionsOf(equipmentService.getRoomBuildingPagedList, 'BuildingName', 'ID', data),
    ),
    getParentTag: load('tags', () =>
      optionsOf(equipmentService.getEquipmentParentTagPaged, 'TagName', 'TagValue'),
    ),
  },
  list.reducers,
);
