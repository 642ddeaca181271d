import phone from '@tabler/icons/outline/phone.svg?raw';
import plus from '@tabler/icons/outline/plus.svg?raw';
import scan from '@tabler/icons/outline/scan.svg?raw';
import type { ReactNode } from 'react';
import { isMe } from '@/api/account/currentUser';
import {
  AllotType,
  type Clue,
  type ClueListRow,
  CluePoolTab,
  ClueStatus,
  type RoleUser,
} from '@/api/clues/records';
import { AddMenu } from '@/components/AddMenu';
import { dialPhone } from '@/components/asking';
import { showAlert } from '@/components/dialogs';
import { FootTabs } from '@/components/FootTabs';
import { TitleMenu } from '@/components/HeaderMenu';
import { StageTabs } from '@/components/StageTabs';
import { SwipeAction } from '@/components/SwipeAction';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { Page as AllotPersonPicker } from '@/shared/choosers/AllotPersonPicker';
import { formatTrackTime } from '@/shared/followUps/followUps';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { afterScan } from '@/shared/scanCard';
import { clueDetail } from '../models/clueDetail';
import { type CluesState, clues } from '../models/clues';
import '@/components/rows.css';
import './Clue.css';

const { ALLCLUE, MYCLUES, ALLOT } = CluePoolTab;
const sources = 'MERCHANTS/xiangmly';
const allotFilters = [
  { label: '待分配', value: false },
  { label: '已分配', value: true },
];

/** The clues of the leasing staff. Managers allot them, the others follow up their own or grab new ones. */
export class CluePoolPage extends FilterListPage<CluesState> {
  static override namespace = clues.namespace;
  static ownState = [];
  override needs = ['isMerchantsStaff'] as const;
  override searchDelay = 0;
  override sliderResetData = { cluesFromChose: undefined };

  override componentDidMount(): void {
    const begin = (isManager: boolean) => {
      const tabIndex = this.getSearchParam('ispool')
        ? ALLCLUE
        : isManager && !this.getSearchParam('ismyclue')
          ? ALLOT
          : MYCLUES;
      void this.inputSearchWithCur({ tabIndex });
    };
    void this.dispatch(clues.IsMerchantsStaff(undefined, { callback: begin }));
    void this.dispatch(clues.getEnumClueStatusCount());
    void this.dispatch(clues.getClueConfig());
    void this.getTags({ codes: sources });
  }

  protected override onReturn(): void {
    this.renew();
  }

  private renew = (): void => {
    void this.backRefreshList();
    void this.dispatch(clues.getEnumClueStatusCount());
  };

  private get tab(): CluePoolTab {
    return this.getState('tabIndex');
  }

  // ---- What is asked for ----

  override renderHeaderContent(): ReactNode {
    if (!this.hasLoaded) return '线索池';
    if (this.tab === ALLCLUE) return '抢单池';
    if (this.tab === MYCLUES) return '我的线索';
    const chosen = allotFilters.find(({ value }) => value === this.getState('IsAllot'))!.label;
    return (
      <TitleMenu
        title={`线索库-${chosen}`}
        chosen={chosen}
        options={allotFilters}
        onChoose={({ value: IsAllot }) => void this.inputSearchWithCur({ IsAllot })}
      />
    );
  }

  override renderHeaderRight(): ReactNode {
    return this.tab === MYCLUES && super.renderHeaderRight();
  }

  override openDrawer(): void {
    if (this.tab === MYCLUES) super.openDrawer();
  }

  override getFilters(): FilterEntry<keyof CluesState>[] {
    return [{ title: '线索来源', attr: 'cluesFromChose', code: sources }];
  }

  override sidebarReset(): void {
    void this.inputSearchWithCur(this.sliderResetData);
  }

  override renderHeadBody(): ReactNode {
    if (!this.hasLoaded || this.tab === ALLCLUE) return null;
    return (
      <>
        {this.renderSearch({ placeholder: '请输入姓名 | 联系电话 ' })}
        {this.tab === MYCLUES &&
          this.renderPart(
            'myClueStatus',
            stages => (
              <StageTabs
                stages={stages}
                chosen={this.getState('mytabTag')}
                onChoose={mytabTag => void this.inputSearchWithCur({ mytabTag })}
              />
            ),
            <StageTabs />,
          )}
      </>
    );
  }

  // ---- A clue, and what can be done with it ----

  private call = ({ ID, FullName = '', Mobile }: Clue): void => {
    if (!Mobile) {
      toast.fail('无号码可拨打');
      return;
    }
    const register = () =>
      this.goTo(`addCluesTrack?clueID=${ID}&clueFullName=${encodeURIComponent(FullName)}`);
    const text = `系统检测到您对线索 ${FullName} 进行了电话跟进是否立刻进行跟进登记？`;
    dialPhone(Mobile, () =>
      showAlert('温馨提示', text, [{ text: '取消' }, { text: '去登记', onTap: register }]),
    );
  };

  private renderCall(clue: Clue): ReactNode {
    const { OperatorID, Operator, Mobile } = clue;
    const isOthers = this.tab === ALLOT && this.getState('IsAllot') && !isMe(Number(OperatorID));
    const refuse = () => toast.fail(`您无法直接联系该用户，请联系负责人 ${Operator}`);
    return (
      <button
        type="button"
        className={`icon row-button ${isOthers || !Mobile ? 'off' : ''}`}
        aria-label="拨打电话"
        onClick={() => (isOthers ? refuse() : this.call(clue))}
      >
        <Icon svg={phone} />
      </button>
    );
  }

