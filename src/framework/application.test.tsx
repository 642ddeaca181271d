/*
 * Drives the store through `application`, and pages bound by `connectPage`, the way the program
 * does: actions go in by `dispatch`, and what comes out is read from the state or the drawn text.
 * The store is shared by the whole run, so `newModel` gives a model a namespace of its own instead
 * of emptying the store between tests. Where order matters, an effect is held at a `pending`
 * promise; the test then replaces the model, signs out or unmounts the page, and only afterwards
 * resolves the promise to see what the late answer still changes.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { mount } from '../../tests/mount';
import { pending, settle } from '../../tests/pending';
import { application, onSignOut, store } from './application';
import { ComponentBase } from './ComponentBase';
import { connectPage } from './connectPage';
import { getSingleton } from './getSingleton';
import { type Effect, type ModelState, standardReducers } from './models';
import { PageBoundary } from './PageBoundary';

/**
 * Grows with each model, since `application.model` throws for a namespace that is registered
 * already and no test takes its model out of the store again.
 */
let models = 0;
/** Registers a model under a name of its own, and gives what a test does with it. */
function newModel(state: object = {}, effects: Record<string, Effect> = {}, keep?: string[]) {
  const namespace = `model${++models}`;
  application.model({ namespace, state, reducers: { ...standardReducers }, effects, keep });
  return {
    namespace,
    // The fields are spread after the type, so a field named `type` would send the action
    // elsewhere.
    dispatch: (name: string, fields: object = {}) =>
      store.dispatch({ type: `${namespace}/${name}`, ...fields }),
    // Reads the store anew with each call; a result kept from before a dispatch doesn't follow it.
    state: () => store.getState()[namespace].toJS(),
  };
}

// Each row starts from `{ a: 1 }`. `input` merges and creates the missing steps of a path, while
// `update` replaces: `a` becomes `{ c: 3 }` with nothing left of the 1. `reset` empties the whole
// state even when given a path, so `a` is gone beside the new `x`. The data of `showLoading` wins
// over the flag it sets, which is how `isLoading: false` comes out.
test.each([
  ['input', { data: { b: 2 } }, { a: 1, b: 2 }],
  ['input', { data: { b: 2 }, keyPath: 'x.y' }, { a: 1, x: { y: { b: 2 } } }],
  ['input', {}, { a: 1 }],
  ['update', { key: 'a', data: { c: 3 } }, { a: { c: 3 } }],
  ['update', { keyPath: ['x', 'y'], data: [1] }, { a: 1, x: { y: [1] } }],
  ['delete', { key: 'a' }, {}],
  ['delete', { keyPath: 'none.here' }, { a: 1 }],
  ['reset', { data: { b: 2 }, keyPath: 'x' }, { x: { b: 2 } }],
  ['clear', {}, {}],
  ['showLoading', { data: { b: 2 } }, { a: 1, isLoading: true, b: 2 }],
  ['showLoading', { data: { isLoading: false } }, { a: 1, isLoading: false }],
  ['hideLoading', {}, { a: 1, isLoading: false }],
  ['nothing', { data: { b: 2 } }, { a: 1 }],
])('the reducer %s with %j', (name, fields, expected) => {
  const model = newModel({ a: 1 });
  // Not awaited on purpose: a reducer has to be done when `dispatch` returns, because the next
  // line reads the state.
  void model.dispatch(name, fields);
  expect(model.state()).toEqual(expected);
});

test('records in the state stay plain and the same', () => {
  const record = { rows: [{ ID: 1 }] };
  const model = newModel({ record });
  void model.dispatch('input', { data: { other: record } });
  const state = store.getState()[model.namespace];
  expect([state.get('record'), state.get('other')]).toEqual([record, record]);
  // `toEqual` above would also pass for a copy. Identity matters to components that compare by
  // reference, such as those built on `PureComponent`.
  expect(state.get('record')).toBe(record);
});

