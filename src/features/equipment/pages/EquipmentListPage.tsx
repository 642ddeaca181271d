/*
 * Lists equipment below three filter tabs and a search field, and opens the detail page from a
 * row. Mounting loads the options of the tabs beside the list itself. A choice in a tab goes to
 * inputSearchWithCur under the name of its filter, and `tab` reads it back from the state to mark
 * the chosen option. Projects and buildings depend on each other, so choosing a project does more
 * than set a filter.
 */
import type { ReactNode } from 'react';
import type { EquipmentLedgerItem } from '@/api/equipment/records';
import { CachedImage } from '@/components/CachedImage';
import { FilterTabs } from '@/components/FilterTabs';
import { RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type EquipmentOption, type EquipmentState, equipment } from '../models/equipment';

type Filter = 'ProjectID' | 'BuildingID' | 'EquipmentParentTypeID';

/** All the equipment of the park. */
export class EquipmentListPage extends SearchListPage<EquipmentState> {
  static override namespace = equipment.namespace;
  static ownState = [];
  override headerContent = '设备管理';
  override bodyClass = 'container-no-white';

  override componentDidMount(): void {
    // The override has to call this, or the mounting work of the base class would be lost.
    super.componentDidMount();
    void this.dispatch(equipment.getProjects());
    // Called without a project, so the buildings of all are offered until one is chosen.
    void this.dispatch(equipment.getBuildings());
    void this.dispatch(equipment.getParentTag());
  }

  private chooseProject = ({ value }: EquipmentOption): void => {
    const ProjectID = value as number;
    // Clears the building too, since it may belong to the previous project. Going from project 7
    // with building 12 to project 8 would otherwise keep asking for building 12.
    void this.inputSearchWithCur({ ProjectID, BuildingID: undefined });
    // Replaces the options of the second tab with the buildings of the chosen project.
    void this.dispatch(equipment.getBuildings({ ProjectID }));
  };

  /**
   * Unless told otherwise, a choice sets just its own filter: value 12 in the BuildingID tab sends
   * { BuildingID: 12 }. The project tab passes chooseProject instead.
   */
  private tab(
    title: string,
    optionsKey: 'projects' | 'buildings' | 'tags',
    filter: Filter,
    onChoose = ({ value }: EquipmentOption): void => void this.inputSearchWithCur({ [filter]: value }),
  ) {
    const options = this.getState(optionsKey);
    // Compares strictly, so 3 and '3' differ. This works because the filter holds the very value
    // taken from an option.
    const chosen = options?.find(({ value }) => value === this.getState(filter));
    return { title, options, chosen, onChoose, missing: this.renderMissing(optionsKey) };
  }

  override renderHeadBody(): ReactNode {
    return (
      <>
        <FilterTabs
          tabs={[
            this.tab('所属项目', 'projects', 'ProjectID', this.chooseProject),
            this.tab('所属楼宇', 'buildings', 'BuildingID'),
            this.tab('系统父类', 'tags', 'EquipmentParentTypeID'),
          ]}
        />
        {this.renderSearch({ placeholder: '请输入设备名称' })}
      </>
    );
  }

  override renderItemsContent(item: EquipmentLedgerItem): ReactNode {
    // Of the pictures only the first is shown; the list may be missing or empty, and the URL is
    // then undefined.
    const { ID, EquipmentName, EquipmentParentType, EquipmentTypeName, EquipmentAttachPicList } = item;
    return (
      <RecordRow
        className="card"
        mark={
          <CachedImage
            src={this.transformUrl(EquipmentAttachPicList?.[0]?.Url)}
            width={85}
            height={60}
            radius="var(--radius-s)"
          />
        }
        lines={[
          { text: '设备名称', value: EquipmentName, look: 'strong' },
          { text: '系统父类', value: EquipmentParentType },
          { text: '系统子类', value: EquipmentTypeName },
        ]}
        onClick={() => this.goTo(`equipmentDetail/${ID}`)}
      />
    );
  }
}

export const Page = connectPage(EquipmentListPage);
