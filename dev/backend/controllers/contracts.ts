/*
 * Answers requests about contracts from the data that each call carries, without changing any of
 * it. The list and the stage counts start from one catalogue of contracts and work out each
 * contract's stage from its SubStatus, since no stage is stored. Money is not kept on the contract
 * either: it is summed from the receivables that bear its ID. The detail joins the contract with
 * its terms, tenant, customer and related contracts, and the settlement is composed for contracts
 * that are being or have been surrendered. The exported table at the end ties these functions to
 * their routes.
 */
import {
  type ContractDetail,
  type ContractListItem,
  ContractStage,
  ContractStatus,
  ContractType,
  DayPriceType,
  MainContractType,
  type PayMonthOption,
  type SurrenderSettlement,
  SurrenderStatus,
} from '../../../src/api/contracts/records.ts';
import { PaymentStatus } from '../../../src/api/fees/records.ts';
import { daysUntil } from '../../../src/framework/utils/dates.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { daysAfter, type StoredContract } from '../data/contracts.ts';
import { firm } from '../data/places.ts';
import { asReceivable, type StoredReceivable, statusOf, sumOf } from '../data/receivables.ts';
import { inDays } from '../data/times.ts';
import { asked, askedAll, found, paged, requireRow } from '../lists.ts';

/**
 * Folds the contract types into the catalogues that the client asks for; BUSINESS shares one with
 * RENTCONTRACT. A type without an entry here yields undefined, which equals no number, so its
 * contracts would drop out of both the list and the counts.
 */
const catalogues: Record<number, MainContractType> = {
  [ContractType.RENTCONTRACT]: MainContractType.RENTCONTRACT,
  [ContractType.BUSINESS]: MainContractType.RENTCONTRACT,
  [ContractType.PROPERTYCONTRACT]: MainContractType.PROPERTYCONTRACT,
  [ContractType.SALESCONTRACT]: MainContractType.SALESCONTRACT,
  [ContractType.VIRTUALCONTRACT]: MainContractType.VIRTUALCONTRACT,
};

const { RUNNING, CHECKOUT, WAITTING, BACK, MEMORY } = ContractStatus;

/** The stage in which a contract of this status is. */
function stageOf({ SubStatus }: StoredContract): ContractStage {
  // The result is Running, Sign or History but not Due: what is about to end is a part of Running,
  // and isEnding picks it out. A status that is not named in these two lines falls into History,
  // so a new one must be added here if it belongs elsewhere.
  if (SubStatus === RUNNING || SubStatus === CHECKOUT) return ContractStage.Running;
  return [WAITTING, BACK, MEMORY].includes(SubStatus) ? ContractStage.Sign : ContractStage.History;
}

/**
 * There is no lower limit, so a contract that still runs after its end date counts as ending too.
 * One without an end date does not, which is what lets findContracts sort the ending ones by
 * EndDate without a further check.
 */
const isEnding = (contract: StoredContract) =>
  stageOf(contract) === ContractStage.Running && !!contract.EndDate && daysUntil(contract.EndDate) <= 90;

/**
 * The catalogue arrives as text from the query and is turned into a number before the strict
 * comparison. One that matches no entry gives an empty list, not a refusal.
 */
const inCatalogue = ({ data }: Call, catalogue: string) =>
  data.contracts.filter(({ ContractType: type }) => catalogues[type] === Number(catalogue));

const owedFor = ({ data }: Call, { ID }: StoredContract) =>
  data.receivables.filter(({ ContractID }) => ContractID === ID);

/** Tells whether a value lies between the two that the query names, if it does. */
function within(query: URLSearchParams, name: string) {
  // For the name Area this reads MinArea and MaxArea. Both are read once, when the test is built,
  // and an empty bound leaves its side open.
  const [least, most] = ['Min', 'Max'].map(end => asked(query, end + name));
  // Numbers must be compared as numbers: 900 against the bound '1000' gives -100 and lies below
  // it, while as text '900' would come after '1000'. Dates are compared as text, which holds as
  // long as both sides are written year first with the same padding.
  const order = (value: string | number, bound: string) =>
    typeof value === 'number' ? value - Number(bound) : value.localeCompare(bound);
  // A missing value is treated as empty text, which sorts before a date. A contract without an
  // EndDate therefore fails a lower bound and passes an upper one.
  return (value: string | number = '') =>
    (!least || order(value, least) >= 0) && (!most || order(value, most) <= 0);
}

