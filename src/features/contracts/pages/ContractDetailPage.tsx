/*
 * Shows one contract under a head that stays the same while the tabs below it change. On mounting,
 * the page sends separate requests for the contract, its files, its project and the parks; the
 * head, the body and the footer wait for the contract alone. The chosen tab and the chosen subject
 * are kept in the model's state, and the body picks its renderer by the tab. Sales contracts lack
 * the invoice tab and show more about the buyer, while the other kinds differ mainly in how their
 * term is described.
 */
import alert from '@tabler/icons/outline/alert-circle.svg?raw';
import calculator from '@tabler/icons/outline/calculator.svg?raw';
import calendar from '@tabler/icons/outline/calendar.svg?raw';
import mapPin from '@tabler/icons/outline/map-pin.svg?raw';
import type { ReactNode } from 'react';
import {
  type ContractDetail,
  ContractStatus,
  ContractType,
  calculationModeText,
} from '@/api/contracts/records';
import type { AttachFile } from '@/api/files/services';
import type { RentalProject } from '@/api/projects/records';
import { openRecordFile } from '@/components/attachments/openAttachment';
import { contractSubStatusTag } from '@/components/contractSubStatusTag';
import { Days, Fact, Term } from '@/components/Fact';
import { Figures } from '@/components/Figures';
import { ReadOnlyRow } from '@/components/FormRow';
import { Labels } from '@/components/Labels';
import { PhoneLink } from '@/components/PhoneLink';
import { Picker } from '@/components/Picker';
import { PickerLabel } from '@/components/PickerLabel';
import { RecordHead } from '@/components/RecordHead';
import { Tabs } from '@/components/Tabs';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { daysUntil, formatDate } from '@/framework/utils/dates';
import { amountFigure, formatAmount, formatAmountScaled } from '@/shared/money';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { ReceivablePanel } from '@/shared/ReceivablePanel';
import { leaseTerms } from '../leaseTerms';
import { type ContractDetailState, contractDetail } from '../models/contractDetail';
import { PriceSteps } from './PriceSteps';
import './ContractDetailPage.css';

const { RENTCONTRACT, PROPERTYCONTRACT, SALESCONTRACT, VIRTUALCONTRACT, BUSINESS } = ContractType;

/**
 * The order matters: the code refers to the first two by index, and sales contracts drop the third
 * by cutting the list after two.
 */
const tabs = ['费用信息', '基本信息', '开票信息'].map(title => ({ key: title, title }));

/** One contract: what it costs, what it says, and to whom it is invoiced. */
export class ContractDetailPage extends CommonDetailPage<ContractDetailState> {
  static override namespace = contractDetail.namespace;
  override headerContent = '合同详情';
  /**
   * Only the contract itself is named here. Files, project and parks are drawn by `renderPart`,
   * each from its own field.
   */
  override needs = ['detail'] as const;
  override id: string = this.props.match!.params.contractID;

  /**
   * None of these calls waits for another, since they need no more than the ID from the route. The
   * settings of the park aren't requested here: the contract must be loaded before its park is
   * known.
   */
  override componentDidMount(): void {
    void this.dispatch(contractDetail.getContractDetail(this.id));
    void this.dispatch(contractDetail.getFiles(this.id));
    void this.dispatch(contractDetail.getRentalProjectByContractID(this.id));
    void this.dispatch(contractDetail.getAllParks());
  }

  /**
   * Until a tab has been chosen the state holds none, and the first one counts as open.
   */
  private get tab(): string {
    return this.getState('tab') ?? tabs[0].key;
  }

  // ---- Whose contract it is, and how it stands ----

  /** The batch for which the list has opened a sales contract. */
  private renderPlan({ Receivables = [] }: ContractDetail): ReactNode {
    // Without this parameter `day` is falsy, no row matches and nothing is drawn. The receivable's
    // date is formatted before the comparison, so the parameter must be written the way
    // `formatDate` writes it.
    const day = this.getSearchParam('FeeDeadlineDate');
    const plan = Receivables.find(({ Receivable }) => day && formatDate(Receivable.FeeDeadlineDate) === day);
    if (!plan) return null;
    const { ChargingMonth, FeeDeadlineDate } = plan.Receivable;
    return (
      <Fact icon={calendar} className="term">
        当前付款计划:第{ChargingMonth}批 <span className="orange1">{formatDate(FeeDeadlineDate)}</span>{' '}
        <span className="color-red">({daysUntil(FeeDeadlineDate)}天)</span>
      </Fact>
    );
  }

