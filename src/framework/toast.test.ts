import { expect, test } from 'vitest';
import { toast } from './toast';

const isBlocking = () =>
  document.querySelector<HTMLElement>('.adm-toast-mask')!.style.pointerEvents === 'auto';

test('the page can be used under a toast, unless something loads or is to follow', () => {
  toast.fail('车牌号格式不正确');
  expect(isBlocking()).toBe(false);
  toast.success('提交成功', 1, () => {});
  expect(isBlocking()).toBe(true);
  toast.loading('验证中...', 0);
  expect(isBlocking()).toBe(true);
  toast.loading('图片上传中', 0, null, false);
  expect(isBlocking()).toBe(false);
});