function findContracts(call: Call): StoredContract[] {
  const { query, data } = call;
  const [status, isExpiring, isHistory] = ['Status', 'IsExpireContracts', 'isHistory'].map(name =>
    asked(query, name),
  );
  const [statuses, cycles] = ['SubStatusList', 'PayMonthList'].map(name => askedAll(query, name));
  // The tests are built before the filter runs, so the query is read once and not again for each
  // contract.
  const [hasAmount, hasArea, isSigned, begins, ends] = [
    'TotalAmount',
    'Area',
    'SignDate',
    'StartDate',
    'EndDate',
  ].map(name => within(query, name));
  // Every condition must hold, and an empty parameter switches its own condition off. The amount
  // is the sum of the contract's receivables, not a stored field. Each contract that gets as far
  // as the area test needs an entry in contractTerms, or the lookup throws. The filter returns a
  // new array, so the sort below leaves the order of the stored contracts alone.
  const rows = inCatalogue(call, asked(query, 'MainContractType')).filter(
    contract =>
      (!status || String(stageOf(contract)) === status) &&
      (!isExpiring || isEnding(contract)) &&
      (!isHistory || stageOf(contract) === ContractStage.History) &&
      (!statuses.length || statuses.includes(String(contract.SubStatus))) &&
      (!cycles.length || cycles.includes(String(contract.PayMonth))) &&
      hasAmount(sumOf(owedFor(call, contract), 'ActualReceivable')) &&
      hasArea(data.contractTerms.get(contract.ID)!.area) &&
      isSigned(contract.StartDate) &&
      begins(contract.StartDate) &&
      ends(contract.EndDate),
  );
  // What ends first comes first.
  if (isExpiring) rows.sort((one, other) => one.EndDate!.localeCompare(other.EndDate!));
  return found(rows, query, { search: { key: ['CustomerName', 'RoomFullNames', 'Operator'] } });
}

const isOpen = (row: StoredReceivable) => statusOf(row) !== PaymentStatus.Paymented;

/**
 * Takes the call first so that the result can be handed straight to map. Only a sales contract
 * carries a receivable: the first in stored order that is not fully paid, or undefined once all
 * are paid.
 */
const asRow =
  (call: Call) =>
  (contract: StoredContract): ContractListItem => ({
    Contract: contract,
    Receviable:
      contract.ContractType === ContractType.SALESCONTRACT ? owedFor(call, contract).find(isOpen) : undefined,
    Days: contract.EndDate ? daysUntil(contract.EndDate) : undefined,
  });

/** The contracts that a contract follows, and those that follow it. */
function relatedTo({ data }: Call, contract: StoredContract): StoredContract[] {
  // The array grows while the loop walks it, and for...of also visits what has been pushed, so
  // links are followed to any depth. If 2 follows 1 and 3 follows 2, starting from 1 finds 2 and
  // then, through 2, also 3. The includes test keeps a contract from entering twice, without which
  // the loop would not end. The first entry is the contract itself and is cut off at the end.
  const chain = [contract];
  for (const { ID, FormerID } of chain) {
    chain.push(
      ...data.contracts.filter(
        other => !chain.includes(other) && (other.ID === FormerID || other.FormerID === ID),
      ),
    );
  }
  return chain.slice(1);
}

/** What stands on the invoices of a customer. */
function accountOf({ data }: Call, { CustomerID }: StoredContract) {
  const { Company } = requireRow(data.customers, CustomerID, '客户不存在');
  // Shared by the contract detail and the settlement. A customer without company data still gets a
  // TaxNo that is text, and the bank number differs between customers because their ID is part of
  // it.
  return {
    TaxNo: String(Company?.CreditCode ?? ''),
    BankName: '湖滨银行滨江支行',
    BankNo: `6228 4803 2000 5${CustomerID} 3`,
  };
}

/**
 * The contract's CustomerID has to be found twice, among the customers for the account and among
 * the tenants for contact and address; the request is refused if either is missing.
 */
function detailOf(call: Call): ContractDetail {
  const { data, id } = call;
  const contract = requireRow(data.contracts, id, '合同不存在');
  const { Subjects, RoomOccupys, ContractSalesRates, ContractProcessLogs, EarnestAccount } =
    data.contractTerms.get(contract.ID)!;
  const account = accountOf(call, contract);
  const owed = owedFor(call, contract);
  const [TotalAmount, PayedAmount] = [sumOf(owed, 'ActualReceivable'), sumOf(owed, 'ActualAccount')];
  const tenant = requireRow(data.tenants, contract.CustomerID, '客户不存在');
  // Charges that recur are listed apart from those raised once, but the totals above cover both.
  const periodic = owed.filter(({ IsOnce }) => !IsOnce);
  const isSale = contract.ContractType === ContractType.SALESCONTRACT;
  // Subjects are cloned, so changes to the answer's copy do not reach the stored terms. A sale
  // gets one row for each pair of recurring receivable and room, so 4 receivables and 2 rooms make
  // 8 rows, all with the day price of the first period of the first subject. PayedRate is a
  // percentage with two decimals: 1 paid of 3 gives 33.33. A total of 0 gives 0 and skips the
  // division.
  return {
    Contract: contract,
    Receivables: periodic.map(asReceivable),
    OneReceivables: owed.filter(({ IsOnce }) => IsOnce).map(asReceivable),
    OtherReceivables: [],
    Subjects: structuredClone(Subjects),
    ContractReceivables: isSale
      ? periodic.flatMap(({ ID }) =>
          RoomOccupys.map(({ RoomID }) => ({
            ReceivableID: ID,
            RoomID,
            DayPrice: Subjects[0].Periods?.[0].Period?.DayPrice,
            DayPriceType: DayPriceType.yuanArea,
          })),
        )
      : [],
    RoomOccupys,
    Contacts: {
      ContactName: tenant.Contact,
      Mobile: tenant.Mobile,
      Email: `contact${tenant.ID}@example.com`,
      CertificateNo: account.TaxNo,
      CertificateAddress: tenant.Address,
    },
    InvoiceCustomerData: {
      InvoiceType: '增值税专用发票',
      Title: tenant.CustomerName,
      Tel: '0571-88160300',
      ...account,
      Address: tenant.Address,
    },
    ContractSalesRates,
    HistoryContracts: relatedTo(call, contract),
    ContractProcessLogs,
    EarnestAccount,
    TotalAmount,
    PayedAmount,
    PayedRate: TotalAmount && Math.round((PayedAmount / TotalAmount) * 10_000) / 100,
  };
}

