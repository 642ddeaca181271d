import { createElement, type ReactNode } from 'react';
import { type AttachService, attachService } from '@/api/files/services';
import { PageContext, type PageContextValue } from '@/framework/PageContext';
import { AttachPlugin, type FlowStep } from '@/framework/plugins';
import { quiet } from '@/framework/utils/quiet';
import type { ProviderOptions } from './AttachedFiles';
import { AttachProvider } from './AttachProvider';
import type { FileBinding, ShownFile } from './files';
import { type AttachLimits, defaultLimits } from './refusals';

declare module '@/framework/PageContext' {
  interface PageContextValue {
    /** The provider of the `AttachUploader` around a component. */
    getAttachProvider?(): AttachProvider;
    isAttachReadonly?: boolean;
  }
}

export interface AttachUploaderProps extends FileBinding, Partial<AttachLimits> {
  /** What `getInfo` reports as `id`. */
  id?: string;
  /** When false, a new file takes the place of the one on show. */
  multiple?: boolean;
  /** Lists the record's files of every category. They get `customType` with the next commit. */
  anyCategory?: boolean;
  readonly?: boolean;
  /** Whether the iOS shell re-encodes pictures before they go up; it does unless this is false. */
  reencode?: boolean;
  /** Receives, after every upload, the IDs of all files uploaded so far. */
  uploadSuccess?: (addFileIDs: number[]) => void;
  component?: string;
  className?: string;
  children?: ReactNode;
}

/**
 * Holds the files of one category of one record, for the button and the list in it. The page has it load them,
 * save them and say whether uploads are under way.
 */
export class AttachUploader<P = {}> extends AttachPlugin<AttachUploaderProps & P> {
  static override defaultProps: object = {
    classPrefix: 'attach',
    component: 'div',
    multiple: true,
    reencode: true,
    ...defaultLimits,
  };

  readonly uid = attachService.guid('attach');
  private attachProvider?: AttachProvider;

  getAttachProvider = (): AttachProvider => {
    this.attachProvider ??= new AttachProvider(this.getOptions(), this.getAttachService(), {
      uploadSuccess: ids => {
        if (!this.isDestroy) this.props.uploadSuccess?.(ids);
      },
      allEnded: last => {
        if (!this.isDestroy) this.allEnded(last);
      },
    });
    this.attachProvider.category = this.props.customType;
    return this.attachProvider;
  };

  protected getOptions(): ProviderOptions {
    const { customType, anyCategory } = this.props;
    return {
      ...(this.props as unknown as ProviderOptions),
      customType: anyCategory ? undefined : customType,
      uid: this.uid,
    };
  }

  protected getAttachService(): AttachService {
    return attachService;
  }

  protected allEnded(_last: ShownFile): void {}

  /** The category of a field may depend on the fields before it. */
  override componentDidUpdate(): void {
    this.getAttachProvider();
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.attachProvider?.leave();
  }

  override load(id?: number | string): Promise<void> {
    return quiet(this.getAttachProvider().loadAttach(id));
  }

  override save(id?: number | string): Promise<void> {
    return quiet(this.getAttachProvider().saveAttach(id));
  }

  override get keeping(): Promise<boolean> {
    return this.getAttachProvider().keeping;
  }

  override stayFor(work: Promise<unknown>): void {
    void quiet(this.getAttachProvider().stayFor(work));
  }

  override hold(step?: FlowStep): Promise<unknown> | undefined {
    return this.attachProvider?.hold(step);
  }

  override letGo(): void {
    this.attachProvider?.letGo();
  }

  override getInfo() {
    const { id = this.uid, tableId, tableName, customType } = this.props;
    const info = { id, tableId, tableName, customType };
    const { attachProvider } = this;
    return attachProvider ? { ...info, tableId: attachProvider.tableId, files: attachProvider.files } : info;
  }

  override get isInProgress(): boolean {
    return this.attachProvider?.isInProgress ?? false;
  }

  protected get elementClass(): string {
    const { className, readonly } = this.props;
    return this.classnames(className, this.getClassSet(), { readonly });
  }

  override render() {
    const { component, readonly, children } = this.props;
    const { getAttachProvider } = this;
    const context: PageContextValue = { ...this.context, getAttachProvider, isAttachReadonly: readonly };
    return (
      <PageContext value={context}>
        {createElement(component!, { className: this.elementClass }, children)}
      </PageContext>
    );
  }
}
