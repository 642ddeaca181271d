/*
 * Lets the user pick one of the goods for a purchase line from a searchable list with radio rows.
 * The ticked goods wait as selectGood in the state of the purchaseGoodAdd model and leave through
 * onOk only when the choice is confirmed. Every start of the search, on mounting or when
 * GoodsTypeID changes, drops the earlier tick first, so a choice can't outlast the list it was
 * made in.
 */
import type { ReactNode } from 'react';
import type { Goods } from '@/api/stock/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { modelAndUnit } from '@/components/GoodsRow';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import { NavBar } from '@/framework/frame/NavBar';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type PurchaseGoodAddState, purchaseGoodAdd } from '../models/purchaseGoodAdd';
import '@/shared/pickers/SelectModal.css';

interface PickerProps {
  onClose: () => void;
  /** Leads to the form for goods that nobody has bought yet. */
  onAdd: () => void;
  /**
   * Gets undefined when the choice is confirmed with nothing ticked; the editor then only closes
   * the popup.
   */
  onOk: (goods?: Goods) => void;
}

/** Chooses what is bought. Each goods stands in one line of the purchase. */
export class PurchaseGoodsPicker extends SearchListPage<PurchaseGoodAddState, PickerProps> {
  static override namespace = purchaseGoodAdd.namespace;
  override searchDelay = 500;

  override componentDidMount(): void {
    this.begin();
  }

  /** What the warehouse takes may become known only now. */
  override componentDidUpdate(before: Readonly<ComponentProps<PurchaseGoodAddState>>): void {
    super.componentDidUpdate(before as typeof this.props);
    // Only a changed GoodsTypeID may start the search again. Without the comparison, the update
    // that follows the search would start the next one, without end.
    if (before.state?.get('GoodsTypeID') !== this.props.state?.get('GoodsTypeID')) this.begin();
  }

  /** The next opening begins with an empty search. */
  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.inputData({ Key: undefined });
  }

  private begin(): void {
    void this.inputSearchWithCur({ selectGood: undefined });
  }

  override renderItemsContent(goods: Goods): ReactNode {
    // Goods whose ID is in taken are shown but can't be chosen. Without such a list, none are
    // blocked.
    const isTaken = !!this.getState('taken')?.includes(goods.ID);
    return (
      <ChoiceRow
        type="radio"
        isChosen={this.getState('selectGood')?.ID === goods.ID}
        disabled={isTaken}
        onChoose={() => this.inputData({ selectGood: goods })}
      >
        {goods.GoodsName}{' '}
        <small className="soft">
          {modelAndUnit(goods)}
          {isTaken && ' 已添加'}
        </small>
      </ChoiceRow>
    );
  }

  override render(): ReactNode {
    const { onClose, onAdd, onOk } = this.props;
    return (
      <>
        <NavBar back onBack={onClose}>
          选择物品
        </NavBar>
        {this.renderSearch({ placeholder: '请输入物品名称' })}
        <div className="container-fill container-column container-scrollable" ref={this.refScroll}>
          {this.getListView()}
        </div>
        <Foot
          buttons={[
            { text: '新增物品', onTap: onAdd },
            { text: '确认选择', onTap: () => onOk(this.getState('selectGood')), primary: true },
          ]}
        />
      </>
    );
  }
}

export const Page = connectPage(PurchaseGoodsPicker);
