/*
 * Stacks order pages on top of one another to show that each keeps its own state while answers
 * come late. A page loads its title when it mounts, and its buttons open the next order, send a
 * load before moving on, or go back over two pages. The route nests in itself, so the stack can
 * grow as deep as one likes.
 */
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { ModelPage } from '@/shared/pages/ModelPage';

interface OrderState {
  isLoading?: boolean;
  title?: string;
  note?: string;
}

const layers = defineModel<OrderState>('layers')({
  /** Later numbers answer sooner, as on a bad network. */
  load: async ({ data }: { data: number }, { call, put }) => {
    const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));
    // Order 1 waits 1000 ms and order 2 waits 800 ms, so the second overtakes the first if it is
    // opened within 200 ms. From order 6 on the time is zero or less, which setTimeout treats as
    // no delay.
    await call(wait, 1200 - 200 * data);
    void put({ type: 'hideLoading', data: { title: `工单 ${data}` } });
  },
});

/** A detail page: each has a state of its own, so that a late answer can't fill the page above or below it. */
class OrderPage extends ModelPage<OrderState> {
  static override namespace = layers.namespace;
  static ownState = ['note'];
  override headerContent = '工单详情';
  /**
   * The route gives the id as text; without Number, adding 1 to order 1 would give 11 instead of
   * 2.
   */
  private number = Number(this.props.match?.params.id);

  override componentDidMount(): void {
    void this.dispatch(layers.load(this.number));
  }

  override renderBody() {
    const next = this.number + 1;
    return (
      <section className="card">
        <h2 className="title">{this.props.state?.get('title')}</h2>
        <p className="soft">{this.props.state?.get('note')}</p>
        <button
          type="button"
          className="adm-button"
          onClick={() => {
            // Here next - 1 is this page's own number. The note is dispatched before the move to
            // the next order.
            this.dispatch('input', { note: `来自工单 ${next - 1}` });
            this.goTo(`order/${next}`);
          }}
        >
          打开工单 {next}
        </button>
        <button
          type="button"
          className="adm-button"
          onClick={() => this.send(layers.load(next - 1), { done: '登记成功', next: () => `order/${next}` })}
        >
          登记
        </button>
        <button type="button" className="adm-button" onClick={() => this.goBackOver(2)}>
          返回两页
        </button>
      </section>
    );
  }
}
const Page = connectPage(OrderPage);

/**
 * Hands itself on as the child of its route, which gives paths such as order/1/order/2. It is
 * passed and not called here, so building one level doesn't build the next without end.
 */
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
