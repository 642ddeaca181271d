/*
 * Shared base for pages that list switchable equipment. On mount it loads the projects; choosing a
 * project loads its buildings and choosing a building loads its floors, while each choice also
 * goes into the search. Subclasses supply the model's actions and turn a row into a switch, using
 * shown and renderSwitch to lay a pending change and a failure over the loaded list.
 */
import type { ReactNode } from 'react';
import type { LocationOption } from '@/api/control/records';
import { FilterTabs } from '@/components/FilterTabs';
import { SwitchRow } from '@/components/SwitchRow';
import type { Action } from '@/framework/models';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import type { ControlState, LocationFilters } from '../models/locations';
import './ControlListPage.css';

/** What a list of switches needs of its model. */
interface ControlActions {
  getRoomProjectPagedList(): Action;
  getRoomBuildingPagedList(projectID: number): Action;
  getRoomFloorPagedList(buildingID: number): Action;
}

interface ControlRow {
  /**
   * Must be the ID of the row, since changing and failures are looked up by it.
   */
  id: number;
  isOn: boolean;
  /**
   * The row's main text; place is drawn below it when it isn't empty.
   */
  name: ReactNode;
  place?: string;
  onChange: () => void;
}

/** Equipment that is switched from afar, narrowed by where it stands. */
export abstract class ControlListPage<T extends { ID: number }> extends SearchListPage<ControlState<T>> {
  static ownState?: readonly string[] = [];
  override bodyClass = 'container-no-white row-list switches';
  searchPlaceholder = '搜索';

  protected abstract readonly actions: ControlActions;

  override componentDidMount(): void {
    super.componentDidMount();
    void this.dispatch(this.actions.getRoomProjectPagedList());
  }

  private choose(choice: LocationFilters): void {
    void this.inputSearchWithCur(choice);
  }

  private chooseProject = (curProject: LocationOption): void => {
    // The buildings are asked for at once, without waiting for the search that choose starts.
    void this.dispatch(this.actions.getRoomBuildingPagedList(curProject.value));
    // What lay in the former project is named with undefined so that it is overwritten. After
    // building 5 in project 0, choosing project 1 must not query for building 5 any longer. The
    // floors go too, as they belong to that building.
    this.choose({ curProject, curBuilding: undefined, curFloor: undefined, floors: undefined });
  };

  private chooseBuilding = (curBuilding: LocationOption): void => {
    void this.dispatch(this.actions.getRoomFloorPagedList(curBuilding.value));
    // A floor lies in one building, so the former choice can't narrow the new one.
    this.choose({ curBuilding, curFloor: undefined });
  };

  /**
   * Each menu gets a text for when it has nothing to offer: without a chosen project or building
   * it asks for that choice first, otherwise renderMissing speaks for the load.
   */
  renderTabs(): ReactNode {
    return (
      <FilterTabs
        tabs={[
          {
            title: '项目',
            options: this.getState('projects'),
            chosen: this.getState('curProject'),
            onChoose: this.chooseProject,
            missing: this.renderMissing('projects'),
          },
          {
            title: '楼宇',
            options: this.getState('buildings'),
            chosen: this.getState('curBuilding'),
            onChoose: this.chooseBuilding,
            missing: this.getState('curProject') ? (
              this.renderMissing('buildings')
            ) : (
              <div className="no-data">请先选择项目</div>
            ),
          },
          {
            title: '楼层',
            // Those of a building that was given up may still arrive.
            options: this.getState('curBuilding') && this.getState('floors'),
            chosen: this.getState('curFloor'),
            // Nothing lies below a floor, so this choice has no further menu to load.
            onChoose: curFloor => this.choose({ curFloor }),
            missing: this.getState('curBuilding') ? (
              this.renderMissing('floors')
            ) : (
              <div className="no-data">请先选择楼宇</div>
            ),
          },
        ]}
      />
    );
  }

  override renderHeadBody(): ReactNode {
    return (
      <>
        {this.renderTabs()}
        {this.renderSearch({ placeholder: this.searchPlaceholder })}
      </>
    );
  }

  /** The row as it is about to be: the list may have been loaded anew since the tap. */
  protected shown(row: T): T {
    // Later fields win: a row with DoorStatus 0 and a pending { DoorStatus: 1 } is shown with 1.
    // Without a pending change the spread adds nothing.
    return { ...row, ...this.getState('changing')?.[row.ID] };
  }

  renderSwitch({ id, isOn, name, place, onChange }: ControlRow): ReactNode {
    // switchRow sets the entry to undefined when it is done, so the key may remain; what counts is
    // whether there is a value.
    const isChanging = !!this.getState('changing')?.[id];
    // isOn is already the state that is aimed for. A lamp that was off and has been tapped arrives
    // with isOn true and reads 正在打开, then 已打开.
    const state = isChanging ? (isOn ? '正在打开' : '正在关闭') : isOn ? '已打开' : '已关闭';
    return (
      <SwitchRow
        checked={isOn}
        loading={isChanging}
        fault={this.getState('failures')?.[id]}
        note={state}
        onChange={onChange}
      >
        {name}
        {place && <p className="soft">{place}</p>}
      </SwitchRow>
    );
  }
}
