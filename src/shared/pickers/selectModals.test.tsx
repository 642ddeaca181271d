/*
 * Mounts the two select modals and drives them as a user would, by taps and typing, with
 * `pathService.httpGet` replaced by a spy. Most tests render the search modal closed and then open
 * through `showSearch`, because opening is what starts a request. They then compare the calls that
 * `get` recorded, the rows on the page and what `ok` received. The spy and the callbacks are
 * shared by all tests and made ready again before each.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pathService } from '@/api/shared/services';
import { popupTime } from '@/components/Popup';
import { store } from '@/framework/application';
import { type Mounted, mount, tap, write } from '../../../tests/mount';
import { MultiSelectModal } from './MultiSelectModal';
import { Page as SearchSelect } from './SearchSelectModal';

const names = ['澄明数据', '远禾供应链', '启帆建筑', '青柚文化', '衡信会计'];
const rows = names.map((Name, index) => ({ ID: index + 1, Name }));
let get: ReturnType<typeof vi.spyOn>;
const ok = vi.fn();
const close = vi.fn();
let render: Mounted['render'];

beforeEach(async () => {
  ({ render } = await mount(null));
  // Pages hold two rows whatever `PageSize` asks: page 1 is rows 1 and 2, page 3 only row 5. The
  // total of 40 is more than there are rows.
  get = vi.spyOn(pathService, 'httpGet').mockImplementation(async (_path, { params }: any = {}) => ({
    Items: rows.slice((params.PageIndex - 1) * 2, params.PageIndex * 2),
    CurrentPage: params.PageIndex,
    TotalItems: 40,
  }));
  // Clears the recorded calls only; the answer set just above stays.
  vi.clearAllMocks();
});
// Fake timers left on would keep `later` of a following test waiting for ever.
afterEach(() => void vi.useRealTimers());

const state = () => store.getState().selectSearch;
const later = (time: number) => act(() => new Promise<void>(resolve => setTimeout(resolve, time)));
const shown = () => [...document.querySelectorAll('.choice')].map(row => row.textContent);

/**
 * `more` comes after `list`, so a test can replace the `api`. A first call with false lets the
 * modal exist closed, which makes the next one an opening and not a mount.
 */
async function showSearch(visible: boolean, more: object = {}): Promise<void> {
  const list = { title: '客户', api: 'Customer/Index/GetSimple', labelAttr: 'Name', ok, close };
  await render(<SearchSelect {...list} {...more} visible={visible} />);
}

test('each opening begins anew, from the first page, and hands back what was chosen last', async () => {
  // The stored page 3 must not show in the request below, which asks for page 1 with an empty
  // `Key`.
  await showSearch(false, { initStore: { CurrentPage: 3, Key: undefined }, params: { Type: 2 } });
  expect(get).not.toHaveBeenCalled();
  await showSearch(true, { params: { Type: 2 } });
  expect(get.mock.calls).toEqual([
    ['Customer/Index/GetSimple', { params: { PageIndex: 1, PageSize: 15, Key: '', Type: 2 } }],
  ]);
  await tap('澄明数据');
  // The second tap replaces the first choice, so `ok` gets row 2 alone, with `label` from
  // `labelAttr` and `value` from its ID.
  await tap('远禾供应链');
  await tap('确认');
  expect(ok.mock.calls).toEqual([[{ ID: 2, Name: '远禾供应链', label: '远禾供应链', value: 2 }]]);
  expect(close).toHaveBeenCalledOnce();

  await showSearch(false, { params: { Type: 2 } });
  // Waits in real time until the popup has finished closing, with 20 ms to spare.
  await later(popupTime + 20);
  // What has been chosen before is ticked, and stays when nothing else is chosen.
  await showSearch(true, { params: { Type: 2 }, value: '2' });
  // `value` is the text '2' and the ID the number 2, yet the second row is ticked.
  expect([...document.querySelectorAll<HTMLInputElement>('.choice input')].map(row => row.checked)).toEqual([
    false,
    true,
  ]);
  await tap('确认');
  expect(ok).toHaveBeenCalledOnce();
});

