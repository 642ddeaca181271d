/*
 * Mounts a minimal detail page on a small model and checks what it renders once its data is put in
 * by hand. Mounting stores the instance in a shared variable, through which the tests then feed
 * sections or load states and read the resulting DOM. A later mount overwrites that variable, so a
 * test has to mount its own page before it uses it.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { DetailSection } from '@/components/DetailSections';
import { application } from '@/framework/application';
import { connectPage } from '@/framework/connectPage';
import { standardReducers } from '@/framework/models';
import { mount } from '../../../tests/mount';
import { AuditDetailPage } from './AuditDetailPage';

application.model({
  namespace: 'paper',
  state: { isLoading: false },
  reducers: standardReducers,
  effects: {},
});

let page: AuditDetailPage;
class PaperPage extends AuditDetailPage {
  static override namespace = 'paper';
  override renderFooter2 = () => <button type="button">通过</button>;

  /**
   * Doesn't call super, so whatever the base class does on mounting is skipped and the tests alone
   * decide what the page holds.
   */
  override componentDidMount(): void {
    page = this;
  }
}
const Page = connectPage<any>(PaperPage);

async function show(option?: DetailSection[]): Promise<HTMLElement> {
  const { host } = await mount(<Page />);
  // Waits inside act so that the sections are rendered before the host is returned; the host is
  // live and shows later updates too.
  if (option) await act(async () => page.inputData({ option }));
  return host;
}
/**
 * Turns each row into the trimmed texts of its direct children, so a label and its value become a
 * pair such as ['名称', '球阀'].
 */
const rowsOf = (element: Element) =>
  [...element.querySelectorAll('.flowstate-readonly-item')].map(row =>
    [...row.children].map(cell => cell.textContent!.trim()),
  );

test('a detail shows its sections as they are described', async () => {
  expect((await show()).querySelector('.body')!.childElementCount).toBe(0);
  const counts = [{ Count: 2 }, { Count: 1, Unit: '个' }, {}];
  const children = [
    { label: '数量', attr: 'Count', render: (count?: number) => count && `${count} 个` },
    { label: '单位', attr: 'Unit' },
  ];
  const element = await show([
    {
      title: '物品',
      data: [
        { label: '名称', value: '球阀' },
        { label: '维保', value: '无', extra: '维保记录' },
        { label: '图片', value: '无', picProps: { tableName: 'Goods' } },
      ],
    },
    { type: 'list', title: '出库', subTitle: '记录', dataSource: counts, children },
    { type: 'list', title: '入库', subTitle: '记录', children },
  ]);
  const [goods, out, taken] = element.querySelectorAll('section');
  // An extra takes the place of the value, so '无' gives way to '维保记录'; with picProps the value's
  // text is dropped as well.
  expect(rowsOf(goods)).toEqual([
    ['名称', '球阀'],
    ['维保', '维保记录'],
    ['图片', ''],
  ]);
  expect(goods.querySelector('.photos')).not.toBeNull();
  expect([...out.querySelectorAll('details[open] summary')].map(title => title.textContent!.trim())).toEqual([
    '记录 1',
    '记录 2',
    '记录 3',
  ]);
  // Two fields per record make the first four rows cover the first two records.
  expect(rowsOf(out).slice(0, 4)).toEqual([
    ['数量：', '2 个'],
    ['单位：', ''],
    ['数量：', '1 个'],
    ['单位：', '个'],
  ]);
  // Without a dataSource the list still shows one row, with both cells empty.
  expect(rowsOf(taken)).toEqual([['', '']]);
});

test('who may only look gets no buttons', async () => {
  expect((await show()).textContent).toContain('通过');
  sessionStorage.setItem('disableProcess', '1');
  const element = await show();
  sessionStorage.removeItem('disableProcess');
  // The flag is gone before this refresh, so the button stays hidden only if the page remembers
  // what it read earlier.
  await act(async () => page.refresh());
  expect(element.textContent).not.toContain('通过');
});

test('a record that could not be loaded is not decided on', async () => {
  const element = await show();
  page.needs = ['goods'];
  const [goods, logs, notes] = [true, true, false].map(hasFailed => ({
    hasFailed,
    errmsg: '网络不稳定',
    retry: vi.fn(),
  }));
  // The logs object stands under two keys, yet its retry may run only once.
  await act(async () => page.inputData({ loads: { goods, logs, steps: logs, notes } }));
  expect(element.textContent).toContain('网络不稳定');
  expect(element.textContent).not.toContain('通过');

  // Another try goes for all that has failed.
  await act(async () => element.querySelector('button')!.click());
  expect([goods, logs, notes].map(({ retry }) => retry.mock.calls.length)).toEqual([1, 1, 0]);
});

test('of a record that the server has no more there is nothing to decide', async () => {
  const element = await show();
  page.needs = ['goods'];
  await act(async () => page.inputData({ loads: { goods: { isLoading: false } } }));
  expect(element.textContent).toContain('暂无数据');
  expect(element.textContent).not.toContain('通过');
  expect(element.querySelector('[role="status"]')).toBeNull();
});

test('a part that could not be loaded says why', async () => {
  await show();
  const goods = { hasFailed: true, errmsg: '您没有权限查看', retry: vi.fn() };
  await act(async () => page.inputData({ loads: { goods } }));
  // Mounted in a host of its own, with a renderer that gives nothing, so the message and the
  // button can only come from the failed load.
  const { host } = await mount(page.renderPart('goods', () => null));
  expect(host.textContent).toContain('您没有权限查看');
  await act(async () => host.querySelector('button')!.click());
  expect(goods.retry).toHaveBeenCalledOnce();
});
