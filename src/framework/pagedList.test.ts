/*
 * Runs lists made by `pagedList` inside the application's store, against servers written here. For
 * the model `goods` each request waits in `asked` until the test answers or fails it, so answers
 * can overtake each other and `stock` can change in between. The model `long` is answered at once
 * and goes through many kinds of servers, while `nested` has rows that lost their record. As the
 * store outlives a single test, `goods` and `long` are cleared before they are used again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { settle } from '../../tests/pending';
import { application, store } from './application';
import { standardReducers } from './models';
import { appendRows, pagedList } from './pagedList';

interface Asked {
  query: Record<string, any>;
  answer(): Promise<void>;
  answerNothing(): Promise<void>;
  fail(): Promise<void>;
}

let stock: { ID: number; kind: string }[];
/** The size of the server's pages when it takes no other, and the most rows that it gives at once. */
let fixedSize: number | undefined;
let cap: number;
/** What the server says about the length of its list. */
let isCounted: boolean;
let asked: Asked[];

/** A server over `stock`, whose answers come when the test says so. */
const getPaged = vi.fn(
  (query: Record<string, any>) =>
    new Promise<any>((resolve, reject) => {
      const { PageIndex, Kind } = query;
      const PageSize = Math.min(cap, fixedSize ?? query.PageSize);
      asked.push({
        query,
        // Reads `stock` when the answer is given, not when the request came, so a test can change
        // the rows while a request is under way.
        answer: () => {
          const found = stock.filter(row => !Kind || row.kind === Kind);
          resolve({
            Items: found.slice((PageIndex - 1) * PageSize, PageIndex * PageSize),
            CurrentPage: PageIndex,
            ItemsPerPage: PageSize,
            TotalItems: isCounted ? found.length : undefined,
            TotalPages: Math.ceil(found.length / PageSize),
          });
          return settle();
        },
        answerNothing: () => {
          resolve(undefined);
          return settle();
        },
        fail: () => {
          reject({ status: 404, errmsg: '网络不稳定，请稍后再试。' });
          return settle();
        },
      });
    }),
);

/**
 * Pages of 3 split the 8 rows of `stock` into 3, 3 and 2. `Kind` and `Key` are read from the
 * state, where `input` puts them.
 */
const list = pagedList(getPaged, ['Kind', 'Key'], { pageSize: 3 });
application.model({
  namespace: 'goods',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: { getList: list.load },
});
/**
 * The promise is dropped because it settles only after the test has answered. The query is in
 * `asked` as soon as this returns, which the tests rely on.
 */
const getList = (data?: object, keyPath?: string) =>
  void store.dispatch({ type: 'goods/getList', data, keyPath });
const input = (data: object) => void store.dispatch({ type: 'goods/input', data });
const state = () => store.getState().goods.toJS() as any;
const ids = () => state().Items.map((row: any) => row.ID);

beforeEach(() => {
  stock = Array.from({ length: 8 }, (_, index) => ({ ID: index + 1, kind: index < 5 ? 'tool' : 'paper' }));
  asked = [];
  fixedSize = undefined;
  cap = 50;
  isCounted = true;
  void store.dispatch({ type: 'goods/clear' });
});

test('goes on from page to page, and reloads what is held in one request', async () => {
  getList();
  await asked[0].answer();
  getList({ PageIndex: 2 });
  await asked[1].answer();
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6]);
  // The user comes back from an item that has been handled.
  stock = stock.filter(row => row.ID !== 2);
  getList();
  // Two pages of 3 are held, so both are asked for as one page of 6.
  expect(asked[2].query).toMatchObject({ PageIndex: 1, PageSize: 6 });
  await asked[2].answer();
  expect(ids()).toEqual([1, 3, 4, 5, 6, 7]);
  // Row 3 now stands where row 2 was, which counts as one move. The 6 rows are still stored as 2
  // pages of 3, and the 7 that are left make 3 pages; had 6 become the page size, page 3 would be
  // asked for wrongly.
  expect(state()).toMatchObject({ moves: 1, CurrentPage: 2, TotalPages: 3, ItemsPerPage: 3, hasMore: true });
  getList({ PageIndex: 3 });
  expect(asked[3].query).toMatchObject({ PageIndex: 3, PageSize: 3 });
  await asked[3].answer();
  expect(ids()).toEqual([1, 3, 4, 5, 6, 7, 8]);
  expect(state()).toMatchObject({ moves: 1, hasMore: false });
});

/** How many rows a server gives when `PageSize` are asked for: its own pages come where a query names no size. */
const pages: Record<string, (size: number) => number> = {
  'own pages of 10': () => 10,
  'own pages of 15': () => 15,
  'own pages of 30': () => 30,
  'own pages of 50': () => 50,
  'at most 20 rows at once': size => Math.min(size, 20),
  'what is asked for': size => size,
};
/** What it leaves out about the length of its list. */
const leftOut: Record<string, object> = {
  nothing: {},
  'the size of its pages': { ItemsPerPage: undefined },
  'the rows': { TotalItems: undefined },
  'rows and pages': { TotalItems: undefined, TotalPages: undefined },
};
/**
 * Every way of giving rows is paired with everything that can be left out: 6 times 4, so 24
 * servers.
 */
