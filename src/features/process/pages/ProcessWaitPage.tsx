/*
 * Shows the to-do items as rows under a header of status tabs, with a filter by item type. Tab and
 * type are kept in the state as tabStatus and CatalogueID, and changing the tab starts a new
 * search. Each load of the list also asks for the tabs again, so that both move together. What a
 * row says and opens comes from describeProcessItem, its icon from processTypeOf.
 */
import type { ReactNode } from 'react';
import type { ProcessItem } from '@/api/home/records';
import { OrderMark } from '@/components/OrderMark';
import { RecordRow } from '@/components/RecordRow';
import { Segmented } from '@/components/Segmented';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { markLookOnly } from '@/shared/currentUser';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { type ProcessWaitState, processWait } from '../models/processWait';
import { describeProcessItem, overStatusOf } from '../processItems';
import { processTypeOf, processTypes } from '../processTypes';
import './ProcessWaitPage.css';

/** Everything that waits for the user, and what the user has decided. */
export class ProcessWaitPage extends FilterListPage<ProcessWaitState> {
  static override namespace = processWait.namespace;
  override headerContent = '待办中心';
  /** Its header switches what is listed, so it stays under the title bar of another app, too. */
  override showheaderUnconstrained = true;
  override sliderResetData = { CatalogueID: undefined };

  override componentDidMount(): void {
    markLookOnly();
    // Each mount begins at tab 0 with no type, whatever the state still holds from an earlier
    // visit.
    void this.inputSearchWithCur({ CatalogueID: undefined, tabStatus: 0 });
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // Session storage outlives the page, so the entry would stay in this browser tab if it weren't
    // removed here.
    sessionStorage.removeItem('disableProcess');
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  /** The counts on the tabs are those of the list. */
  override getList(data?: Record<string, unknown>): Promise<unknown> {
    // Not awaited: the promise that getList returns stands for the list alone, and the rows don't
    // wait for the tabs.
    void this.dispatch(processWait.getTabs());
    return super.getList(data);
  }

  override getFilters(): readonly FilterEntry<keyof ProcessWaitState>[] {
    // The first entry of processTypes has no value, which agrees with the undefined that mounting
    // and sliderResetData use for all types.
    return [{ title: '待办类型', attr: 'CatalogueID', dataSource: processTypes }];
  }

  override renderHeaderContent(): ReactNode {
    const tabs = this.renderPart(
      'tabs',
      tabs => (
        <Segmented
          name="待办状态"
          className="process-tabs"
          options={tabs.map(({ title, value }) => ({ label: title, value }))}
          value={this.getState('tabStatus')}
          onChange={tabStatus => void this.inputSearchWithCur({ tabStatus })}
        />
      ),
      this.headerContent,
    );
    return tabs ?? this.headerContent;
  }

  renderItemsContent(item: ProcessItem): ReactNode {
    // An item of an unknown kind has no lines and no route; its row then gets no click handler.
    const { lines, route } = describeProcessItem(item);
    const { svg } = processTypeOf(item.type);
    return (
      <RecordRow
        className="card"
        mark={
          <OrderMark kind={item.orderObj?.CatalogueName} overStatus={overStatusOf(item)}>
            {svg && <Icon svg={svg} />}
          </OrderMark>
        }
        lines={lines}
        onClick={route ? () => this.openWaiting(item, route) : undefined}
      />
    );
  }
}

export const Page = connectPage(ProcessWaitPage);
