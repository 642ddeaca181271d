import { isMap, Map } from 'immutable';
import {
  type ComponentType,
  createContext,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { store } from './application';
import { type Action, type ModelState, type StoreState, selection as whole } from './models';
import type { StateScope } from './store';

const ScopeContext = createContext<StateScope | undefined>(undefined);

type Selector = (state: StoreState) => any;
type Merge = (selection: any) => ModelState | undefined;

/** What a page class says about its state. */
interface PageClass {
  namespace?: string;
  /**
   * Gives each page of the class a state of its own, from its constructor to its unmount: the model's initial state
   * and the entries named here, which the page before it has stored for it. Inside a page of the same model it is a
   * part of that page.
   */
  ownState?: readonly string[];
}

const hasState = (scope: StateScope | undefined, namespace?: string): boolean =>
  !!scope && (scope.namespace === namespace || hasState(scope.parent, namespace));

const sameEntries = (one: any, other: any): boolean =>
  one === other ||
  (!!one &&
    !!other &&
    !isMap(one) &&
    typeof one === 'object' &&
    typeof other === 'object' &&
    Object.keys(one).length === Object.keys(other).length &&
    Object.keys(one).every(key => one[key] === other[key]));

/** Computes the prop `state`, which stays the same object as long as nothing that it shows has changed. */
function stateReader(selector?: Selector, merge?: Merge) {
  let selection: any;
  let state: any;
  return (all: StoreState) => {
    const next = selector ? selector(all) : all;
    if (state !== undefined && sameEntries(next, selection)) return state;
    selection = next;
    const merged = merge?.(next);
    // The other models are put onto the map as plain properties. Comparing it as a map would miss changes in them.
    state =
      merged === undefined
        ? (next ?? Map())
        : Object.assign(Object.create(merged), next, { equals: () => false, [whole]: next });
    return state;
  };
}

/**
 * Binds a component to the store: it receives `state` and `dispatch`.
 * Without a selector it reads the entry of its static `namespace`; without that, everything.
 */
export function connectPage<P extends object>(Page: ComponentType<P>, selector?: Selector, merge?: Merge) {
  const { namespace, ownState } = Page as PageClass;
  const select = selector ?? (namespace ? (state: StoreState) => state[namespace] : undefined);

  function Connected(props: Omit<P, 'state' | 'dispatch'>) {
    const outer = useContext(ScopeContext);
    const [page] = useState(() => {
      const isPartOfPage = hasState(outer, namespace);
      const scope = namespace && !isPartOfPage ? store.openScope(namespace, ownState, outer) : outer;
      const page = {
        scope,
        isMounted: false,
        read: stateReader(select, merge),
        dispatch: (action: Action) =>
          page.isMounted ? store.dispatch(action, scope) : store.quietly(() => store.dispatch(action, scope)),
        readState: () => page.read(store.getState(scope)),
      };
      return page;
    });
    useLayoutEffect(() => {
      page.isMounted = true;
      if (page.scope && page.scope !== outer) page.scope.enter();
    }, [page]);
    useEffect(
      () => () => {
        if (page.scope && page.scope !== outer) store.closeScope(page.scope);
      },
      [page],
    );
    const state = useSyncExternalStore(store.subscribe, page.readState);
    return (
      <ScopeContext value={page.scope}>
        <Page {...(props as P)} state={state} dispatch={page.dispatch} readState={page.readState} />
      </ScopeContext>
    );
  }
  return Object.assign(Connected, { displayName: `connected(${Page.displayName ?? Page.name})` });
}
