/*
 * Tabulates what the foot of an order page offers, by where the order was opened from and what is
 * known about it. Each row holds a title, the context, the facts that differ from a default and
 * the expected foot. In these rows a foot carries either the triggers of its routes or the label
 * of a button of its own.
 */
import { expect, test } from 'vitest';
import { type Order, ProcessItemType, WorkOrderTrigger as Trigger } from '@/api/workorder/records';
import { type OrderContext, type OrderFoot, orderFoot } from './orderFoot';

const { wxgd, xggd, sjgd, wply, fksq } = ProcessItemType;
/**
 * Has no CatalogueID, so the rows that use it depend on IsAuth and the context, not on a kind.
 */
const mine = { IsAuth: true } as Order;
/**
 * Leaves IsAuth out: these rows get their foot from the kind and the display status, even as a
 * to-do.
 */
const requisition = (Q7415DisplayStatus: Order['Q7415DisplayStatus']) =>
  ({ CatalogueID: wply, Q7415DisplayStatus }) as Order;

// An empty routes array and undefined are different outcomes: an order of mine has a foot that
// names no trigger, while somebody else's has no foot.
test.each<[string, OrderContext, Partial<Parameters<typeof orderFoot>[1]>, OrderFoot]>([
  ['a finished report', { isMySubmit: true }, { isUnrated: true }, { own: '立即评价' }],
  [
    'a finished patrol',
    { isMySubmit: true },
    { isUnrated: true, order: { CatalogueID: xggd } as Order },
    { routes: [Trigger.Edit, Trigger.Edit2] },
  ],
  [
    'a repair that was reported, even where others only look',
    { isMySubmit: true, hideBtn: true },
    { order: { CatalogueID: wxgd } as Order, mayOnlyLook: true },
    { routes: [Trigger.Edit, Trigger.Edit2, Trigger.Revoke, Trigger.WorkOrderCancelTrigger] },
  ],
  ['an event that was reported', { isMySubmit: true }, {}, { routes: [Trigger.Edit, Trigger.Edit2] }],
  ['an order of mine', {}, { order: mine }, { routes: [] }],
  ['an order of somebody else', {}, {}, undefined],
  ['an order to look at', { hideBtn: true }, { order: mine }, undefined],
  ['an order of mine, for whoever may only look', {}, { order: mine, mayOnlyLook: true }, undefined],
  [
    'a to-do',
    { isProcess: true },
    { order: mine },
    { routes: [Trigger.AuditPass, Trigger.AuditReturn, Trigger.WorkOrderAssignTrigger] },
  ],
  ['a to-do that was done meanwhile', { isProcess: true }, {}, undefined],
  [
    'goods to hand over',
    { isProcess: true },
    { order: requisition('待领取') },
    { routes: [Trigger.AuditReturn] },
  ],
  ['an order to grab', { isGrab: true }, {}, { routes: [Trigger.Grab] }],
  ['an order that was grabbed meanwhile', { isGrab: true }, { isGrabbed: true }, undefined],
  ['a requisition on its way', {}, { order: requisition('待审批') }, { routes: [Trigger.Revoke] }],
  ['a withdrawn one', {}, { order: requisition('已撤回') }, { own: '编辑', canCancel: true }],
  ['goods that were handed over', {}, { order: requisition('已领取') }, { own: '再次申请' }],
  [
    'a visitor of mine',
    {},
    { order: { CatalogueID: fksq } as Order, isHost: true },
    { routes: [Trigger.AuditPass, Trigger.AuditReturn] },
  ],
])('%s', (_, context, facts, foot) => {
  // The facts are spread last, so an order given by a row replaces the default one whole, its
  // CatalogueID included.
  expect(orderFoot(context, { order: { CatalogueID: sjgd } as Order, ...facts })).toEqual(foot);
});
