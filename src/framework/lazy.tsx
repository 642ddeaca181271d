import { Component, type ComponentType } from 'react';
import { LoadingSpinner } from './frame/LoadingSpinner';
import { NavBar } from './frame/NavBar';
import { Failed } from './frame/NoData';
import { goBackInHistory, hasEarlierPage } from './history';
import type { PageWrap } from './PageWrap';
import type { PageComponent, RouteProps } from './routing';
import { quiet } from './utils/quiet';

interface LazyProps {
  load: () => Promise<ComponentType<any>>;
  /** What the component receives. A page has a layer; an area has none. */
  pass: Partial<RouteProps> & { wrap?: PageWrap };
}

interface LazyState {
  Loaded?: ComponentType<any>;
  hasFailed: boolean;
}

/** Shows a component once its code is there; until then the loading view, or a way to try again. */
class Lazy extends Component<LazyProps, LazyState> {
  override state: LazyState = { hasFailed: false };
  private failures = 0;

  override componentDidMount(): void {
    void this.load();
  }

  private load = async (): Promise<void> => {
    try {
      this.setState({ Loaded: await this.props.load() });
    } catch (failure) {
      console.error(failure);
      this.failures++;
      this.setState({ hasFailed: true });
    }
  };

  private retry = (): void => {
    // Some browsers remember a module that failed to load for as long as the page lives.
    if (this.failures > 1 && navigator.onLine) location.reload();
    this.setState({ hasFailed: false });
    void this.load();
  };

  override render() {
    const { Loaded, hasFailed } = this.state;
    const { pass } = this.props;
    const { wrap } = pass;
    if (Loaded) return <Loaded {...pass} />;
    if (!hasFailed) return <LoadingSpinner showback={wrap && !wrap.isRoot} goBack={wrap?.goBack} />;
    const canLeave = wrap ? !wrap.isRoot : hasEarlierPage();
    return (
      <>
        {canLeave && <NavBar back onBack={wrap?.goBack ?? goBackInHistory} />}
        <Failed what="页面没有加载出来" retry={this.retry} />
      </>
    );
  }
}

/** Loads once; a failed attempt is forgotten, so that the next one can succeed. */
function keepLoaded<C>(load: () => Promise<C>): () => Promise<C> {
  let loading: Promise<C> | undefined;
  return () =>
    (loading ??= load().catch(failure => {
      loading = undefined;
      throw failure;
    }));
}

const firstPreload = 8000;
const nextPreload = 3000;
let wrappers = 0;

/** A route component for a feature whose code loads on first use, or in the background some seconds after the start. */
export function lazyRoutes(loader: () => Promise<{ routes: ComponentType<RouteProps> }>): PageComponent {
  const load = keepLoaded(async () => (await loader()).routes);
  const timer = setTimeout(() => quiet(load()), firstPreload + nextPreload * wrappers++);
  const loadNow = () => {
    clearTimeout(timer);
    return load();
  };
  return Object.assign((props: RouteProps) => <Lazy load={loadNow} pass={props} />, { ignore: true });
}

/** A page whose code arrives when it is first shown: `lazyPage(() => import('./pages/StockPage'))`. */
export function lazyPage(loader: () => Promise<{ Page: ComponentType<any> }>): PageComponent {
  const load = keepLoaded(async () => (await loader()).Page);
  return props => <Lazy load={load} pass={props} />;
}
