/*
 * Shows what one customer owes, grouped by subject, with totals above and a drawer that filters
 * both. The route names the customer and a contract, from which componentDidMount() builds the
 * first filter. Loading goes through show(), which keeps the filter, copies it into the state and
 * requests groups and totals with the same data. Taps in the drawer reach only the state, until
 * confirm() loads with them or close() puts the kept filter back.
 */
import type { ComponentProps, ReactNode } from 'react';
import {
  type ChargeSubjectGroup,
  PaymentStatus,
  paymentStatusOptions,
  type ReceivableTotals,
  startMonthOptions,
} from '@/api/fees/records';
import { DotLabel } from '@/components/DotLabel';
import { Figures } from '@/components/Figures';
import { FilterButton, FilterDrawer, FilterTags, switchChoice } from '@/components/FilterDrawer';
import { PassingText } from '@/components/MarqueeText';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { rowsWith } from '@/framework/utils/lists';
import { amountFigure, scaledAmount } from '@/shared/money';
import { ModelPage } from '@/shared/pages/ModelPage';
import { ReceivablePanel } from '@/shared/ReceivablePanel';
import { type ChosenFees, type OweDetailState, oweDetail } from '../models/oweDetail';

interface FeeOption {
  label: string;
  value: number | null;
}

/**
 * Null stands for a choice not made. It is the starting point of the first filter and what a reset
 * puts back.
 */
const nothing: ChosenFees = {
  chosenPaymentStatuses: null,
  chosenYears: null,
  chosenMonths: null,
  chosenCustomers: null,
};

/**
 * Holds the header's place until the sum is there: the same four labels, each with a no-break
 * space, so that the value still has a line of text.
 */
const noFigures = ['应收()', '实收()', '欠费()', '开票()'].map(label => ({ label, value: '\u00a0' }));

/**
 * The debt is worked out here: 1200 due and 500 paid give 700. A missing due or paid counts as 0,
 * so the difference stays a number.
 */
const figuresOf = ({
  TotalActualReceivable: due = 0,
  TotalActualAccount: paid = 0,
  TotalInvoiceAmount: invoiced,
}: ReceivableTotals) => [
  amountFigure('应收', due),
  amountFigure('实收', paid),
  { ...amountFigure('欠费', due - paid), isOwed: true },
  amountFigure('开票', invoiced),
];

/** What a customer owes and has paid, by subject. */
export class ArrearsDetailPage extends ModelPage<OweDetailState> {
  static override namespace = oweDetail.namespace;
  static ownState = [];
  override headerContent = <PassingText text={this.getSearchParam('customerName') || '费用详情'} />;
  override needs = ['receivables'] as const;
  private readonly customerID: string = this.props.match!.params.customerID;
  /** The filter that the groups and totals on show were loaded with. */
  private filter = nothing;

  override componentDidMount(): void {
    // The query page sends 0 for all contracts. Number() makes that 0, and text that is no number
    // NaN; both are falsy, so contracts becomes null. An id of 620007 gives [620007].
    const contractID = Number(this.props.match!.params.bindtableID);
    const contracts = contractID ? [contractID] : null;
    // A single contract is narrowed to its arrears without being asked; for all contracts the
    // isArrears search parameter has to ask for it.
    const isArrears = contracts || this.getSearchParam('isArrears');
    const CustomerID = this.customerID;
    this.show({
      ...nothing,
      chosenPaymentStatuses: isArrears ? [PaymentStatus.Arrears] : null,
      chosenCustomers: contracts,
    });
    // Years and contracts are the choices offered in the drawer. They don't depend on the filter,
    // so they are requested here and not in show().
    void this.dispatch(oweDetail.getReceivableStartYears({ CustomerID, BindTableIDList: contracts }));
    void this.dispatch(oweDetail.getRentContractByCustomerID(CustomerID));
  }

  private show(filter: ChosenFees): void {
    // Kept apart from the state, which the drawer overwrites at each tap; close() needs this copy
    // to go back to.
    this.filter = filter;
    this.inputData({ ...filter, open: false });
    const data = {
      CustomerID: this.customerID,
      PaymentStatusList: filter.chosenPaymentStatuses,
      StartYears: filter.chosenYears,
      StartMonths: filter.chosenMonths,
      BindTableIDList: filter.chosenCustomers,
    };
    // Both requests take the same data, or the totals in the header would not belong to the groups
    // below.
    void this.dispatch(oweDetail.getChargeSubjectReceivables(data));
    void this.dispatch(oweDetail.getReceivableSum(data));
  }

