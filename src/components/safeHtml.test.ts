/*
 * Checks how `safeHtml` completes picture addresses: "./" is resolved against `imgURL`, or `url`
 * when that is not set, and an address that starts with "/" stays as it is.
 */
import { afterEach, expect, test } from 'vitest';
import { safeHtml } from './safeHtml';

const globals = globalThis as { server?: object };
const { server } = globals;
// Each test replaces the global settings, so the former ones are put back.
afterEach(() => void Object.assign(globals, { server }));

const url = 'https://oa.example.com/api/';

test.each([
  ['./File/Picture/7', {}, 'https://oa.example.com/api/File/Picture/7'],
  ['/api/File/Picture/7', {}, '/api/File/Picture/7'],
  ['./File/Picture/7', { imgURL: 'https://img.example.com/' }, 'https://img.example.com/File/Picture/7'],
])('a picture at "%s" is found with %j', (address, settings, whole) => {
  globals.server = { url, ...settings };
  expect(safeHtml(`平面图<img src="${address}">`)).toContain(`src="${whole}"`);
});
