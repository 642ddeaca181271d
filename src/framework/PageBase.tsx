import { get } from 'immutable';
import { Component, type ReactNode } from 'react';
import { ComponentBase, type ComponentProps } from './ComponentBase';
import { config } from './config';
import { Container } from './frame/Container';
import { LoadingSpinner } from './frame/LoadingSpinner';
import { NavBar } from './frame/NavBar';
import { Failed, NoData, Retry } from './frame/NoData';
import { loadsOf } from './load';
import { PageContext, type PageContextValue } from './PageContext';
import { AttachPlugin, type FlowStep, type PagePlugin, PluginRegistry } from './plugins';
import { toast } from './toast';
import { whenSent } from './underWay';
import { quiet } from './utils/quiet';

export interface PageProps {
  showheader?: boolean;
  showloading?: boolean;
  scrollable?: boolean;
  canBack?: boolean;
  bodyClass?: string;
}

/** React clears the `ref` of a parent before its children unmount: by it `removePlugins` knows that the page goes. */
class Frame extends Component<{ children?: ReactNode }> {
  override render(): ReactNode {
    return this.props.children;
  }
}

/** The base of every routed page: header, scrolling body, footer and loading layer, and the page's plugins. */
export class PageBase<S extends object = any, P = {}, O = any> extends ComponentBase<S, P & PageProps, O> {
  static override defaultProps: object = { classPrefix: 'view' };

  headerContent: ReactNode = '';
  bodyClass?: string;
  showheader = true;
  /** Shows the header whatever the settings say. */
  showheaderUnconstrained = false;
  showloadingContent: ReactNode = '加载中...';
  /** The loading layer lies over the page until its model says that it has loaded. A page that loads nothing sets false. */
  showloading = true;
  /**
   * What the page can't do without, by the keys under which its model loads it (see `load`). Only this covers the
   * page while it is on its way, and takes its place when it could not be loaded.
   */
  needs: readonly (keyof S & string)[] = [];
  scrollable = true;
  /** Offers "back" even on a root layer. */
  canBack = false;
  plugins = new PluginRegistry();
  /** The page's body, in which it scrolls. */
  scroll?: HTMLElement;
  private isGone = false;
  private pendingLoad?: (plugin: PagePlugin) => unknown;

  /** What the components in the page can ask of it. A page that offers more extends it. */
  protected pageContext: PageContextValue = {
    registerPlugins: plugin => this.registerPlugins(plugin),
    removePlugins: plugin => this.removePlugins(plugin),
    goBack: () => this.goBack(),
    goTo: (path, state) => this.goTo(path, state),
  };

  get canGoBack(): boolean {
    const { canBack, wrap } = this.props as PageProps & ComponentProps;
    return !!canBack || this.canBack || (!!wrap && !wrap.isRoot);
  }

  override componentDidUpdate(before: Readonly<P & PageProps & ComponentProps<S>>): void {
    if (!this.props.match?.isExact || !before.match || before.match.isExact) return;
    this.comeBack();
    // The page above may have been left while it was still sending: what became of that shows once the answer is there.
    void whenSent()?.then(() => this.isOnTop() && this.comeBack());
  }

  /** `work` makes the record of the page's files. They are kept until it has ended, even after the page's unmount. */
  keepFiles(work: Promise<unknown>): void {
    this.eachAttachPlugins(plugin => plugin.stayFor(work));
  }

  /** What a base does when the user has come back to its page. */
  protected comeBack(): void {
    this.onReturn();
  }

  /** The user has come back to this page from one above it. */
  protected onReturn(): void {}

  /** Loads the record anew, as when the user comes back to the page. */
  showAnew(): void {
    this.onReturn();
  }

  /** Says what has been done, then closes the page if the user is still there. */
  goBackAfter(text: string, seconds = 1): void {
    toast.success(text, seconds, () => this.isOnTop() && this.goBack());
  }

  /** The newest value under a key of the model's state, as it is stored. */
  getState<K extends keyof S & string>(key: K): S[K] {
    return (this.props.readState?.() ?? this.props.state)?.get(key) as S[K];
  }

  /** For base classes, which can't know all keys of their pages' states; `getState` and `inputData` take known ones. */
  protected stateAt(key: string): unknown {
    return this.getState(key as keyof S & string);
  }

  protected inputAt(data: Record<string, unknown>): void {
    void this.dispatch('input', data);
  }

  /** A copy of the model's whole state in plain records and lists, for handlers. */
  get store(): S {
    return (this.props.readState?.() ?? this.props.state)?.toJS() as S;
  }

  inputData(data: Partial<S>): void {
    void this.dispatch('input', data);
  }

  /**
   * Renders the page and its rows again, after a change to values that stand outside the model or were changed in
   * place. A component that has such a record as a prop still gets the same object and doesn't render: pass it a copy,
   * or a version number beside it.
   */
  refresh(): void {
    this.inputAt({ tgx: Symbol('refresh') });
  }

