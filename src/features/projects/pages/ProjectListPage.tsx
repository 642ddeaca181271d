/*
 * Shows rental projects in three tabs: all of them, one's own, and those that wait for a decision.
 * The chosen tab, the kind of waiting, the stage and the filters sit in the shared model state,
 * and most handlers change them through `inputSearchWithCur`, so the list and its search
 * conditions move together. Two role answers decide the first tab and which tabs the foot offers.
 * In the waiting tab a row can be swiped: assigning and sending back first store the row as
 * `selectedItem` and open a dialog, while passing an audit is sent straight from the row.
 */
import menu from '@tabler/icons/outline/menu-2.svg?raw';
import plus from '@tabler/icons/outline/plus.svg?raw';
import scan from '@tabler/icons/outline/scan.svg?raw';
import type { ReactNode } from 'react';
import { AllotType, CardScanOrigin, type RoleUser } from '@/api/clues/records';
import {
  ProjectAuditStatus,
  ProjectListTab,
  ProjectWaitingKind,
  projectStatusClass,
  type RentalProject,
  type RentalProjectRow,
  RentalProjectStatus,
} from '@/api/projects/records';
import { AddMenu } from '@/components/AddMenu';
import { FootTabs } from '@/components/FootTabs';
import { Popup } from '@/components/Popup';
import { ReasonModal } from '@/components/ReasonModal';
import { StageTabs } from '@/components/StageTabs';
import { SwipeAction } from '@/components/SwipeAction';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Page as AllotPersonPicker } from '@/shared/choosers/AllotPersonPicker';
import { formatTrackTime } from '@/shared/followUps/followUps';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { afterScan } from '@/shared/scanCard';
import { type ProjectListState, project, projectFilters } from '../models/project';
import '@/components/rows.css';

const { All, My, Waiting } = ProjectListTab;
const { Allot, Audit } = ProjectWaitingKind;

/**
 * Used both for the title of the waiting tab and for the entries of its menu, so the two can't
 * differ.
 */
const waitingNames = { [Allot]: '待分配', [Audit]: '待审核' };

/**
 * The codes are the same four that `componentDidMount` requests with `getTags`; a filter added
 * here needs its code there too.
 */
const filters: readonly FilterEntry<keyof ProjectListState>[] = [
  { title: '业务类型', attr: 'EntryModelValueList', code: 'MERCHANTS/ruzfs' },
  { title: '重要程度', attr: 'ImportanceValue', code: 'MERCHANTS/zhongyx' },
  { title: '项目来源', attr: 'ProjectSourceValue', code: 'MERCHANTS/xiangmly' },
  { title: '成交概率', attr: 'IntentionLevelValue', code: 'MERCHANTS/yixdj' },
];

/** What a project of the library waits for. */
function waitsFor({ ProjectManager, AuditStatus, Status }: RentalProject): ProjectWaitingKind | undefined {
  // A missing manager comes first: a project that has none and is also waiting for its audit
  // counts as `Allot`, not `Audit`. A failed project with a manager waits for nothing, even while
  // its audit status is still `Wait`.
  if (!ProjectManager) return Allot;
  return AuditStatus === ProjectAuditStatus.Wait && Status !== RentalProjectStatus.Fail ? Audit : undefined;
}

/** The investment projects. Managers see all of them, and handle what waits right in the list. */
export class ProjectListPage extends FilterListPage<ProjectListState> {
  static override namespace = project.namespace;
  static ownState = [];
  override headerContent = '招商项目';
  override needs = ['isMerchantsStaff', 'isInMultiRoles'] as const;
  override searchDelay = 0;
  /**
   * Each name stays as a key with the value undefined, so `sidebarReset` passes an explicit entry
   * for every filter name instead of an empty object that would change nothing.
   */
  override sliderResetData = Object.fromEntries(projectFilters.map(name => [name, undefined]));

  /**
   * The requests start together and may be answered in either order. `begin` is therefore the
   * callback of both role requests, and checks for itself whether it may go on.
   */
  override componentDidMount(): void {
    void this.getTags({ codes: 'MERCHANTS/zhongyx,MERCHANTS/xiangmly,MERCHANTS/yixdj,MERCHANTS/ruzfs' });
    void this.dispatch(project.isInMultiRoles(undefined, { callback: this.begin }));
    void this.dispatch(project.IsMerchantsStaff(undefined, { callback: this.begin }));
  }

