/*
 * Pins down who may do what with a material application, and how its status is shown and moved on.
 * The table gives an application and the expected actions, first as a purchase and then as a
 * return. The other tests cover the signed-out user, the look of a status and the step after a
 * pass.
 */
import { expect, test } from 'vitest';
import {
  type MaterialApplication,
  MaterialAuditStatus,
  materialActions,
  materialAuditLook,
  statusAfterPass,
} from './records';

const { Temp, Cancel, Reject, Pending, PropertyPending, Pass } = MaterialAuditStatus;
/**
 * The applicant is recognised by comparing this number with the stored userID, which is the text
 * '1001'.
 */
const own = { InputerID: 1001 };

// The last column holds the actions for a return and defaults to those for a purchase. It is given
// where they differ: a passed purchase can be settled, a passed return cannot.
test.each<[string, Partial<MaterialApplication>, string[], string[]?]>([
  ['approver', { AuditStatus: PropertyPending, CanAudit: true }, ['reject', 'pass']],
  ['approver of the own application', { ...own, AuditStatus: Pending, CanAudit: true }, ['reject', 'pass']],
  ['applicant, kept', { ...own, AuditStatus: Temp }, ['cancel', 'edit']],
  ['applicant, first level', { ...own, AuditStatus: Pending }, ['recall']],
  ['applicant, second level', { ...own, AuditStatus: PropertyPending, CanReturn: true }, []],
  ['applicant, passed', { ...own, AuditStatus: Pass }, ['settle'], []],
  ['applicant, settled', { ...own, AuditStatus: Pass, SettlementStatus: 1 }, []],
  ['applicant, cancelled', { ...own, AuditStatus: Cancel }, []],
  ['who may send back', { AuditStatus: Pass, CanReturn: true }, ['reject']],
  ['who may send back, done', { AuditStatus: Reject, CanReturn: true }, []],
  ['others', { AuditStatus: Pending, InputerID: 1002 }, []],
])('%s may do what the status allows', (_, application, ofPurchase, ofReturn = ofPurchase) => {
  localStorage.setItem('userID', '1001');
  // The expected order counts too, since toEqual compares arrays place by place. The second
  // argument is true for a purchase and false for a return.
  expect(materialActions(application, true)).toEqual(ofPurchase);
  expect(materialActions(application, false)).toEqual(ofReturn);
});

test('nobody is the applicant while nobody is signed in', () => {
  // InputerID 0 is the trap: a missing userID turned into a number by Number(null) is 0 and would
  // match it.
  expect(materialActions({ AuditStatus: Pending, InputerID: 0 }, true)).toEqual([]);
});

test('a settled purchase says so, and a pass leads one level up', () => {
  // The status is Reject, yet the text is that of a settlement, so being settled takes precedence
  // over the status.
  expect(materialAuditLook({ AuditStatus: Reject, SettlementStatus: 1 })?.text).toBe('已结算');
  expect(materialAuditLook({ AuditStatus: PropertyPending })?.className).toBe('orderstatus9');
  // A status outside the enum gives undefined and does not throw, so callers need to allow for no
  // look at all.
  expect(materialAuditLook({ AuditStatus: 99 as MaterialAuditStatus })).toBeUndefined();
  // Pending moves to PropertyPending and PropertyPending to Pass, so an application needs two
  // passes.
  expect([Pending, PropertyPending].map(statusAfterPass)).toEqual([PropertyPending, Pass]);
});
