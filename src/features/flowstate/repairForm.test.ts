import { expect, test } from 'vitest';
import { enter } from '@/forms/change';
import { smallForm } from '../../../tests/smallForm';
import { tenantChosen } from './repairForm';

const tenant = 'TQWorkOrder_CustomerName';
const address = 'e760afc8-0887-4735-bc1a-10b633f786dc';

test.each([
  ['the same one', 31, '云栖生物', ['云栖生物', '31', '2幢301']],
  ['another one', 32, '远航货运', ['远航货运', '32', '']],
  ['none', undefined, undefined, ['', '', '']],
])('an address belongs to its tenant; now %s is chosen', (_, id, name, expected) => {
  const form = smallForm({ [tenant]: { Value: '云栖生物', HidValue: '31' }, [address]: { Value: '2幢301' } });
  enter(form, tenantChosen(form, id, name));
  const { Value, HidValue } = form.control(tenant)!;
  expect([Value, HidValue, form.control(address)!.Value]).toEqual(expected);
});
