/*
 * Lists the address book with a search field above it; a tap on a row opens that entry's detail
 * page. It shares its model with the detail page, and editors also get a button that leads to the
 * empty form.
 */
import type { ReactNode } from 'react';
import type { FirmAddressBookRow } from '@/api/contacts/records';
import { AddButton } from '@/components/AddButton';
import { PersonRow } from '@/components/PersonRow';
import { connectPage } from '@/framework/connectPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { isEditor } from '../isEditor';
import { type AddressBookState, addressBook } from '../models/addressBook';

/** Everybody in the address book, to be searched. */
export class AddressBookListPage extends SearchListPage<AddressBookState> {
  static override namespace = addressBook.namespace;
  static ownState = [];
  override headerContent = '通讯录';
  override bodyClass = 'row-list';

  /**
   * Entries can be added, changed or deleted on the pages opened from here, so the rows are
   * fetched again on return.
   */
  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '请输入关键字' });
  }

  /**
   * A row has its own field names: RealName and PositionName here are Name and Position in the
   * full entry.
   */
  renderItemsContent(row: FirmAddressBookRow): ReactNode {
    const open = () => this.openWaiting(row, `contactDetail/${row.ID}`);
    return <PersonRow name={row.RealName} note={row.PositionName} onTap={open} />;
  }

  override renderFooter(): ReactNode {
    return isEditor() && <AddButton onTap={() => this.goTo('addressBookAdd')} />;
  }
}

export const Page = connectPage(AddressBookListPage);
