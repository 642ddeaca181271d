/*
 * Opens the pages of the address book from a start page and tries the contact picker there.
 * Whether the picker is open and whom it has chosen is kept in the model gallery-contacts, which
 * connectPage ties to the start page. A tap on the recipients' row opens the picker, and
 * confirming writes the choice back and closes it. The list, the members of a department and the
 * frequent contacts are routes below, and each has the same detail page beneath it.
 */
import type { InnerContact } from '@/api/contacts/records';
import { FormRow } from '@/components/FormRow';
import { LinkRow } from '@/components/LinkRow';
import { EnterpriseContactPicker } from '@/features/contacts/pages/EnterpriseContactPicker';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { lazyPage } from '@/framework/lazy';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { signIn } from '../signIn';

const OaContactListPage = lazyPage(() => import('@/features/contacts/pages/OaContactListPage'));
const OaContactDetailPage = lazyPage(() => import('@/features/contacts/pages/OaContactDetailPage'));
const ContactMemberPage = lazyPage(() => import('@/features/contacts/pages/ContactMemberPage'));
const FrequentContactsPage = lazyPage(() => import('@/features/contacts/pages/FrequentContactsPage'));

/**
 * Both fields are absent until they are first written, so the page reads a missing isOpen as
 * closed and missing contacts as none.
 */
interface StartState {
  isOpen?: boolean;
  contacts?: InnerContact[];
}

/**
 * The model brings no calls of its own; the start page changes its state through inputData alone.
 */
const start = defineModel<StartState>('gallery-contacts')({});

class StartPage extends PageBase<StartState> {
  /**
   * Has to be the namespace of the model above, since that is what links this class to its state.
   */
  static override namespace = start.namespace;
  override headerContent = '单位通讯录';
  override showloading = false;

  /**
   * Signs in only if nobody is signed in yet, so an existing session is kept. The page does not
   * wait for it and shows its links at once.
   */
  override componentDidMount(): void {
    if (!this.isAuth()) void signIn();
  }

  /**
   * Confirming sets both fields in one call, so the picker closes together with the new choice.
   * The chosen list is copied, which keeps later changes to the picker's own array out of the
   * store.
   */
  override renderBody() {
    const { isOpen, contacts = [] } = this.store;
    return (
      <>
        <section className="adm-list">
          <LinkRow onTap={() => this.goTo('list')}>全部联系人</LinkRow>
          <LinkRow onTap={() => this.goTo('member/11/工程部')}>工程部</LinkRow>
          <LinkRow onTap={() => this.goTo('frequent')}>常用联系人</LinkRow>
          <FormRow title="收件人" onClick={() => this.inputData({ isOpen: true })}>
            {contacts.map(({ FullName }) => FullName).join('、')}
          </FormRow>
        </section>
        <EnterpriseContactPicker
          isOpen={() => !!isOpen}
          selected={contacts}
          confirm={chosen => this.inputData({ isOpen: false, contacts: [...chosen] })}
        />
      </>
    );
  }
}
const Page = connectPage(StartPage);

/**
 * Handed as the child function to three routes, it receives the match of the one that is open. The
 * same detail page thus lies at list/contactDetail/:id as well as at frequent/contactDetail/:id,
 * and each time belongs to the list it was opened from.
 */
const detailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/contactDetail/:id`} component={OaContactDetailPage} />
);

export default {
  title: '单位通讯录',
  routes: ({ path }: Match) => (
    <PageRoute path={path} component={Page}>
      {below => (
        <>
          <PageRoute path={`${below.path}/list`} component={OaContactListPage}>
            {detailRoutes}
          </PageRoute>
          <PageRoute path={`${below.path}/member/:deptId/:deptName`} component={ContactMemberPage}>
            {detailRoutes}
          </PageRoute>
          <PageRoute path={`${below.path}/frequent`} component={FrequentContactsPage}>
            {detailRoutes}
          </PageRoute>
        </>
      )}
    </PageRoute>
  ),
};
