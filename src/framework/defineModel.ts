import { application } from './application';
import {
  type Action,
  type Answering,
  type EffectTools,
  type ModelState,
  type Reducer,
  type StoreState,
  standardReducers,
} from './models';
import type { PageToasts } from './toast';

type Effects<S extends object> = Record<string, (action: any, tools: EffectTools<S>) => unknown>;

type IsAny<T> = 0 extends 1 & T ? true : false;

/** What an action carries beside its data. */
type More<A> = Omit<A, 'type' | 'data' | keyof PageToasts>;

type WithMore<A, Data extends unknown[]> =
  {} extends More<A> ? [...Data, more?: More<A>] : [...Data, more: More<A>];

/** The parameters that make an action for an effect: its `data` first, and the other fields after it. */
type Fields<A> =
  IsAny<A> extends true
    ? []
    : A extends { data: infer D }
      ? undefined extends D
        ? WithMore<A, [data?: D]>
        : WithMore<A, [data: D]>
      : 'data' extends keyof A
        ? WithMore<A, [data?: A['data']]>
        : WithMore<A, [data?: undefined]>;

type MadeBy<F> = F extends (action: infer A, ...rest: any[]) => infer R
  ? (...fields: Fields<A>) => Action & Answering<Awaited<R>>
  : never;

type Place = Pick<Action, 'key' | 'keyPath'>;
type Change<S> = (data?: Partial<S>, place?: Pick<Action, 'keyPath'>) => Action & Answering<void>;

/** The actions that every model answers to. */
interface StandardActions<S> {
  input: Change<S>;
  reset: Change<S>;
  showLoading: Change<S>;
  hideLoading: Change<S>;
  update(data: unknown, place: Place): Action & Answering<void>;
  delete(data: undefined, place: Place): Action & Answering<void>;
  clear(): Action & Answering<void>;
  init(): Action & Answering<void>;
}

export type Model<S extends object, E, R> = { readonly [K in keyof E]: MadeBy<E[K]> } & {
  readonly [K in Exclude<keyof R, keyof E>]: R[K] extends (state: any, action: infer A) => unknown
    ? (...fields: Fields<A>) => Action & Answering<void>
    : never;
} & Omit<StandardActions<S>, keyof E | keyof R> & {
    readonly namespace: string;
    /** Its newest state, for `select`. */
    state(all: StoreState): ModelState<S>;
  };

type Made = Record<string, (data?: unknown, more?: object) => Action>;

/**
 * Registers a model and answers it as a value: its namespace, its state, and a function for each of its actions.
 *
 *     export const goods = defineModel<GoodsState>('goods', { kind: 'all' })({
 *       getGoods: load('goods', ({ data }: { data: Id }) => goodsService.get(data)),
 *       rename: async ({ data }: { data: GoodsName }, { call }) => { … },
 *     });
 *
 *     this.dispatch(goods.getGoods(7));
 *
 * An effect named like a standard reducer (`delete`, `init` …) takes its place.
 *
 * Models may name each other, but only inside functions: while files load, one of two is still empty.
 */
export const defineModel =
  <S extends object>(namespace: string, state: Partial<S> = {}, keep?: readonly (keyof S & string)[]) =>
  <E extends Effects<S>, R extends Record<string, Reducer<S>> = {}>(
    effects: E,
    reducers?: R & Record<string, Reducer<S>>,
  ): Model<S, E, R> => {
    const standard: Record<string, Reducer> = {
      ...standardReducers,
      init: held => held.clear().merge(state),
    };
    for (const name of Object.keys(effects)) delete standard[name];
    const all = { ...standard, ...reducers };
    application.model({ namespace, state, keep, reducers: all, effects: effects as Effects<any> });
    const made: Made = {};
    for (const name of [...Object.keys(all), ...Object.keys(effects)]) {
      made[name] = (data, more) => ({
        ...more,
        ...(data !== undefined && { data }),
        type: `${namespace}/${name}`,
      });
    }
    return { ...made, namespace, state: (every: StoreState) => every[namespace] } as unknown as Model<
      S,
      E,
      R
    >;
  };