  /** Once both roles are known. */
  private begin = (): void => {
    // Anyone who isn't merchants staff starts with their own projects. Staff start with all of
    // them, unless the address carries a non-empty `ismyproject`.
    const isOwn = !this.getState('isMerchantsStaff') || !!this.getSearchParam('ismyproject');
    // The callback of the first answer can come before the other role is there; `hasLoaded` keeps
    // it from opening a tab too early.
    if (this.hasLoaded) this.openTab(isOwn ? My : All);
  };

  /**
   * The page returned from may have changed a project, so both the rows and the stage counts are
   * fetched again, and a menu left open is closed.
   */
  protected override onReturn(): void {
    this.inputData({ showWaiting: false });
    void this.backRefreshList();
    this.countStages();
  }

  private get tab(): ProjectListTab {
    return this.getState('tabIndex');
  }

  private countStages(): void {
    // The waiting tab draws no stage tabs, so there is nothing to count for it.
    if (this.tab === Waiting) return;
    // `as const` keeps the type of the flag at the literal `true` rather than `boolean`. Exactly
    // one of the two flags is sent.
    const whose = this.tab === My ? { IsSelfProjects: true as const } : { IsWholePlan: true as const };
    void this.dispatch(project.getCatalogueEnumRentalProjectStatus(whose));
  }

  private openTab = (tabIndex: ProjectListTab): void => {
    // Tapping the waiting tab only opens its menu. The current tab and its list stay as they are
    // until a kind is chosen there, which leads to `openWaitingList`.
    if (tabIndex === Waiting) {
      this.inputData({ showWaiting: true });
      return;
    }
    // Clearing `waitingIndex` gives the waiting tab its general title back and keeps `open` from
    // adding an old kind to the address of a project. `countStages` reads the tab from the state,
    // so it has to follow this call.
    void this.inputSearchWithCur({ tabIndex, waitingIndex: undefined });
    this.countStages();
  };

  /**
   * The tab and the kind are set in one step, because the row actions and the tab title depend on
   * `waitingIndex`. `Key` is cleared so that words searched in the previous list don't narrow this
   * one.
   */
  private openWaitingList(waitingIndex: ProjectWaitingKind): void {
    void this.inputSearchWithCur({ tabIndex: Waiting, waitingIndex, showWaiting: false, Key: undefined });
  }

  override getFilters(): readonly FilterEntry<keyof ProjectListState>[] {
    return filters;
  }

  override sidebarReset(): void {
    void this.inputSearchWithCur(this.sliderResetData);
  }

  override renderHeaderRight(): ReactNode {
    return this.tab === Waiting ? null : super.renderHeaderRight();
  }

  override openDrawer(): void {
    // The waiting tab has no filter drawer. `renderHeaderRight` already leaves out the header part
    // there, and this check also covers calls that come another way.
    if (this.tab !== Waiting) super.openDrawer();
  }

  /**
   * The `key` on the search box changes with `waitingIndex`, so React builds a new box and the
   * typed text goes away together with the cleared `Key`. Switching between the other two tabs
   * keeps `waitingIndex` undefined, and the box stays.
   */
  override renderHeadBody(): ReactNode {
    return (
      <>
        {/* A list of what waits begins without a search. */}
        <div key={this.getState('waitingIndex')}>
          {this.renderSearch({ placeholder: '请输入项目名称 | 项目经理' })}
        </div>
        {this.tab !== Waiting &&
          this.renderPart(
            'projectCatalogue',
            stages => (
              <StageTabs
                stages={stages}
                classOf={projectStatusClass}
                chosen={this.getState('ProjectStageValue')}
                onChoose={ProjectStageValue => void this.inputSearchWithCur({ ProjectStageValue })}
              />
            ),
            this.tellsFailure && !this.hasLoaded ? null : <StageTabs />,
          )}
      </>
    );
  }

  // ---- Rows ----

