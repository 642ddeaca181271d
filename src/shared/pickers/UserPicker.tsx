/*
 * Lets the user pick people from a searchable list that can be narrowed to a department. Opening
 * copies the page's selection into the model's state; taps change only that copy, and the page
 * learns of it when `confirm` hands over the answer. `UserList` does the work, and `FirmUserList`
 * replaces its model, its order of answering and what "全选" takes. The exported wrappers turn
 * `isOpen` and `selected` into the `visible` and `picked` that the connected lists expect.
 */
import users from '@tabler/icons/outline/users.svg?raw';
import { memo, type ReactNode } from 'react';
import type { PickedDept, PickedUser } from '@/api/contacts/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { Letter } from '@/components/Letter';
import { PickerLabel } from '@/components/PickerLabel';
import { Popup } from '@/components/Popup';
import { TreeList } from '@/components/TreeList';
import { useBack } from '@/components/useBack';
import { connectPage } from '@/framework/connectPage';
import { NavBar } from '@/framework/frame/NavBar';
import { listStatus } from '@/framework/pagedList';
import { isSame } from '@/framework/utils/isSame';
import { SearchListPage } from '../pages/SearchListPage';
import { type ContactUserState, contactUser, contactUser2 } from './contactUser';
import { PickedPeople } from './PickedPeople';
import { PickerBar } from './PickerBar';
import { asPicked, idOf, nameOf } from './pickedUsers';
import './SelectModal.css';
import './UserPicker.css';

interface UserPickerProps {
  /**
   * Called during each rendering of the wrapper, so the page must render again for a change to
   * show.
   */
  isOpen: () => boolean;
  /** Who is ticked when it opens. */
  selected?: readonly PickedUser[];
  /** The department whose people are listed first. */
  dept?: PickedDept;
  /**
   * Left out, it means several for `UserPicker` and one for `FirmUserPicker`.
   */
  multiple?: boolean;
  cancel: () => void;
  /**
   * `dept` is the department that the list is narrowed to at that moment, which may differ from
   * the one given, or be undefined.
   */
  confirm: (users: PickedUser[], dept?: PickedDept) => void;
}

interface ListProps extends Omit<UserPickerProps, 'isOpen' | 'selected'> {
  visible: boolean;
  /**
   * The page's `selected`. The model's state has a `selected` too, which is the working copy.
   */
  picked?: readonly PickedUser[];
}

interface PersonChoiceProps {
  user: PickedUser;
  isPicked: boolean;
  isOnlyOne: boolean;
  /**
   * Must stay the same function between renderings, or `memo` would draw every row again.
   */
  onToggle: (user: PickedUser) => void;
}

/** There may be thousands of them, and a tap changes one. */
const PersonChoice = memo(({ user, isPicked, isOnlyOne, onToggle }: PersonChoiceProps) => (
  <ChoiceRow
    type={isOnlyOne ? 'radio' : 'checkbox'}
    isChosen={isPicked}
    onChoose={() => onToggle(user)}
    mark={<Letter name={nameOf(user)} letter={user.Avatar} />}
  >
    {nameOf(user)}
  </ChoiceRow>
));

