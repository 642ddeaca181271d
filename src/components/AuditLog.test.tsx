/*
 * Mounts two steps that differ only in `Inputer` and compares the text of their list items: the
 * separator may appear only together with a name.
 */
import { expect, test } from 'vitest';
import { mount } from '../../tests/mount';
import { AuditLog } from './AuditLog';

test('a step that nobody has taken stands without a name', async () => {
  const step = { InputTime: '', OperateType: '自动提交' } as any;
  const { host } = await mount(<AuditLog logs={[step, { ...step, Inputer: '吴海峰' }]} />);
  const steps = [...host.querySelectorAll('li')].map(({ textContent }) => textContent!.trim());
  expect(steps).toEqual(['自动提交', '吴海峰：自动提交']);
});