const servers = Object.keys(leftOut).flatMap(hides => Object.keys(pages).map(gives => ({ gives, hides })));

let served: (typeof servers)[number];
let rows: { ID: number }[];
let requests: number;
const long = pagedList(async ({ PageIndex = 1, PageSize = 0 }) => {
  requests++;
  const ItemsPerPage = pages[served.gives](PageSize);
  return {
    Items: rows.slice((PageIndex - 1) * ItemsPerPage, PageIndex * ItemsPerPage),
    CurrentPage: PageIndex,
    ItemsPerPage,
    TotalItems: rows.length,
    TotalPages: Math.ceil(rows.length / ItemsPerPage),
    ...leftOut[served.hides],
  };
});
application.model({
  namespace: 'long',
  state: {},
  reducers: { ...standardReducers, ...long.reducers },
  effects: { getList: long.load },
});

test.each(servers)(
  'no row is lost or repeated where the server gives $gives and leaves out $hides',
  async server => {
    served = server;
    // 104 is no multiple of 10, 15, 20, 30 or 50, so the last page is only partly filled with each
    // of these sizes, and still is with the 103 rows further down.
    rows = Array.from({ length: 104 }, (_, index) => ({ ID: index + 1 }));
    requests = 0;
    void store.dispatch({ type: 'long/clear' });
    const held = () => store.getState().long.toJS() as any;
    const getLong = (data?: object) => store.dispatch({ type: 'long/getList', data });
    const goOn = () => getLong({ PageIndex: held().CurrentPage + 1 });
    const readOn = async () => {
      // The limit ends the loop for a list that never stops claiming more; the check below then
      // fails on `hasMore` instead of the test hanging.
      while (held().hasMore && requests < 60) await goOn();
      expect(held()).toMatchObject({ Items: rows, hasMore: false });
    };
    await getLong();
    await goOn();
    const { Items } = held();
    // The user comes back from a record, with several pages held, and later from the last one, which is gone.
    await getLong();
    // A server with its own pages of 10 answers the request for 20 rows with 10; `load` then
    // fetches page 2 separately and joins them, so the same 20 rows must come out.
    expect(held().Items).toEqual(Items);
    await readOn();
    rows = rows.slice(0, -1);
    await getLong();
    await readOn();
  },
);

test('only the newest request counts, whatever order the answers come in', async () => {
  input({ Kind: 'tool' });
  getList();
  input({ Kind: 'paper' });
  getList();
  await asked[1].answer();
  // The request for "tool" is answered last, but `loads` already carries the number of the later
  // one, so its rows are dropped.
  await asked[0].answer();
  expect(ids()).toEqual([6, 7, 8]);
});

test('a page that failed is asked for again, and no row is lost or doubled', async () => {
  getList();
  await asked[0].answer();
  getList({ PageIndex: 2 });
  await asked[1].fail();
  expect(state()).toMatchObject({
    CurrentPage: 1,
    isLoading: false,
    refreshing: false,
    loads: { Items: { hasFailed: true, errmsg: '网络不稳定，请稍后再试。' } },
  });
  // A row that came in meanwhile moves the others: the last one of page 1 is now on page 2.
  stock.unshift({ ID: 9, kind: 'tool' });
  getList({ PageIndex: 2 });
  await asked[2].answer();
  // Page 2 now brings 3, 4 and 5, and `appendRows` skips the 3 that is held. Row 9 stays out until
  // the list is loaded from its start.
  expect(ids()).toEqual([1, 2, 3, 4, 5]);
  expect(state().loads.Items.hasFailed).toBeUndefined();
});

test('other filters than those of the rows start a new list', async () => {
  getList();
  await asked[0].answer();
  input({ Kind: 'paper' });
  getList({ PageIndex: 2 });
  // The page number is ignored: page 2 of "paper" would be put after rows of every kind.
  expect(asked[1].query).toMatchObject({ PageIndex: 1, PageSize: 3, Kind: 'paper' });
  await asked[1].answer();
  expect(ids()).toEqual([6, 7, 8]);
});

test('rows never stand under a filter that they were not found with', async () => {
  getList();
  await asked[0].answer();
  input({ Key: '扳手' });
  getList();
  // Only `Key` differs, so the old rows stay while the search runs. Once it fails they go, as they
  // don't belong to the new text; another `Kind` empties the list at once.
  expect(state()).toMatchObject({ Items: expect.anything(), isLoading: false });
  await asked[1].fail();
  expect(state()).toMatchObject({ Items: undefined, loads: { Items: { hasFailed: true } } });
  getList();
  await asked[2].answer();
  input({ Kind: 'paper' });
  getList();
  expect(state()).toMatchObject({ Items: undefined, isLoading: true });
});

