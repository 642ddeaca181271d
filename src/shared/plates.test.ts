/*
 * Checks both the answer and the toast of `validatePlateNumbers`; an undefined message means that
 * the plates pass and no toast appears.
 */
import { expect, test } from 'vitest';
import { toastText } from '../../tests/toastText';
import { validatePlateNumbers } from './plates';

test.each([
  ['粤B12345,粤BD12345', undefined],
  ['粤B1234学', undefined],
  ['粤B12345,粤b12345', '车牌号不允许包含小写字母，请重新输入'],
  ['粤B12345, 粤BD12345', '车牌号格式不正确'],
  ['粤B1234', '车牌号格式不正确'],
  ['abc', '车牌号格式不正确'],
  ['', '车牌号格式不正确'],
])('plates "%s"', (plates, message) => {
  expect(validatePlateNumbers(plates)).toBe(!message);
  expect(toastText()).toBe(message);
});
