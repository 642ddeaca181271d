import type { ReactNode } from 'react';
import type { ControlOption, FormControl, StateRecord } from '@/api/flowstate/records';
import { dialPhone } from '@/components/asking';
import { ClosableForm } from '@/components/ClosableForm';
import { SwitchRow } from '@/components/SwitchRow';
import { Tap } from '@/components/Tap';
import { enter } from '@/forms/change';
import { type ChosenDevice, prefillDeviceTemplate, takeDevice } from '@/forms/deviceTemplate';
import { isAllNormal, setAllNormal, statusesOf } from '@/forms/formScripts';
import { awaitNumbers, loadMissing } from '@/forms/loads';
import { holdsFiles } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import { formDataOf } from '@/forms/send';
import { viewOf } from '@/forms/shown';
import type { TemplateItem } from '@/forms/template';
import { FormBody } from '@/forms/view/FormBody';
import { getFormData } from '@/forms/view/getFormData';
import { useReading } from '@/forms/view/useForm';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import { firmSettings } from '@/shared/firmSettings';
import { SearchSelectRow } from '@/shared/pickers/SearchSelectRow';
import { type ApprovalFromState, flowApprovalFrom } from '../models/flowApprovalFrom';
import { fillAddress, isCategory, isForTenant, isRepair, isTenant, tenantChosen } from '../repairForm';
import { FlowFormPage } from './FlowFormPage';
import { FlowStateSubmitBar, type FlowStateSubmitBarProps } from './FlowStateSubmitBar';

interface FillPageProps
  extends Pick<
    FlowStateSubmitBarProps,
    | 'triggerCodes'
    | 'hidTriggerCodes'
    | 'autoTriggerCodes'
    | 'autoOperation'
    | 'operationComplete'
    | 'onMovedOn'
    | 'afterSent'
  > {
  /** The flow of a new request. Until it is given the page waits. */
  flowID?: number;
  /** A request that exists. */
  stateID?: number;
  /** Fills in the fields of a later node, or those that a route asks for. */
  nextNodeID?: number;
  routeID?: number;
  /** Stands in the header in place of the flow's name. */
  headerContent?: ReactNode;
  /** Shows the form without ways to send it. */
  isEdit?: boolean;
  /** What has become of the form: nothing in it can be changed any more. */
  closed?: ReactNode;
  goBack?: () => void;
  onRef?: (page: FillPage) => void;
  renderBodyHeader?: () => ReactNode;
  renderBodyFooter?: () => ReactNode;
}

/** Finds everything in order with one tap. */
function AllNormal({ form, hidesAll }: { form: OpenForm; hidesAll: boolean }) {
  const isOn = useReading(form, () => isAllNormal(form));
  if (!statusesOf(form).length) return null;
  return (
    <section className="adm-list">
      <SwitchRow checked={isOn} onChange={next => setAllNormal(form, next, hidesAll)}>
        全部正常
      </SwitchRow>
    </section>
  );
}

const PhoneLine = ({ label, number }: { label: string; number?: string }) =>
  number && (
    <p>
      {label}
      <Tap className="link" onClick={() => dialPhone(number)}>
        {number}
      </Tap>
    </p>
  );

/**
 * Fills in a request and sends it along one of its ways. Other pages hold it:
 *
 *     override renderBody() {
 *       return this.renderEmbeddedView(FlowStateApprovalFrom, {
 *         flowID: this.getState('flowID'),
 *         onRef: (page: FillPage) => (this.fillPage = page),
 *         // These ways make an order; the page around the form sends it.
 *         autoTriggerCodes: [Trigger.WorkOrderSubmitTrigger],
 *         autoOperation: (_, State, route) =>
 *           this.send(orders.submit({ Order: this.getOrder(), State }), {
 *             question: `确认${route.RouteName}？`,
 *             creates: true,
 *             files: this.fillPage,
 *             record: ({ FlowStateID }) => FlowStateID,
 *             done: '提交成功',
 *           }),
 *         // All other ways are sent from here, with the files.
 *         operationComplete: () => this.goBack(),
 *       });
 *     }
 *
 * The page around it needs no header, no scrolling and no loading layer of its own.
 */
export class FillPage extends FlowFormPage<ApprovalFromState, FillPageProps> {
  static override namespace = flowApprovalFrom.namespace;
  override needs = ['form'] as const;
  protected readonly model = flowApprovalFrom;
  /** It stands in the shell by itself, without a header. */
  private readonly isH5 = !this.getSearchParam('showheader');
  private isForTenant = false;
  private device?: ChosenDevice;
  private readonly isRegistration = !!(this.getSearchParam('isWB') || this.getSearchParam('isReSubmit'));

  override componentDidMount(): void {
    this.props.onRef?.(this);
    // Not when the form arrives: by then another one may have been opened, for another device.
    this.device = takeDevice();
    this.load();
  }

  override componentDidUpdate(before: Readonly<FillPageProps & ComponentProps<ApprovalFromState>>): void {
    super.componentDidUpdate(before);
    const { flowID, stateID, nextNodeID, routeID } = this.props;
    const isOther =
      flowID !== before.flowID ||
      stateID !== before.stateID ||
      nextNodeID !== before.nextNodeID ||
      routeID !== before.routeID;
    if (isOther) this.load();
  }

