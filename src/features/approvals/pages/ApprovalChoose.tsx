/*
 * Lets the user pick the route that a request takes next and the people on it, in a popup. Opening
 * it copies the given ticks and the form's present data into the model's state, and the ways are
 * asked for with these. Taps change only that state; the page learns of the choice when it is
 * confirmed. If the request has moved on meanwhile, the popup closes itself.
 */
import type { ReactNode } from 'react';
import type { PickedUser } from '@/api/contacts/records';
import type { FlowRoute, RouteApprovers } from '@/api/flowstate/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Letter } from '@/components/Letter';
import { Panel } from '@/components/Panel';
import { end, hasMovedOn, isEnd, offeredBy, requestIn } from '@/features/flowstate/models/sendStep';
import { routeName } from '@/features/flowstate/routeList';
import type { OpenForm } from '@/forms/OpenForm';
import { formDataOf } from '@/forms/send';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { PickerPopup } from '@/shared/pickers/PickerPopup';
import { asPicked, nameOf } from '@/shared/pickers/pickedUsers';
import { type ApprovalChooseState, approvalChoose } from '../models/approvalChoose';
import './ApprovalChoose.css';

interface ApprovalChooseProps {
  /**
   * A function, which is called anew at each render of ApprovalChoose.
   */
  isOpen: () => boolean;
  /** The request: the ways on depend on what has been filled in. */
  form: OpenForm;
  /** What is ticked when it opens. */
  route?: FlowRoute;
  /**
   * Left out, it counts as nobody ticked.
   */
  approvals?: PickedUser[];
  /**
   * Also called when the request has moved on, just before onMovedOn.
   */
  close: () => void;
  /**
   * Called only with a route and at least one person. The popup doesn't close by itself then, so
   * the page has to hide it here.
   */
  confirm: (route: FlowRoute, approvals: PickedUser[]) => void;
  /** Somebody else has decided meanwhile, which has been told. */
  onMovedOn?: () => void;
}

type ListProps = Omit<ApprovalChooseProps, 'isOpen'> & { visible: boolean };

class WayList extends SearchListPage<ApprovalChooseState, ListProps> {
  static override namespace = approvalChoose.namespace;
  static ownState = [];

  /**
   * Empty on purpose of the base class's start: the list is mounted while the popup is still
   * closed, and its first load comes from open.
   */
  override componentDidMount(): void {}

  /**
   * Each opening starts from the props, so ticks that were left unconfirmed last time are gone,
   * and so is the old search text. The form's data is taken at this moment; later changes to the
   * form need another opening.
   */
  private open = (): void => {
    const { form, route: checkedRoute, approvals: checkedApprovals = [] } = this.props;
    const request = { ProjectID: requestIn(form.record).ID, FormData: formDataOf(form) };
    void this.inputSearchWithCur({ ...request, Key: '', checkedRoute, checkedApprovals });
  };

  override async getList(data?: object): Promise<void> {
    await this.dispatch(approvalChoose.getProjectRouter({ ...data }));
    // How the request ended is read from the load state of Items, not from what dispatch returns.
    // Other failures than "moved on" are left to the list.
    const loaded = this.loadOf('Items');
    if (!hasMovedOn(loaded)) return;
    toastError(loaded);
    this.close();
    this.props.onMovedOn?.();
  }

  /**
   * The route counts as well as the person: somebody who stands on routes 7 and 8 is ticked only
   * under the chosen one. IDs are compared, since a new search brings new objects.
   */
  private isChecked(route: FlowRoute, { ID }: PickedUser): boolean {
    const isSameRoute = this.getState('checkedRoute')?.RouteID === route.RouteID;
    return isSameRoute && this.getState('checkedApprovals').some(user => user.ID === ID);
  }

  /** Ticks a person. A new route begins without anybody, and so does each tap where only one person can be asked. */
  private toggle(route: FlowRoute, user: PickedUser): void {
    const isSameRoute = this.getState('checkedRoute')?.RouteID === route.RouteID;
    const kept = isSameRoute && route.AllowParallel ? this.getState('checkedApprovals') : [];
    const others = kept.filter(({ ID }) => ID !== user.ID);
    // Nothing was filtered out, so the person wasn't ticked before. On a parallel route with 4 and
    // 5 ticked, a tap on 5 leaves [4], and a tap on 6 gives [4, 5, 6]. Without AllowParallel kept
    // is empty, so a second tap on the same person leaves him ticked.
    const isAdded = others.length === kept.length;
    this.inputData({
      checkedRoute: route,
      checkedApprovals: isAdded ? [...others, asPicked(user)] : others,
    });
  }

  private close = (): void => {
    // A search that still waits for its timer must not start once the popup is closed.
    this.clearSearchTimer();
    this.props.close();
  };

  private confirm = (): void => {
    const route = this.getState('checkedRoute');
    const approvals = this.getState('checkedApprovals');
    // A route can be left without people, when the last tick is taken away; the popup then stays
    // open with this hint.
    if (!route || !approvals.length) {
      toast.fail('请选择审批人', 1);
      return;
    }
    this.clearSearchTimer();
    this.props.confirm(route, approvals);
  };

  override renderItemsContent(way: RouteApprovers, _: number, index: number): ReactNode {
    const { Route: route } = way;
    const people = isEnd(route) ? [end] : offeredBy(way);
    // Taken from the props and not from the ticks, so that it depends on what the page handed in.
    // That panel begins unfolded, as does the first one.
    const isPreset = this.props.route?.RouteID === route.RouteID;
    return (
      <Panel key={route.RouteID} title={routeName(route)} isClosed={index > 0 && !isPreset}>
        {people.map(user => (
          <ChoiceRow
            key={user.ID}
            type={route.AllowParallel ? 'checkbox' : 'radio'}
            isChosen={this.isChecked(route, user)}
            onChoose={() => this.toggle(route, user)}
            mark={<Letter name={nameOf(user)} letter={user.Avatar} />}
          >
            {nameOf(user)}
          </ChoiceRow>
        ))}
      </Panel>
    );
  }

  override render(): ReactNode {
    return (
      <PickerPopup
        title="审批人"
        visible={this.props.visible}
        onClose={this.close}
        onOpen={this.open}
        head={this.renderSearch({ placeholder: '搜索' })}
        buttons={[{ text: '确定', onTap: this.confirm, primary: true }]}
        scroll={this.refScroll}
        className="ways"
      >
        {this.getListView()}
      </PickerPopup>
    );
  }
}

const Ways = connectPage(WayList);

/**
 * Picks the route that a request takes, and people on it. It stands in the page's body all the time, and asks for the
 * ways whenever it opens.
 *
 *     <ApprovalChoose
 *       isOpen={() => !!this.getState('show')}
 *       form={form}
 *       route={this.getState('route')}
 *       approvals={this.getState('approvals')}
 *       close={() => this.inputData({ show: false })}
 *       confirm={(route, approvals) => this.inputData({ show: false, route, approvals, isChosen: true })}
 *     />
 */
export const ApprovalChoose = ({ isOpen, ...props }: ApprovalChooseProps) => (
  <Ways {...props} visible={isOpen()} />
);
