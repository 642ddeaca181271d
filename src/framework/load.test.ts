/*
 * Drives `load` through a small model whose answers the test settles by hand, and reads from the
 * store what is kept under the key and under `loads`. Each call of `getGoods` appends a pending
 * answer, so `answers[1]` belongs to the second question and can arrive before the first. The
 * model is cleared before each test, as the store is shared.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { pending, settle } from '../../tests/pending';
import { store } from './application';
import { defineModel } from './defineModel';
import { gone } from './http/failures';
import { load } from './load';
import { toast } from './toast';

interface Goods {
  name: string;
}

let answers: ReturnType<typeof pending<Goods | undefined>>[];
const fail = vi.spyOn(toast, 'fail');

const goods = defineModel<{ goods?: Goods; shelf?: string; rows?: number[] }>('loadedGoods')({
  getGoods: load('goods', ({ data: _ }: { data: number }) => {
    const answer = pending<Goods | undefined>();
    answers.push(answer);
    return answer.promise;
  }),
  getPlace: load(['shelf', 'rows'], async () => ({ shelf: 'A', rows: [1] })),
});

const state = () => store.getState()[goods.namespace].toJS() as any;
const get = (id: number, callback?: (answer?: Goods) => void) =>
  void store.dispatch(goods.getGoods(id, { callback }));

beforeEach(() => {
  answers = [];
  fail.mockClear();
  void store.dispatch(goods.clear());
});

test('only the newest answer counts, and another question empties what the last one brought', async () => {
  get(1);
  expect(state().loads.goods.isLoading).toBe(true);
  get(2);
  // The second question is answered first; the late answer to the first must not replace it.
  answers[1].resolve({ name: '球阀' });
  answers[0].resolve({ name: '扳手' });
  await settle();
  expect(state()).toMatchObject({ goods: { name: '球阀' }, loads: { goods: { isLoading: false } } });
  // Asking for 2 again keeps the goods while they reload; asking for 3 drops them at once, before
  // its answer.
  get(2);
  expect(state().goods).toEqual({ name: '球阀' });
  get(3);
  expect(state().goods).toBeUndefined();
});

test('a record that is gone is no failure, and is not shown any longer', async () => {
  get(1);
  answers[0].resolve({ name: '球阀' });
  await settle();
  get(1);
  answers[1].reject(gone);
  await settle();
  expect(state().goods).toBeUndefined();
  expect(state().loads.goods).toMatchObject({ isLoading: false });
  expect(state().loads.goods.hasFailed).toBeUndefined();
  expect(fail).not.toHaveBeenCalled();
});

test('a failure stands beside the key and can be tried again; what is held outlives it', async () => {
  const callback = vi.fn();
  get(1, callback);
  answers[0].reject({ errmsg: '服务暂时不可用' });
  await settle();
  expect(state().loads.goods).toMatchObject({ hasFailed: true, errmsg: '服务暂时不可用' });
  // The page says so in its place.
  expect(fail).not.toHaveBeenCalled();
  // `retry` repeats the question with its callback, which is then called once, by the attempt that
  // succeeds.
  state().loads.goods.retry();
  answers[1].resolve({ name: '球阀' });
  await settle();
  expect(callback).toHaveBeenCalledExactlyOnceWith({ name: '球阀' });
  // With goods already held, the same failure leaves them in place and is told by a toast, not by
  // `hasFailed`.
  get(1);
  answers[2].reject({ errmsg: '服务暂时不可用' });
  await settle();
  expect(state()).toMatchObject({ goods: { name: '球阀' }, loads: { goods: { isLoading: false } } });
  expect(state().loads.goods.hasFailed).toBeUndefined();
  expect(fail).toHaveBeenCalledOnce();
});

test('a failed reload waits until what has been done was read, and is not told to whoever has left', async () => {
  for (const isLeft of [false, true]) {
    fail.mockClear();
    get(1);
    // `answers` grows over both rounds, so the newest is taken from the end.
    answers.at(-1)!.resolve({ name: '球阀' });
    await settle();
    toast.success('审核通过成功', 1);
    get(1);
    answers.at(-1)!.reject({ errmsg: '服务暂时不可用' });
    await settle();
    expect(fail).not.toHaveBeenCalled();
    if (isLeft) void store.dispatch(goods.clear());
    // Hiding the success message lets the waiting failure through, unless the model was cleared in
    // the meantime.
    toast.hide();
    await settle();
    expect(fail).toHaveBeenCalledTimes(isLeft ? 0 : 1);
    toast.hide();
  }
});

test('one load fills several keys', async () => {
  await store.dispatch(goods.getPlace());
  expect(state()).toMatchObject({ shelf: 'A', rows: [1] });
});
