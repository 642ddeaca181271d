/*
 * Shows a customer's contracts, bills and invoices as lists, and one bill or invoice in detail.
 * The lists share a base class that loads on mount and draws the heading, the empty notice and the
 * rows, while a subclass supplies the kind, the heading text, an optional filter and the look of a
 * row. A tapped invoice is put into currentData before its detail page opens. The detail pages
 * render from currentData and also dispatch a load of their own, which carries the list's query
 * along.
 */
import building from '@tabler/icons/outline/building.svg?raw';
import type { ReactNode } from 'react';
import type { Contract } from '@/api/contracts/records';
import {
  BillPaymentStatus,
  billPaymentStatusText,
  type CustomerRecord,
  InvoiceStatus,
  invoiceProcessStatusText,
  invoiceTypeText,
  CustomerNamespace as Name,
} from '@/api/customers/records';
import { contractSubStatusTag } from '@/components/contractSubStatusTag';
import { DetailSections } from '@/components/DetailSections';
import { Fact, Term } from '@/components/Fact';
import { Figures } from '@/components/Figures';
import { RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { formatAmount, readAmount } from '@/shared/money';
import { amount, type Field, text } from '../infoPages';
import { type InfoState, infoModels, listKeyOf } from '../models/customerInfo';
import { recordPath } from '../recordPaths';
import { CustomerPage } from './CustomerPage';

type BillKind = Name.contractBillData | Name.billData | Name.invoiceData;

/**
 * ID is the one field that must be there, since it serves as the row's key and as part of the
 * detail page's path. The pages have to cope with the absence of the others.
 */
interface Invoice {
  ID: number;
  InvoiceNo?: string;
  InvoiceType?: number;
  InvoiceDate?: string;
  InvoiceAmount?: number;
  InvoiceUnit?: string;
  Title?: string;
  PaymentStatus?: number;
  ProcessStatus?: InvoiceStatus;
}

interface InvoiceRow {
  Invoice: Invoice;
  /** It takes another one back. */
  IsBeRed?: boolean;
  ReceivableProcessList?: {
    SubjectName?: string;
    StartDate?: string;
    EndDate?: string;
    ActualReceivable?: number;
    ActualAccount?: number;
    InvoiceAccount?: number;
    TaxRate?: number;
    TaxAmount?: number;
    /**
     * Includes the tax: the detail page subtracts TaxAmount to get the amount without tax. An
     * Amount of 106 with a TaxAmount of 6 is shown as 100 without tax, and either one counts as 0
     * when it is missing.
     */
    Amount?: number;
  }[];
}

interface BillRow {
  Bill: {
    ID: number;
    BillNo?: string;
    FeeDeadlineDate?: string;
    ActualReceivable?: number;
    PaymentStatus?: number;
  };
  /** Below 0 once it is overdue. */
  ArrearsDays?: number;
}

/** Money that is still to come in stands out. */
const money = (value: ReactNode, isPaid: boolean) => (
  <span className={isPaid ? undefined : 'color-red'}>{value}</span>
);

/** A title with a status label at its right end. */
const titled = (title: ReactNode, status: string, look: string) => (
  <span className="title">
    {title}
    {status && <span className={`state-style ${look}`}>{status}</span>}
  </span>
);

/** A list of papers about money between the customer and the firm. */
abstract class BillListPage extends CustomerPage<InfoState> {
  /**
   * Selects both the model that loads the list and, through listKeyOf, the state field the list is
   * read from. Each subclass repeats the value as its static namespace, and the two have to stay
   * equal.
   */
  abstract readonly kind: BillKind;
  abstract readonly section: string;
  /** What tells the papers that are wanted from the customer's others. */
  readonly filter: Record<string, unknown> = {};

  override componentDidMount(): void {
    // Contracts ask with { CustomerID, Status: 1 }, bills with CustomerID alone. The filter is
    // spread last, so a CustomerID in it would replace the one of the page.
    void this.dispatch(infoModels[this.kind].initPage({ CustomerID: this.customerID, ...this.filter }));
  }

  /**
   * Called once for each loaded record. The base class sets no key on the result, so the element
   * returned must carry its own.
   */
  abstract renderRow(row: CustomerRecord): ReactNode;

  override renderBody(): ReactNode {
    const rows = this.stateAt(listKeyOf(this.kind)) as CustomerRecord[] | undefined;
    // A list that is not there yet draws nothing, whereas an empty one draws the notice. This
    // check has to come first because the next line reads the length.
    if (!rows) return null;
    if (!rows.length) return <NoData />;
    return (
      <>
        <h2 className="group-title">
          {this.section}({rows.length})
        </h2>
        {rows.map(row => this.renderRow(row))}
      </>
    );
  }
}

class Contracts extends BillListPage {
  static override namespace = Name.contractBillData;
  readonly kind = Name.contractBillData;
  readonly section = '合同账单-合同';
  /**
   * The cast to never[] lets the name pass whatever element type the base class declares for its
   * needs. The other two lists do the same.
   */
  override needs = ['contractBillData'] as never[];
  override readonly filter = { Status: 1 };

  override renderRow(row: CustomerRecord): ReactNode {
    // The record type is a loose one, so the cast alone says that a contract is inside; nothing
    // checks it at run time.
    const contract = row.Contract as Contract;
    return (
      <RecordRow
        key={contract.ID}
        className="card"
        lines={[
          {
            value: (
              <>
                {contractSubStatusTag(contract.SubStatus)} <strong>{contract.CustomerName}</strong>
              </>
            ),
          },
          {
            value: (
              <Fact icon={building} isCut>
                {contract.RoomFullNames}
              </Fact>
            ),
          },
          { value: <Term start={contract.StartDate} end={contract.EndDate} /> },
        ]}
        onClick={() => this.goTo(`contractdetails/${contract.ID}`)}
      />
    );
  }
}

/**
 * A payment status without an entry here falls back to 'orderstatus7' where the row is drawn.
 */
const billLooks: Partial<Record<number, string>> = {
  [BillPaymentStatus.Outstanding]: 'late',
  [BillPaymentStatus.PAIED]: 'orderstatus6',
};

class Bills extends BillListPage {
  static override namespace = Name.billData;
  readonly kind = Name.billData;
  readonly section = '合同账单-账单';
  override needs = ['billData'] as never[];

  override renderRow(row: CustomerRecord): ReactNode {
    // Without ArrearsDays a bill counts as 0 days, which keeps it from being taken for overdue.
    const { Bill: bill, ArrearsDays = 0 } = row as unknown as BillRow;
    // Both conditions are needed. An outstanding bill at -3 days is labelled 已欠费, one at 0 days
    // keeps the ordinary text of its status, and a paid bill keeps its text whatever the days say.
    const isOverdue = bill.PaymentStatus === BillPaymentStatus.Outstanding && ArrearsDays < 0;
    // Only the words change for an overdue bill. The look is chosen by payment status, so overdue
    // and merely outstanding bills both appear as 'late'.
    const status = isOverdue ? '已欠费' : billPaymentStatusText(bill.PaymentStatus);
    return (
      <RecordRow
        key={bill.ID}
        className="card"
        lines={[
          {
            value: titled(
              <span>
                <span className="soft">账单编号：</span>
                {bill.BillNo}
              </span>,
              status,
              billLooks[bill.PaymentStatus!] ?? 'orderstatus7',
            ),
            look: 'strong',
          },
          { text: '付费截止日期', value: formatDate(bill.FeeDeadlineDate) },
          {
            text: '本期应收金额',
            value: money(
              `${formatAmount(bill.ActualReceivable)} 元`,
              bill.PaymentStatus === BillPaymentStatus.PAIED,
            ),
          },
        ]}
      />
    );
  }
}

const typeOf = ({ Invoice: invoice, IsBeRed }: InvoiceRow) => (
  <>
    {invoiceTypeText(invoice.InvoiceType)}
    {IsBeRed && <span className="soft">（红冲）</span>}
  </>
);

/**
 * Only an explicit 0 counts as unpaid. An invoice without a payment status is therefore treated as
 * paid, and its amount is not drawn in red.
 */
const isPaid = ({ PaymentStatus }: Invoice): boolean => PaymentStatus !== 0;

function invoiceLook(invoice: Invoice): string {
  // Payment is looked at before processing, so an invoice that is INVOICED but unpaid is still
  // 'late'. Only one that is both paid and INVOICED gets 'orderstatus6'.
  if (!isPaid(invoice)) return 'late';
  return invoice.ProcessStatus === InvoiceStatus.INVOICED ? 'orderstatus6' : 'orderstatus7';
}

class Invoices extends BillListPage {
  static override namespace = Name.invoiceData;
  readonly kind = Name.invoiceData;
  readonly section = '合同账单-发票';
  override needs = ['invoiceData'] as never[];
  /**
   * InvoiceDetail repeats this ProcessStatus in its listdata, so a change here has to be made
   * there as well.
   */
  override readonly filter = { ProcessStatus: 1 };

  override renderRow(row: CustomerRecord): ReactNode {
    const record = row as unknown as InvoiceRow;
    const { Invoice: invoice } = record;
    const open = () => {
      // The row goes into the state before the page is opened, because the detail page draws from
      // currentData and the path hands over nothing but the ID.
      this.inputData({ currentData: row });
      this.open(recordPath(this.kind, invoice.ID));
    };
    return (
      <RecordRow
        key={invoice.ID}
        className="card"
        lines={[
          {
            value: titled(
              typeOf(record),
              invoiceProcessStatusText(invoice.ProcessStatus),
              invoiceLook(invoice),
            ),
            look: 'strong',
          },
          { text: '发票号码', value: invoice.InvoiceNo },
          {
            text: '发票金额',
            value: money(formatAmount(invoice.InvoiceAmount, true, true), isPaid(invoice)),
          },
          { text: '开票日期', value: formatDate(invoice.InvoiceDate) },
        ]}
        onClick={open}
      />
    );
  }
}

/** An amount that is nothing when it is absent. */
const given = (value?: number) => (readAmount(value) ? formatAmount(value) : value);

class InvoiceDetail extends CustomerPage<InfoState> {
  static override namespace = Name.invoiceData;
  static override ownState = ['currentData'];
  override needs = ['currentData'] as const;

  override componentDidMount(): void {
    // The page relies on being reached through a route with an invoiceID; without a match this
    // line would throw.
    const { invoiceID } = this.props.match!.params;
    // The same query that the Invoices list sends, passed as a second argument beside the ID of
    // the wanted invoice.
    const listdata = { CustomerID: this.customerID, ProcessStatus: 1 };
    void this.dispatch(infoModels[Name.invoiceData].initPagedetail({ invoiceID }, { listdata }));
  }

  override renderBody(): ReactNode {
    const record = this.getState('currentData') as unknown as InvoiceRow | undefined;
    // Until a record is in the state, nothing is drawn, and the destructuring below can count on
    // having one.
    if (!record) return null;
    const { Invoice: invoice, ReceivableProcessList = [] } = record;
    // Received and receivable sums always show two decimals, because they go through toFixed. The
    // invoiced sum and the tax are formatted only when they are not zero; otherwise the raw value
    // is handed on, so an absent one stays absent instead of turning into a number.
    return (
      <>
        <DetailSections
          sections={[
            {
              title: typeOf(record),
              data: [
                { label: '发票号码', value: invoice.InvoiceNo },
                { label: '发票金额', value: money(invoice.InvoiceAmount, isPaid(invoice)) },
                { label: '开票日期', value: formatDate(invoice.InvoiceDate) },
                { label: '开票抬头', value: invoice.Title },
                { label: '开票单位', value: invoice.InvoiceUnit },
              ],
            },
          ]}
        />
        {ReceivableProcessList.map((part, index) => (
          <section key={index} className="card">
            <h2 className="title">{part.SubjectName}</h2>
            {part.StartDate && <Term className="soft" start={part.StartDate} end={part.EndDate} />}
            <Figures
              figures={[
                { label: '应收', value: readAmount(part.ActualReceivable).toFixed(2) },
                { label: '已收', value: readAmount(part.ActualAccount).toFixed(2) },
                { label: '开票金额', value: given(part.InvoiceAccount) },
                { label: '税率（%）', value: part.TaxRate },
                { label: '税额', value: given(part.TaxAmount) },
                { label: '不含税金额', value: formatAmount((part.Amount ?? 0) - (part.TaxAmount ?? 0)) },
                { label: '本期开票金额', value: formatAmount(part.Amount) },
              ]}
            />
          </section>
        ))}
      </>
    );
  }
}

/**
 * Pairs of a label and a function that picks the value out of a record. Their order is the order
 * on the page, so a new line is added by adding a pair.
 */
const billFields: readonly Field[] = [
  ['客户名称', text('MajorCustomerName')],
  ['销售金额（万元）', amount('SaleAmount', true)],
  ['数据来源', text('DataSource')],
  ['关联关系', text('Relation')],
  ['销售占比（%）', text('SaleRate')],
];

/** No page leads here: it shows a bill that the list below has loaded. */
class BillDetail extends CustomerPage<InfoState> {
  static override namespace = Name.billData;
  static override ownState = ['currentData'];
  override headerContent = '账单详情';
  override needs = ['currentData'] as const;

  override componentDidMount(): void {
    const { billID } = this.props.match!.params;
    // Only the customer is given, which matches the Bills list: it has no filter of its own.
    const listdata = { CustomerID: this.customerID };
    void this.dispatch(infoModels[Name.billData].initPagedetail({ billID }, { listdata }));
  }

  override renderBody(): ReactNode {
    const bill = this.getState('currentData');
    if (!bill) return null;
    // Every reader gets the customer's name as well as the bill, since the shared Field type takes
    // both.
    const data = billFields.map(([label, show]) => ({ label, value: show(bill, this.customerName) }));
    return <DetailSections sections={[{ title: '账单详情', data }]} />;
  }
}

/**
 * The classes stay private to the module, and other code gets only the connected pages. The
 * abstract base is never connected itself.
 */
export const CustomerContractsPage = connectPage(Contracts);
export const CustomerBillsPage = connectPage(Bills);
export const CustomerBillDetailPage = connectPage(BillDetail);
export const CustomerInvoicesPage = connectPage(Invoices);
export const CustomerInvoiceDetailPage = connectPage(InvoiceDetail);
