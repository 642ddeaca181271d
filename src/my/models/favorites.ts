/*
 * Keeps the records that the user has marked as a paged list, with the kinds to filter them by.
 * The filters lie in the state beside the list, and getFollows turns a page query into what the
 * service expects. A deletion goes to the server first, then to the state, then loads the list
 * again.
 */
import { authorizationService } from '@/api/account/services';
import type { FavoriteItem, FavoriteType } from '@/api/home/records';
import { favoritesService } from '@/api/home/services';
import { application } from '@/framework/application';
import type { PagedQuery } from '@/framework/http/HttpService';
import { type Action, standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { telling } from '@/shared/commonEffects';

export interface FavoritesState extends ListState<FavoriteItem> {
  /** The kinds to choose from. */
  followType: FavoriteType[];
  /** The chosen kind. */
  bindTable: string;
  Key?: string;
}

/**
 * Stands in front of the server's kinds, and alone until they have arrived, so there is a kind to
 * show from the start.
 */
const allTypes: FavoriteType = { Title: '全部', BindTable: '', IconUrl: '', Url: '' };

/**
 * The service uses other names than the paged list: PageIndex goes out as pageIndex and Key as
 * key. The user is asked for on each load, so a failure there fails the load too.
 */
async function getFollows({ PageIndex, Key, ...filters }: PagedQuery) {
  const { ID: UserID } = await authorizationService.getCurrentUser();
  const UnitID = localStorage.getItem('UnitID');
  return favoritesService.getFollows({ ...filters, key: Key, pageIndex: PageIndex, UserID, UnitID });
}

const list = pagedList<FavoriteItem>(getFollows, ['bindTable', 'Key']);

application.model<FavoritesState>({
  namespace: 'favorites',
  state: { followType: [allTypes], bindTable: '', Key: '' },
  reducers: {
    ...standardReducers,
    ...list.reducers,
    // Needs a loaded list, since the filter runs directly on Items.
    remove: (state, { data: id }) =>
      state.update('Items', (items: FavoriteItem[]) => items.filter(({ ID }) => ID !== id)),
  },
  effects: {
    getFollowTypeAction: telling(async (_, { call, put }) => {
      const types = await call(favoritesService.getCollectionType);
      put({ type: 'input', data: { followType: [allTypes, ...types] } });
    }),

    getFollowsAction: list.load,

    deleteFollowAction: async ({ followdelete }: Action, { call, put }) => {
      // If the server refuses, the error goes to the caller and the row stays. Otherwise the row
      // goes at once, without waiting for the reload.
      await call(favoritesService.deleteCollection, followdelete);
      put({ type: 'remove', data: followdelete });
      put({ type: 'getFollowsAction' });
    },
  },
});
