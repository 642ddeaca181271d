/*
 * Runs a searchable paged list and its detail page against a server held in memory. Both pages ask
 * the same object, so the network switch on the list also breaks the detail page, and an item
 * handled there is gone from what the list reads next. The list refreshes itself on return to show
 * this.
 */
import { Switch } from 'antd-mobile';
import { Foot } from '@/components/Foot';
import { RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { PageRoute } from '@/framework/PageRoute';
import { type ListState, pagedList } from '@/framework/pagedList';
import type { Match } from '@/framework/routing';
import { ModelPage } from '@/shared/pages/ModelPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';

interface Item {
  ID: number;
  name: string;
}

/** A server whose network can be broken, and whose items disappear when they are handled. */
const server = {
  isBroken: false,
  items: Array.from({ length: 5000 }, (_, index): Item => ({ ID: index + 1, name: `物品 ${index + 1}` })),
  // The switch is read when the question is asked, so flipping it during the 200 ms doesn't change
  // a call under way. The value is worked out only when the answer succeeds: it sees the items as
  // they are by then, and a failed call changes nothing.
  answer<T>(value: () => T): Promise<T> {
    const { isBroken } = this;
    return new Promise((resolve, reject) =>
      setTimeout(() => (isBroken ? reject({ errmsg: '网络不稳定，请稍后再试。' }) : resolve(value())), 200),
    );
  },
};

const list = pagedList<Item>(
  ({ PageIndex = 1, PageSize = 15, Key = '' }) =>
    server.answer(() => {
      // Filtering comes before slicing, so the totals count the matches and not the rows of one
      // page. All 5000 items at 15 a page make 334 pages, the last with 5 items.
      const found = server.items.filter(item => item.name.includes(Key));
      return {
        Items: found.slice((PageIndex - 1) * PageSize, PageIndex * PageSize),
        CurrentPage: PageIndex,
        ItemsPerPage: PageSize,
        TotalItems: found.length,
        TotalPages: Math.ceil(found.length / PageSize),
      };
    }),
  ['Key'],
);

const items = defineModel<ListState<Item>>('gallery-list')({ getList: list.load }, list.reducers);

interface ItemState {
  item?: Item;
}

/**
 * The id comes from the route as text and is turned into a number to match ID. An item that has
 * been handled already is not found and gives undefined.
 */
const item = defineModel<ItemState>('gallery-item')({
  getItem: load('item', ({ data }: { data: string }) =>
    server.answer(() => server.items.find(({ ID }) => ID === Number(data))),
  ),
  // The removal is inside the answer, so a broken network rejects and leaves the item in place. It
  // builds a new array without the handled ID, which the next getList reads.
  handle: ({ data: handled }: { data: Item }, { call }) =>
    call(() => server.answer(() => (server.items = server.items.filter(({ ID }) => ID !== handled.ID)))),
});

class ItemPage extends ModelPage<ItemState> {
  static override namespace = item.namespace;
  static ownState = [];
  override headerContent = '物品详情';
  override needs = ['item'] as const;

  override componentDidMount(): void {
    void this.dispatch(item.getItem(this.props.match!.params.id));
  }

  override renderBody() {
    return (
      <section className="card">
        <h2 className="title">{this.getState('item')?.name}</h2>
      </section>
    );
  }

  override renderFooter() {
    // The whole item is sent, but handle looks only at its ID.
    const handle = () => void this.send(item.handle(this.getState('item')!), { done: '处理成功' });
    return <Foot buttons={[{ text: '处理', onTap: handle, primary: true }]} />;
  }
}
const Detail = connectPage(ItemPage);

class ItemListPage extends SearchListPage {
  static override namespace = items.namespace;
  override headerContent = '物品';

  /**
   * An item may have been handled while the detail page lay on top, so the rows loaded earlier can
   * be out of date.
   */
  protected override onReturn(): void {
    void this.backRefreshList();
  }

  /**
   * The switch writes to the server object and not to the state of the page, so it takes effect
   * from the next request on and starts none itself.
   */
  override renderHeadBody() {
    return (
      <>
        {this.renderSearch({ placeholder: '搜索物品' })}
        <div className="title card">
          网络中断
          <Switch onChange={isBroken => void (server.isBroken = isBroken)} />
        </div>
      </>
    );
  }

  override renderItemsContent(item: Item) {
    return (
      <RecordRow
        className="card"
        mark={<span className="mark">物品</span>}
        lines={[
          { value: item.name, look: 'strong' },
          { value: `编号 ${item.ID}`, look: 'soft' },
        ]}
        onClick={() => this.goTo(`item/${item.ID}`)}
      />
    );
  }
}
const List = connectPage(ItemListPage);

export default {
  title: '分页列表与详情：断网、失败、处理后返回',
  // The detail route lies inside that of the list, and item/:id has to match the path that a row's
  // onClick builds.
  routes: (match: Match) => (
    <PageRoute path={match.path} component={List}>
      {below => <PageRoute path={`${below.path}/item/:id`} component={Detail} />}
    </PageRoute>
  ),
};
