/*
 * Checks how `readCard` gives back a printed number: a mobile loses +86 and dashes, a landline
 * stays as read. A picture is stored first, because `readCard` throws without one.
 */
import { expect, test, vi } from 'vitest';
import { cardIdentifyService } from '@/api/clues/services';
import { readCard } from './scanCard';

test.each([
  ['+86 139-5712-0302', '13957120302'],
  ['0571-88160320', '0571-88160320'],
])('a card that says %s gives the number %s', async (number, expected) => {
  localStorage.setItem('scanImg', 'data:image/jpeg;base64,/9j/');
  const CardReader = { data: { telephone: [{ item: { number } }] } };
  vi.spyOn(cardIdentifyService, 'cardIdentify').mockResolvedValue({ CardReader });
  expect((await readCard()).Mobile).toBe(expected);
});
