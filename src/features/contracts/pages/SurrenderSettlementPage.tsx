/*
 * Shows one settlement of rooms that were given back, found by the surrenderID of the route.
 * Mounting dispatches the request, and the head and the body both read the detail from the state
 * and draw nothing until it is there. The head names the customer, the rooms and the status and
 * carries two tabs. The open tab is kept in the state as well and decides whether the body shows
 * the settlement or the contract behind it.
 */
import type { ReactNode } from 'react';
import { type SurrenderSettlement, SurrenderStatus } from '@/api/contracts/records';
import { Days } from '@/components/Fact';
import { MarqueeText } from '@/components/MarqueeText';
import { RecordHead } from '@/components/RecordHead';
import { Tabs } from '@/components/Tabs';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type ContractCloseDetailState, contractCloseDetail } from '../models/contractCloseDetail';

/**
 * The type admits undefined, so a reader has to deal with a status that has no entry here.
 */
const statusLooks: Record<number, [text: string, className: string] | undefined> = {
  [SurrenderStatus.Create]: ['待生成结算单', 'orderstatus1'],
  [SurrenderStatus.Settle]: ['待结算', 'orderstatus3'],
  [SurrenderStatus.Finish]: ['已结算', 'orderstatus6'],
};

/**
 * The title is also the key, so the state holds the Chinese text itself. The order counts: the
 * first tab is the one open at the start and the one that renderBody ties to the settlement.
 */
const tabs = ['结算信息', '合同信息'].map(title => ({ key: title, title }));
/** As wide as labels of four characters. */
const remarks = '备　　注';

/** The account that is closed when a tenant gives rooms back. */
export class SurrenderSettlementPage extends CommonDetailPage<ContractCloseDetailState> {
  static override namespace = contractCloseDetail.namespace;
  override headerContent = '退租结算单详情';
  override needs = ['detail'] as const;
  /**
   * Field initialisers run after the base constructor, which is why the props can be read here.
   * The page needs a route match with a surrenderID.
   */
  override id: string = this.props.match!.params.surrenderID;

  override componentDidMount(): void {
    void this.dispatch(contractCloseDetail.getCloseContractDetail(this.id));
  }

  private get tab(): string {
    // Nothing is stored until a tab is tapped, and until then the first one counts as open.
    return this.getState('tab') ?? tabs[0].key;
  }

  override renderHeadBody(): ReactNode {
    const form = this.getState('detail')?.Form;
    if (!form) return null;
    // For an unknown status the empty array leaves both names undefined, and the head then gets no
    // status tag instead of an empty one.
    const [text, className] = statusLooks[form.Status] ?? [];
    return (
      <>
        <RecordHead
          title={form.CustomerName}
          status={text && <span className={`state-style ${className}`}>{text}</span>}
        >
          <p className="long">
            <span className="soft">退租位置:</span>
            {form.RoomFullNames} [ {form.IsWholeQuit ? '整体退租' : '部分退租'} ]
          </p>
          <p>
            <span className="soft">退租日期:</span>
            {formatDate(form.QuitDate)}
          </p>
          <p>
            <span className="soft">退回原因:</span>
            {form.QuitReasonTypeDesc}
          </p>
          <MarqueeText text="由于应收帐结算复杂，具体明细建议在PC端进行查看哦" />
        </RecordHead>
        <Tabs tabs={tabs} open={this.tab} onOpen={tab => this.inputData({ tab })} />
      </>
    );
  }

  private renderSettlement({ Form: form, BillingList = [] }: SurrenderSettlement): ReactNode {
    // Only the first billing is shown. When the list is empty this is undefined, and the optional
    // chaining below hands on undefined values instead of throwing.
    const billing = BillingList[0]?.Billing;
    // The first group comes from the billing, the second from the form. Both have a line for
    // remarks, and these are different fields: Remark of the billing and Remarks of the form.
    return this.renderCommonDetail([
      {
        title: '结算登记',
        data: [
          { label: '登记日期', value: formatDate(billing?.BillingDate) },
          { label: '支付方式', value: billing?.BillingCategory },
          { label: '收款单位', value: billing?.ChargeUnit },
          { label: '凭证号', value: billing?.VoucherNo },
          { label: remarks, value: billing?.Remark },
        ],
      },
      {
        title: '结算信息',
        data: [
          { label: '结算总金额', value: <span className="color-red">{form.SettlementAmount}</span> },
          { label: '企业名称', value: form.CustomerTitle },
          { label: '纳税人识别号', value: form.TaxNo },
          { label: '公司地址', value: form.CustomerAddress },
          { label: '开户银行', value: form.BankName },
          { label: '银行账号', value: form.BankNo },
          { label: remarks, value: form.Remarks },
        ],
      },
    ]);
  }

  private renderContract({ Contract }: SurrenderSettlement): ReactNode {
    // Two levels, because the settlement holds a contract detail whose own Contract carries the
    // fields.
    const contract = Contract?.Contract;
    // A settlement without a contract leaves this tab empty, while the other one still works.
    if (!contract) return null;
    const { ContractNo, RoomFullNames, StartDate, EndDate, DepositMonth, PayMonth } = contract;
    // A deposit of 2 months and payment every 3 read [ 押2 付3 ]. A missing number leaves its place
    // empty instead of printing undefined.
    return this.renderCommonDetail([
      {
        data: [
          { label: '合同编号', value: ContractNo },
          { label: '物业位置', value: RoomFullNames },
          { label: '合同租期', value: <Days start={StartDate} end={EndDate} /> },
          { label: '支付方式', value: `[ 押${DepositMonth ?? ''} 付${PayMonth ?? ''} ]` },
        ],
      },
    ]);
  }

  override renderBody(): ReactNode {
    const detail = this.getState('detail');
    if (!detail) return null;
    // Whatever is not the first tab shows the contract, so a third tab would need a case of its
    // own.
    return this.tab === tabs[0].key ? this.renderSettlement(detail) : this.renderContract(detail);
  }
}

export const Page = connectPage(SurrenderSettlementPage);
