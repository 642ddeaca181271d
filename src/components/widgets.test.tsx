/*
 * Mounts small widgets one by one and checks what the user sees after taps, new props, passing
 * time and late answers. `mount` gives the host element together with helpers to find, click and
 * render again, and a second `render` gives new props to the same widget. State changes that the
 * tests cause themselves are wrapped in `act`, so that React has finished before the next check.
 * Clocks and spies are put back after each test.
 */
import check from '@tabler/icons/outline/check.svg?raw';
import { act, type ComponentProps } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { DeptTreeNode } from '@/api/contacts/records';
import type { Order } from '@/api/workorder/records';
import * as bridge from '@/framework/bridge';
import { Container } from '@/framework/frame/Container';
import { Icon } from '@/framework/frame/Icon';
import { Failed } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { resolveImageUrl } from '@/framework/utils/addresses';
import { mount } from '../../tests/mount';
import { CachedImage } from './CachedImage';
import { ConfirmModal } from './ConfirmModal';
import { CountdownButton } from './CountdownButton';
import { FloatingButton } from './FloatingButton';
import { OrderRecord } from './OrderRecord';
import { TreeList } from './TreeList';

afterEach(() => {
  // This also runs after a failed test, so a fake clock or a spied bridge does not reach the next
  // one.
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each<[ComponentProps<typeof Container>, string]>([
  [{ direction: 'column', align: 'top' }, 'container container-fill container-column container-align-start'],
  [{ direction: 'row', align: 'right' }, 'container container-row container-align-end'],
  [{ scrollable: true }, 'container container-fill container-scrollable'],
  [{ justify: 'center', className: 'card' }, 'container card container-justify-center'],
  [{ justify: true, page: true, selected: true }, 'container active container-justified container-page'],
])('the classes of a container with %j', async (props, classes) => {
  // The whole element is compared, so the order of the classes counts, and so does the `id`, which
  // must be passed on.
  const { host } = await mount(<Container {...props} id="place" />);
  expect((host.firstChild as Element).outerHTML).toBe(`<div id="place" class="${classes}"></div>`);
});

test('an icon with an address is a link', async () => {
  const { find } = await mount(<Icon name="jia" href="#/home" disabled />);
  expect(find('a')!.className).toBe('icon disabled icon-jia');
});

test('the styles of an icon count once, whatever class its drawing has', async () => {
  const { host } = await mount(<Icon svg={check} />);
  expect(host.querySelector('svg path')).not.toBeNull();
  // A drawing that brought its own `icon` class along would make this two.
  expect(host.querySelectorAll('.icon')).toHaveLength(1);
});

test('an order of a kind that the client has no lines for says what it is about', async () => {
  const order = {
    CatalogueID: 7,
    CatalogueName: '保洁工单',
    OrderNo: 'BJ01',
    Subject: '大堂地面有水渍',
  } as Order;
  // The order number comes first; the second line takes its label from `CatalogueName` and its
  // text from `Subject`.
  const { host } = await mount(<OrderRecord order={order} onClick={vi.fn()} />);
  expect(host.querySelector('.lines')!.textContent).toBe('工单编号：BJ01保洁工单：大堂地面有水渍');
});

test('a message of failure does not cover what is loaded anew', async () => {
  const messages: (string | undefined)[] = [];
  // It serves twice: called directly, it records the toast before the tap; as `retry`, it records
  // what is left of it at the moment the loading starts again. The undefined in the result shows
  // that the toast went before `retry` ran.
  const tell = () => messages.push(document.querySelector('[role=status]')?.textContent);
  const { click } = await mount(<Failed what="页面没有加载出来" retry={tell} />);
  toast.fail('网络不稳定');
  tell();
  await click('button');
  expect(messages).toEqual(['网络不稳定', undefined]);
});

test('a group of floating buttons stays closed until it is tapped, and follows its owner', async () => {
  // Although `open` is set from the start, the group is closed at first. Rendering again without
  // it closes the group that the tap has opened.
  const { find, render, click } = await mount(<FloatingButton show multiple open />);
  expect(find('.floating-box.open')).toBeNull();
  await click('.suspend-button');
  expect(find('.floating-box.open')).not.toBeNull();
  await render(<FloatingButton show multiple />);
  expect(find('.floating-box.open')).toBeNull();
});

test('the countdown follows the clock, and ends early when the sending fails', async () => {
  vi.useFakeTimers();
  let cancel = () => {};
  // The button passes `begin` to its owner, who calls it to start the countdown and gets back a
  // function that ends it. Here it begins at once, and `cancel` is kept for the failure at the
  // end.
  const start = (begin: () => () => void) => void (cancel = begin());
  const { host, click } = await mount(<CountdownButton content="获取验证码" start={start} />);
  await click('a');
  expect(host.textContent).toBe('60 秒');
  // The phone slept for half a minute.
  vi.setSystemTime(Date.now() + 30_000);
  // Setting the clock fires no timers, so the next tick has to notice the gap: 30 + 1 seconds have
  // passed and 29 of 60 remain. A countdown that merely counted its ticks would show 59.
  await act(async () => vi.advanceTimersByTime(1000));
  expect(host.textContent).toBe('29 秒');
  await act(async () => vi.advanceTimersByTime(29_000));
  expect(host.textContent).toBe('获取验证码');
  // The first countdown has run out, so a tap starts a second one, which `cancel` ends without any
  // time passing.
  await click('a');
  await act(async () => cancel());
  expect(host.textContent).toBe('获取验证码');
});

/**
 * Only ID 1 gets the `ParentID` of a top department. The others name 1 as their parent, even
 * department 3, which a test nests below 2 through `Childs`.
 */
const department = (ID: number, Childs?: DeptTreeNode[]): DeptTreeNode => ({
  ID,
  DeptName: `部门${ID}`,
  ParentID: ID === 1 ? -1 : 1,
  Childs,
});

// With several allowed, each tick adds to the choice and ticking 2 again removes it, which leaves
// "3,4". With only one allowed, each tick replaces the choice, so the last tap reports 2 once
// more.
test.each([
  [1, ['2', '2,3', '2,3,4', '3,4']],
  [0, ['2', '3', '4', '2']],
])('ticking three departments and the first again, with multiple %i', async (multiple, expected) => {
  const seen: string[] = [];
  const departments = [2, 3, 4].map(id => department(id));
  const { host } = await mount(
    <TreeList
      datas={departments}
      multiple={multiple}
      onSelected={chosen => seen.push(chosen.map(({ ID }) => ID).join())}
    />,
  );
  const boxes = [...host.querySelectorAll<HTMLElement>('input')];
  // One `act` for each tap, so that every tap meets the choice that the former one left behind.
  for (const index of [0, 1, 2, 0]) await act(async () => boxes[index]!.click());
  expect(seen).toEqual(expected);
});

test('a tap on the name of a top department opens it for good, on one below it chooses it', async () => {
  const tree = department(1, [department(2, [department(3)])]);
  const chosen: number[] = [];
  const list = <TreeList datas={tree} partSelect={({ ID }) => chosen.push(ID)} />;
  const first = await mount(list);
  // The list of names is fixed before the first tap, so all three departments must already be in
  // the document, including those below the closed top one.
  for (const name of first.host.querySelectorAll<HTMLElement>('.tree-node-label, a.tree-node-title'))
    await act(async () => name.click());
  // The tap on department 1 is missing here because it only opened the department.
  expect(chosen).toEqual([2, 3]);
  // A newly mounted list already has one open node without a tap, so the opening outlasts the
  // component that it was made in.
  const { host } = await mount(list);
  expect(host.querySelectorAll('.tree-node.active')).toHaveLength(1);
});

test('a picture shows the copy of the shell, and never one of a former address', async () => {
  // Keeps the means to answer each request under its address, so the test decides when and in
  // which order the shell replies.
  const answers: Record<string, (copy: string) => void> = {};
  vi.spyOn(bridge, 'imageCacheAccess').mockImplementation(
    address => new Promise(resolve => void (answers[address] = resolve)),
  );
  const { find, render } = await mount(<CachedImage src="http://server/1.png" compress width={80} />);
  await render(<CachedImage src="http://server/2.png" />);
  // Only the first picture asks for a smaller copy: with `compress`, the width of 80 also serves
  // as the height.
  expect(Object.keys(answers)).toEqual(['http://server/1.png?w=80&h=80', 'http://server/2.png']);
  // The answer for the first address arrives after the picture has changed to the second, and must
  // not replace it.
  await act(async () => answers['http://server/1.png?w=80&h=80']!('file:///1.png'));
  expect(find('img')!.getAttribute('src')).toBe('http://server/2.png');
  await act(async () => answers['http://server/2.png']!('file:///2.png'));
  expect(find('img')!.getAttribute('src')).toBe('file:///2.png');
});

test('a person without a picture shows the beginning of the name', async () => {
  const { host, find, render } = await mount(<CachedImage src="face.png" isErr isErrText="欧阳明" />);
  // The test sends the error event itself, in place of a picture that fails to load. The first two
  // characters of the name then take the picture's place.
  await act(async () => find('img')!.dispatchEvent(new Event('error')));
  expect(host.textContent).toBe('欧阳');
  expect(find('div')!.style.backgroundImage).toBe('');
  // A new address gets a new try: the failure of the former one must not stick. An empty address
  // shows the error picture without any try.
  await render(<CachedImage src="other.png" />);
  expect(find('img')!.getAttribute('src')).toBe('other.png');
  await render(<CachedImage src="" />);
  expect(find('.error-image')).not.toBeNull();
});

test.each([null, undefined, ''])(
  'a record whose picture is %j has none, and does not seem to load it',
  async path => {
    // No error event is sent here, so the error picture has to come from the address alone.
    const { find } = await mount(<CachedImage src={resolveImageUrl(path)} />);
    expect(find('.error-image')).not.toBeNull();
  },
);

test('a dialog with fields stays when somebody taps beside it to be rid of the keyboard', async () => {
  const close = vi.fn();
  await mount(<ConfirmModal visible title="评价" onClose={close} onOk={() => {}} />);
  // The popup is looked up in the whole document, not in the host that `mount` returns. A selector
  // that matches several elements taps the first.
  const tap = (selector: string) =>
    act(async () => document.querySelector<HTMLElement>(`.popup ${selector}`)!.click());
  await tap('.popup-mask');
  expect(close).not.toHaveBeenCalled();
  // The first button does call `onClose`, which shows that the silence after the tap on the mask
  // is not a handler that was never connected.
  await tap('button');
  expect(close).toHaveBeenCalledOnce();
});
