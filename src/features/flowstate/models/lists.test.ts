/*
 * Pins down how the options of a form field are read from the different shapes in which a server
 * may answer. `ask` runs `getCustom` in the real store, with only the service's method replaced.
 */
import { expect, test, vi } from 'vitest';
import { CustomControllerService } from '@/api/flowstate/services';
import { store } from '@/framework/application';
import { flowApprovalFrom } from './flowApprovalFrom';

const room = { ID: 3, RoomName: '配电间' };

/**
 * The spy sits on the prototype because the effect makes a new service for every call.
 */
const getCustom = vi.spyOn(CustomControllerService.prototype, 'getCustom');
const ask = (page: number) =>
  store.dispatch(flowApprovalFrom.getCustom({ Type: 2 }, { controlName: 'Park/Room', url: 'GetAll', page }));

test.each([
  ['a list', [room], [room]],
  ['a page', { Items: [room], CurrentPage: 1, TotalItems: 1 }, [room]],
  ['an empty page without its rows', { CurrentPage: 1, TotalItems: 0 }, []],
  ['one row', room, [room]],
  ['nothing', undefined, []],
])('the options of a field come from %s', async (_, answer, rows) => {
  getCustom.mockResolvedValue(answer);
  expect(await ask(1)).toEqual({ rows, hasMore: false });
});

// 40 rows at 15 to a page make 3 pages, so page 1 has others after it and page 3 has none. In the
// last row nothing is counted, but one row fills a page of one, so more may follow.
test.each([
  ['others follow', 1, { CurrentPage: 1, TotalItems: 40, ItemsPerPage: 15 }, true],
  ['the last page', 3, { CurrentPage: 3, TotalItems: 40, ItemsPerPage: 15 }, false],
  ['only the pages are counted', 2, { CurrentPage: 2, TotalPages: 3 }, true],
  ['nothing is counted', 2, { CurrentPage: 2, ItemsPerPage: 1 }, true],
])('a list says whether more can be asked for: %s', async (_, page, answer, hasMore) => {
  getCustom.mockResolvedValue({ Items: [room], ...answer });
  expect(await ask(page)).toEqual({ rows: [room], hasMore });
  expect(getCustom).toHaveBeenLastCalledWith('GetAll', { Type: 2, ...(page > 1 && { PageIndex: page }) });
});

test('a server that knows of no pages answers no row twice', async () => {
  // Page 2 is asked for and page 1 comes back. Its row was shown before, so it is left out,
  // whatever the total says.
  getCustom.mockResolvedValue({ Items: [room], CurrentPage: 1, TotalItems: 40, ItemsPerPage: 1 });
  expect(await ask(2)).toEqual({ rows: [], hasMore: false });
});
