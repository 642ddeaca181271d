/*
 * Lets the user pick rooms on building plans. Opening goes down step by step: the first park loads
 * its groups of buildings, the first group opens its first building, and that loads the floors;
 * each choice in the header restarts from its own step. The picked rooms are kept in the model
 * state across all these changes and are checked again whenever floors arrive. Leaving the page
 * can copy them to the project detail model.
 */
import { memo, type ReactNode } from 'react';
import { HouseButtonType, ProjectNamespace } from '@/api/projects/records';
import type { Building, Floor, House } from '@/api/rooms/records';
import type { Park } from '@/api/shared/records';
import { Foot } from '@/components/Foot';
import { TitleMenu } from '@/components/HeaderMenu';
import { PassingText } from '@/components/MarqueeText';
import { Tabs } from '@/components/Tabs';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { ModelPage } from '@/shared/pages/ModelPage';
import { projectdetail } from '../models/projectdetail';
import {
  type BuildingGroupWithBuildings,
  type ProjectHousesState,
  projectHouses,
} from '../models/projectHouses';
import '@/components/FilterDrawer.css';
import './RoomPickerPage.css';

/** By `LeaseStatus`; any other room can't be picked and looks like a free one. */
const looks: Partial<Record<number, string>> = {
  4: 'leased',
  6: 'expiring',
  10: 'reserved',
  11: 'locked',
  20: 'overdue',
};
/**
 * Status 1 has no entry in `looks` and so is drawn as free; status 6 has its own look but can
 * still be picked.
 */
const isPickable = ({ LeaseStatus }: House) => LeaseStatus === 1 || LeaseStatus === 6;

/**
 * Serves the legend in the header and the spoken label of each room.
 */
const legend = [
  ['free', '可租'],
  ['leased', '已租'],
  ['expiring', '即将到期'],
  ['reserved', '已预订'],
  ['overdue', '已逾期'],
  ['picked', '已选'],
];

/** How wide a name is, in characters of full width. */
const widthOf = (name: string): number =>
  [...name].reduce((width, letter) => width + (letter.charCodeAt(0) > 255 ? 1 : 0.56), 0);
/** What two cells have room for. */
const widest = 6.2;

interface RoomProps {
  room: House;
  isPicked: boolean;
  /**
   * Has to be the same function on every render, or `memo` would redraw all rooms; `pick` is a
   * class field for that reason.
   */
  onPick: (room: House) => void;
}

/** Plans have hundreds of them: a tap draws only the one that it changes. */
const Room = memo(({ room, isPicked, onPick }: RoomProps) => {
  // Being picked hides the status look. A look that the legend doesn't list falls back to 不可租 in
  // the label: status 11 gives `locked` and so that text.
  const look = isPicked ? 'picked' : (looks[room.LeaseStatus] ?? 'free');
  // A room may have no name, or a number for one.
  const name = String(room.RoomName ?? '');
  // Characters above code 255 count 1, others 0.56. "1201" is 2.24 and fits one cell, "A座1201" is
  // 3.8 and gets `wide`, and twelve digits make 6.72, over the 6.2 of `widest`, so the name
  // scrolls.
  const width = widthOf(name);
  const text = legend.find(([name]) => name === look)?.[1] ?? '不可租';
  return (
    <button
      type="button"
      className={`room room-${look} ${width > 3 ? 'wide' : ''}`}
      aria-label={`${name} ${text}`}
      aria-pressed={isPicked}
      onClick={() => onPick(room)}
    >
      {width > widest ? <PassingText text={name} /> : name}
    </button>
  );
});

/** Picks rooms on the plans of the buildings, floor by floor. Rooms of several buildings stay together. */
export class RoomPickerPage extends ModelPage<ProjectHousesState> {
  static override namespace = projectHouses.namespace;
  static ownState = [];
  override needs = ['allPark'] as const;
  /**
   * A missing or non-numeric parameter becomes 0, which means that no park is fixed and the header
   * offers a choice.
   */
  private readonly parkID = Number(this.props.match!.params.selectedParkID) || 0;

  override componentDidMount(): void {
    // An empty list opens nothing, and the body then says that there is no park.
    const open = ([park]: Park[]) => park && this.openPark(park);
    void this.dispatch(projectHouses.getParkList(this.parkID, { callback: open }));
  }

  protected override onReturn(): void {
    // Loads the floors again, so `dropTaken` checks the picks against the current statuses.
    this.openBuilding(this.getState('selectedBuilding'));
  }

  /** Hands what was picked to the page of the project, if that has opened the plan. */
  override componentWillUnmount(): void {
    super.componentWillUnmount();
    const { picked } = this;
    // An empty pick is not handed over, so it can't overwrite rooms the project page already
    // holds.
    if (picked.length && this.props.match!.params.namespaces === ProjectNamespace.projectdetail)
      void this.dispatch(projectdetail.input({ currentSelectedRooms: picked }));
  }

  private get picked(): readonly House[] {
    return this.getState('currentSelectedRooms') ?? [];
  }

  // ---- Which building ----

  private openPark(selectedPark: Park): void {
    // The old group and building are cleared before the request, so the plan of the previous park
    // isn't shown under the new name. Picked rooms are left alone.
    this.inputData({ selectedPark, selectedProject: undefined, selectedBuilding: undefined });
    const open = (groups: BuildingGroupWithBuildings[]) => groups[0] && this.openGroup(groups[0]);
    void this.dispatch(projectHouses.getProjectsBuildings(selectedPark.ID, { callback: open }));
  }

