/*
 * Opens and closes one `ReasonModal` for two records and checks which text comes back. The drafts
 * live in a ref of the component, so the same mounted instance has to be rendered again
 * throughout: a new one would begin without them.
 */
import { expect, test, vi } from 'vitest';
import { mount, popupsGone, tap, write } from '../../tests/mount';
import { ReasonModal } from './ReasonModal';

const box = () => document.querySelector<HTMLTextAreaElement>('[role=dialog] textarea:not([aria-hidden])')!;

test('a reason belongs to what it was typed for, and stays until it has served', async () => {
  const onOk = vi.fn().mockResolvedValue(true);
  const { render } = await mount(null);
  const open = (about: number, initial?: string) =>
    render(<ReasonModal visible {...{ about, initial, onOk }} onClose={() => {}} />);
  const close = async () => {
    await render(<ReasonModal onClose={() => {}} onOk={onOk} />);
    await popupsGone();
    expect(box()).toBeNull();
  };
  await open(1);
  await write(box(), '资料不全');
  await close();
  await open(2);
  expect(box().value).toBe('');
  // `missing` falls back to the placeholder, so a blank reason stops before `onOk`.
  await tap('确定');
  expect(onOk).not.toHaveBeenCalled();
  await close();
  await open(1);
  expect(box().value).toBe('资料不全');
  await tap('确定');
  expect(onOk).toHaveBeenCalledExactlyOnceWith('资料不全');
  await close();

  // A text that is changed begins as it is by then.
  await open(1, '已量房');
  await write(box(), '已量房，待报价');
  await tap('确定');
  await close();
  // The draft was dropped once `onOk` answered true, so this text comes from `initial`.
  await open(1, '已量房，待报价');
  expect(box().value).toBe('已量房，待报价');
});
