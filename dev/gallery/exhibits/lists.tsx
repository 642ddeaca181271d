import { Button, Switch } from 'antd-mobile';
import { RecordRow } from '@/components/RecordRow';
import { application } from '@/framework/application';
import { connectPage } from '@/framework/connectPage';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import { pagedList } from '@/framework/pagedList';
import type { Match } from '@/framework/routing';
import { SearchListPage } from '@/shared/pages/SearchListPage';

interface Item {
  ID: number;
  name: string;
}

/** A server whose network can be broken, and whose items disappear when they are handled. */
const server = {
  isBroken: false,
  items: Array.from({ length: 5000 }, (_, index): Item => ({ ID: index + 1, name: `物品 ${index + 1}` })),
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

application.model({
  namespace: 'gallery-list',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: { getList: list.load },
});

interface ItemState {
  item?: Item;
}

application.model<ItemState>({
  namespace: 'gallery-item',
  state: {},
  reducers: { ...standardReducers },
  effects: {
    initPage: loading(
      async ({ data }, { call, put }) => {
        const item = await call(() =>
          server.answer(() => server.items.find(({ ID }) => ID === Number(data))),
        );
        put({ type: 'input', data: { item } });
      },
      { isPage: true },
    ),
    handle: loading(async ({ data, success }, { call, put }) => {
      await call(() => server.answer(() => (server.items = server.items.filter(item => item !== data.item))));
      put({ type: 'input', data: { item: undefined } });
      success('处理成功', 1, data.leave);
    }),
  },
});

class ItemPage extends PageBase<ItemState> {
  static override namespace = 'gallery-item';
  static ownState = [];
  override headerContent = '物品详情';

  override componentDidMount(): void {
    void this.dispatch('initPage', this.props.match?.params.id);
  }

  override renderBody() {
    const item = this.props.state?.get('item');
    return (
      <section className="card">
        <h2 className="title">{item?.name}</h2>
      </section>
    );
  }

  override renderFooter() {
    const item = this.props.state?.get('item');
    return (
      <div className="foot">
        <Button
          block
          color="primary"
          disabled={!item}
          onClick={() => this.dispatch('handle', { item, leave: () => this.goBack() })}
        >
          处理
        </Button>
      </div>
    );
  }
}
const Detail = connectPage(ItemPage);

class ItemListPage extends SearchListPage {
  static override namespace = 'gallery-list';
  override headerContent = '物品';

  protected override onReturn(): void {
    void this.backRefreshList();
  }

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
  routes: (match: Match) => (
    <PageRoute path={match.path} component={List}>
      {below => <PageRoute path={`${below.path}/item/:id`} component={Detail} />}
    </PageRoute>
  ),
};
