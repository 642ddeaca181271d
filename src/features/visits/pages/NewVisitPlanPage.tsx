/*
 * Lets the user enter a plan for a visit, and shows below the form the plans that exist for the
 * same customer last month and next month, so that he can join one instead. The customer is either
 * fixed by the route or picked in an embedded chooser. Once he is known, his details are loaded,
 * and their callback loads both lists of plans, because these are queried by customer and park.
 * Changing the customer or the park starts the dependent loads again and drops choices that no
 * longer fit.
 */
import plus from '@tabler/icons/outline/plus.svg?raw';
import type { ReactNode } from 'react';
import { isMe } from '@/api/account/currentUser';
import type { SimpleCustomer } from '@/api/customers/records';
import { PlanMonthType, type VisitPlan, VisitPlanStatus } from '@/api/visits/records';
import { Foot } from '@/components/Foot';
import { Segmented } from '@/components/Segmented';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { pathPart } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { formatDate, getWeekdayName } from '@/framework/utils/dates';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FieldOption, FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import {
  type ContactOption,
  contactOptions,
  type InterviewAddState,
  interviewadd,
  type ParkOption,
  plansKey,
} from '../models/interviewadd';
import { interviewaddcontact } from '../models/interviewaddcontact';
import { nowToMinute, parseCompactDate } from '../visitDates';
import { Page as VisitCustomerChooser } from './VisitCustomerChooser';
import './NewVisitPlanPage.css';

const { Last, Next } = PlanMonthType;
const { Due, WillVisit, ChangeWillAudit, CancelWillAudit } = VisitPlanStatus;

/** Plans that a colleague can join, with what he should know before. */
const joinable: Partial<Record<VisitPlanStatus, string>> = {
  [WillVisit]: '',
  [ChangeWillAudit]: '发起人已提交变更审核，',
  [CancelWillAudit]: '发起人已提交取消审核，',
};

/**
 * Stands in for the contact select and for its add button while no customer is chosen, since both
 * depend on one.
 */
const askForCustomer = () => void toast.fail('请先选择走访企业', 1);

/** Plans a visit to a customer, or joins a colleague who goes there anyway. */
export class NewVisitPlanPage extends FormPage<InterviewAddState> {
  static override namespace = interviewadd.namespace;
  override headerContent = '新增计划';
  override inModel = true;
  /** 0 when the customer is to be chosen. */
  private readonly enterpriseID = Number(this.props.match?.params.enterpriseID);
  /**
   * Has to stay below `enterpriseID` and above `needs`, because class fields are initialised in
   * order. A route value of 57 makes it true, 0 makes it false.
   */
  private readonly isPreset = this.enterpriseID !== 0;
  override needs = this.isPreset ? (['selectedCustomer'] as const) : [];

  override componentDidMount(): void {
    const planDate = parseCompactDate(this.getSearchParam('date'), true, true) ?? nowToMinute();
    this.inputData({ planDate });
    // Fetches the customer's record for the name field. `loadCustomer` need not wait for it, as
    // the ID from the route is enough there.
    if (this.isPreset) void this.dispatch(interviewadd.getCustomers({ CustomerIDs: this.enterpriseID }));
    this.loadCustomer();
  }

  private get customerID(): number | undefined {
    // `||` matters here: 0 has to fall through to the chosen customer, and `??` would keep it.
    return this.enterpriseID || this.getState('selectedCustomer')?.ID;
  }

  /** A contact person may have been added. */
  protected override onReturn(): void {
    this.loadCustomer();
  }

  private loadCustomer(): void {
    const { customerID: id } = this;
    // Does nothing while no customer is known. The plans wait for the callback because `loadPlans`
    // reads the parks from the state.
    if (id) void this.dispatch(interviewadd.getCustomerDetail(id, { callback: this.loadPlans }));
  }

  private loadPlans = (): void => {
    const CustomerID = this.customerID!;
    // Takes the chosen park, else the first one. Without either, `ParkID` is undefined and the
    // query names only the customer.
    const { value: ParkID } = this.getState('selectedPark') ?? this.getState('parks')?.[0] ?? {};
    // Both months are loaded although one is shown, since each tab carries its own count.
    for (const monthType of [Last, Next]) {
      void this.dispatch(interviewadd.getVisitPlans({ CustomerID, ParkID }, { monthType }));
    }
  };

  private closeCustomers = (): void => this.inputData({ showCustomers: false });