  /**
   * What is drawn depends on the kind: business contracts name their way of calculation, rental
   * and property ones give their dates and terms of payment, virtual ones the dates alone. The
   * remaining kinds, sales among them, draw nothing.
   */
  private renderTerm({ Contract: contract }: ContractDetail): ReactNode {
    const { StartDate, EndDate, ContractType: type, CalculationMode, ParkID } = contract;
    // With several settlement modes the park says whether they are paid in one cycle.
    const asksPark = !!ParkID && this.getState('isMultySettlementMode');
    // The empty object stands for "no need to ask": its missing flag means one common cycle, so
    // the terms read like "[ 押 3 付 6 ]". If the park has to be asked, undefined holds the terms
    // back until the settings arrive. A set flag then shortens them to "[ 押 3 ]".
    const config = asksPark ? this.getState('businessConfig') : {};
    if (type === BUSINESS) {
      // The `!!` turns a mode of 0 into false; React would print the bare 0.
      return !!CalculationMode && <Fact icon={calculator}>{calculationModeText(CalculationMode)}</Fact>;
    }
    if (![VIRTUALCONTRACT, RENTCONTRACT, PROPERTYCONTRACT].includes(type)) return null;
    return (
      <>
        <Term start={StartDate} end={EndDate}>
          {type !== VIRTUALCONTRACT && config && (
            <>
              {' '}
              <span>{leaseTerms(contract, !config.IsSetDifferentPayMonth)}</span>
            </>
          )}
        </Term>
        {type !== VIRTUALCONTRACT && asksPark && this.renderFault('businessConfig')}
      </>
    );
  }

  private renderReason({ Contract: { SubStatus }, ContractProcessLogs = [] }: ContractDetail): ReactNode {
    // A reason is given just for contracts in one of these two statuses.
    if (SubStatus !== ContractStatus.BACK && SubStatus !== ContractStatus.DISCONTINUE) return null;
    // Only the first entry of the log is used. Its time of processing is preferred to that of
    // input, and without any entry a fixed text says that there is no reason yet.
    const [log] = ContractProcessLogs;
    return (
      <Fact icon={alert} className="color-red long">
        {log ? `${formatDate(log.ProcessTime ?? log.InputTime)}  ${log.Description ?? ''}` : '暂无原因'}
      </Fact>
    );
  }

  override renderHeadBody(): ReactNode {
    const detail = this.getState('detail');
    if (!detail) return null;
    const { ContractType: type, SubStatus, CustomerName, RoomFullNames } = detail.Contract;
    const isSale = type === SALESCONTRACT;
    // A status may have no tag; then the blank between tag and customer name is left out as well.
    const mark = contractSubStatusTag(SubStatus);
    return (
      <>
        <RecordHead
          title={
            <>
              {mark}
              {mark && '\u00a0 '}
              {CustomerName}
            </>
          }
        >
          <Fact icon={mapPin} className="long">
            {RoomFullNames}
          </Fact>
          {isSale && this.renderPlan(detail)}
          {this.renderTerm(detail)}
          {this.renderReason(detail)}
        </RecordHead>
        <Tabs
          tabs={isSale ? tabs.slice(0, 2) : tabs}
          open={this.tab}
          onOpen={tab => this.inputData({ tab })}
        />
      </>
    );
  }

  // ---- 费用信息 ----

  private renderReceivables({ Receivables = [] }: ContractDetail): ReactNode {
    // The defaults cover fields that are still missing. `chosen` needs none, as the model sets it
    // from the start.
    const [rows = [], subjects = [], chosen] = [
      this.getState('receivablesDataArr'),
      this.getState('dataList'),
      this.getState('projectType'),
    ];
    // Narrows only the panels. The heading counts `rows`, so with 5 charges of which 2 belong to
    // the chosen subject it says 5 above two panels.
    const shown = rows.filter(
      ({ Receivable }) => chosen === ContractType.ALL || Receivable.SubjectCode === chosen,
    );
    return (
      <section className="card">
        <h2 className="title loose">
          应收明细 ({rows.length})
          {Receivables.length > 0 && (
            <Picker
              title="费用项目"
              options={subjects}
              value={chosen}
              onConfirm={projectType => this.inputData({ projectType })}
            >
              <PickerLabel className="link soft">
                费用项目：{subjects.find(({ value }) => value === chosen)?.label}
              </PickerLabel>
            </Picker>
          )}
        </h2>
        {shown.map(item => (
          <ReceivablePanel key={item.Receivable.ID} item={item} form="full" />
        ))}
      </section>
    );
  }

  /**
   * The card with the contact is left out when the contract has none. The units for the price
   * steps are an empty list unless the contract is a sale, because the model derives them for
   * sales alone.
   */
  private renderFees(detail: ContractDetail): ReactNode {
    const { Contacts } = detail;
    return (
      <>
        {Contacts &&
          this.renderCommonDetail([
            {
              title: '联系人信息',
              data: [
                { label: '姓名：', value: Contacts.ContactName },
                { label: '电话：', value: Contacts.Mobile && <PhoneLink number={Contacts.Mobile} /> },
                { label: '邮箱：', value: Contacts.Email },
              ],
            },
          ])}
        <PriceSteps detail={detail} units={this.getState('saleContratUnitArr')} />
        {this.renderReceivables(detail)}
      </>
    );
  }

  /**
   * The totals belong to the first tab and disappear on the others.
   */
  override renderFooter(): ReactNode {
    const detail = this.getState('detail');
    if (!detail || this.tab !== tabs[0].key) return null;
    // Missing amounts count as 0, so the subtraction below gives a number: 1000 due and 400 paid
    // leave 600. The rate is taken from the answer and isn't calculated here.
    const { TotalAmount = 0, PayedAmount = 0, PayedRate } = detail;
    return (
      <Figures
        figures={[
          amountFigure('应收', TotalAmount),
          amountFigure('实收', PayedAmount),
          amountFigure('未收', TotalAmount - PayedAmount),
          { label: '实收占比', value: `${formatAmountScaled(PayedRate)}%` },
        ]}
      />
    );
  }

