/*
 * Lists the goods in stock, with a search and filters, and opens one of them. The filters, the
 * list and the detail page share the state of `stock`: `open` puts the tapped row there as
 * `detail`, and the detail page takes it from there. On leaving, the search key and the side
 * filters are cleared, but the chosen warehouse is kept.
 */
import type { ReactNode } from 'react';
import type { GoodsStock } from '@/api/stock/records';
import { CachedImage } from '@/components/CachedImage';
import { modelText } from '@/components/GoodsRow';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { categoryClass, type GoodsCategory, withCategories } from '../categories';
import { type StockState, stock } from '../models/stock';

/**
 * `undefined` stands for no filter and `false` for goods without stock, so the two must not be
 * treated alike by a test for truth.
 */
const hasStocks = [
  { label: '全部', value: undefined },
  { label: '有库存', value: true },
  { label: '无库存', value: false },
];

export class StockListPage extends FilterListPage<StockState> {
  static override namespace = stock.namespace;
  override headerContent = '物品库存';
  /** The warehouse stays. */
  override sliderResetData = {
    GoodsCategoryValue: undefined,
    UniformCategoryValue: undefined,
    HasStock: undefined,
  };

  override componentDidMount(): void {
    void this.dispatch(stock.initPage());
    void this.getTags(withCategories());
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // The state is that of the model and outlasts the page, so an old key would still narrow the
    // list on the next visit. `HouseID` isn't among these values and so stays.
    this.inputData({ Key: undefined, ...this.sliderResetData });
  }

  private get category(): GoodsCategory | undefined {
    // Undefined while the tags haven't come or no category is chosen; the filter for the second
    // level is then left out.
    return this.getState(categoryClass)?.find(({ value }) => value === this.getState('GoodsCategoryValue'));
  }

  override getFilters(): FilterEntry<keyof StockState>[] {
    const { category } = this;
    return [
      { title: '所属仓库', attr: 'HouseID', code: 'wareHouses' },
      {
        title: '物品类别',
        attr: 'GoodsCategoryValue',
        code: categoryClass,
        onClick: (_isSelected, _category, change) => {
          // The second level belongs to the category chosen before. Kept, it would go on filtering
          // by a value that the new category may not offer.
          change.UniformCategoryValue = undefined;
        },
      },
      !!category?.children.length && {
        title: `${category.TagName}类别`,
        attr: 'UniformCategoryValue',
        dataSource: category.children,
      },
      { title: '有无库存', attr: 'HasStock', dataSource: hasStocks },
    ];
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '请输入物品名称' });
  }

  private open(detail: GoodsStock): void {
    // Comes before the change of page, since the detail page shows what lies in `detail`. The ID
    // in the path can't replace it: goods that a warehouse never had have 0 there.
    this.inputData({ detail });
    this.goTo(`stockDetail/${detail.ID}`);
  }

  override renderItemsContent(goods: GoodsStock): ReactNode {
    return (
      <Tap className="goods" onClick={() => this.open(goods)}>
        <CachedImage src={this.transformUrl(goods.FilePath)} width={60} height={60} radius={8} />
        <div className="lines">
          <strong>{goods.GoodsName}</strong>
          <p className="soft">{modelText(goods)}</p>
          <p>
            <span className="soft">库存：</span>
            {goods.StockNum ?? 0} {goods.GoodsUnit}
          </p>
        </div>
      </Tap>
    );
  }
}

export const Page = connectPage(StockListPage);
