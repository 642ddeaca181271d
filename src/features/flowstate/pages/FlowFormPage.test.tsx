/*
 * Mounts a bare page that shows nothing but the pickers of `FlowFormPage`, calls `pickDepartments`
 * as a form would, and taps its way through the department picker. The promise of that call
 * settles when the picker is confirmed, so it is started inside `act` and awaited after the taps.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { deptTreeService } from '@/api/contacts/services';
import type { TriggerEvent } from '@/api/flowstate/records';
import { connectPage } from '@/framework/connectPage';
import { firmSettings } from '@/shared/firmSettings';
import { mount } from '../../../../tests/mount';
import { flowApprovalFrom } from '../models/flowApprovalFrom';
import { FlowFormPage } from './FlowFormPage';

let opened: Page;

class Page extends FlowFormPage<object, object> {
  static override namespace = flowApprovalFrom.namespace;
  protected readonly model = flowApprovalFrom;

  override componentDidMount(): void {
    opened = this;
  }

  override render() {
    return this.renderPickers();
  }
}
const Shown = connectPage(Page);

test('a field holds one department, so one is picked, whatever the form says', async () => {
  const office = ['工程部', '保洁部'].map((DeptName, index) => ({ ID: 21 + index, DeptName }));
  vi.spyOn(deptTreeService, 'getDeptTree').mockResolvedValue([
    { ID: Number(firmSettings.qcID), DeptName: '', Childs: [{ ...firmSettings.wyglc, Childs: office }] },
  ] as never);
  await mount(<Shown />);
  let answer: Promise<unknown>;
  await act(async () => {
    // The trigger asks for several and 工程部 is picked already, yet `isOneDepartment` makes the tap
    // on 保洁部 replace it.
    answer = opened.pickDepartments!({ Multiple: true } as TriggerEvent, [{ ID: 21, DeptName: '工程部' }]);
  });
  const tap = (selector: string, text: string) =>
    act(async () =>
      [...document.querySelectorAll<HTMLElement>(selector)]
        .find(found => found.textContent === text)!
        .click(),
    );
  await tap('.adm-checkbox', '保洁部');
  await tap('button', '确定');
  // Array lengths are compared too, so an answer with both departments would fail.
  expect(await answer!).toMatchObject([{ DeptName: '保洁部' }]);
});
