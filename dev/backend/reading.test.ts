/*
 * Checks what counts as read when a request's parameters or body are taken. Each test starts with
 * an empty `unread` set that `Query` or `watched` fills, reads some fields by name, and then
 * compares the names that are left.
 */
import { expect, test } from 'vitest';
import { entered } from './lists.ts';
import { Query, watched } from './reading.ts';

test('what came in counts as read when it was asked for by its name', () => {
  const unread = new Set<string>();
  const query = new Query('?pageSize=5&ParkID=2', unread);
  expect([query.get('PageSize'), query.get('Key')]).toEqual(['5', null]);
  // `pageSize` was found as `PageSize` and left the set under its own spelling; asking for the
  // absent `Key` took nothing out.
  expect([...unread]).toEqual(['ParkID']);
});

test('fields of a body count one by one, also within lists, and never as a whole', () => {
  const unread = new Set<string>();
  const send = (): any => watched({ Title: '采购', Lines: [{ ID: 1, Price: 2 }, { ID: 2 }] }, unread);
  const body = send();
  expect(body.Lines.map(({ ID }: { ID: number }) => ID)).toEqual([1, 2]);
  expect([...unread]).toEqual(['Title', 'Lines.Price']);
  unread.clear();
  expect({ ...send() }.Title).toBe('采购');
  // Spreading asks the proxy for its keys, which puts `*` in the set.
  expect([...unread]).toContain('*');
});

test('a row takes from a body what its table has', () => {
  const unread = new Set<string>();
  const rows = [{ ID: 1 }, { ID: 2, Title: '', Lines: [{ ID: 1 }], Codes: ['a'], Place: { Floor: 1 } }];
  const body: any = watched(
    { Title: '退货', Titel: 1, Lines: [{ ID: 3, Count: 1 }], Codes: ['b'], Place: { Floor: 2 } },
    unread,
  );
  expect(entered(body, rows)).toEqual({
    Title: '退货',
    Lines: [{ ID: 3 }],
    Codes: ['b'],
    Place: { Floor: 2 },
  });
  expect([...unread]).toEqual(['Titel', 'Lines.Count']);
});
