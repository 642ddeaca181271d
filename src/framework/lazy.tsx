import { Component, type ComponentType } from 'react';
import { LoadingSpinner } from './components/LoadingSpinner';
import { NavBar } from './components/NavBar';
import { Failed } from './components/NoData';
import { goBackInHistory } from './history';
import type { PageWrap } from './PageWrap';
import type { PageComponent, RouteProps } from './routing';

interface LazyProps<M> {
  load: () => Promise<M>;
  show: (module: M) => ComponentType<any>;
  pass: object;
  /** The layer of a page; an area has none. */
  wrap?: PageWrap;
}

/** Shows what a module holds once it is there; until then the loading view, or a way to try again. */
class Lazy<M> extends Component<LazyProps<M>, { module?: M; hasFailed: boolean }> {
  override state: { module?: M; hasFailed: boolean } = { hasFailed: false };
  private failures = 0;
  private isGone = false;

  override componentDidMount(): void {
    this.isGone = false;
    void this.load();
  }

  override componentWillUnmount(): void {
    this.isGone = true;
  }

  private load = async (): Promise<void> => {
    try {
      const module = await this.props.load();
      if (!this.isGone) this.setState({ module });
    } catch (failure) {
      console.error(failure);
      this.failures++;
      if (!this.isGone) this.setState({ hasFailed: true });
    }
  };

  private retry = (): void => {
    // Some browsers remember a module that failed to load for as long as the page lives.
    if (this.failures > 1 && navigator.onLine) location.reload();
    this.setState({ hasFailed: false });
    void this.load();
  };

  override render() {
    const { module, hasFailed } = this.state;
    const { wrap } = this.props;
    if (module) {
      const View = this.props.show(module);
      return <View {...this.props.pass} />;
    }
    if (!hasFailed) return <LoadingSpinner showback={wrap && !wrap.isRoot} goBack={wrap?.goBack} />;
    const canLeave = wrap ? !wrap.isRoot : window.history.state?.idx !== 0;
    return (
      <>
        {canLeave && <NavBar back onBack={wrap?.goBack ?? goBackInHistory} />}
        <Failed what="页面没有加载出来" retry={this.retry} />
      </>
    );
  }
}

/** Loads once; a failed attempt is forgotten, so that the next one can succeed. */
function keepLoaded<M>(load: () => Promise<M>): () => Promise<M> {
  let loading: Promise<M> | undefined;
  return () =>
    (loading ??= load().catch(failure => {
      loading = undefined;
      throw failure;
    }));
}

const firstPreload = 8000;
const nextPreload = 3000;
let wrappers = 0;

interface RouteModule {
  routes: ComponentType<RouteProps>;
}

/** A route component for a feature whose code loads on first use, or in the background some seconds after the start. */
export function lazyRoutes(loader: () => Promise<RouteModule>): PageComponent {
  const load = keepLoaded(loader);
  const timer = setTimeout(() => load().catch(() => {}), firstPreload + nextPreload * wrappers++);
  const routesOf = (module: RouteModule) => module.routes;
  const LazyRoutes = (props: RouteProps) => (
    <Lazy
      load={() => {
        clearTimeout(timer);
        return load();
      }}
      show={routesOf}
      pass={props}
    />
  );
  return Object.assign(LazyRoutes, { ignore: true });
}

/** A page whose code arrives when it is first shown: `lazyPage(() => import('./pages/StockPage'))`. */
export function lazyPage(loader: () => Promise<{ Page: ComponentType<any> }>): PageComponent {
  const load = keepLoaded(loader);
  const pageOf = (module: { Page: ComponentType<any> }) => module.Page;
  return props => <Lazy load={load} show={pageOf} pass={props} wrap={props.wrap} />;
}