  private confirm = (): void => {
    // Choices still null go out as empty lists, so a confirmed filter holds no null, unlike the
    // first one. A reset followed by a confirmation sends four empty lists.
    const { chosenPaymentStatuses, chosenYears, chosenMonths, chosenCustomers } = this.store;
    this.show({
      chosenPaymentStatuses: chosenPaymentStatuses ?? [],
      chosenYears: chosenYears ?? [],
      chosenMonths: chosenMonths ?? [],
      chosenCustomers: chosenCustomers ?? [],
    });
  };

  /** Closed without "确定", the drawer takes back the filter of what is on show. */
  private close = (): void => {
    // A year tapped but not confirmed is dropped here, so the drawer opens next time with the
    // choices that the groups were loaded with.
    this.inputData({ ...this.filter, open: false });
  };

  override renderHeaderRight(): ReactNode {
    return <FilterButton onTap={() => this.inputData({ open: true })} />;
  }

  override renderHeadBody(): ReactNode {
    return this.renderPart(
      'sum',
      sum => <Figures figures={figuresOf(sum)} />,
      <Figures figures={noFigures} />,
    );
  }

  /**
   * An arrow function, because map() calls it without its object.
   */
  private renderGroup = ({ SubjectName, TotalActualAmount, Receivables }: ChargeSubjectGroup) => (
    <section key={SubjectName} className="card">
      <h2 className="title loose">
        <DotLabel>{SubjectName}</DotLabel>
        <span className="soft">合计：{scaledAmount(TotalActualAmount)}</span>
      </h2>
      {rowsWith('Receivable', Receivables).map(item => (
        <ReceivablePanel key={item.Receivable.ID} item={item} form="scaled" />
      ))}
    </section>
  );

  override renderBody(): ReactNode {
    const groups = this.getState('receivables');
    // Only an answer without groups shows NoData; before there is an answer, groups is undefined
    // and nothing is drawn.
    return groups?.length === 0 ? <NoData /> : groups?.map(this.renderGroup);
  }

  /**
   * Generic in the option, so that fields beyond label and value, such as ContractNo, keep their
   * type in renderLabel. The name serves both to read the choice and to write it back.
   */
  private renderChoice<O extends FeeOption>(
    name: keyof ChosenFees,
    options: Omit<ComponentProps<typeof FilterTags<O>>, 'chosen' | 'onTap'>,
  ): ReactNode {
    const chosen = this.getState(name);
    return (
      <FilterTags
        {...options}
        chosen={chosen}
        onTap={({ value }) => this.inputData({ [name]: switchChoice(chosen, value) })}
      />
    );
  }

  private renderContracts(): ReactNode {
    // Until the contracts are there this is undefined, and so are the options below; "全部" is not
    // offered alone, and missing has its say instead.
    const contracts = this.getState('customers')?.map(({ Contract: { ID, RoomFullNames, ContractNo } }) => ({
      label: RoomFullNames,
      value: ID,
      ContractNo,
    }));
    return this.renderChoice('chosenCustomers', {
      title: '选择合同',
      options: contracts && [{ label: '全部', value: null, ContractNo: '' }, ...contracts],
      isWide: true,
      renderLabel: ({ label, ContractNo }) => (
        <>
          {label} <span>{ContractNo}</span>
        </>
      ),
      missing: this.renderMissing('customers'),
    });
  }

  override render(): ReactNode {
    const years = this.getState('years');
    return (
      <>
        {super.render()}
        <FilterDrawer
          visible={this.getState('open')}
          onClose={this.close}
          onReset={() => this.inputData({ ...nothing })}
          onOk={this.confirm}
        >
          {this.renderChoice('chosenPaymentStatuses', {
            title: '应收明细状态',
            options: paymentStatusOptions,
          })}
          {this.renderChoice('chosenYears', {
            title: '年份',
            options: years,
            missing: this.renderMissing('years'),
          })}
          {this.renderChoice('chosenMonths', { title: '月份', options: startMonthOptions })}
          {this.renderContracts()}
        </FilterDrawer>
      </>
    );
  }
}

export const Page = connectPage(ArrearsDetailPage);
