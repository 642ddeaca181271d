/*
 * Puts the shared page bases to work on one goods service: a filtered stock list, a form that adds
 * goods, a detail page and an audit page on top of it. The namespace of a model ties a page to its
 * state, and the detail and audit pages share one model. The other pages are routes nested in that
 * of the list, reached by relative paths. Two more lists extend the stock page: one puts the form
 * in its first tab, the other has low rows and asks for more without end.
 */
import type { ReactNode } from 'react';
import type { GoodsStock } from '@/api/stock/records';
import { confirmDialog } from '@/components/asking';
import type { DetailSection } from '@/components/DetailSections';
import { Foot } from '@/components/Foot';
import { LinkRow } from '@/components/LinkRow';
import { ReasonModal } from '@/components/ReasonModal';
import { RecordRow } from '@/components/RecordRow';
import { Segmented } from '@/components/Segmented';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { PageRoute } from '@/framework/PageRoute';
import { type ListState, pagedList } from '@/framework/pagedList';
import type { Match } from '@/framework/routing';
import { buildTree, type TreeNode } from '@/framework/utils/lists';
import { AuditDetailPage } from '@/shared/pages/AuditDetailPage';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import type { TagOption } from '@/shared/pages/tags';
import { MultiSelectModal } from '@/shared/pickers/MultiSelectModal';

/**
 * The form names Gallery/Goods/GetTenants and Gallery/Goods/GetHouses in full, so a change of this
 * path has to be made there too.
 */
class GoodsService extends HttpService<GoodsStock> {
  constructor() {
    super('Gallery/Goods');
  }
}
/**
 * One instance serves the list, the form and the detail page. Its getPaged and post are handed on
 * as bare functions, so they must not rely on being called on the service.
 */
const goodsService = getSingleton(GoodsService);

// ---- A list with search and filters ----

interface StockState extends ListState<GoodsStock> {
  GoodsCategoryValue?: string;
  UniformCategoryValue?: string;
  HasStock?: boolean;
  /**
   * The chosen node itself and not its value, because getFilters needs its label and children for
   * the second filter.
   */
  category?: TreeNode<TagOption>;
  /**
   * Used by the page with tabs only; unset counts as the form tab.
   */
  isList?: boolean;
}

/**
 * These are the fields that narrow the list. The fields category and isList are left out, since
 * they only steer what is drawn.
 */
const stock = pagedList<GoodsStock, StockState>(goodsService.getPaged, [
  'Key',
  'GoodsCategoryValue',
  'UniformCategoryValue',
  'HasStock',
]);

const stockModel = defineModel<StockState>('gallery-stock')({ getList: stock.load }, stock.reducers);

class StockPage extends FilterListPage<StockState> {
  static override namespace = stockModel.namespace;
  override headerContent = '物品库存';
  /**
   * The category is reset along with the values; if it stayed, the second filter would still be
   * drawn for a choice that is gone.
   */
  override sliderResetData = {
    GoodsCategoryValue: undefined,
    category: undefined,
    UniformCategoryValue: undefined,
    HasStock: undefined,
  };

  override componentDidMount(): void {
    super.componentDidMount();
    void this.getTags({
      codes: 'WAREHOUSE/wuplb',
      callback: tags => {
        // Replaces the flat tags by a tree within the object it was given, so that the options
        // carry the children that the filter's onClick reads.
        tags['WAREHOUSE/wuplb'] = buildTree(tags['WAREHOUSE/wuplb']);
      },
    });
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  /**
   * The second entry depends on the first: without a category it is undefined and no filter is
   * described there. With one, its title is made from the label of the category and its options
   * are the children.
   */
  override getFilters(): FilterEntry<keyof StockState>[] {
    const category = this.getState('category');
    return [
      {
        title: '物品类别',
        attr: 'GoodsCategoryValue',
        code: 'WAREHOUSE/wuplb',
        // The finer value belonged to the previous choice, so it is cleared on any tap. The
        // category is kept only for a selected option with children; a leaf, or isSelected being
        // false, sets it to undefined and the second filter goes. The results are written into
        // change, not returned.
        onClick: (isSelected, option, change) => {
          change.UniformCategoryValue = undefined;
          change.category = isSelected && option.children.length ? option : undefined;
        },
      },
      category && {
        title: `${category.label}类别`,
        attr: 'UniformCategoryValue',
        dataSource: category.children,
      },
      {
        title: '有无库存',
        attr: 'HasStock',
        dataSource: [{ label: '全部' }, { label: '有库存', value: true }, { label: '无库存', value: false }],
      },
    ];
  }

  override renderHeadBody() {
    return this.renderSearch({ placeholder: '请输入物品名称' });
  }

  /**
   * The mark shows the first two characters of the warehouse name, or the whole name if it is
   * shorter.
   */
  override renderItemsContent(goods: GoodsStock) {
    return (
      <RecordRow
        className="card"
        mark={<span className="mark">{goods.WareHouse.slice(0, 2)}</span>}
        lines={[
          { value: goods.GoodsName, look: 'strong' },
          { value: goods.GoodsModel, look: 'soft' },
          { text: '库存', value: `${goods.StockNum} ${goods.GoodsUnit}` },
        ]}
        onClick={() => this.goTo(`detail/${goods.ID}`)}
      />
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '新增物品', onTap: () => this.goTo('add'), primary: true }]} />;
  }
}

