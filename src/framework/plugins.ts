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
 * By this a lost answer can be made up for: the request has come in if it is no longer at the node `CurNodeID`. A
 * record that is changed and stays where it is has no `CurNodeID`.
 */
export interface FlowStep {
  ID: number;
  CurNodeID?: number;
}

/** The base of plugins that hold files. The page's `…Attach` methods call them with the ID of the files' record. */
export class AttachPlugin<P = {}, O = any> extends PagePlugin<P, O> {
  /** Keeps the files until the promise settles, also after the page's unmount: it may still have them saved. */
  stayFor(_work: Promise<unknown>): void {}

  /**
   * Stores the files on the device before their record is sent. After a restart, `step` tells whether the record came
   * in. Answers nothing when there are no files to store.
   */
  hold(_step?: FlowStep): Promise<unknown> | undefined {
    return undefined;
  }

  /** The server has refused the record: the device drops its copies, as the page still has the files. */
  letGo(): void {}

  /** Resolves once the device has stored the files that are being saved, with false when some could not be stored. */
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
