/*
 * Mounts small list pages, and once a bare ListView, then checks the DOM after props, model state
 * or requests have changed. The models all live in the one imported store, each under a name of
 * its own. Changes are dispatched inside `act`, so that React has rendered them before the next
 * assertion reads the page.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { mount } from '../../tests/mount';
import { store } from './application';
import { connectPage } from './connectPage';
import { defineModel } from './defineModel';
import { ListPageBase } from './ListPageBase';
import { ListView } from './ListView';
import { load } from './load';
import { pagedList } from './pagedList';

const goods = defineModel<{ Items: { name: string }[]; unit: string }>('test-goods', {
  Items: [{ name: '灯管' }],
  unit: '支',
})({});
const cart = defineModel<{ chosen: string }>('test-cart')({});

class GoodsList extends ListPageBase<any, { price: number }> {
  onEndReached() {}
  pullToRefresh() {}
  override renderItemsContent({ name }: { name: string }) {
    // `state.get` reads the page's own model, while `state.cart` reaches another one by the key it
    // was selected under.
    const { state, price } = this.props as any;
    const isChosen = state.cart.get('chosen') === name;
    return <li className={isChosen ? 'chosen' : ''}>{[name, price, state.get('unit')].join(' ')}</li>;
  }
}

test('rows follow what they show of a property, of their model and of another one', async () => {
  const Page = connectPage<any>(
    GoodsList,
    all => ({ goods: goods.state(all), cart: cart.state(all) }),
    ({ goods }) => goods,
  );
  const { find, render } = await mount(<Page price={12} />);
  const row = () => find('li')?.textContent;
  expect(row()).toBe('灯管 12 支');
  // The row's record is still the same object here. It renders again only because the given props
  // are part of what ListPageBase passes as `dependsOn`; without that the memoized chunk would
  // keep showing 12.
  await render(<Page price={9} />);
  expect(row()).toBe('灯管 9 支');
  await act(async () => void store.dispatch(cart.input({ chosen: '灯管' })));
  expect(find('li')?.className).toBe('chosen');
  await act(async () => void store.dispatch(goods.input({ unit: '箱' })));
  expect(row()).toBe('灯管 9 箱');
});

test('a tap that was meant for the row that stood there before opens nothing', async () => {
  const list = (name: string, moves: number) => (
    <ListView className="list" rows={[name]} moves={moves} renderRow={row => <li>{row}</li>} />
  );
  const { find, render } = await mount(list('维修工单', 0));
  const takesTaps = () => getComputedStyle(find('.list')!).pointerEvents !== 'none';
  expect(takesTaps()).toBe(true);
  await render(list('消防报警', 1));
  // `moves` went from 0 to 1, so the update switched pointer events off. A timer of 300 ms
  // restores them, which is why the next check polls.
  expect(takesTaps()).toBe(false);
  await expect.poll(takesTaps).toBe(true);
});

test('a page with rows says when something else that it needs has not been loaded', async () => {
  const shop = defineModel<{ Items: string[]; role?: string }>('test-shop', { Items: ['灯管'] })({
    getRole: load('role', () => Promise.reject({ errmsg: '您没有权限' })),
  });
  class ShopList extends ListPageBase {
    static override namespace = shop.namespace;
    override needs = ['role'];
    onEndReached() {}
    pullToRefresh() {}
    override renderItemsContent = (name: string) => <li>{name}</li>;
  }
  const Page = connectPage<any>(ShopList);
  const { find } = await mount(<Page />);
  await act(async () => void store.dispatch(shop.getRole()));
  expect(find('main')?.textContent).toContain('您没有权限');
  // A failed need counts as an end of loading, so the spinner must not lie over the message.
  expect(find('.loading-spin-box')).toBeNull();
});

test('what has failed together is told once, and tried again together', async () => {
  const getPaged = vi.fn().mockRejectedValue({ errmsg: '服务器忙' });
  const getTotal = vi.fn().mockRejectedValue({ errmsg: '服务器忙' });
  const list = pagedList(getPaged);
  const fees = defineModel<{ total?: number }>('test-fees')(
    { getList: list.load, getTotal: load('total', getTotal) },
    list.reducers,
  );
  class FeeList extends ListPageBase<{ total?: number }> {
    static override namespace = fees.namespace;
    override componentDidMount() {
      void this.pullToRefresh();
      void this.dispatch(fees.getTotal());
    }
    /**
     * While the empty list tells its own failure, `renderPart` returns null for the failed total,
     * which keeps the message single.
     */
    override renderHeadBody = () => this.renderPart('total', total => <b>{total}</b>);
    onEndReached() {}
    pullToRefresh = () => this.dispatch(fees.getList());
    override renderItemsContent = (name: string) => <li>{name}</li>;
  }
  const Page = connectPage<any>(FeeList);
  const { host, click } = await mount(<Page />);
  const told = () => host.textContent.match(/服务器忙/g)?.length;
  expect(told()).toBe(1);
  getTotal.mockResolvedValue(7);
  await click('.adm-button');
  // One tap runs both `pullToRefresh` and `retryFailed`. The list is asked a second time and fails
  // again, so its message stays; the total now resolves to 7 and is drawn, since a present value
  // comes before any failure.
  expect([told(), host.querySelector('b')?.textContent, getPaged.mock.calls.length]).toEqual([1, '7', 2]);
});
