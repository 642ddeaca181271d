import { ComponentBase } from './ComponentBase';
import { PageContext, type PageContextValue } from './PageContext';

/**
 * A component that takes part when its page loads and saves a record.
 * It reads the page's context, registers itself on mount and leaves on unmount.
 */
export class PagePlugin<P = {}, O = any> extends ComponentBase<any, P, O> {
  static override contextType = PageContext;
  declare context: PageContextValue;
  /** True after the unmount, so that late answers can be dropped. */
  isDestroy = false;

  override componentDidMount(): void {
    this.context.registerPlugins?.(this);
  }

  override componentWillUnmount(): void {
    this.isDestroy = true;
    this.context.removePlugins?.(this);
  }

  /** Fills the plugin from the page's record. */
  load(_data?: any, ..._more: any[]): unknown {
    return undefined;
  }

  /** Stores the plugin's part for the page's record. */
  save(_data?: any, ..._more: any[]): unknown {
    return undefined;
  }

  getInfo(..._args: any[]): unknown {
    return undefined;
  }

  get isInProgress(): boolean {
    return false;
  }
}

/**
 * A request that is being led on: it has arrived once it has left the node. What is changed and stays where it is names
 * none, be it a request or any other record.
 */
export interface FlowStep {
  ID: number;
  CurNodeID?: number;
}

/** Marks the plugins that the page's attachment operations address; their data is the ID of the record with the files. */
export class AttachPlugin<P = {}, O = any> extends PagePlugin<P, O> {
  /** Keeps the files until the work has ended, also when the page is left before: it may still have them saved. */
  stayFor(_work: Promise<unknown>): void {}

  /**
   * Has the device keep the files before their record is sent; with its request, the next start can tell whether that
   * came in. There is nothing to wait for when nothing was picked.
   */
  hold(_step?: FlowStep): Promise<unknown> | undefined {
    return undefined;
  }

  /** The record was not taken: its files are on the page, and nowhere else. */
  letGo(): void {}

  /** Settles once the device has the files that are being saved; false when it could not keep all of them. */
  get keeping(): Promise<boolean> {
    return Promise.resolve(true);
  }
}

export class PluginRegistry {
  private plugins: PagePlugin[] = [];

  register(plugin: PagePlugin): void {
    this.plugins.push(plugin);
  }

  remove(plugin: PagePlugin): void {
    this.plugins = this.plugins.filter(other => other !== plugin);
  }

  each(visit: (plugin: PagePlugin) => void): void {
    this.plugins.forEach(visit);
  }

  map<R>(transform: (plugin: PagePlugin) => R): R[] {
    return this.plugins.map(transform);
  }

  filter(test: (plugin: PagePlugin) => boolean): PagePlugin[] {
    return this.plugins.filter(test);
  }

  find(test: (plugin: PagePlugin) => boolean): PagePlugin | undefined {
    return this.plugins.find(test);
  }
}
