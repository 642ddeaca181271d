/*
 * Checks when a toast blocks the page beneath it, and that React content in one stays live until
 * hiding unmounts it.
 */
import { act, createElement, useEffect, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { toast } from './toast';

const isBlocking = () =>
  document.querySelector<HTMLElement>('.adm-toast-mask')!.style.pointerEvents === 'auto';

test('the page can be used under a toast, unless something loads or is to follow', () => {
  toast.fail('车牌号格式不正确');
  expect(isBlocking()).toBe(false);
  // A given `onClose` turns the mask on by default.
  toast.success('提交成功', 1, () => {});
  expect(isBlocking()).toBe(true);
  toast.loading('验证中...', 0);
  expect(isBlocking()).toBe(true);
  // An explicit `false` wins over the default for loading.
  toast.loading('图片上传中', 0, null, false);
  expect(isBlocking()).toBe(false);
});

test('a toast shows what can be drawn, and forgets it when it goes', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const left = vi.fn();
  function Progress() {
    const [done, setDone] = useState(0);
    useEffect(() => {
      setDone(3);
      return left;
    }, []);
    return `巡检中（${done}/8）`;
  }
  await act(async () => void toast.loading(createElement(Progress), 0));
  expect(document.querySelector('[role=status]')?.textContent).toBe('巡检中（3/8）');
  // The root unmounts in a microtask, so the async `act` must be awaited before `left` is checked.
  await act(async () => toast.hide());
  expect(left).toHaveBeenCalledOnce();
});
