import { isMap } from 'immutable';
import { Component, type ComponentType, createElement, type ReactNode } from 'react';
import { type History, history, type Location, type To } from './history';
import { authProvider } from './http/authProvider';
import type { Action, Answering, ModelState } from './models';
import type { PageWrap } from './PageWrap';
import type { Match } from './routing';
import { type PageToasts, pageToasts } from './toast';
import { resolveImageUrl } from './utils/addresses';
import { type ClassValue, classnames } from './utils/classnames';
import { isSame } from './utils/isSame';
import { classOperations, type WidgetProps } from './WidgetBase';

/** An action as effects receive it. It brings the toasts of the page, so that effects need not know the page itself. */
export interface DispatchedAction<D = any> extends Action, PageToasts {
  data: D;
}

export interface ComponentProps<S extends object = any> extends Omit<WidgetProps, 'selected'> {
  state?: ModelState<S>;
  dispatch?: (action: Action) => Promise<any>;
  /** The newest `state`, also between a dispatch and the next rendering. */
  readState?: () => ModelState<S>;
  history?: History;
  location?: Location;
  match?: Match;
  /** The layer of the page that the component stands in. */
  wrap?: PageWrap;
  children?: ReactNode;
}

const routeProperties = new Set(['dispatch', 'history', 'match', 'location', 'state']);

/** The props but for those that come from the store and the router. */
export const givenProperties = (props: object): Record<string, unknown> =>
  Object.fromEntries(Object.entries(props).filter(([name]) => !routeProperties.has(name)));

/** The base of pages and of components that talk to a model. `S` is the model's state, `O` the component's own. */
export class ComponentBase<S extends object = any, P = {}, O = any> extends Component<
  P & ComponentProps<S>,
  O
> {
  static defaultProps: object = { classPrefix: 'view' };
  /** The model that a page is bound to. */
  static namespace?: string;

  namespace?: string = (this.constructor as typeof ComponentBase).namespace;

  constructor(props: P & ComponentProps<S>) {
    super(props);
    this.state = this.getInitState(props) as O;
  }

  getInitState(props: P & ComponentProps<S>): Partial<O> | undefined {
    return (isMap(props.state) ? {} : (props.state ?? {})) as Partial<O>;
  }

  override shouldComponentUpdate(next: Readonly<P & ComponentProps<S>>, nextState: Readonly<O>): boolean {
    if (!isSame(next.state, this.props.state) || !isSame(nextState, this.state)) return true;
    if (next.match?.isExact !== this.props.match?.isExact) return true;
    return !isSame(givenProperties(next), givenProperties(this.props));
  }

  /** Sends an action to the component's model, or to the one named before a "/"; answers what its effect returns. */
  dispatch<R>(action: Action & Answering<R>): Promise<R>;
  dispatch<R = any>(type: string | Action, data?: unknown): Promise<R>;
  dispatch(type: string | Action, data?: unknown): Promise<unknown> {
    const action = typeof type === 'string' ? { type } : type;
    if (!action.type.includes('/') && !this.namespace) {
      throw new Error('必须通过属性 namespace 设置页面所属命名空间。');
    }
    const fullType = action.type.includes('/') ? action.type : `${this.namespace}/${action.type}`;
    return this.props.dispatch!({
      ...this.toasts,
      ...action,
      ...(data !== undefined && { data }),
      type: fullType,
    });
  }

  private toasts = pageToasts(() => this.isOnTop());

  /** Whether the user still sees the page that this component belongs to. */
  isOnTop(): boolean {
    return this.props.wrap?.isOnTop() ?? true;
  }

  getSearchParams({ location, match }: ComponentProps = this.props): URLSearchParams | undefined {
    if (!location || !match) return undefined;
    return (match.searchParams ??= new URLSearchParams(location.search));
  }

  getSearchParam(name: string, props?: ComponentProps): string | undefined {
    return this.getSearchParams(props)?.get(name) ?? undefined;
  }

  /** Renders another page inside this one; it navigates and goes back in this page's layer. */
  renderEmbeddedView(View: ComponentType<any>, props?: object, ...children: ReactNode[]): ReactNode {
    const { history, location, match, wrap } = this.props;
    return createElement(View, { history, location, match, wrap, ...props }, ...children);
  }

  transformUrl(address?: string | null, fallback?: string | null) {
    return resolveImageUrl(address, fallback);
  }

  goBack(animated?: boolean): void {
    this.props.wrap?.goBack(animated);
  }

  /** Closes so many pages at once, this one and those below it, also when this one was opened by its address. */
  goBackOver(pages: number): void {
    this.props.wrap?.goBack(true, pages);
  }

  goTo(path: To, state?: unknown): void {
    this.__goTo(this.resolveRoutePath(path), state);
  }

  jump(path: To, state?: unknown): void {
    this.__jump(this.resolveRoutePath(path), state);
  }

  __goTo(path: To, state?: unknown): void {
    (this.props.history ?? history).push(path, state);
  }

  __jump(path: To, state?: unknown): void {
    (this.props.history ?? history).replace(path, state);
  }

  resolveRoutePath<T extends To>(path: T): T {
    if (typeof path !== 'string') {
      if (path.pathname) path.pathname = this.resolveRoutePath(path.pathname);
      return path;
    }
    if (!path || /^[/\\]/.test(path)) return path;
    const query = path.search(/[?#]/);
    const [name, rest] = query < 0 ? [path, ''] : [path.slice(0, query), path.slice(query)];
    const segments: string[] = [];
    for (const segment of `${this.props.match?.url ?? history.location.pathname}/${name}`.split('/')) {
      if (segment === '..') segments.pop();
      else if (segment && segment !== '.') segments.push(segment);
    }
    return `/${segments.join('/')}${rest}` as T;
  }

  setClassNS(prefix?: string): string {
    return classOperations.setClassNS(this.props, prefix);
  }

  getClassSet(withoutPrefix?: boolean): Record<string, boolean> {
    return classOperations.getClassSet(this.props, withoutPrefix);
  }

  prefixClass(name: string): string {
    return `${this.setClassNS()}-${name}`;
  }

  classnames(...values: ClassValue[]): string {
    return classnames(...values);
  }

  /** Whether somebody is signed in, as far as the device knows. */
  isAuth(): boolean {
    return authProvider.isSignedIn();
  }
}