// ---- A form ----

const goodsModel = defineModel('gallery-goods', { isLoading: false })({
  // The page's submit names this effect by the text submit in dispatchType, so a new name here
  // must be given there as well.
  submit: ({ data }: { data: unknown }, { call }) => call(goodsService.post, data),
});

interface GoodsAddProps {
  /** What follows when another page holds the form. */
  leave?: () => void;
}

class GoodsAddPage extends FormPage<any, GoodsAddProps> {
  static override namespace = goodsModel.namespace;
  override headerContent = '新增物品';

  /**
   * Both codes are asked for in one text, parted by a comma. The select fields find their options
   * under the same codes in dataAttr.
   */
  override componentDidMount(): void {
    void this.getTags({ codes: 'WAREHOUSE/wulfl,WAREHOUSE/wupdw' });
  }

  /**
   * Some names here have partners elsewhere. The openAttr openHouses is the state field that shows
   * the modal in renderBody, and Houses is where the modal writes its choice. Pictures and
   * attachments share the table Q7415Goods and differ by customType, 0 and 1; the detail page
   * reads them back with the same pairs.
   */
  override getFields(): FormEntry[] {
    return [
      '物品信息',
      { title: '物品名称', attr: 'GoodsName', required: true },
      {
        type: 'searchSelect',
        title: '使用单位',
        labelAttr: 'CustomerName',
        valueAttr: 'CustomerID',
        api: 'Gallery/Goods/GetTenants',
        rowLabel: 'CustomerName',
      },
      {
        type: 'select',
        title: '物品类型',
        labelAttr: 'GoodsType',
        valueAttr: 'GoodsTypeID',
        dataAttr: 'WAREHOUSE/wulfl',
        required: true,
      },
      {
        type: 'select',
        title: '单位',
        labelAttr: 'GoodsUnit',
        valueAttr: 'GoodsUnitID',
        dataAttr: 'WAREHOUSE/wupdw',
      },
      { type: 'num', title: '最低库存', attr: 'MinStock', placeholder: '按实际情况采购', extra: '件' },
      { type: 'date', title: '有效期', attr: 'ExpireDate' },
      { title: '联系电话', attr: 'Mobile', isMobile: true, required: true },
      { type: 'yesSelect', title: '是否易燃', valueAttr: 'IsFlammable', required: true },
      { type: 'switch', title: '提醒补货', attr: 'IsWatched' },
      { type: 'clickItem', title: '可用仓库', valueAttr: 'Houses', openAttr: 'openHouses' },
      { type: 'readonly', title: '登记人', value: '何桂兰' },
      {
        type: 'tags',
        title: '用途',
        valueAttr: 'Uses',
        dataSource: ['电梯维保', '消防', '照明', '绿化养护'].map(label => ({ label, value: label })),
      },
      { type: 'textarea', title: '使用说明', attr: 'Remark', count: 200, required: true },
      {
        type: 'group',
        title: '供货记录',
        subtitle: '批次',
        dataAttr: 'Batches',
        children: [
          { label: '供货日期', type: 'date', attr: 'Date' },
          { label: '数量', type: 'num', attr: 'Count' },
          { label: '照片', type: 'pic', getTableData: () => ({ tableName: 'GalleryBatch', customType: 1 }) },
        ],
      },
      {
        type: 'pic',
        title: '物品图片',
        tableName: 'Q7415Goods',
        customType: 0,
        required: true,
        tip: <p className="soft">请拍清楚型号</p>,
      },
      { type: 'attach', tableName: 'Q7415Goods', customType: 1 },
    ];
  }