  private openGroup(selectedProject: BuildingGroupWithBuildings): void {
    this.inputData({ selectedProject });
    // A group without buildings passes undefined here, and the body shows the notice for no rooms.
    this.openBuilding(selectedProject.AllBuildings[0]);
  }

  private openBuilding(selectedBuilding?: Building): void {
    this.inputData({ selectedBuilding });
    if (!selectedBuilding) return;
    void this.dispatch(projectHouses.getFloorsRooms(selectedBuilding.ID, { callback: this.dropTaken }));
  }

  /** What somebody else has reserved meanwhile doesn't stay picked. */
  private dropTaken = (floors: Floor[]): void => {
    const rooms = floors.flatMap(({ Rooms = [] }) => Rooms);
    // Judges by the freshly loaded status, not the one stored with the pick. With rooms 7 and 9
    // picked and only 7 on these floors with status 10, 7 is dropped; 9 isn't found here and
    // stays.
    const isTaken = ({ ID }: House) => rooms.some(room => room.ID === ID && !isPickable(room));
    // Writes the state only if something is to be dropped.
    if (this.picked.some(isTaken))
      this.inputData({ currentSelectedRooms: this.picked.filter(room => !isTaken(room)) });
  };

  override renderHeaderContent(): ReactNode {
    const parks = this.getState('allPark') ?? [];
    const name = this.getState('selectedPark')?.ParkName ?? '';
    if (this.parkID || !name) return <PassingText text={name} />;
    return (
      <TitleMenu
        title={name}
        chosen={name}
        options={parks.map(park => ({ label: park.ParkName, value: park }))}
        onChoose={({ value }) => this.openPark(value)}
      />
    );
  }

  override renderHeaderRight(): ReactNode {
    // Both models are cleared, since leaving with nothing picked hands nothing over and the
    // project page would keep its earlier rooms.
    const reset = () => {
      this.inputData({ currentSelectedRooms: undefined });
      void this.dispatch(projectdetail.input({ currentSelectedRooms: undefined }));
    };
    return (
      <button type="button" className="link" onClick={reset}>
        重置
      </button>
    );
  }

  override renderHeadBody(): ReactNode {
    const groups = this.getState('allProjectsBuildings') ?? [];
    const group = this.getState('selectedProject');
    const building = this.getState('selectedBuilding');
    if (!group) return null;
    // `Tabs` reports the key as a string, so the numeric IDs are converted for the comparison.
    return (
      <>
        <Tabs
          tabs={groups.map(({ ID, ProjectName }) => ({ key: ID, title: ProjectName }))}
          open={group.ID}
          onOpen={key => this.openGroup(groups.find(({ ID }) => String(ID) === key)!)}
        />
        <div className="buildings">
          {group.AllBuildings.map(each => (
            <button
              key={each.ID}
              type="button"
              className={`tag-row ${each.ID === building?.ID ? 'am-tag-active' : ''}`}
              aria-pressed={each.ID === building?.ID}
              onClick={() => this.openBuilding(each)}
            >
              {each.BuildingName}
            </button>
          ))}
        </div>
        <div className="legend">
          {legend.map(([look, text]) => (
            <span key={look}>
              <i className={`room-${look}`} />
              {text}
            </span>
          ))}
        </div>
      </>
    );
  }

  // ---- Its rooms ----

  private pick = (room: House): void => {
    if (!isPickable(room)) {
      toast.info('请选择可租、即将到期的房间', 1);
      return;
    }
    // Taps toggle. With rooms 4 and 5 picked, tapping 5 leaves one other, fewer than before, so it
    // is removed; tapping 6 leaves both, so it is new and goes to the end.
    const others = this.picked.filter(({ ID }) => ID !== room.ID);
    const isNew = others.length === this.picked.length;
    this.inputData({ currentSelectedRooms: isNew ? [...others, room] : others });
  };

  /**
   * Compares by ID and not by object, so a pick is still recognised after its floors were loaded
   * again.
   */
  private renderFloor = ({ FloorIndex, Rooms }: Floor): ReactNode => (
    <section key={FloorIndex} className="floor">
      <h2>{FloorIndex}F</h2>
      <div>
        {Rooms?.map(room => (
          <Room
            key={room.ID}
            room={room}
            isPicked={this.picked.some(({ ID }) => ID === room.ID)}
            onPick={this.pick}
          />
        ))}
      </div>
    </section>
  );

  override renderBody(): ReactNode {
    if (!this.getState('allPark')?.length) return <NoData text="没有可选的园区" />;
    const none = <NoData text="暂无房源" />;
    // The floors are rendered inside the part for the groups, because without a group and a
    // building there are no floors to wait for.
    return this.renderPart('allProjectsBuildings', () => {
      if (!this.getState('selectedBuilding')) return none;
      return this.renderPart('currentFloorsRooms', floors =>
        floors.length ? <div className="card">{floors.map(this.renderFloor)}</div> : none,
      );
    });
  }

  override renderFooter(): ReactNode {
    // The route parameter is a string, hence the conversion. Any other button type just goes back,
    // and `componentWillUnmount` then hands over the picks.
    const isNext = Number(this.props.match!.params.buttonType) === HouseButtonType.Next;
    const button = isNext
      ? { text: '下一步', onTap: () => this.goTo('chosenHouse') }
      : { text: '确定', onTap: () => this.goBack() };
    return <Foot buttons={[{ ...button, primary: true }]} />;
  }
}

export const Page = connectPage(RoomPickerPage);
