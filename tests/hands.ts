import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import { type App, type Phone, signIn } from './app';
import { moveFingers, type Place } from './fingers';

/* What people do with their phones. */

export const photo = { name: 'IMG_1.png', mimeType: 'image/png', buffer: Buffer.from('a photo') };

/** Somebody of the sample firm, with a phone of his own. */
export async function person(app: App, loginName: string): Promise<Phone> {
  const phone = await app.newPhone();
  await phone.open('/login');
  await signIn(phone.page, loginName);
  return phone;
}

export const says = (phone: Phone, text: string) => phone.page.getByRole('status').getByText(text).waitFor();
export const popup = (phone: Phone) => phone.page.locator('.popup-body').last();
export const tap = (phone: Phone, text: string) => phone.top().getByText(text).last().click();
/** The list on top once its newest answer shows: rows of the last visit move when it comes. */
export const list = (phone: Phone) => phone.top().locator('[aria-busy=false]');
/** The buttons at the foot of the page. */
export const buttons = (phone: Phone) => phone.top().locator('.foot button').allInnerTexts();

/** The row of a field, by its label. */
export const field = (phone: Phone, label: string) =>
  phone.page
    .locator('.adm-list-item, .form-block')
    .filter({ has: phone.page.getByText(new RegExp(`^${label}(\\s*\\*)?$`)) })
    .last();

export async function choose(phone: Phone, label: string, option: string): Promise<void> {
  await field(phone, label).click();
  await popup(phone).getByText(option, { exact: true }).click();
  await popup(phone).waitFor({ state: 'detached' });
}

/** Adds a file to the page on top, and waits until it has gone up: no form goes out before. */
export async function attach(phone: Phone, file = photo): Promise<void> {
  const room = phone.top().locator('input[type=file]').first();
  await Promise.all([phone.page.waitForResponse(/UploadChunk/), room.setInputFiles(file)]);
  await expect.poll(() => phone.top().locator('.photo-state, .progress').count()).toBe(0);
}

/** Takes what lies behind a row, as if it had been swiped aside. */
export const swipeTo = async (phone: Phone, name: string, action: string): Promise<void> => {
  const row = phone.top().locator('.adm-swipe-action').filter({ hasText: name });
  await row.getByRole('button', { name: action, includeHidden: true }).dispatchEvent('click');
};

/** Turns the wheel that has opened. */
export async function turnWheel(phone: Phone, option: string): Promise<void> {
  await expect.poll(() => phone.page.locator('.popup-shield').count()).toBe(0);
  const wanted = popup(phone).getByText(option, { exact: true });
  await wanted.waitFor();
  const heightOf = async (found: Locator): Promise<number> => {
    const { y, height } = (await found.boundingBox())!;
    return Math.round(y + height / 2);
  };
  // The finger starts in the middle: what is wanted may still lie below the screen.
  const middle = await heightOf(popup(phone).locator('.adm-picker-view'));
  const to: Place = [200, 2 * middle - (await heightOf(wanted))];
  await moveFingers(phone.page, { from: [200, middle], to, rests: true });
  await expect.poll(() => heightOf(wanted)).toBe(middle);
  await popup(phone).getByRole('button', { name: '确定' }).click();
  // A question may take its place at once.
  await popup(phone).locator('.adm-picker-view').waitFor({ state: 'detached' });
}

/** Turns the wheel of a field. */
export async function turnTo(phone: Phone, label: string, option: string): Promise<void> {
  await field(phone, label).click();
  await turnWheel(phone, option);
}

/** Opens the newest to-do that says so. */
export async function openToDo(phone: Phone, ...texts: string[]): Promise<void> {
  await tap(phone, '流程审批');
  await tap(phone, '待办中心');
  const rows = list(phone).locator('.record');
  await texts
    .reduce((found, hasText) => found.filter({ hasText }), rows)
    .first()
    .click();
}

/** Goes back until the first page of the area. */
export async function backToStart(phone: Phone): Promise<void> {
  for (let layers = await phone.layers(); layers > 1; layers--) {
    await phone.back();
    await expect.poll(phone.layers).toBe(layers - 1);
  }
}

/** Puts the phone into the pocket for so many seconds. */
export const putAway = ({ page }: Phone, seconds: number) =>
  page.evaluate(time => {
    const { now } = Date;
    for (const hidden of [true, false]) {
      Object.defineProperty(document, 'hidden', { configurable: true, value: hidden });
      Date.now = () => now() + (hidden ? 0 : 1000 * time);
      document.dispatchEvent(new Event('visibilitychange'));
    }
    Date.now = now;
  }, seconds);
