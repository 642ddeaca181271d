/*
 * Mounts the page over stubbed services and checks that a filter chosen while counting fails still
 * reaches the list request, along with the status that was open before.
 */
import { expect, test, vi } from 'vitest';
import { tagService } from '@/api/shared/services';
import { ProcessItemType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { mount, tap } from '../../../../tests/mount';
import { Page } from './WorkorderMyPage';

const list = vi.spyOn(workOrderService, 'httpGet').mockResolvedValue({ Items: [], TotalItems: 0 });
vi.spyOn(tagService, 'getTagMutiple').mockResolvedValue({});
const count = vi.spyOn(workOrderService, 'getWorkOrderCountList');

test('a filter counts for the list also when its tabs could not be counted', async () => {
  count.mockResolvedValue([{ Status: '处理中', Count: 1, QueryStatus: '1' }]);
  const { click } = await mount(<Page />);
  // Counting fails from here on, so the status '1' expected below comes from the count made at
  // mounting.
  count.mockRejectedValue({ errmsg: '服务暂时不可用' });
  await click('[aria-label=筛选]');
  await tap('维修工单');
  await tap('确定');
  expect(list.mock.lastCall?.[1]?.params).toMatchObject({
    CatalogueID: ProcessItemType.wxgd,
    FlowStateStatuses: '1',
  });
});