  renderHeader(title?: ReactNode): ReactNode {
    const isWanted = this.showheader && this.props.showheader !== false && config.client.showheader !== false;
    if (!isWanted && !this.showheaderUnconstrained) return null;
    return (
      <NavBar
        back={this.renderBack()}
        left={this.renderHeaderLeft()}
        right={this.renderHeaderRight()}
        onBack={this.canGoBack ? () => this.goBack() : undefined}
      >
        {this.renderHeaderContent(title)}
      </NavBar>
    );
  }

  /** Whether the back icon shows. */
  renderBack(): boolean {
    return this.canGoBack;
  }

  renderHeaderLeft(): ReactNode {
    return null;
  }

  renderHeaderRight(): ReactNode {
    return null;
  }

  renderHeaderContent(title?: ReactNode): ReactNode {
    return title ?? this.headerContent ?? '';
  }

  /** Shown between header and body, outside the scrolling area. */
  renderHeadBody(): ReactNode {
    return null;
  }

  renderBody(): ReactNode {
    return '未加载数据！';
  }

  /** Shown under the body, outside the scrolling area. */
  renderFooter(): ReactNode {
    return null;
  }

  renderLoading(force?: boolean): ReactNode {
    if (!force && !this.isLoading()) return null;
    return <LoadingSpinner content={this.showloadingContent} showback={this.canGoBack} />;
  }

  /**
   * In place of body and footer when what the page shows could not be loaded: what is the matter, and a way to try
   * again. The server may also have nothing: an old notice can lead to a record that is gone.
   */
  renderFailed(): ReactNode {
    const loads = this.needs.flatMap(key => this.loadOf(key) ?? []).filter(({ hasFailed }) => hasFailed);
    if (!loads.length) return this.hasNothing ? <NoData /> : null;
    return <Failed what="页面没有加载出来" why={loads[0].errmsg} retry={this.retryFailed} />;
  }

  /** Repeats all failed requests: they mostly fail for one reason. Keys that were loaded together share theirs. */
  protected retryFailed = (): void => {
    for (const load of new Set(Object.values(this.loads))) if (load?.hasFailed) load.retry();
  };

  /** Whether a failure is told in place of the body. Parts around it don't repeat it. */
  protected get tellsFailure(): boolean {
    return this.needs.some(key => this.hasFailed(key));
  }

  /**
   * A part of the page that loads by itself, drawn once it is there. Until then it says that it is coming, or why it
   * isn't, with a way to try again. `coming` keeps its place meanwhile.
   */
  renderPart<K extends keyof S & string>(
    key: K,
    draw: (value: NonNullable<S[K]>) => ReactNode,
    coming: ReactNode = <p className="list-footer soft">加载中...</p>,
  ): ReactNode {
    const value = this.getState(key);
    if (value !== undefined && value !== null) return draw(value);
    const load = this.loadOf(key);
    if (load?.hasFailed) {
      return this.tellsFailure ? null : <Retry why={load.errmsg} onRetry={() => void load.retry()} />;
    }
    return load && !load.isLoading ? null : coming;
  }

  /** For what the page can be drawn without, such as a right or a setting: only says when it could not be loaded. */
  protected renderFault(key: keyof S & string): ReactNode {
    return this.renderPart(key, () => null, null);
  }

  /** In place of options that haven't arrived: why, and a way to try again. Nothing when none are awaited. */
  renderMissing(key?: string): ReactNode {
    const load = key === undefined ? undefined : this.loadOf(key);
    if (load?.hasFailed) {
      return <Failed what="选项没有加载出来" why={load.errmsg} retry={() => void load.retry()} />;
    }
    return load?.isLoading ? <div className="no-data">加载中...</div> : undefined;
  }

  hasFailed(key: keyof S & string): boolean {
    return !!this.loadOf(key)?.hasFailed;
  }

  private get loads() {
    return loadsOf(this.props.readState?.() ?? this.props.state);
  }

  protected loadOf(key: string) {
    return this.loads[key];
  }

  /** All that the page can't do without is there. */
  protected get hasLoaded(): boolean {
    return this.needs.every(key => this.getState(key) !== undefined);
  }

  private get hasNothing(): boolean {
    return this.needs.some(key => this.getState(key) === undefined && this.loadOf(key)?.isLoading === false);
  }

  protected isLoading(): boolean {
    const { state, showloading } = this.props as PageProps & ComponentProps;
    if (!this.showloading || showloading === false) return false;
    if (!state || !this.state) return true;
    const own = this.state as { showloading?: boolean; isLoading?: boolean };
    const isBusy = get(state, 'isLoading') === true || own.isLoading === true;
    if (this.needs.length) return isBusy || !(this.hasLoaded || this.renderFailed());
    // What loads under a key of its own says so in its own place.
    if (!isBusy && Object.keys(loadsOf(state)).length) return false;
    return (
      (get(state, 'showloading') !== false && get(state, 'isLoading') !== false) ||
      (own.showloading !== false && own.isLoading === true)
    );
  }

