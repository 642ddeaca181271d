/*
 * Shows the content of one folder: it takes over the file list page and feeds it the folder's ID
 * and name from the matched route, under a model of its own.
 */
import { connectPage } from '@/framework/connectPage';
import { filessubpage } from '../models/filessubpage';
import { FileListPage } from './FileListPage';

/** A folder of the library, at any depth. */
export class FolderListPage extends FileListPage {
  static override namespace = filessubpage.namespace;
  override headerContent: string = this.props.match!.params.fileName;
  protected override readonly model = filessubpage;
  protected override readonly folderID = this.props.match!.params.id;
  protected override readonly below = '';
}

export const Page = connectPage(FolderListPage);
