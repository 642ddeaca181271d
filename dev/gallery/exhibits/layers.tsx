import { application } from '@/framework/application';
import { connectPage } from '@/framework/connectPage';
import { standardReducers } from '@/framework/models';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

interface OrderState {
  isLoading?: boolean;
  title?: string;
  note?: string;
}

application.model<OrderState>({
  namespace: 'layers',
  state: {},
  reducers: { ...standardReducers },
  effects: {
    /** Later numbers answer sooner, as on a bad network. */
    load: async ({ data }, { call, put }) => {
      const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));
      await call(wait, 1200 - 200 * Number(data));
      put({ type: 'hideLoading', data: { title: `工单 ${data}` } });
    },
  },
});

/** A detail page: each has a state of its own, so that a late answer can't fill the page above or below it. */
class OrderPage extends PageBase<OrderState> {
  static override namespace = 'layers';
  static ownState = ['note'];
  override headerContent = '工单详情';

  override componentDidMount(): void {
    void this.dispatch('load', this.props.match?.params.id);
  }

  override renderBody() {
    const next = Number(this.props.match?.params.id) + 1;
    return (
      <section className="card">
        <h2 className="title">{this.props.state?.get('title')}</h2>
        <p className="soft">{this.props.state?.get('note')}</p>
        <button
          type="button"
          className="adm-button"
          onClick={() => {
            this.dispatch('input', { note: `来自工单 ${next - 1}` });
            this.goTo(`order/${next}`);
          }}
        >
          打开工单 {next}
        </button>
      </section>
    );
  }
}
const Page = connectPage(OrderPage);

const orderRoutes = (match: Match) => (
  <PageRoute path={`${match.path}/order/:id`} component={Page}>
    {orderRoutes}
  </PageRoute>
);

export default {
  title: '页面层与各自的状态',
  pages: { 页面层与各自的状态: '/order/1' },
  routes: orderRoutes,
};