/** A tap beside the departments closes them. */
function DeptFilter({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  useBack(onClose);
  return (
    <div className="people-depts" onClick={onClose}>
      <div onClick={event => event.stopPropagation()}>{children}</div>
    </div>
  );
}

class UserList extends SearchListPage<ContactUserState, ListProps> {
  static override namespace = contactUser.namespace;
  static ownState = [];
  protected readonly model = contactUser;
  override searchDelay = 500;

  /**
   * Mounting loads nothing, since the picker stands in the page while closed. Loading is left to
   * `open`.
   */
  override componentDidMount(): void {}

  /** What was loaded for this department already is there at once. Anybody else must not be chosen in its place. */
  private open = (): void => {
    const { picked: selected = [], dept } = this.props;
    // The list counts as held only if its newest load didn't fail and asked for an empty search in
    // this very department. After a search for "张", the next opening therefore loads afresh.
    const newest = listStatus(this.props.state);
    const isHeld = !!newest && !newest.hasFailed && isSame(newest.asked, { Key: '', dept });
    this.inputData({ selected, dept, Key: '', ...(!isHeld && { Items: undefined }) });
    if (!isHeld) void this.getList();
    if (!this.getState('depts')) void this.dispatch(this.model.getDept());
  };

  /**
   * Each load starts at page 1. It goes through `this.model`, so a subclass that replaces the
   * model needs no `getList` of its own.
   */
  override getList(): Promise<unknown> {
    return this.dispatch(this.model.getAllContacts({ PageIndex: 1 }));
  }

  /**
   * Serves both the search box and the department filter. Without a `Key` the filters are passed
   * on as they are, and a `dept` that is undefined lifts the filter. With one, whitespace is
   * dropped first: "张 三" searches for "张三", and a blank typed after "张三" starts no search because
   * the text is the same.
   */
  override inputSearchWithCur({ Key, ...filters }: { Key?: string; dept?: PickedDept } = {}) {
    this.inputData({ showDept: false, showSelected: false });
    if (Key === undefined) return super.inputSearchWithCur(filters);
    const text = Key.replace(/\s/g, '');
    return text === this.getState('Key') ? Promise.resolve() : super.inputSearchWithCur({ Key: text });
  }

  /**
   * Stops a search that is still waiting, and folds both overlays so that the next opening starts
   * without them. The selection stays in the state until `open` overwrites it.
   */
  private close(): void {
    this.clearSearchTimer();
    this.inputData({ showDept: false, showSelected: false });
  }

  private cancel = (): void => {
    this.close();
    this.props.cancel();
  };

  private confirm = (): void => {
    // Closing leaves `selected` and `dept` alone, so both can still be read for the answer.
    this.close();
    this.props.confirm(this.answer(), this.getState('dept'));
  };

  /** In the order of the list. */
  protected answer(): PickedUser[] {
    // An `Index` other than 0 is kept; otherwise the place among the loaded rows is looked up.
    // Somebody who isn't loaded gets 0 in place of -1, and so comes first. With equal places the
    // order of picking remains, as the sort is stable.
    const place = ({ ID, Index }: PickedUser) =>
      Index ||
      Math.max(
        0,
        this.getRows().findIndex(user => user.ID === ID),
      );
    return this.getState('selected')
      .map(user => ({ ...user, Index: place(user) }))
      .sort((one, other) => one.Index - other.Index);
  }

  /**
   * The IDs of the selection, kept with the list they were made from.
   */
  private held: { selected?: readonly PickedUser[]; ids: Set<unknown> } = { ids: new Set() };

  /**
   * Every row asks for this set, so it is built once for each list. The comparison is by identity:
   * `selected` must be replaced and never changed in place, or the ticks would go stale.
   */
  private get pickedIDs(): Set<unknown> {
    const selected = this.getState('selected');
    if (selected !== this.held.selected) this.held = { selected, ids: new Set(selected.map(idOf)) };
    return this.held.ids;
  }

  /**
   * With `multiple`, a tap adds or removes this one person. Without it, a tap replaces whoever was
   * picked, and a tap on the picked person leaves nobody.
   */
  private toggle = (user: PickedUser): void => {
    const isPicked = this.pickedIDs.has(idOf(user));
    const others = this.getState('selected').filter(picked => idOf(picked) !== idOf(user));
    if (isPicked) this.select(this.props.multiple ? others : []);
    else this.select([...(this.props.multiple ? others : []), asPicked(user)]);
  };

  private select(selected: PickedUser[]): void {
    // With the last person removed, the popup of picked people would be empty, so it closes.
    this.inputData({ selected, ...(selected.length === 0 && { showSelected: false }) });
  }

  private get hasAll(): boolean {
    const rows = this.getRows();
    // The length is tested because `every` is true for an empty list, which would tick "全选" with
    // nobody there.
    return rows.length > 0 && rows.every(({ ID }) => this.pickedIDs.has(ID));
  }

  /** Everybody who is listed, beside those who are picked already. */
  protected withAll(): PickedUser[] {
    return [...this.getState('selected'), ...this.getRows().filter(({ ID }) => !this.pickedIDs.has(ID))];
  }

  private toggleAll = (): void => {
    const listed = new Set(this.getRows().map(idOf));
    // Those who are picked but not listed, from another department for one, survive the unticking.
    // With A and B picked and B and C listed, the first tap gives A, B and C, and the second
    // leaves A.
    const others = this.getState('selected').filter(user => !listed.has(idOf(user)));
    // Whoever works in two departments may be listed twice.
    const all = new Map(this.withAll().map(user => [idOf(user), asPicked(user)]));
    this.select(this.hasAll ? others : [...all.values()]);
  };

  protected renderTitle(): ReactNode {
    return <PickerBar onBack={this.cancel}>选择人员</PickerBar>;
  }

  protected renderFilter(): ReactNode {
    const { dept, depts, showDept } = this.props.state!.toObject();
    return (
      <div className="people-filter">
        <PickerLabel onClick={() => this.inputData({ showDept: !showDept })}>
          <span className="soft">筛选：</span>
          <span className="ellipsis">{(dept ?? depts?.[0])?.DeptName}</span>
        </PickerLabel>
        {this.props.multiple && (
          <label>
            <input type="checkbox" checked={this.hasAll} onChange={this.toggleAll} />
            全选
          </label>
        )}
      </div>
    );
  }

  /** A second tap on a department lists everybody again. */
  private renderDepts(): ReactNode {
    const depts = this.getState('depts');
    if (!depts) return this.renderMissing('depts');
    const current = this.getState('dept')?.ID;
    // Only the ID and the name are kept of a department; this pair is also what `confirm` hands to
    // the page.
    const choose = ({ ID, DeptName }: PickedDept) =>
      void this.inputSearchWithCur({ dept: ID === current ? undefined : { ID, DeptName } });
    return <TreeList datas={depts} current={current} partSelect={choose} />;
  }

  override renderItemsContent(user: PickedUser): ReactNode {
    return (
      <PersonChoice
        user={user}
        isPicked={this.pickedIDs.has(user.ID)}
        isOnlyOne={!this.props.multiple}
        onToggle={this.toggle}
      />
    );
  }

  /**
   * Drawn twice, under the list and inside the popup of picked people. The count opens that popup
   * from the first and closes it from the second.
   */
  override renderFooter(): ReactNode {
    const { length } = this.getState('selected');
    const count = {
      text: `(${length})`,
      icon: { svg: users, label: `已选 ${length} 人` },
      disabled: length === 0,
      onTap: () => this.inputData({ showSelected: !this.getState('showSelected') }),
    };
    return (
      <Foot
        buttons={[
          { text: '取消', onTap: this.cancel },
          ...(this.props.multiple ? [count] : []),
          { text: '确定', onTap: this.confirm, primary: true },
        ]}
      />
    );
  }

  override render(): ReactNode {
    return (
      <Popup
        name="选择人员"
        position="full"
        className="tree-model"
        visible={this.props.visible}
        onClose={this.cancel}
        onOpen={this.open}
      >
        {this.renderTitle()}
        {this.renderSearch({ placeholder: '搜索' })}
        {this.renderFilter()}
        <div className="people-below">
          <div
            className="container-fill container-column container-scrollable container-no-white"
            ref={this.refScroll}
          >
            {this.getListView()}
          </div>
          {this.renderFooter()}
          {this.getState('showDept') && (
            <DeptFilter onClose={() => this.inputData({ showDept: false })}>{this.renderDepts()}</DeptFilter>
          )}
        </div>
        <Popup
          name="已选人员"
          visible={!!this.getState('showSelected')}
          onClose={() => this.inputData({ showSelected: false })}
        >
          <PickedPeople people={this.getState('selected')} onRemove={this.toggle} />
          {this.renderFooter()}
        </Popup>
      </Popup>
    );
  }
}

/**
 * `namespace` and `model` have to be replaced together: one names the state that is read, the
 * other the effects that load it.
 */
class FirmUserList extends UserList {
  static override namespace = contactUser2.namespace;
  protected override readonly model = contactUser2;
  override searchDelay = 0;

  /** In the order in which they were picked. */
  protected override answer(): PickedUser[] {
    return [...this.getState('selected')];
  }

  /** Nobody but those who are listed. */
  protected override withAll(): PickedUser[] {
    // `toggleAll` thus drops whoever is picked but not listed: with A picked and B and C listed, B
    // and C remain.
    return this.getRows();
  }

  /**
   * This bar has no way back of its own and doesn't depend on WeChat; "取消" in the foot leaves the
   * picker.
   */
  protected override renderTitle(): ReactNode {
    return <NavBar>选择人员</NavBar>;
  }
}

const UnitUsers = connectPage(UserList);
const FirmUsers = connectPage(FirmUserList);

/** Picks people of the unit, several unless told otherwise, and answers them in the order of the list. It is used like `FirmUserPicker`. */
export const UserPicker = ({ isOpen, selected, multiple = true, ...props }: UserPickerProps) => (
  <UnitUsers {...props} picked={selected} multiple={multiple} visible={isOpen()} />
);

/**
 * Picks one of the firm's people, or several. It stands in the page's body all the time; the people are loaded when
 * it opens, unless it holds them already.
 *
 *     <FirmUserPicker
 *       isOpen={() => !!this.getState('isOpen')}
 *       selected={this.getState('users')}
 *       multiple
 *       cancel={() => this.inputData({ isOpen: false })}
 *       confirm={users => this.inputData({ isOpen: false, users })}
 *     />
 */
export const FirmUserPicker = ({ isOpen, selected, ...props }: UserPickerProps) => (
  <FirmUsers {...props} picked={selected} visible={isOpen()} />
);
