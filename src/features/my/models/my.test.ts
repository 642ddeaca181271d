/*
 * Checks three rules of the models here: whose favourites are asked for, who counts as a reader of
 * weekly reports, and which cards count as certified. The first two go through the real store with
 * stubbed services, the third calls a plain function.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { authorizationService } from '@/api/account/services';
import { favoritesService } from '@/api/home/services';
import { weeklyReportService } from '@/api/projects/weeklyServices';
import { store } from '@/framework/application';
import { app } from './app';
import { favorites } from './favorites';
import { isCertified } from './my';

beforeEach(() => {
  // Storage holds text, so the query below is expected to carry UnitID as '3', while UserID stays
  // the number 7.
  localStorage.setItem('UnitID', '3');
  vi.spyOn(authorizationService, 'getCurrentUser').mockResolvedValue({ ID: 7 } as any);
});

test('favorites are asked for as those of the person in the unit', async () => {
  const get = vi.spyOn(favoritesService, 'getFollows').mockResolvedValue({ Items: [], TotalItems: 0 } as any);
  void store.dispatch(favorites.input({ bindTable: 'TQFlowProject', Key: '合同' }));
  await store.dispatch(favorites.getFollowsAction());
  const query = { bindTable: 'TQFlowProject', key: '合同', pageIndex: 1, UserID: 7, UnitID: '3' };
  // The service must get exactly one argument, which may hold more fields than those listed.
  expect(get.mock.lastCall).toEqual([expect.objectContaining(query)]);
});

test.each([true, false])('whoever is a manager (%s) writes no reports', async IsManager => {
  vi.spyOn(weeklyReportService, 'getIsManager').mockResolvedValue({ IsManager });
  // initPage only passes on to IsMerchantsStaff, whose answer lands in the state under
  // isMerchantsStaff.
  await store.dispatch(app.initPage());
  expect(app.state(store.getState()).get('isMerchantsStaff')).toBe(IsManager);
});

test('without a photo that the server can recognise nobody is certified', () => {
  // No photo at all, a photo marked -1, and a photo with another mark: only the last one passes.
  const cards = [{}, { FacePhoto: '/9j/', IsValidPic: -1 }, { FacePhoto: '/9j/', IsValidPic: 1 }];
  expect(cards.map(card => isCertified(card as any))).toEqual([false, false, true]);
});
