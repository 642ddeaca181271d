import { Map } from 'immutable';
import {
  type Action,
  type Answering,
  type EffectTools,
  type ModelDefinition,
  type ModelState,
  type Run,
  type StoreState,
  standardEffects,
} from './models';

const emptyState = Map() as ModelState;

// Older web views lack `Object.hasOwn` and `Array.at`.
const hasOwn = (record: object, name: string) => Object.keys(record).includes(name);

/** One state of a model: the shared one, or that of a page with `ownState`. */
interface Slot {
  value?: ModelState;
  /** Pages that work on it; an own state ends with the last of them. */
  users: number;
  /** The newest run of each effect. */
  runs: Record<string, symbol>;
}

/** The state of one namespace that a page and everything in it works on. */
export interface StateScope {
  namespace: string;
  slot: Slot;
  parent?: StateScope;
  /** Called when the page has mounted: from then on its state is the newest. */
  enter: () => void;
}

export class Store {
  private readonly models: Record<string, ModelDefinition> = {};
  /** The shared state of a namespace, then the own states of the open pages, oldest first. */
  private readonly slots: Record<string, Slot[]> = {};
  private newest: StoreState = {};
  private session = 0;
  private readonly listeners = new Set<() => void>();
  private quiet = 0;
  private waiting = false;

  register(model: ModelDefinition): void {
    this.models[model.namespace] = model;
    const initial = this.initialState(model.namespace);
    for (const slot of this.slotsOf(model.namespace)) slot.value ??= initial;
    this.changed(model.namespace);
  }

  has(namespace: string): boolean {
    return namespace in this.models;
  }

  private initialState(namespace: string): ModelState | undefined {
    const model = this.models[namespace];
    return model && (Map(model.state) as ModelState);
  }

  private slotsOf(namespace: string): Slot[] {
    return (this.slots[namespace] ??= [{ value: this.initialState(namespace), users: 1, runs: {} }]);
  }

  private newestSlot(namespace: string): Slot {
    const slots = this.slotsOf(namespace);
    return slots[slots.length - 1];
  }

  private changed(namespace: string): void {
    const { value } = this.newestSlot(namespace);
    if (value) this.newest = { ...this.newest, [namespace]: value };
    this.notify();
  }

  /**
   * Gives a page its state: one of its own when `ownState` is given (the model's initial state and the named keys,
   * which move over from the newest state), else the newest that there is. React may render a page and discard it, so
   * nothing else changes before `enter`.
   */
  openScope(namespace: string, ownState?: readonly string[], parent?: StateScope): StateScope {
    const below = this.newestSlot(namespace);
    if (!ownState) return { namespace, slot: below, parent, enter: () => void below.users++ };
    const moved = Object.fromEntries(
      ownState.filter(key => below.value?.has(key)).map(key => [key, below.value!.get(key)]),
    );
    const slot: Slot = { value: this.initialState(namespace)?.merge(moved), users: 1, runs: {} };
    const enter = () => {
      below.value = below.value?.deleteAll(ownState);
      this.slotsOf(namespace).push(slot);
      this.changed(namespace);
    };
    return { namespace, slot, parent, enter };
  }

  closeScope({ namespace, slot }: StateScope): void {
    if (--slot.users > 0) return;
    const slots = this.slotsOf(namespace);
    slots.splice(slots.indexOf(slot), 1);
    this.changed(namespace);
  }

  /** The store as a page sees it: its own states where it has some, else the newest ones. */
  getState(scope?: StateScope): StoreState {
    if (!scope) return this.newest;
    return { ...this.getState(scope.parent), [scope.namespace]: scope.slot.value ?? emptyState };
  }

  private slotFor(namespace: string, scope?: StateScope): Slot {
    for (let at = scope; at; at = at.parent) if (at.namespace === namespace) return at.slot;
    return this.newestSlot(namespace);
  }