  private load(): void {
    const { flowID, stateID, nextNodeID, routeID } = this.props;
    if (!flowID) return;
    const data = { FlowID: Number(flowID), ...(stateID && { StateID: Number(stateID) }) };
    const canTenant = !!this.getSearchParam('canTenant');
    const callback = (form?: OpenForm) => {
      if (stateID) void this.loadAttach(stateID);
      else if (form && this.device) prefillDeviceTemplate(form, this.device);
    };
    void this.dispatch(flowApprovalFrom.getWorkFlowForm(data, { nextNodeID, routeID, canTenant, callback }));
    if (canTenant) void this.dispatch(flowApprovalFrom.getCompany(undefined, { callback: this.fillAddress }));
  }

  /** Some field is for files or pictures. */
  get hasAttach(): boolean {
    return !!this.form?.form.Controls.some(holdsFiles);
  }

  async awaitNumbers(): Promise<void> {
    if (this.form) await awaitNumbers(this.form, this);
  }

  /** The filled request, or nothing when something in it is wrong, which is told. */
  getFormData = (): StateRecord | undefined => {
    const { form } = this;
    const filled = form && getFormData(form, this);
    if (form && !filled) loadMissing(form, this);
    return filled as StateRecord | undefined;
  };

  override goBack(animated?: boolean): void {
    if (this.props.goBack) this.props.goBack();
    else super.goBack(animated);
  }

  // ---- What the form needs ----

  drawNumber = ({ ActionArgs = '' }: { ActionArgs?: string }): Promise<string> => {
    const { Flow, CurrentUser } = this.record!;
    return this.dispatch(
      flowApprovalFrom.getSerialNumber({
        FlowNumberCode: ActionArgs,
        FormData: formDataOf(this.form!),
        FlowID: Flow.FlowID,
        TaskCurUserID: CurrentUser.ID,
      }),
    );
  };

  private fillAddress = (): void => {
    if (this.form && this.isForTenant) fillAddress(this.form, this.getState('companyAddress'));
  };

  onChoice = (code: string, option: ControlOption): void => {
    if (!isCategory(code)) return;
    // The address may still be on its way.
    this.isForTenant = isForTenant(option);
    this.fillAddress();
  };

  /** Tenants are found by a search. */
  ownItem = (item: TemplateItem, control?: FormControl): ReactNode => {
    const form = this.form!;
    if (!control || !isRepair(form.record) || !isTenant(control)) return undefined;
    const { isEditable, isRequired } = viewOf(form, control.ControlCode);
    if (!isEditable) return undefined;
    const ok = ({ label, value }: { label: string; value: number }) =>
      enter(form, tenantChosen(form, value, label));
    return (
      <SearchSelectRow
        title={item.label || item.title}
        required={isRequired}
        fault={form.faultOf(control.ControlCode)}
        page={this}
        list={{
          title: '租户',
          api: 'Customer/Index/GetSimple',
          labelAttr: 'CustomerName',
          value: control.HidValue,
          ok,
        }}
      >
        {control.Value || (
          <span className="ellipsis placeholder">{control.Placeholder || '请选择租户名称'}</span>
        )}
      </SearchSelectRow>
    );
  };

  // ---- What is shown ----

  override renderHeaderContent(): ReactNode {
    return this.props.headerContent ?? this.record?.Flow.FlowName ?? '';
  }

  private renderWXTel(): ReactNode {
    const { wyglcTel, wyglcMobile } = firmSettings;
    return (
      <div className="no-data">
        <PhoneLine label="物业管理处电话：" number={wyglcTel} />
        <PhoneLine label="或致电24小时值班手机：" number={wyglcMobile} />
      </div>
    );
  }

  override renderBody(): ReactNode {
    const { form } = this;
    const { closed, renderBodyHeader, renderBodyFooter } = this.props;
    return (
      <ClosableForm closed={closed}>
        {renderBodyHeader?.()}
        {form && !form.isReadOnly && this.isRegistration && <AllNormal form={form} hidesAll={this.isH5} />}
        {form && <FormBody form={form} host={this} />}
        {form && isRepair(form.record) && this.renderWXTel()}
        {renderBodyFooter?.()}
        {this.renderPickers()}
      </ClosableForm>
    );
  }

  override renderFooter(): ReactNode {
    const { isEdit, triggerCodes, hidTriggerCodes, autoTriggerCodes, autoOperation } = this.props;
    const { operationComplete, onMovedOn, afterSent } = this.props;
    if (isEdit || !this.record) return null;
    return this.renderEmbeddedView(FlowStateSubmitBar, {
      triggerCodes,
      hidTriggerCodes,
      autoTriggerCodes,
      autoOperation,
      operationComplete,
      onMovedOn,
      afterSent,
      stateData: this.record,
      form: this,
      isAutoSubmit: true,
    });
  }
}

export const FlowStateApprovalFrom = connectPage(FillPage);