  /**
   * Gives the values entered so far to the confirmation, which names the effect that is to receive
   * them.
   */
  override submit() {
    return this.confirm({ title: '确认新增物品吗？', data: this.postData, dispatchType: 'submit' });
  }

  /**
   * On a route of its own the page has no leave, so finish gets undefined; inside the tabs it gets
   * showList, which turns to the list.
   */
  override afterSubmit(goodsID: number): void {
    this.finish('新增成功', goodsID, this.props.leave);
  }

  /**
   * The modal stands beside the fields and not among them. The names picked are joined into one
   * text, so 甲 and 乙 become 甲、乙, and that text goes into the data to post. Whether the modal is
   * open stays out of that data: inputData sets it, not inputPostData.
   */
  override renderBody() {
    return (
      <>
        {super.renderBody()}
        <MultiSelectModal
          title="仓库"
          api="Gallery/Goods/GetHouses"
          labelAttr="HouseName"
          visible={this.getState('openHouses')}
          ok={houses => this.inputPostData({ Houses: houses.map(({ HouseName }) => HouseName).join('、') })}
          close={() => this.inputData({ openHouses: false })}
        />
      </>
    );
  }
}

// ---- Something to look at and to decide on ----

interface DetailState {
  option?: DetailSection[];
}

/**
 * Turns one goods record into the sections that both the detail and the audit page need as option.
 * The remark and the two delivery rows are fixed samples; the rest comes from the service.
 */
const detail = defineModel<DetailState>('gallery-detail')({
  getDetail: load('option', async ({ data: id }: { data: Id }): Promise<DetailSection[]> => {
    const goods = await goodsService.get(id);
    // Files are looked up by GoodsID, while the record itself is fetched by the id of the route.
    const files = { tableName: 'Q7415Goods', tableId: goods.GoodsID };
    return [
      {
        title: goods.GoodsName,
        data: [
          { label: '规格型号', value: goods.GoodsModel },
          { label: '库存数量', value: `${goods.StockNum} ${goods.GoodsUnit}` },
          { label: '所属仓库', value: goods.WareHouse },
          { label: '备注', value: '领用后请当天登记，未用完的物品退回仓库并由管理员签字确认。' },
          { label: '物品图片', picProps: { ...files, customType: 0 } },
          { label: '附件', attachProps: { ...files, customType: 1 } },
        ],
      },
      {
        type: 'list',
        title: '出库记录',
        subTitle: '记录',
        dataSource: [
          { Date: '2026-12-21', Count: 2 },
          { Date: '2026-12-22', Count: 1 },
        ],
        children: [
          { label: '日期', attr: 'Date' },
          { label: '数量', attr: 'Count', render: (count: number) => `${count} ${goods.GoodsUnit}` },
        ],
      },
    ];
  }),
});

class GoodsDetailPage extends CommonDetailPage {
  static override namespace = detail.namespace;
  override needs = ['option'] as const;
  override headerContent = '物品详情';

  /**
   * The details and the attachments are asked for side by side; neither waits for the other.
   */
  override componentDidMount(): void {
    void this.dispatch(detail.getDetail(this.id!));
    void this.loadAttach();
  }

  /**
   * Draws the loaded sections first and then one more with the link. The link repeats the id, as
   * in detail/7/audit/7, so the audit page can load the same goods by its own id.
   */
  override renderBody() {
    const link = (
      <Tap className="link" onClick={() => this.goTo(`audit/${this.id}`)}>
        出库申请
      </Tap>
    );
    return (
      <>
        {super.renderBody()}
        {this.renderCommonDetail([{ title: '其他信息', data: [{ label: '待审批', extra: link }] }])}
      </>
    );
  }
}

/**
 * Works on the same model as the detail page below it, but loads for itself, so it doesn't depend
 * on what that page has fetched. Its own addition to the state is isRejecting.
 */
class GoodsAuditPage extends AuditDetailPage<{ isRejecting?: boolean }> {
  static override namespace = detail.namespace;
  override needs = ['option'] as const;
  override headerContent = '出库申请';