  private open({ RentalProject }: RentalProjectRow): void {
    // In the tab of all projects the kind is worked out from the record; elsewhere it is the kind
    // of the opened list, which is undefined in the tab of one's own projects. For example, a
    // project without a manager opened from all projects gets the `Allot` value as `waitingIndex`
    // in its address, and one that waits for nothing gets no query.
    const kind = this.tab === All ? waitsFor(RentalProject) : this.getState('waitingIndex');
    this.goTo(`projectdetails/${RentalProject.ID}${kind ? `?waitingIndex=${kind}` : ''}`);
  }

  private renderName({ IndustryCategory, ProjectName }: RentalProject): ReactNode {
    return (
      <p className="headline two-lines">
        {IndustryCategory && <span className="soft">[{IndustryCategory}] </span>}
        <strong>{ProjectName}</strong>
      </p>
    );
  }

  /**
   * Only the first entry of `TrackList` is shown. A list that is undefined or empty gives no
   * `track` and the plain notice; an entry without content keeps its time and author, followed by
   * the same words.
   */
  private renderTrack({ TrackList: [track] = [] }: RentalProjectRow): ReactNode {
    if (!track) return <p className="soft">暂无跟踪记录</p>;
    return (
      <p className="two-lines">
        <span className="soft">
          {formatTrackTime(track.InputTime, 'MM.dd')}&nbsp; {track.Tracker}：
        </span>
        {track.Content || '暂无跟踪记录'}
      </p>
    );
  }

  /**
   * Read only for rows of the waiting tab, where `waitingIndex` tells which decision is due.
   * Everything but `Allot` gets the two audit actions.
   */
  private get actions() {
    if (this.getState('waitingIndex') === Allot) {
      const allot = (selectedItem: RentalProjectRow) => this.inputData({ selectedItem, showAllot: true });
      return [{ key: 'allot', text: '分配', color: 'primary', run: allot }];
    }
    return [
      { key: 'pass', text: '审核通过', color: 'primary', run: this.pass },
      {
        key: 'back',
        text: '审核退回',
        color: 'weak',
        // Sending back needs a reason, so this stores the row and opens the modal; the request
        // follows from its `onOk`.
        run: (selectedItem: RentalProjectRow) => this.inputData({ selectedItem, showAudit: true }),
      },
    ];
  }

  override renderBody(): ReactNode {
    const list = super.renderBody();
    return this.tab === Waiting ? <div className="row-list">{list}</div> : list;
  }

  override renderItemsContent(row: RentalProjectRow): ReactNode {
    const open = () => this.open(row);
    if (this.tab !== Waiting) {
      return (
        <Tap className="record card" onClick={open}>
          <div className="lines">
            {this.renderName(row.RentalProject)}
            {this.renderTrack(row)}
          </div>
        </Tap>
      );
    }
    // `run` is taken out of each action and wrapped in an `onClick` that already knows the row, so
    // `SwipeAction` needs no knowledge of projects.
    return (
      <SwipeAction
        rightActions={this.actions.map(({ run, ...action }) => ({ ...action, onClick: () => void run(row) }))}
      >
        <Tap className="adm-list-item row" onClick={open}>
          <div className="adm-list-item-content">
            <div className="adm-list-item-content-main lines">{this.renderName(row.RentalProject)}</div>
          </div>
        </Tap>
      </SwipeAction>
    );
  }

  // ---- What a manager decides ----

  private audit(row: RentalProjectRow, AfterAuditStatus: ProjectAuditStatus, Remark = '', question?: string) {
    // Both audit results go through here. Passing brings a question and an empty remark; sending
    // back brings the typed reason and no question, since the modal was already a deliberate step.
    return this.send(project.projectAudit({ AfterAuditStatus, ID: row.RentalProject.ID, Remark }), {
      question,
      ok: '确认',
      creates: true,
      about: row.RentalProject.ID,
      done: '项目审核成功',
      leave: false,
      // Searches again with unchanged conditions, so the list shows the state after the decision.
      after: () => void this.inputSearchWithCur(),
    });
  }

  /**
   * The empty remark is passed explicitly only to reach the fourth parameter, the question.
   */
  private pass = (row: RentalProjectRow) =>
    this.audit(row, ProjectAuditStatus.Success, '', '确认审核通过该项目吗？');

