/*
 * Settles what a visit is to be registered under: a customer taken from the address, one of his
 * visit plans if the visit was planned, and a template. The choices are held in the model's state,
 * where inputData puts them and getState finds them again, so a tap redraws the marks from that
 * state. On the way to the next page submit gathers the choices into a query string and opens the
 * nested form under the ID of the template. The section with the plans is left out when the
 * address carries no plan.
 */
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import type { ReactNode } from 'react';
import { currentUser } from '@/api/account/currentUser';
import type { VisitPlan } from '@/api/visits/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem } from '@/shared/pages/formFields';
import { type InterviewRegisterState, interviewregister } from '../models/interviewregister';
import '@/components/FilterDrawer.css';
import './VisitRegisterPage.css';

/** Whom a plan leads to: his position, else his name. */
const contactText = ({ Contact }: VisitPlan): string => Contact?.Position || ` ${Contact?.ContactName ?? ''}`;

/** Says which visit has been made, and on which form to write about it. */
export class VisitRegisterPage extends FormPage<InterviewRegisterState> {
  static override namespace = interviewregister.namespace;
  override headerContent = '走访登记';
  /**
   * Read while the page is constructed, so it has to be rendered with a match; planID and needs
   * below are worked out from it in this order.
   */
  private readonly params = this.props.match!.params;
  /** 0 when the visit was not planned. */
  private readonly planID = Number(this.params.visitPlanID) || 0;
  /** The form is told who came along. */
  override needs = this.planID ? (['relatePlans'] as const) : [];

  /**
   * Puts the name and the plan from the address into the state first, so the right radio button is
   * ticked as soon as the plans arrive. Number() in planID matters here: the address yields text,
   * and "12" would not be === to the numeric ID 12. Templates are needed in either case, plans
   * just for a planned visit.
   */
  override componentDidMount(): void {
    const { customerID, customerName } = this.params;
    this.inputData({ CustomerName: customerName, selectedRelatePlanID: this.planID });
    void this.dispatch(interviewregister.getAllTemplate());
    if (!this.planID) return;
    void this.dispatch(interviewregister.getVisitPlan(this.planID));
    void this.dispatch(interviewregister.getAllRelatePlans(customerID));
  }

  /**
   * Until a template is tapped the first one of the list counts as chosen, without being written
   * to the state. Undefined while the templates are on their way or when there are none, which the
   * required check below is there to catch.
   */
  private get templateID(): number | undefined {
    return this.getState('selectedTemplateID') ?? this.getState('templates')?.[0]?.ID;
  }

  /**
   * Both values end up in the address that submit builds, the template even as a part of its path.
   */
  override getCheckData(): FormCheckItem[] {
    const checks = [Validators.required];
    return [
      { text: '走访企业', value: this.params.customerID, checks },
      { text: '走访模板', value: this.templateID, checks },
    ];
  }

  /** The form takes these for its own fields, by these names. */
  override submit(): void {
    // May differ from the plan in the address, as another one can be ticked. For an unplanned
    // visit it is 0, which becomes undefined further down.
    const planID = this.getState('selectedRelatePlanID');
    // Undefined without a plan; then the plan's text and the members stay undefined as well.
    const plan = this.getState('relatePlans')?.find(({ ID }) => ID === planID);
    const facts = {
      CustomerName: this.getState('CustomerName'),
      VisitPlanText: plan && formatDate(plan.PlanDate) + contactText(plan),
      CustomerID: this.params.customerID,
      VisitPlanID: planID || undefined,
      OperatorID: currentUser.id,
      Operator: currentUser.name,
      VisitMemberID: plan?.VisitMembers?.map(({ ID }) => ID).join(','),
    };
    // A fact that is undefined is sent as an empty text, as in "VisitPlanID=". Encoding keeps a
    // customer's name in one piece: "A&B" becomes "A%26B" and doesn't start a new parameter.
    const query = Object.entries(facts).map(([name, value = '']) => `${name}=${encodeURIComponent(value)}`);
    // The template's ID takes the place of flowID in the nested route, where the form page picks
    // it up.
    this.goTo(`registerOrder/${this.templateID}?${query.join('&')}`);
  }

  private renderPlans(): ReactNode {
    return (
      <section className="adm-list">
        <h2 className="adm-list-header">关联走访计划</h2>
        {this.renderPart('relatePlans', plans => {
          // The plans have arrived, but there are none.
          if (!plans.length) return <p className="list-footer soft">暂无数据</p>;
          return plans.map(plan => (
            <ChoiceRow
              key={plan.ID}
              type="radio"
              isChosen={plan.ID === this.getState('selectedRelatePlanID')}
              onChoose={() => this.inputData({ selectedRelatePlanID: plan.ID })}
            >
              {formatDate(plan.PlanDate, 'yyyy-MM-dd hh:mm')} {contactText(plan)}
            </ChoiceRow>
          ));
        })}
      </section>
    );
  }

  private renderTemplates(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">选择走访模板</h2>
        {this.renderPart('templates', templates =>
          templates.length ? (
            <div className="templates">
              {templates.map(({ ID, Name }) => {
                // Compares with the getter and not with the state, so the first template is marked
                // before anything has been tapped.
                const isChosen = ID === this.templateID;
                return (
                  <button
                    key={ID}
                    type="button"
                    className={`tag-row ${isChosen ? 'am-tag-active' : ''}`}
                    aria-pressed={isChosen}
                    onClick={() => this.inputData({ selectedTemplateID: ID })}
                  >
                    {Name}
                    <Icon svg={chevronRight} />
                  </button>
                );
              })}
            </div>
          ) : (
            <NoData />
          ),
        )}
      </section>
    );
  }

  override renderBody(): ReactNode {
    return (
      <>
        {this.renderFields([
          '基本信息',
          {
            type: 'readonly',
            title: '走访企业',
            required: true,
            value: this.getState('CustomerName'),
            placeholder: '请选择走访企业',
          },
        ])}
        {this.planID > 0 && this.renderPlans()}
        {this.renderTemplates()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '下一步', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(VisitRegisterPage);
