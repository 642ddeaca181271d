import type { ReactNode } from 'react';
import type { AttachFile } from '@/api/files/services';
import { openRecordFile } from '@/components/attachments/openAttachment';
import { PassingText } from '@/components/MarqueeText';
import { Tap } from '@/components/Tap';
import { toSearchParams } from '@/framework/utils/searchParams';
import { ModelPage } from '@/shared/pages/ModelPage';

/** One of the pages about a customer, whose ID and name stand in its address. */
export abstract class CustomerPage<S extends object> extends ModelPage<S> {
  /** Nothing of one customer shows under the name of another. */
  static ownState?: readonly string[] = [];
  readonly customerID: string = this.props.match?.params.shareholderID ?? this.props.match?.params.customerID;
  private shownName = '';

  /** The address of a page above may not have it. */
  protected get customerName(): string {
    this.shownName = this.getSearchParam('CustomerName') ?? this.shownName;
    return this.shownName;
  }

  override renderHeaderContent(): ReactNode {
    return this.headerContent || <PassingText text={this.customerName} />;
  }

  /** Opens a page about the same customer. */
  protected open(path: string, more: Record<string, unknown> = {}): void {
    this.goTo(`${path}?${toSearchParams({ CustomerName: this.customerName, ...more })}`);
  }

  /** The names of files, each of which opens its file. */
  protected renderFiles(files: readonly AttachFile[]): ReactNode {
    if (!files.length) return '暂无附件';
    return files.map(file => (
      <Tap key={file.ID} className="link" onClick={() => openRecordFile(file, path => this.goTo(path))}>
        {file.FileName}
      </Tap>
    ));
  }
}
