/*
 * Lets a visitor fill in and send a request for a visit. The company is chosen first, since the
 * list of persons is queried with its number and kind, and a change of company drops the person.
 * Both choices, the flags that open the two pickers and the mark of a sent request live in the
 * model's state; the other fields stand in postData. Submitting goes through the inherited post,
 * which gathers getValues, the visitors and the plates. Once it has been sent, the form is shown
 * as closed and the button is disabled.
 */
import type { ReactNode } from 'react';
import type { VisitedCompany, VisitedPerson } from '@/api/visitors/records';
import { ClosableForm } from '@/components/ClosableForm';
import { showAlert } from '@/components/dialogs';
import { Foot } from '@/components/Foot';
import { config } from '@/framework/config';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { Page as SearchSelect } from '@/shared/pickers/SearchSelectModal';
import { type VisitApplyState, visitApplyAdd } from '../models/visitApplyAdd';
import type { VisitValue } from '../visitForm';
import { PlateRows } from './PlateRows';
import { VisitFormPage } from './VisitFormPage';

/**
 * Used twice: as the message after sending, and as the text of the closed form for as long as
 * hasSubmit is set.
 */
const sent = '您的访客申请已提交，等待审核';

/** Asks to be let in: a page for visitors, which is opened by its address. */
export class VisitorApplyPage extends VisitFormPage<VisitApplyState> {
  static override namespace = visitApplyAdd.namespace;
  /** The page shares the model's state: whom the visitor wants to see, and that he has applied, must outlast it. */
  static override ownState = undefined;
  override headerContent = '访客申请';
  override showheader = false;
  protected override photoCode = '986c40b4-46b9-4866-ba2f-65a5ca6fb335';
  /**
   * The visitor editor looks for this parameter. With it, the ID number becomes required and the
   * face photo is taken with the camera.
   */
  protected override editorQuery = '&isFKSQ=1';

  /**
   * The base method clears the visitors and resets State and CatalogDTO, so it has to run before
   * createState is dispatched; afterwards it could wipe the new state.
   */
  override componentDidMount(): void {
    super.componentDidMount();
    document.title = '访客申请';
    if (!config.server.openVisit) showAlert('提示', '访客功能暂时关闭', []);
    void this.dispatch(visitApplyAdd.createState());
  }

  /**
   * Without a company the query for persons would have no RenantID and no IsUnit, so the picker
   * stays shut and a toast asks for the company.
   */
  private choosePerson = (): void => {
    if (this.getState('Company')) this.inputData({ showPersonModal: true });
    else toast.fail('请选择受访公司');
  };

  /**
   * The plates appear for a company with IsUnit set. For others the entry is false or undefined
   * instead of a row.
   */
  override getFields(): FormEntry[] {
    const { RenantName, IsUnit } = this.getState('Company') ?? {};
    return [
      '受访信息',
      {
        type: 'clickItem',
        title: '受访公司',
        required: true,
        value: RenantName,
        openAttr: 'showCompanyModal',
      },
      this.buildingField,
      {
        type: 'clickItem',
        title: '受访人',
        required: true,
        value: this.getState('Person')?.RealName,
        onClick: this.choosePerson,
      },
      this.renderVisitors(),
      ...this.getVisitFields(),
      IsUnit && <PlateRows key="plates" plates={this.carNums} onChange={this.setPlates} />,
    ];
  }

  /**
   * The inherited items are taken by position: company, building, person, then the fields of the
   * visit. Whoever reorders the required fields in getFields must adapt this line too. The check
   * of the visitors is put where their rows stand in the form.
   */
  override getCheckData(): FormCheckItem[] {
    const [company, building, person, ...visit] = super.getCheckData();
    return [company, building, person, this.visitorCheck, ...visit];
  }

  /**
   * Needs a chosen person, which the check of the form has to ensure before anything is sent. The
   * company's name and number come from the person's record here, not from Company.
   */
  protected override getValues(): VisitValue[] {
    const { RenantName, RenantID, RealName, ID, Mobile } = this.getState('Person')!;
    return [
      ['受访公司', RenantName, RenantID],
      ['受访人', RealName, ID],
      ['TQWorkOrder_PrincipalUser', RealName, ID],
      ['受访人电话', Mobile],
    ];
  }

  /**
   * The page stays open after sending, as leave is false; the closed form then tells the visitor
   * that the request waits for approval.
   */
  override submit(): Promise<void> {
    return this.post(visitApplyAdd.submit, {
      question: '确认提交申请？',
      done: sent,
      leave: false,
      // Sets the flag that closes the form and disables the button in the footer.
      after: () => this.inputData({ hasSubmit: true }),
    });
  }

  private renderPickers(): ReactNode {
    const { RenantID, IsUnit } = this.getState('Company') ?? {};
    return (
      <>
        {this.renderEmbeddedView(SearchSelect, {
          title: '受访公司',
          visible: this.getState('showCompanyModal'),
          api: 'WorkOrder/Index/GetRenantList',
          labelAttr: 'RenantName',
          valueAttr: 'RenantID',
          value: RenantID,
          // Nobody is visited in a company that he doesn't belong to. Units and tenants may have the same numbers.
          ok: (Company: VisitedCompany) => {
            // Going from number 1 with IsUnit true to number 1 with IsUnit false counts as another
            // company. If the same one is confirmed again, isOther is false, the spread adds
            // nothing and the person stays.
            const isOther = Company.RenantID !== RenantID || Company.IsUnit !== IsUnit;
            this.inputData({ Company, ...(isOther && { Person: undefined }) });
          },
          close: () => this.inputData({ showCompanyModal: false }),
        })}
        {this.renderEmbeddedView(SearchSelect, {
          title: '受访人',
          visible: this.getState('showPersonModal'),
          api: 'WorkOrder/Index/GetRenantUserList',
          params: { IsUnit, RenantID, AbsoluteMatch: true },
          labelAttr: 'RealName',
          value: this.getState('Person')?.ID,
          ok: (Person: VisitedPerson) => this.inputData({ Person }),
          close: () => this.inputData({ showPersonModal: false }),
        })}
      </>
    );
  }

  /**
   * The pickers are rendered beside the closable form, not inside it, and their visibility hangs
   * on the flags in the state alone.
   */
  override renderBody(): ReactNode {
    return (
      <>
        <ClosableForm closed={this.getState('hasSubmit') && sent}>{super.renderBody()}</ClosableForm>
        {this.renderPickers()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    const disabled = this.getState('hasSubmit');
    return <Foot buttons={[{ text: '提交申请', onTap: this.beforeSubmit, primary: true, disabled }]} />;
  }
}

export const Page = connectPage(VisitorApplyPage);