const stages: [name: string, stage: ContractStage][] = [
  ['签约中', ContractStage.Sign],
  ['执行中', ContractStage.Running],
  ['即将到期', ContractStage.Due],
  ['历史合同', ContractStage.History],
];

function countStages(call: Call) {
  const rows = inCatalogue(call, asked(call.query, 'contractType'));
  // A contract that is ending counts under Running as well as under Due, so the four counts can
  // add up to more than the number of contracts.
  return stages.map(([CatalogueName, ID]) => ({
    ID,
    CatalogueName,
    Count: rows.filter(row => (ID === ContractStage.Due ? isEnding(row) : stageOf(row) === ID)).length,
  }));
}

const payMonths: PayMonthOption[] = [
  ['', '全部'],
  ['1', '月付'],
  ['3', '季付'],
  ['6', '半年付'],
  ['12', '年付'],
  ['365', '整周期'],
].map(([Value, Description]) => ({ Value, Description }));

/** The account of a tenant who has given his rooms back; its number is that of the contract. */
function settlementOf(call: Call): SurrenderSettlement {
  const { data, id } = call;
  // Only contracts being checked out or already surrendered have a settlement; any other ID is
  // refused, even if its contract exists.
  const contract = data.contracts.find(
    ({ ID, SubStatus }) => ID === Number(id) && [CHECKOUT, ContractStatus.SURRENDER].includes(SubStatus),
  );
  if (!contract) throw new Refusal('退租结算单不存在');
  // This one flag decides the whole form. A surrendered contract is finished, counts as a complete
  // move-out and has one payment dated seven days after its end, so it needs an EndDate. One in
  // checkout is still being settled and has no payment yet.
  const isOver = contract.SubStatus !== CHECKOUT;
  // Whoever has stayed to the end is settled with; the others have just moved out.
  const QuitDate = isOver ? contract.EndDate! : inDays(-2);
  return {
    Form: {
      CustomerName: contract.CustomerName,
      Status: isOver ? SurrenderStatus.Finish : SurrenderStatus.Settle,
      RoomFullNames: contract.RoomFullNames,
      IsWholeQuit: isOver,
      QuitDate,
      QuitReasonTypeDesc: isOver ? '租期届满，不再续租' : '经营调整，提前退租',
      SettlementAmount: 18_460.5,
      CustomerTitle: contract.CustomerName,
      CustomerAddress: contract.RoomFullNames,
      ...accountOf(call, contract),
      Remarks: '保证金抵扣末月物业费后退还',
    },
    BillingList: isOver
      ? [
          {
            Billing: {
              ID: contract.ID,
              BillingDate: daysAfter(QuitDate, 7),
              BillingCategory: '银行转账',
              ChargeUnit: firm,
              VoucherNo: 'PZ-0817',
            },
          },
        ]
      : [],
    Contract: { Contract: contract },
  };
}

export const contracts: Controllers = {
  'Contract/Index': {
    'GET GetPaged': call => {
      // The page is cut before the rows are built, so receivables are searched only for the
      // contracts that are shown.
      const page = paged(findContracts(call), call.query);
      return { ...page, Items: page.Items.map(asRow(call)) };
    },
    'GET Get': detailOf,
    'GET GetPayMonths': () => payMonths,
    'GET GetStatisticsByCatalogue': countStages,
    'GET GetRentContractByCustomerID': call =>
      call.data.contracts
        .filter(({ CustomerID }) => CustomerID === Number(asked(call.query, 'CustomerID')))
        .map(Contract => ({ Contract })),
    'GET GetBusinessConfig': ({ data, headers }) => {
      // The park comes from a request header and is only checked for existence; the answer is the
      // same for each park.
      requireRow(data.parks, headers.parkid, '园区不存在');
      return { IsSetDifferentPayMonth: true };
    },
  },
  'Contract/Surrender': { 'GET Get': settlementOf },
  'Park/Catalogue': {
    'GET getAllParks': ({ data, query }) => {
      // Both parameters are required, but they do not narrow the result: all parks are returned.
      if (!asked(query, 'BindTableName') || asked(query, 'Authorized') !== 'true')
        throw new Refusal('缺少参数');
      return data.parks;
    },
  },
};
