import { Map, merge } from 'immutable';

/** A model's state: a shallow persistent map. Plain lists and records in it stay plain. */
export type ModelState<S extends object = any> = {
  get<K extends keyof S & string>(key: K): S[K];
  toObject(): S;
} & Map<string, any>;

/** When a page reads several models, its `state` holds all of them under this key. */
export const selection = Symbol('selection');

/** The newest state of every model, by namespace. */
export type StoreState = Record<string, ModelState>;

declare const answer: unique symbol;

/** What an action's effect answers, for the type checker only. */
export interface Answering<R> {
  readonly [answer]: R;
}

export interface Action {
  type: string;
  data?: any;
  key?: string;
  /** A list of keys, or a text with the keys joined by ".". */
  keyPath?: string | readonly string[];
  callback?: (...results: any[]) => any;
  [field: string]: any;
}

export type Reducer<S extends object = any> = (state: ModelState<S>, action: any) => ModelState<S>;

export interface EffectTools<S extends object = any> {
  /** Calls a function, a service method as a rule, and answers what it gives. After sign-out it calls nothing any more. */
  call<A extends unknown[], R>(run: (...args: A) => R, ...args: A): Promise<Awaited<R>>;
  /** Dispatches an action; a type without "/" goes to the effect's own model. */
  put<R>(action: Action & Answering<R>): Promise<R>;
  put(action: Action): Promise<any>;
  select<R>(selector: (state: StoreState) => R): R;
  /** The newest state of the effect's own model. */
  getState(): ModelState<S>;
  /** Whether an answer still counts: the effect has not been run again for this state, and nobody has signed out. */
  isNewest(): boolean;
  /** Passed to `application.endSession`, which stops all other runs: the effect that signs out can go on. */
  run: Run;
}

export type Effect<S extends object = any> = (action: any, tools: EffectTools<S>) => unknown;

export interface ModelDefinition<S extends object = any> {
  namespace: string;
  state: S;
  reducers: Record<string, Reducer<any>>;
  effects: Record<string, Effect<S>>;
  /** Keys whose values outlast a sign-out. */
  keep?: readonly string[];
}

/** One run of an effect. */
export interface Run {
  session: number;
}

type Target = Pick<Action, 'key' | 'keyPath'>;

/** The keys that lead to what an action is about; none for the whole state. */
export function pathOf({ key, keyPath }: Target): string[] {
  if (typeof keyPath === 'string') return keyPath.split('.');
  return keyPath ? [...keyPath] : key === undefined ? [] : [key];
}

function input(state: ModelState, { data, keyPath }: Action): ModelState {
  const path = pathOf({ keyPath });
  if (path.length === 0) return data ? state.merge(data as object) : state;
  return state.updateIn(path, Map(), entry =>
    merge((entry as object | null) ?? Map(), data ?? {}),
  ) as ModelState;
}

export const standardReducers = {
  delete: (state: ModelState, action: Action): ModelState => state.deleteIn(pathOf(action)),
  clear: (): ModelState => Map() as ModelState,
  update: (state: ModelState, action: Action): ModelState => state.setIn(pathOf(action), action.data),
  reset: (_: ModelState, action: Action): ModelState => input(Map() as ModelState, action),
  input,
  showLoading: (state: ModelState, action: Action): ModelState =>
    input(state, { ...action, data: { isLoading: true, ...action.data } }),
  hideLoading: (state: ModelState, action: Action): ModelState =>
    input(state, { ...action, data: { isLoading: false, ...action.data } }),
};

/** Effects that every model has. An extension point: `shared` adds `getTags`, as the framework can't import it. */
export const standardEffects: Record<string, Effect> = {};