test('rows of another list are gone before theirs arrive', async () => {
  await showSearch(false);
  await showSearch(true);
  expect(shown()).toHaveLength(2);
  await showSearch(false);
  // This request never settles, so a row that is still shown could only be one of the first list.
  get.mockReturnValue(new Promise(() => {}));
  await showSearch(true, { api: 'Supplier/Index/GetPaged' });
  expect(shown()).toEqual([]);
});

test('a modal that comes into being open loads at once, with what is stored for it', async () => {
  await showSearch(true, { initStore: { Key: '澄明' } });
  expect(shown()).toHaveLength(2);
  expect(get.mock.calls).toMatchObject([['Customer/Index/GetSimple', { params: { Key: '澄明' } }]]);
});

test('a list that did not load says why and tries again; one without rows is no failure', async () => {
  await showSearch(false);
  // Each `Once` answer serves a single opening: undefined counts as no rows, a rejection shows its
  // `errmsg`. The retry then gets the usual first page.
  get.mockResolvedValueOnce(undefined);
  await showSearch(true);
  expect(document.body.textContent).toContain('暂无数据');
  await showSearch(false);
  get.mockRejectedValueOnce({ errmsg: '您没有查看客户的权限' });
  await showSearch(true);
  expect(document.body.textContent).toContain('您没有查看客户的权限');
  await tap('重新加载');
  expect(shown()).toEqual(['澄明数据', '远禾供应链']);
});

const searchBox = () => document.querySelector<HTMLInputElement>('input[type=search]')!;
const type = (text: string) => write(searchBox(), text);

test('a search waits for a pause in typing, and ends with the modal', async () => {
  const asked = () => get.mock.calls.map(([, { params }]: any) => params.Key);
  await showSearch(false);
  await showSearch(true);
  vi.useFakeTimers();
  await type('青');
  // The pause is 600 ms and each key press starts it again: 1198 ms after the first letter, but
  // 599 after the second, nothing has been sent. One more millisecond sends '青柚' alone.
  await act(async () => void vi.advanceTimersByTime(599));
  await type('青柚');
  await act(async () => void vi.advanceTimersByTime(599));
  expect(asked()).toEqual(['']);
  await act(async () => void vi.advanceTimersByTime(1));
  expect(asked()).toEqual(['', '青柚']);
  await tap('确认');
  await showSearch(false);
  await act(async () => void vi.advanceTimersByTime(popupTime + 20));
  await showSearch(true);
  expect([asked().at(-1), searchBox().value]).toEqual(['', '']);
});

test('a search that was typed is not sent any more once the page has gone', async () => {
  await showSearch(false);
  await showSearch(true);
  // Set before typing, so that the wait for the search runs on the fake clock. The 1000 ms below
  // exceed that wait, and the one call counted is that of the opening.
  vi.useFakeTimers();
  await type('青柚');
  await render(null);
  vi.advanceTimersByTime(1000);
  expect(get).toHaveBeenCalledTimes(1);
  expect(state().size).toBe(0);
});

test('several rows come back in the order of the list, and a failed list can be had again', async () => {
  // The first answer is an object without rows, which is reported as unreadable; those after it
  // are the bare array, without pages.
  get.mockResolvedValueOnce({ Name: '不是列表' }).mockResolvedValue(rows);
  const list = { title: '权限', api: 'Group/Index/GetAll', labelAttr: 'Name', ok, close };
  await render(<MultiSelectModal {...list} visible />);
  expect(document.body.textContent).toContain('服务器返回的内容无法识别');
  await tap('重新加载');
  // '青柚文化' is tapped twice and so is off again. Row 3 was chosen before row 1, but `ok` gets row 1
  // first.
  for (const name of ['启帆建筑', '青柚文化', '澄明数据', '青柚文化']) await tap(name);
  await tap('确认');
  expect(ok.mock.lastCall![0]).toEqual([rows[0], rows[2]]);
});
