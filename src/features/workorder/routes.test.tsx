/*
 * Checks that each listed page is found below /news with 7 as its record, and that /news alone
 * matches none of them.
 */
import { expect, test } from 'vitest';
import { findRoute } from '@/framework/routing';
import { workorderDetailRoutes } from './routes';

test.each([
  'workorderDetail',
  'permanentDetail',
  'purchaseDetail',
  'returnDetail',
  'takeStockDetail',
  'face',
  'schedulingConfirm',
  'warehousingDetail',
  'scrapDetail',
  'authorityChangeDetail',
  'borrowDetail',
  'ticketApprovalDetail',
  'alarmRecordDetail',
  'borrowRevertDetail',
])('to-dos and messages find %s below any page', place => {
  // A match made by hand suffices, with `path` as the prefix of the routes.
  const routes = workorderDetailRoutes({ path: '/news', url: '/news', params: {}, isExact: true });
  expect(findRoute(routes, `/news/${place}/7`)).toBeDefined();
  expect(findRoute(routes, '/news')).toBeUndefined();
});