  /**
   * The ID of the chosen person is renamed to `UserId`, because `ID` is the project here.
   * `selectedItem` must be set by then, which the assign action does in the same step that opens
   * the picker.
   */
  private allot = ({ ID: UserId }: RoleUser) => {
    const { ID } = this.getState('selectedItem')!.RentalProject;
    return this.send(project.transferProject({ ProjectIDs: [ID], UserId }), {
      creates: true,
      about: ID,
      done: '项目分配成功',
      leave: false,
      after: () => void this.inputSearchWithCur(),
    });
  };

  private renderDecisions(): ReactNode {
    const row = this.getState('selectedItem');
    // Undefined until a row action has stored its row; the modal then stays hidden, as no listed
    // project matches.
    const ID = row?.RentalProject.ID;
    // What got no answer may have been decided by now.
    const isWaiting = this.getRows().some(({ RentalProject }) => RentalProject.ID === ID);
    // `showAudit` alone doesn't show the modal: once a new list no longer holds the project, it
    // disappears even though the flag is still set.
    return (
      <>
        <ReasonModal
          about={ID}
          visible={isWaiting && !!this.getState('showAudit')}
          title="项目审核"
          placeholder="请输入退回原因(必填)"
          missing="退回原因必填。"
          ok="确认"
          onClose={() => this.inputData({ showAudit: false })}
          onOk={reason => row && this.audit(row, ProjectAuditStatus.Back, reason)}
        />
        <AllotPersonPicker
          allotType={AllotType.Project}
          parkID={row?.RentalProject.ParkID}
          isOpen={!!this.getState('showAllot')}
          close={() => this.inputData({ showAllot: false })}
          selected={this.allot}
        />
      </>
    );
  }

  // ---- The foot ----

  private renderAdd(): ReactNode {
    const read = () => this.goTo(`projectSweepcodeCard/${CardScanOrigin.FROMCLUES}`);
    return (
      <AddMenu
        entries={[
          {
            text: '扫一扫',
            svg: scan,
            // `afterScan` turns the navigation into the handler that runs after the scan request,
            // so the card page opens from there and not directly on the tap.
            onTap: () => this.send(project.scanclick(), { after: afterScan(read) }),
          },
          { text: '新增项目', svg: plus, onTap: () => this.goTo('addProject') },
        ]}
      />
    );
  }

  private renderTabs(): ReactNode {
    const waiting = this.getState('waitingIndex');
    // The waiting tab exists only with `isInMultiRoles`; otherwise the spread adds an empty array.
    // With `Allot` open its title is 待分配 without the menu icon, and the menu below offers just
    // 待审核, as the open kind is filtered out.
    const tabs = [
      { title: '项目库', value: All },
      { title: '我的项目', value: My },
      ...(this.getState('isInMultiRoles')
        ? [
            {
              title: waiting ? waitingNames[waiting] : '我的待办',
              value: Waiting,
              svg: waiting ? undefined : menu,
            },
          ]
        : []),
    ];
    return (
      <>
        <FootTabs tabs={tabs} open={this.tab} onOpen={this.openTab} />
        <Popup
          name="我的待办"
          position="corner"
          className="over-tabs"
          visible={!!this.getState('showWaiting')}
          onClose={() => this.inputData({ showWaiting: false })}
        >
          {[Allot, Audit]
            .filter(kind => kind !== waiting)
            .map(kind => (
              <button
                key={kind}
                type="button"
                className="header-menu-item"
                onClick={() => this.openWaitingList(kind)}
              >
                {waitingNames[kind]}
              </button>
            ))}
        </Popup>
      </>
    );
  }

  /**
   * Without the staff role there are no tabs, so such users stay in the list of their own projects
   * that `begin` opened. Adding a project is offered only in that list.
   */
  override renderFooter(): ReactNode {
    return (
      <>
        {this.tab === My && this.renderAdd()}
        {this.getState('isMerchantsStaff') && this.renderTabs()}
        {this.renderDecisions()}
      </>
    );
  }
}

export const Page = connectPage(ProjectListPage);
