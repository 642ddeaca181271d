/*
 * Shows the tab bar in its two forms on one page component. The route's type parameter decides
 * everything: the header, the body text, the highlighted tab and which bar the footer uses. Counts
 * are dispatched to the shared counters model, to whose state the sample bar is connected.
 */
import { store } from '@/framework/application';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { counters } from '@/shared/counters';
import { CountingTabBar } from '@/shared/tabbar/AppTabBar';
import { type ModalPageProps, TabBarLayout } from '@/shared/tabbar/TabBarLayout';

/**
 * The last segment of each path must equal the type, since the route reads it back from the
 * address to find the item.
 */
const items = [
  { type: 'home', title: '首页', icon: 'home', path: '/tabbars/home' },
  { type: 'workorderCenter', title: '工单', icon: 'gongdan', path: '/tabbars/workorderCenter' },
  { type: 'contact', title: '通讯录', icon: 'newren', path: '/tabbars/contact' },
  { type: 'news', title: '消息', icon: 'xiaoxi', path: '/tabbars/news' },
  { type: 'my', title: '我的', icon: 'wode', path: '/tabbars/my' },
];

/** Counts without a server. */
class SampleBar extends CountingTabBar {
  /**
   * Replaces the request with fixed numbers: 3 waiting work orders and 150 notices.
   */
  override async getNum(): Promise<void> {
    await store.dispatch(counters.input({ workOrderWaitNum: 3, noticeNum: 150 }));
  }
}
const SampleTabBar = connectPage(SampleBar, counters.state);

const QuickPanel = ({ hideModal }: ModalPageProps) => (
  <section className="card">
    <h2 className="title">快捷入口</h2>
    <button type="button" className="link" onClick={hideModal}>
      关闭
    </button>
  </section>
);

class MainPage extends PageBase {
  override showloading = false;

  /**
   * For /tabbars/news this gives "news". Header, body and footer all go through it, so they cannot
   * disagree.
   */
  getType(): string {
    return this.props.match?.params.type;
  }

  override renderHeaderContent() {
    // An unknown type finds no item and leaves the header and the body empty.
    return items.find(({ type }) => type === this.getType())?.title;
  }

  override renderBody() {
    return <section className="card">{this.renderHeaderContent()}</section>;
  }

  override renderFooter() {
    // Only the "my" tab gets the layout with the quick panel; the other types get the bar with
    // counts.
    return this.getType() === 'my' ? (
      <TabBarLayout {...this.props} items={items} type="my" modalPage={QuickPanel} />
    ) : (
      <SampleTabBar {...this.props} items={items} type={this.getType()} />
    );
  }
}

export default {
  title: '底部标签栏',
  pages: { 底部标签栏: '/home' },
  routes: ({ path }: Match) => <PageRoute path={`${path}/:type`} component={MainPage} root />,
};
