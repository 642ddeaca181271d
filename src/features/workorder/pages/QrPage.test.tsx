/*
 * Checks what the QR page shows as its address and the server's answers change: a picture, then
 * the reason of a failure, then a text for an empty answer.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { visitorService } from '@/api/visitors/services';
import { mount } from '../../../../tests/mount';
import { Page } from './QrPage';

vi.mock('@/forms/widgets/qrPicture', () => ({ qrPicture: (text: string) => `data:,${text}` }));

test('a pass that is unknown or could not be loaded says so, and never shows the last visitor’s code', async () => {
  const ask = vi.spyOn(visitorService, 'getVisitorQRCode').mockResolvedValueOnce('周敏');
  const page = (id: string) => <Page {...({ location: { search: `?url=${id}` } } as any)} />;
  // The first 16 digits are the request and the rest is the picture, here 0.
  const { find, host, render } = await mount(page('12345678901234560'));
  await expect.poll(() => find('img.h5-qrcode')).not.toBeNull();

  ask.mockRejectedValueOnce({ errmsg: '访客码已过期' });
  await render(page('12345678901234561'));
  await expect.poll(() => host.textContent).toContain('访客码已过期');
  expect(find('img.h5-qrcode')).toBeNull();

  // The button repeats the request for the same address, and an empty text counts as no visitor.
  ask.mockResolvedValueOnce('');
  await act(async () => find('button')!.click());
  await expect.poll(() => host.textContent).toContain('没有找到对应的访客');
});
