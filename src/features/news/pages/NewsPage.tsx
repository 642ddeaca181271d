/*
 * Shows the inbox with a switch between unread and read entries. Mounting searches for the unread
 * ones, and the switch searches again with the other value of IsRead. A tap resolves the entry's
 * route, opens it above the list and then reports the entry as read. The return to the list waits
 * for that report before it refreshes, which is why the pending promise is kept on the page.
 */
import bell from '@tabler/icons/outline/bell.svg?raw';
import clipboard from '@tabler/icons/outline/clipboard-list.svg?raw';
import type { ReactNode } from 'react';
import type { NotificationItem } from '@/api/home/records';
import { Entry } from '@/components/Entry';
import { Segmented } from '@/components/Segmented';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { formatDate } from '@/framework/utils/dates';
import { quiet } from '@/framework/utils/quiet';
import { keepIfRoom } from '@/framework/utils/storage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { TabBarContext } from '@/shared/tabbar/AppTabBar';
import { type NewsState, news } from '../models/news';
import { resolveNotificationRoute } from '../notificationRoute';

const tabs = [
  { label: '未读', value: false },
  { label: '已读', value: true },
];

/** The inbox: an entry opens the record that it is about. */
export class NewsPage extends SearchListPage<NewsState> {
  static override namespace = news.namespace;
  override bodyClass = 'row-list';
  /** Its header switches what is listed, so it stays under the title bar of another app, too. */
  override showheaderUnconstrained = true;
  /**
   * The latest report of an entry as read; absent until an unread entry has been tapped.
   */
  private reading?: Promise<unknown>;

  override componentDidMount(): void {
    keepIfRoom(sessionStorage, 'IsNews', '1');
    void this.inputSearchWithCur({ IsRead: false });
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // The mark that mounting sets lasts only as long as the page, so it is taken back here.
    sessionStorage.removeItem('IsNews');
  }

  /** The entries that have been read meanwhile have left their tab. */
  protected override async onReturn(): Promise<void> {
    // A refresh that overtook the report could still list the entry as unread. A failed report is
    // swallowed, because the refresh is due either way.
    await this.reading?.catch(() => {});
    void this.backRefreshList();
  }

  goDetail = async ({ Message, Delivery }: NotificationItem): Promise<void> => {
    const route = await resolveNotificationRoute(Message.ExternalUrl, Message.BindTableName);
    // The server was asked and didn't say, so the entry stays unread and can be tapped again. An
    // empty route goes on: an entry without a page is still marked as read.
    if (route === undefined) return;
    // Resolving may have waited for the server, so whether this page is still on top is asked only
    // now.
    if (route && this.isOnTop()) this.goTo(route);
    if (!Delivery.IsRead) {
      this.reading = quiet(this.dispatch(news.readNotification(Delivery.ID)));
    }
  };

  readAll = (): void => void this.send(news.readAllNotification(), { question: '确认全部已读？' });

  /**
   * While IsRead is absent from the state, the double negation makes it false, which selects the
   * unread tab.
   */
  override renderHeaderContent(): ReactNode {
    return (
      <Segmented
        name="消息"
        options={tabs}
        value={!!this.getState('IsRead')}
        onChange={IsRead => void this.inputSearchWithCur({ IsRead })}
      />
    );
  }

  override renderHeaderRight(): ReactNode {
    return (
      <button type="button" className="link size-14" onClick={this.readAll}>
        全部已读
      </button>
    );
  }

  renderItemsContent(item: NotificationItem): ReactNode {
    const { Message, Delivery } = item;
    // Without an address this is undefined, and the entry gets the bell like any other that isn't
    // an order.
    const isOrder = Message.ExternalUrl?.includes(':ticket_gdgl/');
    return (
      <Entry
        mark={
          <Icon
            name={isOrder ? 'ruzhushenqing' : 'fangkeyuyue'}
            svg={isOrder ? clipboard : bell}
            className="mark"
          >
            {!Delivery.IsRead && <b className="adm-badge adm-badge-fixed adm-badge-dot" />}
          </Icon>
        }
        title={Message.Subject}
        isRead={Delivery.IsRead}
        onClick={() => this.goDetail(item)}
      >
        {formatDate(Message.SendTime, 'yyyy.MM.dd hh:mm')}
      </Entry>
    );
  }

  override renderFooter(): ReactNode {
    return (
      <TabBarContext.Consumer>{TabBar => <TabBar {...this.props} type="news" />}</TabBarContext.Consumer>
    );
  }
}

export const Page = connectPage(NewsPage);