  /** Parks and persons of one customer mean nothing at another. */
  private chooseCustomer = (selectedCustomer: SimpleCustomer): void => {
    // Closes the popup even when the same customer is picked again; in that case the entries below
    // are kept.
    this.closeCustomers();
    if (selectedCustomer.ID === this.getState('selectedCustomer')?.ID) return;
    this.inputData({
      selectedCustomer,
      selectedPark: undefined,
      selectedContact: undefined,
      lastVisitPlans: undefined,
      nextVisitPlans: undefined,
    });
    // Has to follow `inputData`, because `customerID` reads the new customer from the state.
    this.loadCustomer();
  };

  private choosePark = ({ value, label }: Partial<FieldOption>): void => {
    if (value === this.getState('selectedPark')?.value) return;
    const selectedPark = value && ({ value, label } as ParkOption);
    // The contact survives a change of park only if he is among the options there. With contact 8
    // chosen, a park offering 3 and 8 keeps him, while one offering only 3 clears the field.
    const chosen = this.getState('selectedContact')?.value;
    const selectedContact = contactOptions(this.getState('personals'), value).find(
      contact => contact.value === chosen,
    );
    this.inputData({ selectedPark, selectedContact });
    this.loadPlans();
  };

  private chooseContact = (option: Partial<FieldOption>): void =>
    this.inputData({ selectedContact: option.value ? (option as ContactOption) : undefined });

  private addContact = (): void => {
    // The `!` holds because this is reached only from the contact select, which `getFields` builds
    // only when a customer is chosen.
    const { ID, CustomerName } = this.getState('selectedCustomer')!;
    const [parks, selectedPark] = [this.getState('parks'), this.getState('selectedPark')];
    // Hands the parks to the other model before the page changes. The contact page then finds them
    // on mounting and does not load them itself.
    void this.dispatch(interviewaddcontact.input({ parks, selectedPark }));
    this.goTo(`addcontact/${ID}/${pathPart(CustomerName)}`);
  };

  override getFields(): FormEntry<keyof InterviewAddState>[] {
    const selectedCustomer = this.getState('selectedCustomer');
    const selectedPark = this.getState('selectedPark');
    const selectedContact = this.getState('selectedContact');
    // The park field appears when there are at least two parks, or when loading them has failed.
    // While they are still loading, or when there is just one, it is left out.
    const parks = this.getState('parks');
    const customer = { title: '走访企业', required: true, value: selectedCustomer?.CustomerName };
    const contact = { title: '联络人', required: true };
    const action = { svg: plus, label: '新增联络人' };
    return [
      '基本信息',
      this.isPreset
        ? { type: 'readonly', ...customer }
        : {
            type: 'clickItem',
            ...customer,
            onClick: () => this.inputData({ showCustomers: true }),
          },
      (parks ? parks.length > 1 : this.hasFailed('parks')) && {
        type: 'select',
        title: '园区',
        pickerTitle: '请选择园区',
        required: true,
        dataAttr: 'parks',
        value: selectedPark?.value,
        label: selectedPark?.label,
        onChange: this.choosePark,
      },
      {
        type: 'date',
        title: '走访日期',
        pickerTitle: '请选择走访日期',
        required: true,
        mode: 'datetime',
        pattern: 'yyyy-MM-dd hh:mm',
        attr: 'planDate',
      },
      selectedCustomer
        ? {
            type: 'select',
            ...contact,
            pickerTitle: '请选择联络人',
            dataAttr: 'personals',
            dataSource: contactOptions(this.getState('personals'), selectedPark?.value),
            value: selectedContact?.value,
            label: selectedContact?.label,
            onChange: this.chooseContact,
            action: { ...action, onTap: this.addContact },
          }
        : {
            type: 'clickItem',
            ...contact,
            onClick: askForCustomer,
            action: { ...action, onTap: askForCustomer },
          },
    ];
  }

  /** The park has to be known, too, where there is nothing to choose. */
  override getCheckData(): FormCheckItem[] {
    // The keys serve as the names of the checked fields. `getFields` hides the park field when
    // there is a single park, so `selectedPark` has to be in the state even when the user never
    // saw a choice.
    const values = {
      走访企业: this.getState('selectedCustomer')?.ID,
      园区: this.getState('selectedPark')?.value,
      走访日期: this.getState('planDate'),
      联络人: this.getState('selectedContact')?.value,
    };
    return Object.entries(values).map(([text, value]) => ({ text, value, checks: [Validators.required] }));
  }

