/*
 * Lists what the user has marked, with a search box, a tab for each kind and a swipe action that
 * deletes an entry. Mounting asks for the kinds and leaves the list to the base class, which
 * getList serves. Choosing a tab is a search with another bindTable, so it takes the same way as a
 * search for text.
 */
import type { ReactNode } from 'react';
import { FavoriteBindTable, type FavoriteItem } from '@/api/home/records';
import { SwipeAction } from '@/components/SwipeAction';
import { Tabs } from '@/components/Tabs';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { formatDateTime } from '@/framework/utils/dates';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type FavoritesState, favorites } from '../models/favorites';
import './FavoritesPage.css';

/** Where a marked record is shown, below this page. */
const places: Partial<Record<string, (id: FavoriteItem['BindTableID']) => string>> = {
  // A workflow with BindTableID 15 gives detail/15/2. A kind that is missing here yields
  // undefined, which leaves its rows without a tap action.
  [FavoriteBindTable.WORKFLOW]: id => `detail/${id}/2`,
};

/** The records that the user has marked. */
export class FavoritesPage extends SearchListPage<FavoritesState> {
  static override namespace = favorites.namespace;
  static ownState = [];
  override headerContent = '我的收藏';
  override searchDelay = 0;
  override bodyClass = 'container-hidden row-list';

  override componentDidMount(): void {
    void this.dispatch(favorites.getFollowTypeAction());
    super.componentDidMount();
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override getList(data?: Record<string, unknown>): Promise<unknown> {
    return this.dispatch(favorites.getFollowsAction(data));
  }

  private async remove({ ID }: FavoriteItem): Promise<void> {
    // Deletes by the ID of the mark itself, not by the BindTableID of the record it points to. The
    // toast appears only when send gives back something truthy.
    const sent = await this.send(favorites.deleteFollowAction(ID), { creates: true, about: ID });
    if (sent) toast.success('删除成功', 1);
  }

  override renderHeadBody(): ReactNode {
    // BindTable becomes the key of a tab and comes back through onOpen as the bindTable to search
    // with.
    return (
      <>
        {this.renderSearch({ placeholder: '搜索' })}
        <Tabs
          tabs={this.getState('followType').map(({ BindTable: key, Title: title }) => ({ key, title }))}
          open={this.getState('bindTable')}
          onOpen={bindTable => void this.inputSearchWithCur({ bindTable })}
        />
      </>
    );
  }

  override renderItemsContent(item: FavoriteItem): ReactNode {
    const { Title, BindTable, BindTableID, InputTime } = item;
    const place = places[BindTable];
    return (
      <SwipeAction
        key={item.ID}
        className="favorite-row"
        rightActions={[{ key: 'delete', text: '删除', color: 'danger', onClick: () => this.remove(item) }]}
      >
        <Tap className="lines favorite" onClick={place && (() => this.goTo(place(BindTableID)))}>
          <strong>{Title}</strong>
          <p className="soft">{formatDateTime(InputTime)}</p>
        </Tap>
      </SwipeAction>
    );
  }
}

export const Page = connectPage(FavoritesPage);
