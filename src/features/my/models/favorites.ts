/*
 * Holds the favourites of the signed-in person as a paged list that can be narrowed by kind and
 * search text. The list effect sends both from the state, together with the person and the unit,
 * and a deletion takes the entry out of the state before the list is loaded again.
 */
import { currentUser } from '@/api/account/currentUser';
import { authorizationService } from '@/api/account/services';
import type { FavoriteItem, FavoriteType } from '@/api/home/records';
import { favoritesService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import { requireTaken } from '@/framework/http/failures';
import type { PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface FavoritesState extends ListState<FavoriteItem> {
  /** The kinds to choose from. */
  followType: FavoriteType[];
  /** The chosen kind. */
  bindTable: string;
}

/**
 * Its empty BindTable equals the initial bindTable, so this kind is the chosen one at first.
 */
const allTypes: FavoriteType = { Title: '全部', BindTable: '', IconUrl: '', Url: '' };

async function getFollows({ PageIndex, Key, ...filters }: PagedQuery) {
  // The user is asked for on each load, while the unit comes from the local currentUser.
  const { ID: UserID } = await authorizationService.getCurrentUser();
  const { unitID: UnitID } = currentUser;
  // The service wants key and pageIndex in lower case; other filters, such as bindTable, pass
  // through unchanged.
  return favoritesService.getFollows({ ...filters, key: Key, pageIndex: PageIndex, UserID, UnitID });
}

const list = pagedList<FavoriteItem, FavoritesState>(getFollows, ['bindTable', 'Key']);

export const favorites = defineModel<FavoritesState>('favorites', {
  followType: [allTypes],
  bindTable: '',
  Key: '',
})(
  {
    getFollowTypeAction: load('followType', async () => [
      allTypes,
      ...(await favoritesService.getCollectionType()),
    ]),

    getFollowsAction: list.load,

    deleteFollowAction: async ({ data }: { data: number }, { call, put }) => {
      // Stands before both puts, so an answer that it rejects by throwing leaves the entry in the
      // list.
      requireTaken(await call(favoritesService.deleteCollection, data));
      put(favorites.remove(data));
      put(favorites.getFollowsAction());
    },
  },
  {
    ...list.reducers,
    remove: (state, { data: id }: { data: number }) =>
      state.update('Items', (items: FavoriteItem[]) => items.filter(({ ID }) => ID !== id)),
  },
);
