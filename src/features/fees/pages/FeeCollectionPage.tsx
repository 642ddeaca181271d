/*
 * Lists customers in arrears with days, rooms and debt, and leads from each to the fees of that
 * contract. The route may name a customer: then the list is filtered by it and the summary is
 * neither requested nor drawn. Without one, the summary of all debtors stands above the list. The
 * footer leads to the search for a customer.
 */
import mapPin from '@tabler/icons/outline/map-pin.svg?raw';
import receipt from '@tabler/icons/outline/receipt-yuan.svg?raw';
import search from '@tabler/icons/outline/search.svg?raw';
import type { ReactNode } from 'react';
import type { ArrearsCustomerItem } from '@/api/fees/records';
import { Fact } from '@/components/Fact';
import { FloatingButton } from '@/components/FloatingButton';
import { PassingText } from '@/components/MarqueeText';
import { RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { scaledAmount } from '@/shared/money';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type BillListState, billList } from '../models/billList';

/** Who owes something, and for how long. */
export class FeeCollectionPage extends SearchListPage<BillListState> {
  static override namespace = billList.namespace;
  static ownState = [];
  override headerContent = '费用收缴';
  /**
   * Undefined on the route without a customer; that decides between the two forms of the page.
   */
  private readonly customerID?: string = this.props.match?.params.customerID;

  override componentDidMount(): void {
    // Must go by the same condition as renderHeadBody(), which would otherwise wait for a sum that
    // nobody requested.
    if (!this.customerID) void this.dispatch(billList.getSumReceivableSumCustomer());
    void this.inputSearchWithCur({ CustomerID: this.customerID });
  }

  override renderHeadBody(): ReactNode {
    if (this.customerID) return null;
    return this.renderPart(
      'sumReceivable',
      ({ CustomerCount = 0, TotalArrearsAmount }) => (
        <div className="form-tips">
          <PassingText
            text={`当前历史欠费客户共 ${CustomerCount} 家 ，欠费金额 ${scaledAmount(TotalArrearsAmount)}`}
          />
        </div>
      ),
      <div className="form-tips">当前历史欠费客户共 家 ，欠费金额</div>,
    );
  }

  override renderItemsContent(item: ArrearsCustomerItem): ReactNode {
    // CustomerName may be missing: the link falls back to an empty string, since
    // encodeURIComponent(undefined) would give the word "undefined". The detail page then shows
    // its own title.
    const { CustomerID, ContractID, CustomerName, Days, RoomFullNames, TotalArrearsAmount } = item;
    const name = (
      <>
        <span className="soft">[ -{Days}天 ]</span>&nbsp;<strong>{CustomerName}</strong>
      </>
    );
    const rooms = (
      <Fact icon={mapPin} isCut>
        {RoomFullNames}
      </Fact>
    );
    const debt = (
      <Fact icon={receipt} className="debt">
        ￥{scaledAmount(TotalArrearsAmount)}
      </Fact>
    );
    // Encoding keeps a name with & or # from cutting the query short. The ContractID in the path
    // makes the detail page open on the arrears of this contract alone.
    return (
      <RecordRow
        className="card"
        lines={[{ value: name, look: 'headline', isCut: true }, { value: rooms }, { value: debt }]}
        onClick={() =>
          this.goTo(
            `oweDetail/${CustomerID}/${ContractID}?customerName=${encodeURIComponent(CustomerName ?? '')}`,
          )
        }
      />
    );
  }

  override renderFooter(): ReactNode {
    return (
      <FloatingButton show>
        <button type="button" className="main" onClick={() => this.goTo('query')}>
          <Icon svg={search} />
          查账
        </button>
      </FloatingButton>
    );
  }
}

export const Page = connectPage(FeeCollectionPage);
