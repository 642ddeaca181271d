/*
 * Shows the user's marked records under a search field and a tab for each kind, and lets a swipe
 * uncover the button that deletes one. Tabs and search set the filters in the favorites model and
 * start the list anew. Deleting also runs through the model, while this page shows the progress
 * and the outcome.
 */
import { SwipeAction, Tabs } from 'antd-mobile';
import type { ReactNode } from 'react';
import { FavoriteBindTable, type FavoriteItem } from '@/api/home/records';
import { busy } from '@/components/asking';
import { connectPage } from '@/framework/connectPage';
import { toastError } from '@/framework/loading';
import { toast } from '@/framework/toast';
import { formatDateTime } from '@/framework/utils/dates';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import type { FavoritesState } from '../models/favorites';
import '../models/favorites';
import './FavoritesPage.css';

/** Where a marked record is shown, below this page. */
const places: Partial<Record<string, (id: FavoriteItem['BindTableID']) => string>> = {
  [FavoriteBindTable.WORKFLOW]: id => `detail/${id}/2`,
  [FavoriteBindTable.workOrder]: id => `workorderDetail/${id}`,
  [FavoriteBindTable.notice]: id => `informationDetail/${id}`,
};

/** The records that the user has marked. */
export class FavoritesPage extends SearchListPage<FavoritesState> {
  static override namespace = 'favorites';
  static ownState = [];
  override headerContent = '我的收藏';
  override bodyClass = 'container-hidden';

  override componentDidMount(): void {
    // Not awaited, so the list does not wait for the kinds. Until they arrive the tabs show the
    // one entry that the model starts with.
    void this.dispatch('getFollowTypeAction');
    super.componentDidMount();
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override getList(data?: Record<string, unknown>): Promise<unknown> {
    // Leads the list's loading to getFollowsAction, the name that this model gives to its load
    // effect.
    return this.dispatch('getFollowsAction', data);
  }

  private async remove({ ID: followdelete }: FavoriteItem): Promise<void> {
    try {
      // The ID travels as followdelete on the action itself, where the effect reads it, and not
      // under data. Success is told once the server has deleted the record, though the reload may
      // still be running.
      await busy('删除中...', this.dispatch({ type: 'deleteFollowAction', followdelete }));
      toast.success('删除成功', 1);
    } catch (failure) {
      // The delete effect has no wrapper that reports errors, so a failure arrives here and is
      // shown.
      toastError(failure);
    }
  }

  override renderHeadBody(): ReactNode {
    return (
      <>
        {this.renderSearch({ placeholder: '搜索' })}
        <Tabs
          activeKey={this.getState('bindTable')}
          onChange={bindTable => void this.inputSearchWithCur({ bindTable })}
        >
          {this.getState('followType').map(({ BindTable, Title }) => (
            <Tabs.Tab key={BindTable} title={Title} />
          ))}
        </Tabs>
      </>
    );
  }

  override renderItemsContent(item: FavoriteItem): ReactNode {
    const { Title, BindTable, BindTableID, InputTime } = item;
    // A kind without an entry gives undefined: its row becomes a div and a tap does nothing,
    // though it can still be deleted. A notice with BindTableID 7 leads to informationDetail/7.
    const place = places[BindTable];
    const Row = place ? 'a' : 'div';
    return (
      <SwipeAction
        key={item.ID}
        className="favorite-row"
        rightActions={[{ key: 'delete', text: '删除', color: 'danger', onClick: () => this.remove(item) }]}
      >
        <Row className="lines favorite" onClick={() => place && this.goTo(place(BindTableID))}>
          <strong>{Title}</strong>
          <p className="soft">{formatDateTime(InputTime)}</p>
        </Row>
      </SwipeAction>
    );
  }
}

export const Page = connectPage(FavoritesPage);
