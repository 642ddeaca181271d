import { AllotType, ClueNamespace, type RoleUser } from '@/api/clues/records';
import { type RoleQuery, roleConfigService } from '@/api/clues/services';
import type { Park } from '@/api/shared/records';
import { catalogueService } from '@/api/shared/services';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { pagedList } from '@/framework/pagedList';
import { toast } from '@/framework/toast';
import type { ChooserState } from './Chooser';
import { ChooserPopup } from './ChooserPopup';

interface AllotState extends ChooserState<RoleUser> {
  allotType?: AllotType;
  parkID?: Id;
}

interface AllotProps {
  allotType: AllotType;
  /** Whose people are listed; without it those of the first park that the user may use. */
  parkID?: Id;
}

/** The codes of the leasing staff and of their department managers. */
export const leasingRoles = 'zhaosry,zhaosbmjl';

/** The parks that the user may use for clues or projects. */
export const leasingParks = (BindTableName: RoleQuery['CatalogBindTableName']): Promise<Park[]> =>
  catalogueService.getAllParks({ Authorized: true, BindTableName });

/** All the leasing staff of a park, or of those that the user may use. They may take more than a page. */
export async function principalsOf(
  CatalogBindTableName: RoleQuery['CatalogBindTableName'],
  park?: Id,
): Promise<RoleUser[]> {
  const ask = (pageIndex: number) =>
    roleConfigService.getProjectManager({
      NeedNullValue: false,
      CatalogBindTableName,
      RoleCodes: leasingRoles,
      ParkIDList: park ? [park] : [],
      pageIndex,
    });
  const first = await ask(1);
  const others = await Promise.all(
    Array.from({ length: first.TotalPages - 1 }, (_, index) => ask(index + 2)),
  );
  return [first, ...others].flatMap(({ Items }) => Items);
}

const list = pagedList<RoleUser, AllotState>(
  async ({ PageIndex: pageIndex, Key: key, allotType, parkID }) => {
    const isClue = allotType === AllotType.Clue;
    const CatalogBindTableName = isClue ? 'TQClue' : 'TQRentalProject';
    const park = (parkID as Id) || (await leasingParks(CatalogBindTableName))[0]?.ID;
    const query = {
      NeedNullValue: false,
      CatalogBindTableName,
      RoleCodes: leasingRoles,
      pageIndex,
      key,
      ParkIDList: park ? [park] : [],
    } as const;
    return isClue
      ? roleConfigService.getProjectManager(query)
      : roleConfigService.getRoleUser({ ...query, IsContainsAllParks: true });
  },
  ['Key', 'allotType', 'parkID'],
);

export const clueAllotSelect = defineModel<AllotState>(ClueNamespace.clueAllotSelect)(
  { getList: list.load },
  list.reducers,
);

/** Picks who will be in charge. It closes when `selected` answers something: `send` does once it is done. */
class AllotPersonPicker extends ChooserPopup<RoleUser, AllotProps> {
  static override namespace = clueAllotSelect.namespace;
  protected readonly title = '选择要分配的负责人';
  protected readonly searchText = '搜索';
  protected override busyText = '分配中';

  protected override open(): void {
    const { allotType, parkID } = this.props;
    this.inputAt({ allotType, parkID });
    super.open();
  }

  protected named({ ID, UserName }: RoleUser) {
    return { ID, name: UserName };
  }

  protected override async confirm(): Promise<void> {
    const person = this.getState('dataItem') as RoleUser | undefined;
    if (!person) toast.fail('至少选择一项，否则无法操作！', 1);
    else if (await this.props.selected(person)) this.props.close(true);
  }
}

export const Page = connectPage(AllotPersonPicker);
