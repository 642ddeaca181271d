/*
 * Mounts the page of all orders on mocked services and checks how its tabs, its list and the
 * chosen status agree. What the page asks for is read from the parameters of the last list
 * request; the counts are set by each test before it mounts.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { tagService } from '@/api/shared/services';
import { workOrderExtensionService, workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { mount } from '../../../../tests/mount';
import { workorderAll } from '../models/workorderAll';
import { Page } from './WorkorderAllPage';

const count = vi.spyOn(workOrderExtensionService, 'getWorkOrderCountListNew');
const list = vi.spyOn(workOrderService, 'httpGet').mockResolvedValue({ Items: [], TotalItems: 0 });
/**
 * Looks at the latest list request at the time of the call, so it has to be called anew after each
 * click.
 */
const asked = () => list.mock.lastCall?.[1]?.params;
vi.spyOn(tagService, 'getTagMutiple').mockResolvedValue({});

/**
 * The index serves as the count: 累计提交 has 0, 待派单 has 1, and so on up to 租户报修 with 4.
 */
const counts = ['累计提交', '待派单', '处理中', '已完成', '租户报修'].map((Status, Count) => ({
  Status,
  Count,
}));

test('who comes from a counter that has no tab can go on to all orders', async () => {
  count.mockResolvedValue(counts);
  // Put into the store before the page is mounted, as the work-order center does before it opens
  // the list.
  void store.dispatch(workorderAll.input({ DisplayStatus: '租户报修' }));
  const { find, click } = await mount(<Page />);
  expect(asked()).toMatchObject({ DisplayStatus: '租户报修' });
  expect(find('[aria-selected=true]')).toBeNull();
  expect(find('.counted')!.textContent).toBe('租户报修');
  await click('[role=tab]');
  expect(asked()).toMatchObject({ DisplayStatus: '累计提交' });

  // An open tab that was chosen has nothing more to say.
  const { length } = list.mock.calls;
  await click('[aria-selected=true]');
  expect(list.mock.calls.length).toBe(length);
});

test('all orders stand below their own tab, wherever the server counts them', async () => {
  const [all, ...others] = counts;
  // The total comes last here, behind two others, and must still be the open tab. Its text is 全部
  // followed by its count, 0.
  count.mockResolvedValue([...others.slice(0, 2), all]);
  const { find } = await mount(<Page />);
  expect(find('[aria-selected=true]')!.textContent).toBe('全部0');
});

test('tabs that could not be counted come with another try, beside the list', async () => {
  count.mockRejectedValue({ errmsg: '服务暂时不可用' });
  const { host, click } = await mount(<Page />);
  expect(host.textContent).toContain('没有加载出来，再试一次');
  expect(host.textContent).toContain('暂无数据');
  count.mockResolvedValue(counts);
  await click('.link');
  // Lets the promises of the second try settle, so that the tabs are drawn before they are
  // counted.
  await act(async () => {});
  // Five statuses are counted but four get a tab; 租户报修 is the one without.
  expect(host.querySelectorAll('[role=tab]')).toHaveLength(4);
});
