import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { mount } from '../../../../tests/mount';
import { smallForm } from '../../../../tests/smallForm';
import { type FillPage, FlowStateApprovalFrom } from './FlowStateApprovalFrom';

test('every field that fails is marked, also the one that finds tenants', async () => {
  const ValidationRule = [{ ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '{0}不能为空' }];
  const record = smallForm({
    note: { ValidationRule },
    TQWorkOrder_CustomerName: { ControlName: '租户名称', ValidationRule },
  }).record as StateRecord;
  record.Flow.FlowCode = 'WorkOrder_weixiu';
  vi.spyOn(stateFlowProcessService, 'createState').mockResolvedValue(record);
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
  let page: FillPage;
  const { host } = await mount(
    <FlowStateApprovalFrom flowID={101} isEdit onRef={(opened: FillPage) => (page = opened)} />,
  );
  await act(async () => void page.getFormData());
  expect(host.querySelectorAll('.failed')).toHaveLength(2);
});
