/*
 * Drives the dialog through both answers and compares what reaches the submit bar, with a plate in
 * the form that differs from the typed ones.
 */
import { expect, test, vi } from 'vitest';
import { mount, tap, write } from '../../../../tests/mount';
import { type Visit, VisitorAudit } from './VisitorAudit';

test('plates that were typed for a coupon go out with it only; without one those of the form do', async () => {
  const form = {
    Controls: [{ ControlCode: '78cfa7e0-9546-4960-8dec-e00a0760c919', Value: '浙A12345' }],
  };
  // Resolving to false means that nothing was sent, so the dialog stays open and the second half
  // of the test can go on in it.
  const take = vi.fn<Visit['bar']['take']>().mockResolvedValue(false);
  const visit = {
    record: { State: { ID: 7, FormData: JSON.stringify(form) } },
    route: {},
    bar: { take },
  } as unknown as Visit;
  await mount(<VisitorAudit visit={visit} onClose={() => {}} />);
  const sent = () => take.mock.lastCall![1].data;
  const plates = () => document.querySelector<HTMLInputElement>('.adm-input input')!;

  await tap('需要');
  await write(plates(), '浙A1234');
  await tap('不需要');
  await tap('确定');
  // The typed plate is left out although it is still in the field's state. toEqual passes over
  // keys that are undefined, so Needs may be missing or undefined here.
  expect(sent()).toEqual({ FlowStateID: 7, AuditStatus: 1, CarNumber: '浙A12345' });

  // Whoever changes his mind goes on with what he has typed.
  await tap('需要');
  expect(plates().value).toBe('浙A1234');
  await write(plates(), '浙A12346');
  await tap('确定');
  expect(sent()).toEqual({ FlowStateID: 7, AuditStatus: 1, CarNumber: '浙A12346', Needs: '停车券' });
});
