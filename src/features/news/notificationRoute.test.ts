/*
 * Checks how a notification's address and table name become a route below the news page. The
 * register service is replaced and answers with requisition 88 unless a test sets something else;
 * the failure toast is only watched. The table of addresses also looks each route up in the real
 * route tree, so a target without a page is noticed. The tests after it cover IDs that are turned
 * away and lookups that fail.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { goodsRegisterService } from '@/api/stock/services';
import { workorderDetailRoutes } from '@/features/workorder/routes';
import { gone, RequestFailure } from '@/framework/http/failures';
import { findRoute } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { toastText } from '../../../tests/toastText';
import { resolveNotificationRoute } from './notificationRoute';

const getRegister = vi.spyOn(goodsRegisterService, 'get');
const fail = vi.spyOn(toast, 'fail');
beforeEach(() => {
  // The reset also forgets earlier calls, which the check that no register was asked for relies
  // on. The 88 is where "workorderDetail/88" in the table comes from.
  getRegister.mockReset().mockResolvedValue({ GoodsApplyID: 88 });
  fail.mockClear();
});

/**
 * The query stands behind the first hash and is followed by a second one, so "ID=7#detail" has to
 * give 7.
 */
const address = (page: string, id: unknown = 7) => `https://web.invalid/#/${page}?type=1&ID=${id}#detail`;

// Some rows hold the order of the targets: a member page leads nowhere and a purchase page to its
// purchase, although the table of returns is named with both. The "audithousing" address also
// contains "audit", so its target has to be tried first.
test.each([
  [':ticket_gdgl/', '', 'workorderDetail/7'],
  [':security_manage/view', '', 'alarmRecordDetail/7'],
  [':member/detail', 'Q7415ReturnOrder', ''],
  [':personnelmanage_permanentaudit', '', 'permanentDetail/7'],
  [':warehouse_warehousemanage/purchase', 'Q7415ReturnOrder', 'purchaseDetail/7'],
  [':warehouse_warehousemanage/returnOrder', 'Q7415ReturnOrder', 'returnDetail/7'],
  [':warehouse_warehousemanage/housingRegisterConfirm', '', 'warehousingDetail/7'],
  [':warehouse_takestock/audit', '', 'takeStockDetail/7'],
  [':propertymanageschedule_workforce', '', 'schedulingConfirm/7'],
  [':warehouse_warehousemanage/scrapConfirm', '', 'scrapDetail/7'],
  [':vehiclemanage_vehicle/audit', '', 'ticketApprovalDetail/7'],
  [':warehouse_goodsborrow/audithousing', '', 'borrowRevertDetail/7'],
  [':warehouse_goodsborrow/auditing', '', 'borrowDetail/7'],
  [':warehouse_warehousemanage/goodsApplyEdit', '', 'workorderDetail/88'],
  [':warehouse_warehousemanage/other', 'Q7415GoodsRegister', 'workorderDetail/88?isProcess=1'],
  [':anything_else', '', ''],
])('%s of "%s" leads to "%s"', async (page, table, route) => {
  expect(await resolveNotificationRoute(address(page), table)).toBe(route);
  // Routes are looked up without their query: "workorderDetail/88?isProcess=1" becomes
  // "/news/workorderDetail/88". An empty route leaves "/news/", which must fit no detail page.
  const path = `/news/${route.split('?')[0]}`;
  expect(
    !!findRoute(workorderDetailRoutes({ path: '/news', url: '/news', params: {}, isExact: false }), path),
  ).toBe(route !== '');
});

// The ID becomes part of a path, so anything but plain digits is refused, even the full-width
// seven.
test.each(['', '../my', '7/edit', '７', '-7'])('no route has the ID "%s"', async id => {
  for (const page of [':ticket_gdgl/', ':warehouse_warehousemanage/goodsApplyEdit']) {
    expect(await resolveNotificationRoute(address(page, id))).toBe('');
  }
  expect(await resolveNotificationRoute('https://web.invalid/#/:ticket_gdgl/')).toBe('');
  expect(getRegister).not.toHaveBeenCalled();
});

test('what has no page in the client says so; what could not be found out is no answer', async () => {
  const register = address(':warehouse_warehousemanage/goodsRegisterEdit');
  expect(await resolveNotificationRoute(register)).toBe('');
  expect(fail).toHaveBeenCalledWith('请至 web 完成对应操作');
  // A refusal is an answer and gives an empty route. A 503 leaves the question open and gives
  // undefined, which callers can tell apart.
  for (const [failure, route] of [
    [gone, ''],
    [{ errmsg: '出库登记不存在' }, ''],
    [new RequestFailure(503, '服务暂时不可用'), undefined],
  ] as const) {
    getRegister.mockRejectedValue(failure);
    // No marker fits this address, so the table name alone picks the target.
    expect(await resolveNotificationRoute(address(':x'), 'Q7415GoodsRegister')).toBe(route);
    expect(toastText()).toBe(failure.errmsg);
  }
});
