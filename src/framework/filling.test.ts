/*
 * Checks when a page counts as being filled in. Each case builds a page, touches it so that its
 * content is recorded, changes the document and asks again. The changes set properties or markup
 * and fire no events, so the answer has to come from reading the fields anew.
 */
import { expect, test } from 'vitest';
import { isFillingIn } from './filling';

/**
 * The footer matters: a part without one is not compared, which the case of what is saved at once
 * uses by passing an empty foot.
 */
const page = (content: string, foot = '<footer></footer>') =>
  `<div class="container-page">${content}${foot}</div>`;
const row = (value: string) => page(`<div class="util-value">${value}</div>`);
/**
 * The type has to be written out, because a button is a submit button by default and only the type
 * "button" counts as a photo.
 */
const photo = '<button type="button" class="attach-remove"></button>';
const tick = (type: string) => `<div class="${type}"><input type="checkbox"></div>`;

/** Touches the page, then changes it as it is told. */
function isFilledAfter(content: string, change: (field: any) => void): boolean {
  // New elements for each case also mean new records, since these are kept by element.
  document.body.innerHTML = content;
  const field = document.querySelector('input, textarea, .util-value, .form-block-content')!;
  field.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  // A touch alone must not count; it only stores what later content is compared with.
  expect(isFillingIn()).toBe(false);
  change(field);
  return isFillingIn();
}

// Marks are compared by their place among the fields: choosing the second radio button turns "0"
// into "1", though one is checked both times.
test.each<[what: string, isLost: boolean, content: string, change: (field: any) => void]>([
  ['a text', true, page('<textarea></textarea>'), field => (field.value = '灯不亮')],
  ['a date', true, row('请选择'), field => (field.textContent = '2026-03-01')],
  ['a tick', true, page(tick('')), field => (field.checked = true)],
  [
    'another mark',
    true,
    page('<input type="radio" name="mark" checked><input type="radio" name="mark">'),
    field => (field.nextSibling.checked = true),
  ],
  ['a photo', true, page('<div class="form-block-content"></div>'), field => (field.innerHTML = photo)],
  [
    'a page above it',
    true,
    row('请选择'),
    field => {
      // The page added on top was never touched and has no record; the changed one beneath it must
      // still be found.
      field.textContent = '一层';
      document.body.insertAdjacentHTML('beforeend', page(''));
    },
  ],
  ['nothing but a touch', false, row('请选择'), () => {}],
  [
    'a text that has been sent from a page that stays',
    false,
    page('<input>'),
    field => {
      // Emptying the field brings back the recorded content, so nothing is left to lose.
      field.value = '好的';
      field.value = '';
    },
  ],
  [
    'a closed form',
    false,
    row('请选择'),
    field => {
      // The record may still exist, but only parts that are in the document are asked.
      field.textContent = '一层';
      document.body.innerHTML = '';
    },
  ],
  [
    'a photo on an order, which has it at once',
    false,
    page('<section class="card"></section><textarea></textarea>'),
    field => (field.previousSibling.innerHTML = photo),
  ],
  [
    'the next form beside the records of the last',
    false,
    page(
      `<div class="form-beside-records"><div><div class="util-value">10:15</div><footer></footer></div></div>`,
    ),
    field =>
      (field.closest('.form-beside-records').innerHTML = '<div><input value="10:16"><footer></footer></div>'),
  ],
  ['a search', false, page('<input type="search">'), field => (field.value = '灯')],
  ['a tab', false, page(tick('adm-segmented')), field => (field.checked = true)],
  [
    'what is saved at once',
    false,
    page('<div class="util-value"></div>', ''),
    field => (field.textContent = '男'),
  ],
])('what a push notice takes away: %s, %s', (_, isLost, content, change) => {
  expect(isFilledAfter(content, change)).toBe(isLost);
});