  private grab({ ID }: Clue): void {
    void this.send(clues.loot(ID), {
      creates: true,
      find: () => this.dispatch(clueDetail.findGrabbed(ID)),
      isOwn: true,
      content: ID,
      about: ID,
      done: '抢单成功',
      after: this.renew,
      failed: this.renew,
      leave: false,
    });
  }

  private publish({ ID }: Clue): void {
    void this.send(clues.publish(ID), {
      title: '发布确认',
      question: '您确认要将该线索发布至抢单池吗？',
      ok: '确认',
      creates: true,
      about: ID,
      done: '发布成功',
      after: this.renew,
      leave: false,
    });
  }

  private renderName({ IndustryCategory, FullName, Mobile }: Clue): ReactNode {
    return (
      <p className="who">
        {IndustryCategory && <span className="soft ellipsis">[{IndustryCategory}]</span>}
        <strong className="ellipsis">{FullName}</strong>
        <span>{Mobile}</span>
      </p>
    );
  }

  /** The newest that was done about it. */
  private renderTrace({ ClueTrace: trace }: ClueListRow): ReactNode {
    return trace ? (
      <p className="two-lines">
        <span className="soft">
          {formatTrackTime(trace.InputTime, 'MM.dd')}&nbsp;&nbsp;{trace.Inputer}：
        </span>
        {trace.Summary}
      </p>
    ) : (
      <p className="soft">暂无跟踪记录</p>
    );
  }

  private renderLine(row: ClueListRow, path: string, action: ReactNode): ReactNode {
    return (
      <div className="adm-list-item row">
        <div className="adm-list-item-content">
          <Tap className="adm-list-item-content-main lines whole-row" onClick={() => this.goTo(path)}>
            {this.renderName(row.Clue)}
          </Tap>
          {action}
        </div>
      </div>
    );
  }

  /** What somebody follows up says what was done last. */
  private renderRecord(row: ClueListRow, look = ''): ReactNode {
    const { Clue: clue } = row;
    return (
      <div className={`record ${look}`}>
        <Tap className="lines whole-row" onClick={() => this.goTo(`clueDetail/${clue.ID}`)}>
          {this.renderName(clue)}
          {this.renderTrace(row)}
        </Tap>
        {this.renderCall(clue)}
      </div>
    );
  }

  private renderInLibrary(row: ClueListRow): ReactNode {
    const { Clue: clue } = row;
    const isAllotted = this.getState('IsAllot');
    const allot = {
      key: 'allot',
      text: isAllotted ? '再分配' : '分配',
      color: 'primary',
      onClick: () => this.inputData({ allotted: clue, showAllot: true }),
    };
    const publish = { key: 'publish', text: '发布', color: 'weak', onClick: () => this.publish(clue) };
    const actions = isAllotted
      ? clue.Status === ClueStatus.CONVERTED
        ? [{ key: 'converted', text: '已立项', color: 'weak' }]
        : [allot]
      : this.getState('isPublishClue')
        ? [publish, allot]
        : [allot];
    return (
      <SwipeAction className={isAllotted ? 'card clue' : ''} rightActions={actions}>
        {isAllotted
          ? this.renderRecord(row)
          : this.renderLine(row, `clueDetail/${clue.ID}?isallot=true`, this.renderCall(clue))}
      </SwipeAction>
    );
  }

  override renderItemsContent(row: ClueListRow): ReactNode {
    const { Clue: clue } = row;
    if (this.tab === ALLOT) return this.renderInLibrary(row);
    if (this.tab === MYCLUES) return this.renderRecord(row, 'card');
    return this.renderLine(
      row,
      `clueDetail/${clue.ID}?ispool=true`,
      <button type="button" className="link" onClick={() => this.grab(clue)}>
        {' 抢 '}
      </button>,
    );
  }

  override render(): ReactNode {
    const hasCards = this.tab === MYCLUES || (this.tab === ALLOT && this.getState('IsAllot'));
    this.bodyClass = hasCards ? 'gray-bg container-no-white' : 'row-list';
    return super.render();
  }

  // ---- What the page offers beside its list ----

  private scan = () =>
    this.send(clues.scanclick(), { after: afterScan(() => this.goTo('cluesSweepcodeCard/1')) });

  private renderTabs(): ReactNode {
    const [isManager, isPublic] = [this.getState('isMerchantsStaff'), this.getState('isPublishClue')];
    if (!isManager && !isPublic) return null;
    return (
      <FootTabs
        tabs={[
          ...(isManager ? [{ title: '线索库', value: ALLOT }] : []),
          { title: '我的线索', value: MYCLUES },
          ...(isPublic ? [{ title: '抢单池', value: ALLCLUE }] : []),
        ]}
        open={this.tab}
        onOpen={tabIndex => void this.inputSearchWithCur({ tabIndex, cluesFromChose: undefined })}
      />
    );
  }

  override renderFooter(): ReactNode {
    const allotted = this.getState('allotted');
    return (
      <>
        {this.tab === MYCLUES && (
          <AddMenu
            entries={[
              { text: '扫一扫', svg: scan, onTap: this.scan },
              { text: '新增线索', svg: plus, onTap: () => this.goTo('editClue/0') },
            ]}
          />
        )}
        {this.renderFault('isPublishClue')}
        {this.renderTabs()}
        {this.renderEmbeddedView(AllotPersonPicker, {
          isOpen: this.getState('showAllot'),
          allotType: AllotType.Clue,
          parkID: allotted?.ParkID,
          close: () => this.inputData({ showAllot: false }),
          selected: (person: RoleUser) =>
            this.send(clues.forwardingClues({ IDs: [allotted!.ID], person }), {
              creates: true,
              about: allotted!.ID,
              done: '线索分配成功',
              after: this.renew,
              leave: false,
            }),
        })}
      </>
    );
  }
}

export const Page = connectPage(CluePoolPage);