  // ---- 基本信息 ----

  /** Leads back to the project if it has led here, and is the page below. */
  private openProject({ ID }: RentalProject): void {
    // Compares the end of the address: on ".../projectdetails/3/contractdetails/7", project 3 lies
    // directly below contract 7. Going back then avoids stacking the same project a second time;
    // from anywhere else the project opens on top.
    const isBelow = this.props.match!.url.endsWith(`/projectdetails/${ID}/contractdetails/${this.id}`);
    if (isBelow) this.goBack();
    else this.goTo(`projectdetails/${ID}`);
  }

  /**
   * An arrow function held in a field, so that `this` is still the page when `map` calls it
   * without a receiver.
   */
  private renderFile = (file: AttachFile): ReactNode => (
    <Tap key={file.ID} className="link" onClick={() => openRecordFile(file, path => this.goTo(path))}>
      {file.FileName}
    </Tap>
  );

  /**
   * Most rows come straight from the contract. Project, park and files have requests of their own
   * and may arrive later, so each goes through `renderPart`. The park's name is looked up by ID,
   * with both sides turned into numbers so that '7' matches 7. The deposit is tested against
   * undefined, which keeps an amount of 0 visible.
   */
  private renderFacts(detail: ContractDetail): ReactNode {
    const { Contract: contract, Contacts, EarnestAccount, HistoryContracts = [] } = detail;
    const { ContractNo, ParkID, Operator, Remarks, ContractType: type } = contract;
    const isSale = type === SALESCONTRACT;
    // Empty pieces are removed: "A,,B" gives two labels. Splitting an empty text gives one empty
    // piece, so that case ends with no label too.
    const names = contract.Tags?.split(',').filter(Boolean) ?? [];
    return (
      <section className="card">
        {names.length > 0 && <Labels labels={names} />}
        {this.renderPart(
          'project',
          project => (
            <ReadOnlyRow label="关联项目">
              <Tap className="link" onClick={() => this.openProject(project)}>
                {project.ProjectName}
              </Tap>
            </ReadOnlyRow>
          ),
          null,
        )}
        <ReadOnlyRow label="合同编号">{ContractNo}</ReadOnlyRow>
        <ReadOnlyRow label="所在园区">
          {this.renderPart(
            'parks',
            parks => parks.find(({ ID }) => Number(ID) === Number(ParkID))?.ParkName,
            null,
          )}
        </ReadOnlyRow>
        {isSale && (
          <ReadOnlyRow label="定金总额">
            {EarnestAccount !== undefined && formatAmount(EarnestAccount)}
          </ReadOnlyRow>
        )}
        <ReadOnlyRow label="经办人">{Operator}</ReadOnlyRow>
        {isSale && <ReadOnlyRow label="证件号">{Contacts?.CertificateNo}</ReadOnlyRow>}
        {isSale && <ReadOnlyRow label="地址">{Contacts?.CertificateAddress}</ReadOnlyRow>}
        <ReadOnlyRow label="备注">{Remarks}</ReadOnlyRow>
        <ReadOnlyRow label="附件">
          {this.renderPart('files', files => files.map(this.renderFile))}
        </ReadOnlyRow>
        {HistoryContracts.length > 0 && (
          <ReadOnlyRow label="关联合同">
            {HistoryContracts.map(({ ID, ContractNo: number, StartDate, EndDate }) => (
              <Tap key={ID} className="link" onClick={() => this.goTo(`contractdetails/${ID}`)}>
                {number} (<Days start={StartDate} end={EndDate} />)
              </Tap>
            ))}
          </ReadOnlyRow>
        )}
      </section>
    );
  }

  // ---- 开票信息 ----

  private renderInvoice({ InvoiceCustomerData: invoice = {} }: ContractDetail): ReactNode {
    // With no invoice data the parameter defaults to an empty object, so the labels still appear,
    // with undefined as their values.
    return this.renderCommonDetail([
      {
        data: [
          { label: '发票类型', value: invoice.InvoiceType },
          { label: '发票抬头', value: invoice.Title },
          { label: '纳税人识别码', value: invoice.TaxNo },
          { label: '单位电话', value: invoice.Tel },
          { label: '开户行', value: invoice.BankName },
          { label: '开户行账号', value: invoice.BankNo },
          { label: '地址', value: invoice.Address },
        ],
      },
    ]);
  }

  override renderBody(): ReactNode {
    const detail = this.getState('detail');
    if (!detail) return null;
    if (this.tab === tabs[0].key) return this.renderFees(detail);
    // The invoice tab is the fallback: any key other than the first two ends up there.
    return this.tab === tabs[1].key ? this.renderFacts(detail) : this.renderInvoice(detail);
  }
}

export const Page = connectPage(ContractDetailPage);