test('an effect runs up to its first wait, and several runs go on side by side', async () => {
  const first = pending<string>();
  const second = pending<string>();
  const model = newModel(
    {},
    {
      load: async ({ data }, { call, put, select, isNewest }) => {
        // Stands before the first wait, so it is stored by the time `dispatch` returns; the test
        // reads `begun` without awaiting anything.
        put({ type: 'input', data: { begun: data.name } });
        const found = await call(() => data.answer);
        put({ type: 'input', data: { [data.name]: found } });
        // Asked after the wait. The run for "one" is then no longer the newest, as "two" has
        // begun, and gives false although its answer was stored all the same.
        return select(state => Object.keys(state).length > 0) && isNewest();
      },
    },
  );
  const one = model.dispatch('load', { data: { name: 'one', answer: first.promise } });
  expect(model.state()).toEqual({ begun: 'one' });
  const two = model.dispatch('load', { data: { name: 'two', answer: second.promise } });
  // The later run is answered first, so neither may depend on the other's end.
  second.resolve('2');
  first.resolve('1');
  expect(await Promise.all([one, two])).toEqual([false, true]);
  expect(model.state()).toEqual({ begun: 'two', one: '1', two: '2' });
  // The reason reaches the caller as it was given, not wrapped in an error.
  await expect(
    model.dispatch('load', { data: { name: 'x', answer: Promise.reject('refused') } }),
  ).rejects.toBe('refused');
});

test('actions to models that are not there, and to names they inherit, change nothing', async () => {
  const model = newModel();
  await store.dispatch({ type: 'missing/input', data: { a: 1 } });
  // `reducers` and `effects` are plain objects, so a lookup that doesn't ask for own properties
  // would find `Object.prototype.toString` and run it as a reducer or an effect.
  await model.dispatch('toString');
  expect(model.state()).toEqual({});
});

test('a replaced model keeps the state; what its old runs put to it changes nothing', async () => {
  const answer = pending<string>();
  const model = newModel(
    { kept: true },
    {
      load: async (_, { call, put }) =>
        void put({ type: 'input', data: { late: await call(() => answer.promise) } }),
    },
  );
  const run = model.dispatch('load');
  const { namespace } = model;
  // The new definition brings an empty state, yet `kept` survives: what is held wins over the
  // initial state. The old run is still waiting here; it ends without an error, but its `put` is
  // dropped.
  application.replaceModel({ namespace, state: {}, reducers: { ...standardReducers }, effects: {} });
  answer.resolve('late');
  await run;
  expect(model.state()).toEqual({ kept: true });
});

test('sign-out empties the models and stops the runs of the former user, but not the one that signs out', async () => {
  const forget = vi.fn();
  const stop = onSignOut(forget);
  const answer = pending<string>();
  const send = vi.fn();
  const model = newModel(
    { count: 0 },
    {
      load: async (_, { call, put }) => {
        put({ type: 'input', data: { late: await call(() => answer.promise) } });
        await call(send);
      },
      signOut: async (_, { put, run }) => {
        // Handing over its own `run` exempts this effect from the stop. Without it, the `put`
        // below would be ignored and `signedOut` never stored.
        application.endSession(run);
        await put({ type: 'after' });
      },
      after: async (_, { put }) => void put({ type: 'input', data: { signedOut: true } }),
    },
    ['loginName'],
  );
  void model.dispatch('input', { data: { count: 5, loginName: 'chen', password: 'x' } });
  void model.dispatch('load');
  await model.dispatch('signOut');
  answer.resolve('late');
  // Gives the stopped run the time to go on if it still could; checked at once, the absence of
  // `late` and of the call to `send` would prove nothing.
  await settle();
  // `count` is back at its initial 0 rather than 5, `loginName` stays because it is listed in
  // `keep`, and `password`, which is neither initial nor listed, is gone.
  expect(model.state()).toEqual({ count: 0, loginName: 'chen', signedOut: true });
  expect(send).not.toHaveBeenCalled();
  expect(forget).toHaveBeenCalledOnce();
  // The handlers outlive the test, so this one is taken out by hand.
  stop();
});

test('a page that owns its state takes over what was stored for it, and late answers end with it', async () => {
  const answer = pending<string>();
  const model = newModel(
    { title: 'none' },
    {
      load: async (_, { call, put }) =>
        void put({ type: 'input', data: { title: await call(() => answer.promise) } }),
    },
  );
  let pageState: ModelState | undefined;
  let dispatch!: (action: { type: string }) => Promise<unknown>;
  function Detail(props: any) {
    // Lets the test see the page's own state and dispatch through the page, which the shared store
    // doesn't show.
    pageState = props.state;
    dispatch = props.dispatch;
    return null;
  }
  const Page = connectPage<any>(Object.assign(Detail, { namespace: model.namespace, ownState: ['chosen'] }));
  void model.dispatch('input', { data: { chosen: 7, other: 1 } });
  const { unmount } = await mount(<Page />);
  // The page begins with the model's initial state plus the stored fields named in `ownState`:
  // `chosen` comes along, `other` doesn't.
  expect(pageState?.toJS()).toEqual({ title: 'none', chosen: 7 });
  // From elsewhere, an action reaches the page that is open now.
  await act(async () => void model.dispatch('input', { data: { told: true } }));
  expect(pageState?.get('told')).toBe(true);
  const load = dispatch({ type: `${model.namespace}/load` });
  await unmount();
  answer.resolve('late');
  await load;
  // `chosen` moved into the page and went with it, as did `told`. The title is still "none", so
  // the late answer didn't fall through to the shared model once the page was gone.
  expect(model.state()).toEqual({ title: 'none', other: 1 });
});

