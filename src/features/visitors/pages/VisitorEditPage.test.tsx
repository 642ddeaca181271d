/*
 * Covers two cases of the visitor editor: filling the form from remembered visitors, and saving
 * one from the list while his pictures are still loading.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { pictureService } from '@/api/files/services';
import { mount, write } from '../../../../tests/mount';
import { rememberVisitor } from '../rememberedVisitors';
import { visitorList } from '../visitorList';
import { Page } from './VisitorEditPage';

test('a remembered visitor who is chosen takes the place of the one before, with nothing left of him', async () => {
  const pictures = { customType: 0, tableId: '7' };
  rememberVisitor({
    Name: '许静怡',
    Mobile: '13800138062',
    Company: '云栖装饰',
    IDNumber: 'E12345678',
    ...pictures,
  });
  // This visitor has no Company and no IDNumber. If choosing him merely overwrote the fields he
  // has, those of the first visitor would remain.
  rememberVisitor({ Name: '赵立新', Mobile: '13800138075', ...pictures });
  const { host, click } = await mount(<Page />);
  // File inputs are left out, so the four text fields remain, in the order name, phone, company,
  // ID number.
  const inputs = () => [...host.querySelectorAll<HTMLInputElement>('input:not([type=file])')];
  const choose = async (name: string) => {
    const [field] = inputs();
    await write(field, name);
    // React listens for focusin to serve onFocus, and the event has to bubble to reach its root.
    await act(async () => field.dispatchEvent(new Event('focusin', { bubbles: true })));
    await click('.visitor-suggestion');
  };
  await choose('许静怡');
  expect(inputs().map(({ value }) => value)).toEqual(['许静怡', '13800138062', '云栖装饰', 'E12345678']);
  await choose('赵立新');
  expect(inputs().map(({ value }) => value)).toEqual(['赵立新', '13800138075', '', '']);
});

test('a visitor can be saved again before his pictures have been listed', async () => {
  // The list of pictures never arrives, which holds the page in the state that the test is about.
  vi.spyOn(pictureService, 'getAll').mockReturnValue(new Promise(() => {}));
  visitorList.put({ Name: '赵立新', Mobile: '13800138075', customType: 0, tableId: '7' });
  // idx=0 points at the visitor just put into the list, so the page opens him for editing instead
  // of starting a new one.
  const place = { location: { search: '?StateID=7&idx=0' }, match: { params: {} } } as object;
  const { click } = await mount(<Page {...place} />);
  await click('.foot button');
  // The question comes up only if the checks of the form have let the visitor through.
  expect(document.querySelector('[role=dialog]')?.textContent).toContain('确认保存？');
});
