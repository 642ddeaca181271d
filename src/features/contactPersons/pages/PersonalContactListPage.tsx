/*
 * Lists the contact persons under letter titles, with a search field, a tab for each tag and a
 * menu for adding somebody. Tabs and search text both feed the model's list, which is loaded by
 * the base class. Rows lead to the person's page, and the menu to a card scan or an empty form.
 */
import scan from '@tabler/icons/outline/scan.svg?raw';
import userPlus from '@tabler/icons/outline/user-plus.svg?raw';
import type { ReactNode } from 'react';
import type { PersonalContact } from '@/api/contactPersons/records';
import type { TagItem } from '@/api/shared/records';
import { AddMenu } from '@/components/AddMenu';
import { Tabs } from '@/components/Tabs';
import { connectPage } from '@/framework/connectPage';
import type { Titled } from '@/framework/utils/lists';
import { ContactPersonRow } from '@/shared/ContactPersonRow';
import { callContact } from '@/shared/contactPersons';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { afterScan } from '@/shared/scanCard';
import { type ContactState, contact } from '../models/contact';

/** All contact persons, from A to Z. */
export class PersonalContactListPage extends SearchListPage<ContactState> {
  static override namespace = contact.namespace;
  static ownState = [];
  override headerContent = '联系人';
  override bodyClass = 'row-list';
  override searchDelay = 0;

  override componentDidMount(): void {
    void this.dispatch(contact.getTag());
    super.componentDidMount();
  }

  protected override onReturn(): void {
    // The person may have been edited or deleted on the page above, so the list is refreshed.
    void this.backRefreshList();
  }

  override renderHeadBody(): ReactNode {
    // Also called with no tags while they are not loaded, which leaves the tab 全部 alone. Its empty
    // key equals the initial `searchTag`, so it is open at first.
    const renderTabs = (tags: readonly TagItem[]) => (
      <Tabs
        tabs={[
          { key: '', title: '全部' },
          ...tags.map(({ TagName, TagValue }) => ({ key: String(TagValue), title: TagName })),
        ]}
        open={this.getState('searchTag')}
        onOpen={searchTag => void this.inputSearchWithCur({ searchTag })}
      />
    );
    return (
      <>
        {this.renderSearch({ placeholder: '请输入客户名称 | 姓名 | 手机号' })}
        {this.renderPart('tags', renderTabs, renderTabs([]))}
      </>
    );
  }

  override renderItemsContent(person: Titled<PersonalContact>): ReactNode {
    // `groupTitle` comes from the model's grouping; a row that has one puts the letter heading
    // above itself.
    const { ID, DeptName, groupTitle } = person;
    return (
      <>
        {groupTitle && <h2 className="adm-list-header">{groupTitle}</h2>}
        <ContactPersonRow
          person={person}
          note={DeptName}
          onTap={() => this.goTo(`contactDetail/${ID}`)}
          onCall={() => void this.send(contact.getContactDetail(ID), { after: callContact })}
        />
      </>
    );
  }

  /**
   * Scans first and hands the page change to `afterScan`. The 2 fills `:type` in the card route.
   */
  private scan = () =>
    this.send(contact.scanclick(), {
      after: afterScan(() => this.goTo('cluesSweepcodeCard/2')),
    });

  /**
   * In `addlinkmain/0/3` the 0 takes the place of a clue's ID, since somebody added here comes
   * from no clue, and the 3 is the `:type`.
   */
  override renderFooter(): ReactNode {
    return (
      <AddMenu
        entries={[
          { text: '扫名片', svg: scan, onTap: this.scan },
          { text: '手动添加', svg: userPlus, onTap: () => this.goTo('addlinkmain/0/3') },
        ]}
      />
    );
  }
}

export const Page = connectPage(PersonalContactListPage);
