import loader from '@tabler/icons/outline/loader-2.svg?raw';
import { PullToRefresh } from 'antd-mobile';
import { isMap } from 'immutable';
import type { ReactNode } from 'react';
import { shake } from './bridge';
import { type ComponentProps, givenProperties } from './ComponentBase';
import { config } from './config';
import { Icon } from './frame/Icon';
import { LoadingSpinner } from './frame/LoadingSpinner';
import { Failed, NoData, Retry } from './frame/NoData';
import { RefreshSpinner } from './frame/RefreshSpinner';
import { ListView } from './ListView';
import { type ModelState, selection } from './models';
import { PageBase } from './PageBase';
import { type ListState, listStatus } from './pagedList';
import { isSame } from './utils/isSame';

interface ListPageProps {
  /** The list sits inside a longer page and scrolls with it. */
  middle?: boolean;
  /** The element that scrolls; the page's body unless given. */
  scroll?: HTMLElement;
}

const pullTexts = {
  pulling: '下拉刷新',
  canRelease: '松手刷新',
  refreshing: '刷新中...',
  complete: '更新完成',
};

/** Entries that change while a list loads, and that no row shows. */
const listEntries = [
  'Items',
  'CurrentPage',
  'TotalPages',
  'TotalItems',
  'ItemsPerPage',
  'isLoading',
  'hasMore',
  'refreshing',
  'loads',
  'listFilters',
  'moves',
  'Key',
];

const withoutList = (state: unknown): unknown => (isMap(state) ? state.deleteAll(listEntries) : state);

/** The base of every paged list: rows, pull to refresh, the next page at the end, and what stands there when there are none. */
export abstract class ListPageBase<S extends object = any, P = {}, O = any> extends PageBase<
  S & ListState,
  P & ListPageProps,
  O
> {
  static override defaultProps: object = { classPrefix: 'list' };

  middle = false;
  NoDataText: ReactNode = '暂无数据';
  /** Hides the list while it refreshes. */
  loadingOptimize = false;

  abstract renderItemsContent(row: any, section: number, index: number): ReactNode;
  abstract onEndReached(): void;
  /** Loads the list anew; the indicator shows until the promise settles. */
  abstract pullToRefresh(): unknown;

  override renderBody(): ReactNode {
    return this.getListView();
  }

  getPageData(): ModelState<S & ListState> | undefined {
    return (this.props as ComponentProps<S & ListState>).state;
  }

  /** The rows in a state, which may also be a plain record or the list itself. */
  getRows(state: any = this.getPageData()): any[] {
    const rows = isMap(state) ? state.get('Items') : (state?.Items ?? state);
    return Array.isArray(rows) ? rows : [];
  }

  getListView(middle?: boolean): ReactNode {
    const props = this.props as ListPageProps;
    const state = this.getPageData();
    const isMiddle = middle ?? (this.middle || props.middle);
    const scroller = props.scroll ?? this.scroll;
    if (this.loadingOptimize && state?.get('refreshing') !== false) return null;
    const rows = this.getRows(state);
    if (rows.length === 0) return this.renderEmpty();
    if (isMiddle && !scroller) return null;
    const status = listStatus(state);
    const isOutdated = !!status?.isLoading && !isSame(status.asked, state?.get('listFilters'));
    const list = (
      <ListView
        className={this.classnames({ 'container-list': isMiddle, 'list-outdated': isOutdated })}
        rows={rows}
        renderRow={this.renderRow}
        dependsOn={this.getShownInRows(state)}
        footer={this.renderListFooter()}
        isBusy={!!state?.get('refreshing')}
        moves={state?.get('moves')}
        scroller={scroller}
        onEndReached={this.endReached}
      />
    );
    return this.renderPullToRefresh(this.pullToRefresh, list);
  }

  private shownInRows: unknown;

  /** All that rows may show beside their own record. It stays the same object as long as nothing in it has changed. */
  private getShownInRows(state: any): unknown {
    const { Items: _, ...models } = state?.[selection] ?? (isMap(state) ? { state } : state);
    const next = [Object.values(models).map(withoutList), givenProperties(this.props), this.state];
    if (!isSame(next, this.shownInRows)) this.shownInRows = next;
    return this.shownInRows;
  }

  private renderRow = (row: any, section: number, index: number) =>
    this.renderItemsContent(row, section, index);
  private endReached = () => this.onEndReached();

  /** Without rows, the loading view takes their place only, not the page: search and filters can be used meanwhile. */
  override renderLoading(force?: boolean): ReactNode {
    return force || this.getRows().length ? super.renderLoading(force) : null;
  }

  protected override get tellsFailure(): boolean {
    return super.tellsFailure || (!this.getRows().length && !!listStatus(this.getPageData())?.hasFailed);
  }

  /** Without rows: why there are none, once it is known. */
  private renderEmpty(): ReactNode {
    const state = this.getPageData();
    const status = listStatus(state);
    if (status?.hasFailed) {
      const retry = () => {
        void this.pullToRefresh();
        this.retryFailed();
      };
      return <Failed what="列表没有加载出来" why={status.errmsg} retry={retry} />;
    }
    if (this.isLoading() || state?.get('isLoading'))
      return <LoadingSpinner content={this.showloadingContent} />;
    return <NoData text={this.NoDataText || '暂无数据'} />;
  }

  override refScroll = (element: HTMLElement | null): void => {
    const isNew = !!element && !this.scroll;
    this.scroll = element ?? undefined;
    if (isNew) this.forceUpdate();
  };

  scrollTo(): void {
    const toTop = () => this.scroll?.scrollTo(0, 0);
    toTop();
    setTimeout(toTop, 300);
  }

  renderPullToRefresh(refresh: () => unknown, list: ReactNode): ReactNode {
    const onRefresh = async () => {
      shake();
      await refresh.call(this);
    };
    return (
      <PullToRefresh
        onRefresh={onRefresh}
        threshold={40}
        headHeight={56}
        renderText={this.renderPullToRefreshIndicator}
      >
        {list}
      </PullToRefresh>
    );
  }

  renderPullToRefreshIndicator = (status: keyof typeof pullTexts): ReactNode => {
    const hasFailed = status === 'complete' && listStatus(this.getPageData())?.hasFailed;
    return RefreshSpinner(hasFailed ? '刷新失败' : pullTexts[status]);
  };

  renderListFooter(): ReactNode {
    const state = this.getPageData();
    const status = listStatus(state);
    if (status?.hasFailed) return <Retry why={status.errmsg} onRetry={() => void status.retry()} />;
    const isMore = (state?.get('isLoading') || state?.get('hasMore')) && config.client.showloading !== false;
    if (!isMore) return <p className="list-footer soft">——— 没有更多内容了 ———</p>;
    return (
      <p className="list-footer soft loading-spin">
        <Icon svg={loader} /> 正在加载...
      </p>
    );
  }
}
