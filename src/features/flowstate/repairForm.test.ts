/*
 * Checks how the address of a repair depends on its tenant, and how its report time is set when it
 * is sent. The forms use the same control codes as repairForm, which finds its fields by them.
 * Results are read back from the form or from the payload.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import { enter } from '@/forms/change';
import { smallForm } from '../../../tests/smallForm';
import { fillAddress, tenantChosen } from './repairForm';
import { contentOf, controlsOf, transitPayload } from './transitPayload';

const tenant = 'TQWorkOrder_CustomerName';
const address = 'e760afc8-0887-4735-bc1a-10b633f786dc';
const reportTime = 'f3e68cca-66f3-4f02-8a1d-05fdb858bd66';

/**
 * Unlike its namesake in repairForm, this one turns the record into a repair. Without it
 * fillAddress would leave the form alone and the report time would not be renewed.
 */
const isRepair = ({ Flow }: StateRecord) => void (Flow.FlowCode = 'WorkOrder_weixiu');

// The saved tenant is '31'. Choosing 31 yields a patch for the tenant alone; choosing 32 adds a
// second one that empties the address.
test.each([
  ['the same one', 31, '云栖生物', ['云栖生物', '31', '2幢301']],
  ['another one', 32, '远航货运', ['远航货运', '32', '']],
])('an address belongs to its tenant; now %s is chosen', (_, id, name, expected) => {
  const form = smallForm({ [tenant]: { Value: '云栖生物', HidValue: '31' }, [address]: { Value: '2幢301' } });
  enter(form, tenantChosen(form, id, name));
  const { Value, HidValue } = form.control(tenant)!;
  expect([Value, HidValue, form.control(address)!.Value]).toEqual(expected);
});

// No tenant counts as the own company, '32' does not match the stored '31', and an address that is
// already there wins over the company's.
test.each([
  ['nobody', undefined, '', 'A座1206室'],
  ['the own company', '31', '', 'A座1206室'],
  ['another tenant', '32', '', ''],
  ['nobody, at an address of its own', undefined, '2幢301', '2幢301'],
])('the company’s address is for a repair for %s', (_, HidValue, typed, expected) => {
  localStorage.setItem('CompanyID', '31');
  const form = smallForm({ [tenant]: { HidValue }, [address]: { Value: typed } }, { change: isRepair });
  fillAddress(form, 'A座1206室');
  expect(form.control(address)!.Value).toBe(expected);
});

test('a repair counts from the moment when it is sent; by that alone it is no other one', () => {
  // Only Date is faked, so real timers keep running.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-24T09:30:05') });
  onTestFinished(() => void vi.useRealTimers());
  const { record } = smallForm(
    { [reportTime]: { Value: '2026-12-24 08:00' }, [address]: { Value: '2幢301' } },
    { change: isRepair },
  );
  const { Form } = record.Flow;
  const send = () => transitPayload(record as StateRecord, {} as FlowRoute, Form);
  const first = send();
  // The saved 08:00 gives way to the faked clock, which happens only for a repair that stands at
  // node 1.
  expect(controlsOf(first)[0].Value).toBe('2026-12-24 09:30:05');
  vi.setSystemTime(new Date('2026-12-24T09:31:00'));
  expect(contentOf(send())).toEqual(contentOf(first));
  // The first payload holds its form as JSON text, so this change to the live control cannot reach
  // it.
  Form.Controls[1].Value = '2幢302';
  expect(contentOf(send())).not.toEqual(contentOf(first));
});
