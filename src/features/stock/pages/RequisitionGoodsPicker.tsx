/*
 * Shows the goods of one warehouse at a time and lets the user tick them and set quantities. Each
 * change goes straight into selectItems of the itemRequisitionAdd model, which the form reads too,
 * so confirming merely closes the picker. The list can't start before the warehouses are known;
 * openHouse therefore runs on mounting or on the update that brings them. Goods from a second
 * warehouse are closed as long as something from the first is chosen, which keeps a request to one
 * warehouse.
 */
import type { ReactNode } from 'react';
import type { Goods } from '@/api/stock/records';
import { Foot } from '@/components/Foot';
import { modelAndUnit } from '@/components/GoodsRow';
import { type Count, Quantity } from '@/components/Quantity';
import { Tabs } from '@/components/Tabs';
import { ZoomImage } from '@/components/ZoomImage';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import { NavBar } from '@/framework/frame/NavBar';
import { classnames } from '@/framework/utils/classnames';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type ItemRequisitionAddState, itemRequisitionAdd } from '../models/itemRequisitionAdd';
import { withCount } from '../requisition';
import '@/components/GoodsRow.css';
import '@/shared/pickers/SelectModal.css';
import './GoodsCard.css';
import './RequisitionGoodsPicker.css';

/** Chooses what is asked for, warehouse by warehouse. What is ticked counts at once. */
export class RequisitionGoodsPicker extends SearchListPage<ItemRequisitionAddState, { onClose: () => void }> {
  static override namespace = itemRequisitionAdd.namespace;
  override searchDelay = 500;

  override componentDidMount(): void {
    // Warehouses loaded for an earlier opening are still in the state, and then no update would
    // announce them.
    if (this.props.state?.get('wareHouses')) this.openHouse();
  }

  /** The warehouses may come after the picker has been opened. */
  override componentDidUpdate(before: Readonly<ComponentProps<ItemRequisitionAddState>>): void {
    super.componentDidUpdate(before as typeof this.props);
    // Holds only for the one update in which the warehouses arrive, so a tab the user has opened
    // later isn't left again.
    if (!before.state?.get('wareHouses') && this.props.state?.get('wareHouses')) this.openHouse();
  }

  /** The next opening begins with an empty search. */
  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.inputData({ Key: undefined });
  }

  /** It begins with the warehouse that something has been chosen of. */
  private openHouse(): void {
    // The list of warehouses must be there, which both callers check first. It may be empty; then
    // HouseID is undefined unless something has been chosen.
    const [first] = this.getState('wareHouses')!;
    const [chosen] = this.getState('selectItems');
    void this.inputSearchWithCur({ HouseID: chosen?.HouseID ?? first?.ID });
  }

  /** Another warehouse may have the same goods. */
  private countOf({ ID, HouseID }: Goods): Count {
    // With goods 7 chosen from warehouse 1, goods 7 of warehouse 2 still count 0, which stands for
    // not chosen.
    const chosen = this.getState('selectItems').find(each => each.ID === ID && each.HouseID === HouseID);
    return chosen?.num ?? 0;
  }

  private change(goods: Goods, num: Count): void {
    this.inputData({ selectItems: withCount(this.getState('selectItems'), goods, num) });
  }

  /** Why it can't be taken. */
  private closedBecause({ StockTotalNum = 0, HouseID }: Goods): string | undefined {
    // The first of the chosen goods speaks for all, as they share one warehouse. Goods of that
    // same warehouse stay open, so a tick can be taken back.
    const [first] = this.getState('selectItems');
    // Goods without a stock figure count as 0 and are closed. This reason goes before that of the
    // warehouse.
    if (StockTotalNum <= 0) return '暂无库存';
    return first && first.HouseID !== HouseID ? '一次只能领用一个仓库的物品' : undefined;
  }

  override renderItemsContent(goods: Goods): ReactNode {
    const { StockTotalNum = 0 } = goods;
    const count = this.countOf(goods);
    const reason = this.closedBecause(goods);
    const isOpen = !reason;
    // Chosen goods go back to 0, others start with 1 or with the whole stock if that is less: a
    // stock of 0.5 gives 0.5. The check of isOpen is needed because the text block calls this too,
    // and a div can't be disabled.
    const toggle = () => isOpen && this.change(goods, count ? 0 : Math.min(1, StockTotalNum));
    return (
      <div className={classnames('goods', { untaken: !count, disabled: !isOpen })}>
        <input
          type="checkbox"
          aria-label={goods.GoodsName}
          checked={!!count}
          disabled={!isOpen}
          onChange={toggle}
        />
        <ZoomImage src={goods.Picture} />
        <div className="lines" onClick={toggle}>
          <strong>{goods.GoodsName}</strong>
          {reason && <p className="soft">{reason}</p>}
          <div className="quantity">
            <span className="soft">{modelAndUnit(goods)}</span>
            <Quantity
              name={goods.GoodsName}
              hasParts
              max={isOpen ? StockTotalNum : 0}
              value={count}
              onChange={num => this.change(goods, num)}
            />
          </div>
        </div>
      </div>
    );
  }

  private renderHouses(): ReactNode {
    // Until a warehouse has been opened, the first tab is marked. The key of a tab is turned into
    // a number before it becomes the HouseID of the search.
    return this.renderPart('wareHouses', houses => (
      <Tabs
        className="batches"
        tabs={houses.map(({ ID: key, HouseName: title }) => ({ key, title }))}
        open={this.getState('HouseID') ?? houses[0]?.ID}
        onOpen={key => void this.inputSearchWithCur({ HouseID: Number(key) })}
      />
    ));
  }

  /**
   * Shows the chosen goods whatever the search or the open tab hides from the list.
   */
  private renderChosen(): ReactNode {
    const chosen = this.getState('selectItems');
    if (!chosen.length) return null;
    return (
      <div className="goods-chosen">
        {chosen.map(({ ID, Picture, num }) => (
          <span key={ID}>
            <ZoomImage src={Picture} />
            <b className="badge">{num}</b>
          </span>
        ))}
      </div>
    );
  }

  /**
   * The list is held back until the warehouses are there, because the search gets its HouseID only
   * then. Resetting empties the whole choice, which opens the other warehouses again.
   */
  override render(): ReactNode {
    const { onClose } = this.props;
    return (
      <>
        <NavBar back onBack={onClose}>
          选择物品
        </NavBar>
        {this.renderHouses()}
        {this.renderSearch({ placeholder: '请输入物品名称' })}
        <div className="container-fill container-column container-scrollable" ref={this.refScroll}>
          {this.getState('wareHouses') && this.getListView()}
        </div>
        {this.renderChosen()}
        <Foot
          buttons={[
            { text: '重置', onTap: () => this.inputData({ selectItems: [] }) },
            { text: '确认选择', onTap: onClose, primary: true },
          ]}
        />
      </>
    );
  }
}

export const Page = connectPage(RequisitionGoodsPicker);