  override componentDidMount(): void {
    void this.dispatch(detail.getDetail(this.id!));
    void this.loadAttach();
  }

  /**
   * Passing goes back only after the confirmation. Rejecting first opens the modal for a reason
   * and goes back from its onOk.
   */
  override renderFooter2() {
    const pass = () =>
      confirmDialog({ text: '确认审核通过？', onOk: () => this.goBackAfter('审核通过成功') });
    // Opens the modal with true and closes it with false.
    const ask = (isRejecting: boolean) => this.inputData({ isRejecting });
    return (
      <>
        <Foot
          buttons={[
            { text: '通过', onTap: pass, primary: true },
            { text: '驳回', onTap: () => ask(true) },
          ]}
        />
        <ReasonModal
          visible={this.getState('isRejecting')}
          onClose={() => ask(false)}
          onOk={() => this.goBackAfter('驳回成功')}
        />
      </>
    );
  }
}

// ---- A list whose first tab is the form that adds to it ----

class GoodsTabsPage extends StockPage {
  override renderHeaderContent() {
    return (
      <Segmented
        name="物品"
        options={[
          { label: '新增', value: false },
          { label: '库存', value: true },
        ]}
        value={this.isList}
        onChange={isList => this.inputData({ isList })}
      />
    );
  }

  /**
   * The field is unset at first; turning it into false selects the form tab and gives Segmented a
   * value that equals one of its options.
   */
  private get isList(): boolean {
    return !!this.getState('isList');
  }

  /**
   * On the form tab this is false, which React draws as nothing, so the search box shows with the
   * list only.
   */
  override renderHeadBody() {
    return this.isList && super.renderHeadBody();
  }

  /**
   * The form is embedded without its header, because this page already has one with the tabs.
   * GoodsAdd is defined further down, which works because this runs only when a page is drawn,
   * after the module has loaded.
   */
  override renderBody() {
    return this.isList
      ? super.renderBody()
      : this.renderEmbeddedView(GoodsAdd, { showheader: false, leave: this.showList });
  }

  /**
   * An arrow field, since the form gets it as leave and calls it without this page.
   */
  private showList = (): void => {
    void this.inputSearchWithCur({ isList: true });
  };

  /**
   * The stock page's footer only opens the form, which is a tab here.
   */
  override renderFooter() {
    return null;
  }
}

// ---- Low rows, of which one page does not fill the screen, in a list that always asks for more ----

class GoodsNamesPage extends StockPage {
  override renderItemsContent({ GoodsName }: GoodsStock) {
    return <LinkRow onTap={() => {}}>{GoodsName}</LinkRow>;
  }

  /**
   * Asks for the next page without looking at the total: page 1 if none is loaded yet, page 4
   * after page 3.
   */
  override onEndReached(): void {
    void this.getList({ PageIndex: (this.getState('CurrentPage') ?? 0) + 1 });
  }
}

/**
 * The pages are connected after all classes, because a class can't be used before its declaration
 * has run.
 */
const Stock = connectPage(StockPage);
const GoodsNames = connectPage(GoodsNamesPage);
const GoodsAdd = connectPage(GoodsAddPage);
const GoodsDetail = connectPage(GoodsDetailPage);
const GoodsAudit = connectPage(GoodsAuditPage);
const GoodsTabs = connectPage(GoodsTabsPage);

export default {
  title: '页面：筛选列表、表单、审批详情',
  pages: { '页面：筛选列表、表单、审批详情': '', '页面：列表与其表单': '/tabs' },
  // The audit path has two parameters called id, and the link fills both with the same value.
  // Within the innermost function, detail is the match of the route and hides the model of that
  // name.
  routes: (match: Match) => (
    <PageRoute path={match.path} component={Stock}>
      {below => (
        <>
          <PageRoute path={`${below.path}/add`} component={GoodsAdd} />
          <PageRoute path={`${below.path}/tabs`} component={GoodsTabs} />
          <PageRoute path={`${below.path}/names`} component={GoodsNames} />
          <PageRoute path={`${below.path}/detail/:id`} component={GoodsDetail}>
            {detail => <PageRoute path={`${detail.path}/audit/:id`} component={GoodsAudit} />}
          </PageRoute>
        </>
      )}
    </PageRoute>
  ),
};