  /** Runs the reducer, then the effect up to its first `await`; answers a promise of the effect's return value. */
  dispatch<R>(action: Action & Answering<R>, scope?: StateScope, run?: Run): Promise<R>;
  dispatch(action: Action, scope?: StateScope, run?: Run): Promise<any>;
  dispatch(action: Action, scope?: StateScope, run?: Run): Promise<any> {
    const slash = action.type.lastIndexOf('/');
    const namespace = action.type.slice(0, slash);
    const name = action.type.slice(slash + 1);
    const model = this.models[namespace];
    if (!model) return this.unanswered(action);
    const effect = hasOwn(model.effects, name)
      ? model.effects[name]
      : hasOwn(standardEffects, name) && standardEffects[name];
    if (!effect && !hasOwn(model.reducers, name)) return this.unanswered(action);
    const slot = this.slotFor(namespace, scope);
    if (hasOwn(model.reducers, name) && slot.users > 0) {
      const value = model.reducers[name](slot.value ?? emptyState, action);
      if (value !== slot.value) {
        slot.value = value;
        this.changed(namespace);
      }
    }
    if (!effect) return Promise.resolve();
    const newest = (slot.runs[name] = Symbol(name));
    try {
      const isNewest = () => slot.runs[name] === newest;
      const tools = this.toolsFor(model, scope, run ?? { session: this.session }, isNewest);
      const result = effect(action, tools);
      return result instanceof Promise ? result : Promise.resolve(result);
    } catch (failure) {
      return Promise.reject(failure);
    }
  }

  /** No model has this action, so nothing changes. As a rule its type is misspelt. */
  private unanswered({ type }: Action): Promise<undefined> {
    if (import.meta.env.DEV) console.warn(`No model answers to "${type}".`);
    return Promise.resolve(undefined);
  }

  private toolsFor(
    model: ModelDefinition,
    scope: StateScope | undefined,
    run: Run,
    isNewest: () => boolean,
  ): EffectTools {
    const isOver = () => run.session !== this.session;
    return {
      run,
      isNewest: () => !isOver() && isNewest(),
      // After a sign-out, a run of the former user must neither send nor store anything under the next one: from then
      // on, no promise that `call` answers settles.
      call: async (fn, ...args) => {
        const never = () => new Promise<never>(() => {});
        if (isOver()) return never();
        try {
          const answer: any = await fn(...args);
          return isOver() ? never() : answer;
        } catch (failure) {
          return isOver() ? never() : Promise.reject(failure);
        }
      },
      put: (action: Action) => {
        const type = action.type.includes('/') ? action.type : `${model.namespace}/${action.type}`;
        const isReplaced = type.startsWith(`${model.namespace}/`) && this.models[model.namespace] !== model;
        return isOver() || isReplaced ? Promise.resolve() : this.dispatch({ ...action, type }, scope, run);
      },
      select: selector => selector(this.getState(scope)),
      getState: () => this.getState(scope)[model.namespace],
    };
  }

  /** Every model returns to its initial state, and runs begun earlier stop writing, but for the one that is named. */
  endSession(current?: Run): void {
    this.session++;
    if (current) current.session = this.session;
    for (const [namespace, model] of Object.entries(this.models)) {
      const initial = this.initialState(namespace)!;
      for (const slot of this.slotsOf(namespace)) {
        slot.value = (model.keep ?? []).reduce(
          (state, key) => (slot.value?.has(key) ? state.set(key, slot.value.get(key)) : state),
          initial,
        );
      }
      this.newest = { ...this.newest, [namespace]: this.newestSlot(namespace).value! };
    }
    this.notify();
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** React forbids changing other components during a rendering: listeners are told right after `act`. */
  quietly<R>(act: () => R): R {
    this.quiet++;
    try {
      return act();
    } finally {
      this.quiet--;
    }
  }

  private notify(): void {
    if (this.quiet === 0) {
      for (const listener of [...this.listeners]) listener();
    } else if (!this.waiting) {
      this.waiting = true;
      queueMicrotask(() => {
        this.waiting = false;
        this.notify();
      });
    }
  }
}