  refScroll = (element: HTMLElement | null): void => {
    this.scroll = element ?? undefined;
  };

  private refFrame = (frame: Frame | null): void => {
    this.isGone = !frame;
  };

  /** Around all that a page draws: the components in it reach the page through this context. */
  protected renderFrame(content: ReactNode): ReactNode {
    return (
      <PageContext value={this.pageContext}>
        <Frame ref={this.refFrame}>{content}</Frame>
      </PageContext>
    );
  }

  override render(): ReactNode {
    const { scrollable, bodyClass, classPrefix } = this.props as PageProps & ComponentProps;
    const isScrollable = this.scrollable && scrollable !== false;
    const failed = this.renderFailed();
    return this.renderFrame(
      <Container direction="column" fill className={classPrefix}>
        {this.renderHeader()}
        {this.renderHeadBody()}
        <main
          className={this.classnames(
            { 'container-scrollable': isScrollable },
            'container-fill body',
            bodyClass ?? this.bodyClass,
          )}
          ref={this.refScroll}
        >
          {failed ?? this.renderBody()}
        </main>
        {!failed && this.hasLoaded && this.renderFooter()}
        {this.renderLoading()}
      </Container>,
    );
  }

  /** A plugin that mounts after the page has loaded its record still receives the record. */
  registerPlugins(plugin: PagePlugin): void {
    this.pendingLoad?.(plugin);
    this.plugins.register(plugin);
  }

  /** When the whole page unmounts they stay: a request that is still under way may have their files saved. */
  removePlugins(plugin: PagePlugin): void {
    if (!this.isGone) this.plugins.remove(plugin);
  }

  async loadPlugins(data?: any, ...more: any[]): Promise<unknown[]> {
    this.pendingLoad = plugin => plugin.load(data, ...more);
    return Promise.all(this.plugins.map(async plugin => plugin.load(data, ...more)));
  }

  /** The rejection is swallowed: the field of the files says itself that they could not be listed. */
  loadAttach(data?: any): Promise<unknown[]> {
    this.pendingLoad = plugin => plugin instanceof AttachPlugin && plugin.load(data);
    return quiet(Promise.all(this.mapAttachPlugins(async plugin => plugin.load(data))));
  }

  async getPluginsInfo(...args: any[]): Promise<unknown[]> {
    return Promise.all(this.plugins.map(async plugin => plugin.getInfo(...args)));
  }

  getAttachInfo(): unknown[] {
    return this.mapAttachPlugins(plugin => plugin.getInfo());
  }

  attachIsInProgress(): boolean {
    return this.filterAttachPlugins().some(plugin => plugin.isInProgress);
  }

  /** Has the device keep the files of a record that is about to be sent. */
  holdAttach(step?: FlowStep): Promise<unknown> | undefined {
    const holding = this.mapAttachPlugins(plugin => plugin.hold(step)).filter(Boolean);
    return holding.length ? Promise.all(holding) : undefined;
  }

  letAttachGo(): void {
    this.eachAttachPlugins(plugin => plugin.letGo());
  }

  /** Settles once the app may close without harm to the files that are being saved; false when it had better not. */
  async attachIsKept(): Promise<boolean> {
    return (await Promise.all(this.mapAttachPlugins(plugin => plugin.keeping))).every(Boolean);
  }

  async savePlugins(data?: any, ...more: any[]): Promise<unknown[]> {
    return Promise.all(this.plugins.map(async plugin => plugin.save(data, ...more)));
  }

  async saveAttach(data?: any): Promise<void> {
    await Promise.all(this.mapAttachPlugins(async plugin => plugin.save(data)));
  }

  eachPlugins(visit: (plugin: PagePlugin) => void): void {
    this.plugins.each(visit);
  }

  mapPlugins<R>(transform: (plugin: PagePlugin) => R): R[] {
    return this.plugins.map(transform);
  }

  filterPlugins(test: (plugin: PagePlugin) => boolean): PagePlugin[] {
    return this.plugins.filter(test);
  }

  eachAttachPlugins(visit: (plugin: AttachPlugin) => void): void {
    this.filterAttachPlugins().forEach(visit);
  }

  mapAttachPlugins<R>(transform: (plugin: AttachPlugin) => R): R[] {
    return this.filterAttachPlugins().map(transform);
  }

  filterAttachPlugins(): AttachPlugin[] {
    return this.plugins.filter(plugin => plugin instanceof AttachPlugin) as AttachPlugin[];
  }
}