  override submit(): unknown {
    // Read once before sending, so that `find` looks for the same customer and date that were
    // submitted, even if the form changes meanwhile. The `!` on the date relies on the required
    // checks having passed.
    const [CustomerID, PlanDate] = [this.customerID!, this.getState('planDate')!];
    return this.send(interviewadd.addVisit(), {
      creates: true,
      find: () => this.dispatch(interviewadd.findVisit({ CustomerID, PlanDate })),
      content: [CustomerID, PlanDate, this.getState('selectedPark'), this.getState('selectedContact')],
      done: '保存成功',
    });
  }

  /**
   * Expects a status that is a key of `joinable`, which `renderAction` ensures; any other would
   * put the word "undefined" into the question. For `ChangeWillAudit` the notice about the pending
   * change precedes the question.
   */
  private join({ ID, Status }: VisitPlan): void {
    const question = `${joinable[Status]}确定要加入该走访计划吗？`;
    void this.send(interviewadd.joinVisit(ID), {
      question,
      ok: '确认',
      creates: true,
      about: ID,
      done: '保存成功',
    });
  }

  private renderAction(plan: VisitPlan): ReactNode {
    const { IsCreater, VisitMembers = [], Status, CustomerID, CustomerName = '' } = plan;
    const takesPart = IsCreater || VisitMembers.some(({ OperatorID }) => isMe(OperatorID));
    const look = () => this.goTo(`interviewDetail/${CustomerID}/${pathPart(CustomerName)}`);
    // The order decides: whoever takes part already may only look, even if the plan could be
    // joined. A colleague's `WillVisit` plan offers joining, but the same plan with the user among
    // its `VisitMembers` offers viewing. For a status that fits neither case `text` is undefined
    // and no button appears.
    const [text, onTap] =
      takesPart || Status === Due
        ? ['查看', look]
        : Status in joinable
          ? ['加入', () => this.join(plan)]
          : [];
    return (
      text && (
        <button type="button" className="link" onClick={onTap}>
          {text}
        </button>
      )
    );
  }

  private renderPlan = (plan: VisitPlan): ReactNode => (
    <div key={plan.ID} className="adm-list-item row">
      <div className="adm-list-item-content">
        <div className="adm-list-item-content-main">
          {plan.CreateDeptName}{' '}
          <span className="soft">
            {formatDate(plan.PlanDate)}（{getWeekdayName(plan.PlanDate)}）
          </span>
        </div>
        {this.renderAction(plan)}
      </div>
    </div>
  );

  private renderPlans(): ReactNode {
    const month = this.getState('planMonthType');
    // Three plans next month give `下月(3)`. Until the list has arrived the brackets are empty,
    // whereas a loaded list without plans shows 0, because `??` keeps it.
    const option = (name: string, value: PlanMonthType) => ({
      value,
      label: `${name}(${this.getState(plansKey(value))?.TotalItems ?? ''})`,
    });
    return (
      <>
        <div className="list-bar">
          <span>检索关联走访计划（近两月）</span>
          <Segmented
            name="关联走访计划"
            options={[option('下月', Next), option('上月', Last)]}
            value={month}
            onChange={planMonthType => this.inputData({ planMonthType })}
          />
        </div>
        {this.renderPart(plansKey(month), ({ Items }) =>
          Items.length ? (
            <section className="adm-list related-plans">{Items.map(this.renderPlan)}</section>
          ) : (
            <NoData />
          ),
        )}
      </>
    );
  }

  /**
   * The plans are tied to `parks` because their loading starts only after the customer's details
   * have come. The chooser is embedded in any case and opens through `showCustomers`.
   */
  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        {this.getState('selectedCustomer') && this.renderPart('parks', () => this.renderPlans())}
        {this.renderEmbeddedView(VisitCustomerChooser, {
          isOpen: this.getState('showCustomers'),
          titleText: '选择企业',
          close: this.closeCustomers,
          selected: this.chooseCustomer,
        })}
      </>
    );
  }

  override renderFooter(): ReactNode {
    // True only for a loaded, empty list. While the parks are unknown the comparison is false, so
    // the button is not blocked and no reason is shown too early.
    const hasNoPark = this.getState('parks')?.length === 0;
    return (
      <Foot
        reason={hasNoPark && '该企业没有入驻园区，不能安排走访'}
        buttons={[
          {
            text: this.stateAt('isLoading') ? '操作中...' : '保存',
            onTap: this.beforeSubmit,
            primary: true,
            disabled: hasNoPark,
          },
        ]}
      />
    );
  }
}

export const Page = connectPage(NewVisitPlanPage);
