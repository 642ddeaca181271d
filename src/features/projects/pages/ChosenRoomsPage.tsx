/*
 * Lists the picked houses, takes a booking period and a remark, and sends all of it to turn the
 * project into an intention. The picks live in currentSelectedRooms of the projectHouses model:
 * the list draws them, the check asks whether there are some, and submit reduces them to their
 * IDs. Mounting starts initPageNext with the project ID of the route, and submit counts on
 * `project` being in the state by then. After a success the picks are emptied in two models,
 * because both carry them.
 */
import trash from '@tabler/icons/outline/trash.svg?raw';
import type { ReactNode } from 'react';
import type { House } from '@/api/rooms/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { parseDate } from '@/framework/utils/dates';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { projectdetail } from '../models/projectdetail';
import { type ProjectHousesState, projectHouses } from '../models/projectHouses';
import './ChosenRoomsPage.css';

const required = [Validators.required];

/** Reserves the rooms that were picked, and makes the project an intention. */
export class ChosenRoomsPage extends FormPage<ProjectHousesState> {
  static override namespace = projectHouses.namespace;
  /** The plan below holds what was picked there. */
  static override ownState = undefined;
  override headerContent = '选择意向房源';
  override inModel = true;
  /**
   * Stands above `needs` for a reason: field initializers run from top to bottom, so `needs` would
   * see undefined if it came first. Without an ID in the route the page names nothing that it
   * needs.
   */
  private readonly projectID = this.props.match!.params.projectID as string | undefined;
  override needs = this.projectID ? (['project'] as const) : [];

  override componentDidMount(): void {
    void this.dispatch(projectHouses.initPageNext(this.projectID));
  }

  private get rooms(): readonly House[] {
    return this.getState('currentSelectedRooms') ?? [];
  }

  private renderRoom = (room: House): ReactNode => {
    const { ID, ParkName, ProjectName, BuildingName, RoomName, ActualArea } = room;
    // The room is found by identity, not by ID, which works because renderRoom gets the very
    // objects of this list. filter makes a new array and leaves the one in the state unchanged.
    const remove = () => this.inputData({ currentSelectedRooms: this.rooms.filter(other => other !== room) });
    return (
      <div key={ID} className="chosen-room">
        <span>
          {ParkName && `${ParkName}-`}
          {ProjectName} - {BuildingName} - {RoomName} {!!ActualArea && <span>{ActualArea}㎡</span>}
        </span>
        <button
          type="button"
          className="icon row-button plain"
          aria-label={`删除${RoomName}`}
          onClick={remove}
        >
          <Icon svg={trash} />
        </button>
      </div>
    );
  };

  override getFields(): readonly FormEntry<keyof ProjectHousesState>[] {
    return [
      <section key="rooms" className="card">
        <h2 className="title">
          已选空间
          <button type="button" className="link" onClick={() => this.goBack()}>
            继续选择
          </button>
        </h2>
        {this.rooms.length ? this.rooms.map(this.renderRoom) : <p className="soft">暂无房源</p>}
      </section>,
      '预订信息',
      { type: 'readonly', title: '项目名称', required: true, valueAttr: 'transactionModalCompanyName' },
      {
        type: 'date',
        title: '预订开始日期',
        required: true,
        attr: 'bookStartTime',
        placeholder: '请选择',
      },
      { type: 'date', title: '预订结束日期', required: true, attr: 'bookEndTime', placeholder: '请选择' },
      { type: 'textarea', title: '预订备注', required: true, attr: 'bookRemark', count: 300 },
    ];
  }

  /**
   * The houses are no input field, so a word stands for them: two picked rooms give 'some', and
   * once both are removed the value is '', which `required` turns down. The other entries are read
   * from the state by their attr.
   */
  override getCheckData(): FormCheckItem[] {
    return [
      { text: '项目名称', attr: 'transactionModalCompanyName', checks: required },
      { text: '意向房源', value: this.rooms.length ? 'some' : '', checks: required },
      { text: '预订开始日期', attr: 'bookStartTime', checks: required },
      { text: '预订结束日期', attr: 'bookEndTime', checks: required },
      { text: '预订备注', attr: 'bookRemark', checks: required },
    ];
  }

  override submit(): unknown {
    const [start, end] = [parseDate(this.getState('bookStartTime')), parseDate(this.getState('bookEndTime'))];
    // Only a start after the end is stopped: the 2nd to the 1st of a month fails, while a booking
    // that starts and ends on the same day goes through. Nothing has been sent at this point.
    if (start! > end!) {
      toast.fail('预订结束时间必须大于等于开始时间！', 1);
      return undefined;
    }
    const { ID } = this.getState('project')!;
    return this.send(projectHouses.projectToIntention(), {
      question: '确认将本项目转为意向项目吗？',
      ok: '确认',
      creates: true,
      // Uses the ID taken out before sending, so it asks about the same project whatever the state
      // holds by then.
      find: () => this.dispatch(projectHouses.findIntention(ID)),
      content: [this.rooms.map(room => room.ID), start, end, this.getState('bookRemark')],
      done: '操作成功！',
      // The plan has nothing left to hand on, and the next follow-up nothing to take along.
      after: () => {
        // inputData reaches the model of this page and the dispatch that of the project's detail
        // page. Clearing just one would leave the old picks in the other.
        const none = { currentSelectedRooms: undefined };
        this.inputData(none);
        void this.dispatch(projectdetail.input(none));
      },
      // One step back is where rooms are picked, as the 继续选择 button above shows. Two steps pass
      // over it, since there is nothing more to pick.
      leave: () => this.goBackOver(2),
    });
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '提 交', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ChosenRoomsPage);