test('a page that can not be drawn leaves no state behind', async () => {
  const model = newModel({ title: 'shared' });
  const Page = connectPage<any>(
    Object.assign(
      () => {
        throw new Error('no record');
      },
      { namespace: model.namespace, ownState: ['chosen'] },
    ),
  );
  void model.dispatch('input', { data: { title: 'newest', chosen: 7 } });
  // React reports an error caught by a boundary on the console; this keeps the expected one out of
  // the test's output.
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const { host } = await mount(
    <PageBoundary>
      <Page />
    </PageBoundary>,
  );
  log.mockRestore();
  expect(host.textContent).toContain('页面出错了');
  // `chosen` must still be in the store: a page that takes it over while drawing and then fails
  // would lose it.
  expect(model.state()).toEqual({ title: 'newest', chosen: 7 });
});

test('a page inside a page of the same model is a part of it', async () => {
  const { namespace } = newModel();
  // The empty `ownState` still asks for a state of the page's own. The inner `Form` asks too, but
  // has to join the state of the page around it, or its click would never reach the paragraph.
  const bind = (Page: (props: any) => any) =>
    connectPage<any>(Object.assign(Page, { namespace, ownState: [] }));
  const Form = bind(({ dispatch }) => (
    <button type="button" onClick={() => dispatch({ type: `${namespace}/input`, data: { tab: 'list' } })} />
  ));
  const Page = bind(({ state }) => [<p key="tab">{state.get('tab')}</p>, <Form key="form" />]);
  const page = await mount(<Page />);
  await page.click('button');
  expect(page.find('p')?.textContent).toBe('list');
});

test('a page that shows a second model follows both', async () => {
  const [own, user] = [newModel({ title: '绑定' }), newModel({ name: '' })];
  class Binding extends ComponentBase {
    override render() {
      const state = this.props.state as any;
      // The page's own model is `state` itself, and the second one hangs on it under the name the
      // selection gave it.
      return `${state.get('title')} ${state.user.get('name')}`;
    }
  }
  const Page = connectPage<any>(
    Binding,
    all => ({ own: all[own.namespace], user: all[user.namespace] }),
    selection => selection.own,
  );
  const { host } = await mount(<Page />);
  // Only the second model changes here; a page that watched just its own would keep the old text.
  await act(async () => void user.dispatch('input', { data: { name: '陈志远' } }));
  expect(host.textContent).toBe('绑定 陈志远');
  await act(async () => void own.dispatch('input', { data: { title: '解绑' } }));
  expect(host.textContent).toBe('解绑 陈志远');
});

test('a component in a page that reads every model follows them all', async () => {
  const [own, user] = [newModel(), newModel({ name: '' })];
  // Without a namespace or a selection, `state` holds all models by their namespaces.
  const Greeting = connectPage<any>(({ state }: any) => state[user.namespace].get('name'));
  // The page around it gets no new state from the change below, so the inner component has to
  // follow the store by itself.
  const Page = connectPage<any>(Object.assign(() => <Greeting />, { namespace: own.namespace }));
  const { host } = await mount(<Page />);
  await act(async () => void user.dispatch('input', { data: { name: '陈志远' } }));
  expect(host.textContent).toBe('陈志远');
});

test('a service has one instance, whose methods can be handed around', () => {
  class Service {
    controllerName = 'Stock/Index';
    find() {
      return this.controllerName;
    }
    httpGet() {
      return this?.controllerName;
    }
  }
  // Taking the methods off the instance drops their `this`. `find` works because it is bound to
  // the instance, whereas `httpGet` is left unbound and sees `undefined`, hence its `?.`.
  const { find, httpGet } = getSingleton(Service);
  expect(getSingleton(Service)).toBe(getSingleton(Service));
  expect(find()).toBe('Stock/Index');
  expect(httpGet()).toBeUndefined();
});
