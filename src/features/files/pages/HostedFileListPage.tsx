/*
 * Adapts the two list pages, the library's root and a folder, to a host with its own title bar. A
 * mixin adds what both need: it hands the title to the host, sends opened files through
 * `openRecordFile` and offers a filter button that opens the drawer. Each concrete page then
 * places its own floating buttons around that. Both are connected at the end, so that routes can
 * use them.
 */
import filter from '@tabler/icons/outline/filter.svg?raw';
import home from '@tabler/icons/outline/home.svg?raw';
import type { ReactNode } from 'react';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import type { AttachFile } from '@/api/files/services';
import { openRecordFile } from '@/components/attachments/openAttachment';
import { FloatingButton } from '@/components/FloatingButton';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { setPageTitle } from '@/framework/utils/host';
import { FileListPage } from './FileListPage';
import { FolderListPage } from './FolderListPage';

// biome-ignore lint/suspicious/noExplicitAny: TypeScript asks for this where a class extends one that is given to it
type ListPage = new (...args: any[]) => FileListPage;

/** For a host whose own bar stands in place of the page's: it receives the title, and files open in its windows. */
const hosted = <P extends ListPage>(Base: P) =>
  class extends Base {
    override showheaderUnconstrained = false;

    override componentDidMount(): void {
      super.componentDidMount();
      setPageTitle.call(this, String(this.headerContent));
    }

    protected override onReturn(): void {
      super.onReturn();
      // Mounting happens only once, and another page may have changed the host's bar since then,
      // so the title is set again.
      setPageTitle.call(this, String(this.headerContent));
    }

    protected override openFile(file: AttachFile): void {
      openRecordFile(file, path => this.goTo(path));
    }

    protected renderFilterButton(): ReactNode {
      return (
        <button type="button" aria-label="筛选" onClick={() => this.openDrawer()}>
          <Icon svg={filter} />
        </button>
      );
    }
  };

export class HostedFileListPage extends hosted(FileListPage) {
  /**
   * Only the root list is counted. The folder page extends the mixin rather than this class, so
   * opening a folder doesn't send this event.
   */
  override componentDidMount(): void {
    super.componentDidMount();
    trackEvent(appStatisticsEvents.c_app_homepage_Application_File);
  }

  override renderFooter(): ReactNode {
    return <FloatingButton>{this.renderFilterButton()}</FloatingButton>;
  }
}

export class HostedFolderListPage extends hosted(FolderListPage) {
  /**
   * In the header the button carries the header's class; in the floating group it goes without
   * one.
   */
  private renderHomeButton(className?: string): ReactNode {
    return (
      <button type="button" className={className} aria-label="首页" onClick={() => this.goTo('/home')}>
        <Icon svg={home} />
      </button>
    );
  }

  override renderHeaderRight(): ReactNode {
    return (
      <>
        {this.renderHomeButton('header-button')}
        {super.renderHeaderRight()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    return (
      <FloatingButton multiple>
        {this.renderHomeButton()}
        {this.renderFilterButton()}
      </FloatingButton>
    );
  }
}

export const Page = connectPage(HostedFileListPage);
export const FolderPage = connectPage(HostedFolderListPage);
