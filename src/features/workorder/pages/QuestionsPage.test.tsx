/*
 * Mounts the maintenance page with a skipped sheet whose only question has no options. That
 * question must not hold up the registration, so the first complaint is about the description,
 * which is required for a skipped result as well.
 */
import { expect, test, vi } from 'vitest';
import { InspectionStatus, QuestionCategoryKind } from '@/api/workorder/records';
import { equipmentRepairService } from '@/api/workorder/services';
import { toast } from '@/framework/toast';
import { mount, tap } from '../../../../tests/mount';
import { Page } from './MaintenanceRegisterPage';

test('a question that has nothing to choose is not asked, and one that was skipped is not called faulty', async () => {
  const fail = vi.spyOn(toast, 'fail');
  vi.spyOn(equipmentRepairService, 'getRecordQuestions').mockResolvedValue({
    Status: InspectionStatus.Skip,
    QuestionList: [{ QuestionTitle: '外观', QuestionCategory: QuestionCategoryKind.Radio }],
  });
  const { host } = await mount(<Page />);
  expect(host.textContent).toMatch(/维保结果.*跳过/);
  await tap('确认登记');
  expect(fail.mock.lastCall?.[0]).toBe('请填写异常描述');
});
