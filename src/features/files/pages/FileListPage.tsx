/*
 * Lists the content of one folder, with a search and a filter for folders or files. getList()
 * loads through the model with the folder's id, and a tap on a row ends in openItem(), which goes
 * into a folder, opens an attachment or unfolds several. Model, folder, path and openFile() are
 * protected, so that a subclass can list another folder with the same code.
 */
import type { ReactNode } from 'react';
import { FileFlag, type FileManageItem } from '@/api/files/records';
import type { AttachFile } from '@/api/files/services';
import { openAttachment } from '@/components/attachments/openAttachment';
import { ChoiceRow } from '@/components/ChoiceRow';
import { connectPage } from '@/framework/connectPage';
import { pathPart } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { FilterListPage } from '@/shared/pages/FilterListPage';
import type { FileListState } from '../models/fileList';
import { filesmanage } from '../models/filesmanage';
import { FileRow, isFolder, mayOpen } from './FileRow';

/**
 * Undefined is the value of an unset filter, so "全部" is marked at the start and after a reset.
 */
const kinds = [
  { label: '全部', value: undefined },
  { label: '文件夹', value: FileFlag.PaperFile },
  { label: '文件', value: FileFlag.Papers },
];

/** The top of the file library. */
export class FileListPage extends FilterListPage<FileListState> {
  static override namespace = filesmanage.namespace;
  static ownState = [];
  override headerContent = '文件';
  override bodyClass = 'row-list';
  override showheaderUnconstrained = true;
  override searchDelay = 0;
  override sliderResetData = { FileFlag: undefined };
  protected readonly model = filesmanage;
  /** The folder whose content is listed, and where its folders open. */
  protected readonly folderID: string = '1';
  protected readonly below: string = 'fileSubList/';

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override getList(data?: Record<string, unknown>): Promise<unknown> {
    // ParentID comes after the spread, so nothing in data can replace the folder.
    return this.dispatch(this.model.getFilesAction({ ...data, ParentID: this.folderID }));
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '搜索文件名、文件夹名' });
  }

  override renderSidebarBody(): ReactNode {
    return kinds.map(({ label, value }) => (
      <ChoiceRow
        key={label}
        type="radio"
        isChosen={this.getState('FileFlag') === value}
        onChoose={() => this.inputData({ FileFlag: value })}
      >
        {label}
      </ChoiceRow>
    ));
  }

  private openItem(item: FileManageItem): void {
    const { ID, Name, Attachs = [] } = item;
    // The kind of item is settled first: attachments count only for files, and the right to view
    // is checked only for folders.
    if (isFolder(item)) {
      if (mayOpen(item)) this.goTo(`${this.below}${ID}/${pathPart(Name)}`);
      else toast.fail('无查看权限', 1);
    } else if (Attachs.length === 0) {
      toast.fail('无附件文件', 1);
    } else if (Attachs.length === 1) {
      // A single attachment opens at once, with no list to unfold.
      this.openFile(Attachs[0]);
    } else {
      // The state holds one ID, so unfolding a file folds up the one before; a second tap on the
      // same file sets undefined and closes it.
      this.inputData({ show: this.getState('show') === ID ? undefined : ID });
    }
  }

  protected openFile(file: AttachFile): void {
    openAttachment(file);
  }

  override renderItemsContent(item: FileManageItem): ReactNode {
    return (
      <FileRow
        item={item}
        isOpen={this.getState('show') === item.ID}
        onTap={() => this.openItem(item)}
        onOpen={file => this.openFile(file)}
      />
    );
  }
}

export const Page = connectPage(FileListPage);