test('a next page finds what others have drawn up by finishing rows', async () => {
  getList();
  await asked[0].answer();
  stock = stock.filter(row => row.ID !== 1);
  getList({ PageIndex: 2 });
  await asked[1].answer();
  // Page 2 brings 5, 6 and 7 of only 7 rows where 8 were counted before. Row 4 has slipped to page
  // 1 and would be lost, so both pages are loaded anew.
  expect(asked[2].query).toMatchObject({ PageIndex: 1, PageSize: 6 });
  await asked[2].answer();
  expect(ids()).toEqual([2, 3, 4, 5, 6, 7]);
  expect(state()).toMatchObject({ CurrentPage: 2, TotalItems: 7, hasMore: true });
});

test.each([{}, { ID: 0 }])('rows without an ID of their own (%j) are all kept, and not repeated', none => {
  const [first, second, third] = [1, 2, 3].map(park => ({ ...none, name: '澄明数据', park }));
  // `idOf` falls back to the row's JSON when the ID is missing or 0: the copy of `second` is
  // recognised, while `third` differs in `park`.
  expect(appendRows([first, second], [{ ...second }, third])).toEqual([first, second, third]);
});

test('rows whose key is empty are all kept', () => {
  const [first, second, third] = ['东门', '西门', '北门'].map(name => ({ name, code: '' }));
  // An empty key says nothing about sameness. Compared like others, `third` would be taken for a
  // row that is held.
  expect(appendRows([first, second], [third], ({ code }) => code)).toEqual([first, second, third]);
});

test('a next page of rows that others have pushed down does not end the list', async () => {
  getList();
  await asked[0].answer();
  stock.unshift(...[9, 10, 11].map(ID => ({ ID, kind: 'tool' })));
  getList({ PageIndex: 2 });
  await asked[1].answer();
  // The test never asks for this one: page 2 held only 1, 2 and 3 again, so `load` went on to page
  // 3 by itself.
  await asked[2].answer();
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6]);
  expect(state()).toMatchObject({ CurrentPage: 3, hasMore: true });
});

test('a list for which the server answers nothing is empty', async () => {
  getList();
  await asked[0].answerNothing();
  expect(state()).toMatchObject({ Items: [], isLoading: false, hasMore: false });
  expect(state().loads.Items.hasFailed).toBeUndefined();
});

test('lists under keys of one model do not touch each other', async () => {
  getList({ Kind: 'tool' }, 'tabs.tool');
  getList({ Kind: 'paper' }, 'tabs.paper');
  // Each list keeps its own `loads` under its `keyPath`, so the later request for "paper" does not
  // make the one for "tool" outdated.
  await asked[1].answer();
  await asked[0].answer();
  expect(state().tabs.tool.Items).toHaveLength(3);
  expect(state().tabs.paper.Items.map((row: any) => row.ID)).toEqual([6, 7, 8]);
});

test('rows that have lost their record are left out, and cost the list none of the others', async () => {
  const found = [0, 0, 0, 1, 0, 2, 3, 4];
  let orders = found.map(ID => ({ Order: ID ? { ID } : undefined }));
  const nested = pagedList<(typeof orders)[number]>(
    async ({ PageIndex = 1, PageSize = 0 }) => ({
      Items: orders.slice((PageIndex - 1) * PageSize, PageIndex * PageSize),
      CurrentPage: PageIndex,
      ItemsPerPage: PageSize,
      TotalItems: orders.length,
      TotalPages: Math.ceil(orders.length / PageSize),
    }),
    [],
    { pageSize: 3, record: 'Order' },
  );
  application.model({
    namespace: 'nested',
    state: {},
    reducers: { ...standardReducers, ...nested.reducers },
    effects: { getList: nested.load },
  });
  const held = () => store.getState().nested.toJS() as any;
  const heldIDs = () => held().Items.map((row: any) => row.Order.ID);
  await store.dispatch({ type: 'nested/getList' });
  // All three rows of page 1 have lost their record, so `load` goes on to page 2, which brings 1
  // and 2. `CurrentPage` is then 2, and the next call asks for page 3.
  expect(heldIDs()).toEqual([1, 2]);
  await store.dispatch({ type: 'nested/getList', data: { PageIndex: held().CurrentPage + 1 } });
  expect(held()).toMatchObject({ CurrentPage: 3, hasMore: false });
  expect(heldIDs()).toEqual([1, 2, 3, 4]);
  orders = orders.slice(0, -1);
  // Three pages are held, so 9 rows are asked for and the 7 that are left come at once. Lost rows
  // count towards the pages although they are not stored.
  await store.dispatch({ type: 'nested/getList' });
  expect(heldIDs()).toEqual([1, 2, 3]);
});
