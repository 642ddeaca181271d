/*
 * Lists all colleagues of the unit under letter headings, with a search field above and a row on
 * top that leads to the address book of a fixed department. On mount it also has the messenger
 * accounts passed to the shell, apart from the list. The rows arrive already grouped from the
 * model, so the page only draws the titles they carry.
 */
import type { ReactNode } from 'react';
import { trackEvent } from '@/api/analytics/analytics';
import { oaStatisticsEvents } from '@/api/analytics/oaEvents';
import { LinkRow } from '@/components/LinkRow';
import { PersonRow } from '@/components/PersonRow';
import { connectPage } from '@/framework/connectPage';
import type { ListState } from '@/framework/pagedList';
import { pathPart } from '@/framework/routing';
import { firmSettings } from '@/shared/firmSettings';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { product } from '@/shared/product';
import { TabBarContext } from '@/shared/tabbar/AppTabBar';
import { type ContactListRow, oacontact } from '../models/oacontact';

/**
 * Read once when the module loads, so the settings have to be in place before this page is
 * imported.
 */
const { ID, DeptName } = firmSettings.wyglc;

/** Everybody in the unit's address book, from A to Z, and the way to the office's own. */
export class OaContactListPage extends SearchListPage<ListState<ContactListRow>> {
  static override namespace = oacontact.namespace;
  static ownState = [];
  override headerContent = '通讯录';
  override bodyClass = 'row-list';
  override searchDelay = 0;

  override componentDidMount(): void {
    // The list does not depend on the messenger: the accounts are not waited for, and a failure to
    // get them is dropped without a word.
    void this.dispatch(oacontact.getAccounts()).catch(() => {});
    super.componentDidMount();
  }

  override getList(data?: Record<string, unknown>): Promise<unknown> {
    return this.dispatch(oacontact.getContactList(data));
  }

  override inputSearchWithCur({ Key, ...data }: { Key?: string } = {}): Promise<unknown> {
    // Spaces are removed inside the text as well, so "许 静怡" searches for "许静怡". An undefined Key
    // is left out rather than passed on, which keeps "not changed" apart from an emptied field.
    return super.inputSearchWithCur({ ...data, ...(Key !== undefined && { Key: Key.replace(/\s/g, '') }) });
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '搜索姓名关键字' });
  }

  override renderBody(): ReactNode {
    // The department's row makes way during a search, leaving just the matches. The cast is there
    // because the state's type does not offer Key.
    return (
      <>
        {!this.getState('Key' as never) && (
          <section className="adm-list">
            <LinkRow
              icon={<img src={product.logo} width={45} height={45} alt="" />}
              onTap={() => this.goTo(`${ID}/${pathPart(DeptName)}`)}
            >
              {DeptName}
            </LinkRow>
          </section>
        )}
        {super.renderBody()}
      </>
    );
  }

  renderItemsContent(row: ContactListRow): ReactNode {
    // The event is recorded before leaving the page.
    const open = () => {
      trackEvent(oaStatisticsEvents.c_app_oa_AdressBook_Employeefile);
      this.goTo(`contactDetail/${row.ID}`);
    };
    // A heading is drawn inside the row that carries the title, so the list stays flat and needs
    // no rows of its own for letters.
    return (
      <>
        {row.groupTitle && <h2 className="adm-list-header">{row.groupTitle}</h2>}
        <PersonRow
          name={row.FullName || row.Mobile}
          letter={row.Avatar}
          note={row.PositionName}
          onTap={open}
        />
      </>
    );
  }

  override renderFooter(): ReactNode {
    // The tab bar component is taken from the context and gets this page's props, with "contact"
    // as its type.
    return (
      <TabBarContext.Consumer>{TabBar => <TabBar {...this.props} type="contact" />}</TabBarContext.Consumer>
    );
  }
}

export const Page = connectPage(OaContactListPage);
