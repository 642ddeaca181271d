/*
 * Plays the shell that hands over a notice, and checks when the notice opens and when it goes on
 * waiting. The sign-in is faked as present throughout. The replaced paged request decides whether
 * an opening finishes, since the last step of opening a notice is the refresh of the badge.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { notificationService } from '@/api/home/services';
import { application } from '@/framework/application';
import { authProvider } from '@/framework/http/authProvider';
import { settle } from '../../../tests/pending';
import { openWaitingNotice, receivePushNotices } from './pushNotices';
import './openNotice';

const notice = JSON.stringify({ url: 'https://web.invalid/#/:ticket_gdgl/?ID=7' });

beforeEach(() => {
  vi.spyOn(authProvider, 'isSignedIn').mockReturnValue(true);
  window.location.hash = '#/home';
});

test('a notice whose sign-in was refused opens after the next one, and only once', async () => {
  // This request never settles, so the opening hangs after the address has already changed.
  vi.spyOn(notificationService, 'getPaged').mockReturnValue(new Promise(() => {}));
  receivePushNotices();
  window.openJpush!(notice);
  await expect.poll(() => window.location.hash).toBe('#/home/workorderDetail/7');
  // The end of the session wins the race against the hanging opening, and the notice goes back to
  // waiting.
  application.endSession();
  await settle();

  vi.spyOn(notificationService, 'getPaged').mockResolvedValue({ TotalItems: 1 } as any);
  window.location.hash = '#/home';
  await openWaitingNotice();
  expect(window.location.hash).toBe('#/home/workorderDetail/7');

  // This time the opening had finished, so there is nothing that the end of the session could put
  // back.
  application.endSession();
  window.location.hash = '#/home';
  await openWaitingNotice();
  expect(window.location.hash).toBe('#/home');
});

test('a notice waits while its reader has to choose a password', async () => {
  vi.spyOn(notificationService, 'getPaged').mockResolvedValue({ TotalItems: 1 } as any);
  receivePushNotices();
  localStorage.setItem('resetPwd', '1');
  window.openJpush!(notice);
  await settle();
  expect(window.location.hash).toBe('#/home');
  localStorage.removeItem('resetPwd');
  await openWaitingNotice();
  expect(window.location.hash).toBe('#/home/workorderDetail/7');
});
