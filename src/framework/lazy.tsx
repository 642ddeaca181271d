import { Component, type ComponentType, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { GoneError } from './fetchFirst';
import { LoadingSpinner } from './frame/LoadingSpinner';
import { NavBar } from './frame/NavBar';
import { Failed, Retry } from './frame/NoData';
import { goBackInHistory, hasEarlierPage } from './history';
import type { PageWrap } from './PageWrap';
import type { PageComponent, RouteProps } from './routing';

type Load = () => Promise<ComponentType<any>>;

interface LazyProps {
  load: Load;
  isPage?: boolean;
  /** What the component receives. */
  pass: object;
  loading: ReactNode;
  failed: (failure: unknown, retry: () => void) => ReactNode;
}

interface LazyState {
  Loaded?: ComponentType<any>;
  failure?: unknown;
}

/** The page on top of those that wait for their code or have it. */
let topPage: Lazy | undefined;

/**
 * Shows a component once its code has loaded. When an address opens several pages, each waits for the one below it, as
 * it may work on that one's state.
 */
class Lazy extends Component<LazyProps, LazyState> {
  override state: LazyState = {};
  private below?: Lazy;

  override componentDidMount(): void {
    if (this.props.isPage) {
      this.below = topPage;
      topPage = this;
    }
    void this.load();
  }

  override componentWillUnmount(): void {
    if (topPage === this) topPage = this.below;
  }

  private load = async (): Promise<void> => {
    this.setState({ failure: undefined });
    try {
      await this.arrive();
    } catch (failure) {
      console.error(failure);
      this.setState({ failure });
    }
  };

  private async arrive(): Promise<void> {
    if (this.state.Loaded) return;
    const [Loaded] = await Promise.all([this.props.load(), this.below?.arrive()]);
    flushSync(() => this.setState({ Loaded }));
  }

  override render() {
    const { Loaded, failure } = this.state;
    const { pass, loading, failed } = this.props;
    if (Loaded) return <Loaded {...pass} />;
    return failure ? failed(failure, this.load) : loading;
  }
}

/** A page has a layer; an area has none. */
function LazyPage({ load, pass }: { load: Load; pass: Partial<RouteProps> & { wrap?: PageWrap } }) {
  const { wrap } = pass;
  const canLeave = wrap ? !wrap.isRoot : hasEarlierPage();
  return (
    <Lazy
      load={load}
      isPage={!!wrap}
      pass={pass}
      loading={<LoadingSpinner showback={wrap && !wrap.isRoot} goBack={wrap?.goBack} />}
      failed={(failure, retry) => (
        <>
          {canLeave && <NavBar back onBack={wrap?.goBack ?? goBackInHistory} />}
          {failure instanceof GoneError ? (
            <Failed
              what="应用已经更新"
              why="重新加载后才能打开这个页面。还没有提交的内容会丢失，请先返回提交"
              retry={() => location.reload()}
            />
          ) : (
            <Failed what="页面没有加载出来" retry={retry} />
          )}
        </>
      )}
    />
  );
}

const areas: Load[] = [];

/** A route component for a feature whose code loads on first use, or in the background. */
export function lazyRoutes(loader: () => Promise<{ routes: ComponentType<RouteProps> }>): PageComponent {
  const load = async () => (await loader()).routes;
  areas.push(load);
  return Object.assign((props: RouteProps) => <LazyPage load={load} pass={props} />, { ignore: true });
}

/** Loads all areas one after another, and with them the pages of the daily jobs. */
export async function loadAreas(): Promise<void> {
  for (const load of areas) await load().catch(() => {});
}

/** A page whose code arrives when it is first shown: `lazyPage(() => import('./pages/StockPage'))`. */
export function lazyPage(loader: () => Promise<{ Page: ComponentType<any> }>): PageComponent {
  const load = async () => (await loader()).Page;
  return props => <LazyPage load={load} pass={props} />;
}

/** A heavy part of a page. What is around it stays as it is, whether the part arrives or not. */
export function lazyPart<P extends object>(
  loader: () => Promise<{ default: ComponentType<P> }>,
): ComponentType<P & { loading: ReactNode }> {
  const load = async () => (await loader()).default;
  return ({ loading, ...pass }) => (
    <Lazy load={load} pass={pass} loading={loading} failed={(_, retry) => <Retry onRetry={retry} />} />
  );
}
