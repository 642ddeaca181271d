/*
 * Lets a signed-in user invite visitors. The host's details are filled in from local storage and
 * the current user, so the form asks for the visitors, the time, the reason, the building and an
 * optional need. Choosing the parking coupon brings up the plates and makes them required.
 * Submitting goes through the inherited post, after which the gates are told and the surrounding
 * page gets its callback.
 */
import type { ReactNode } from 'react';
import type { LoginUser } from '@/api/account/records';
import { Foot } from '@/components/Foot';
import { MarqueeText } from '@/components/MarqueeText';
import { connectPage } from '@/framework/connectPage';
import { listStatus } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { type ApplyVisitState, applyVisit } from '../models/applyVisit';
import type { VisitValue } from '../visitForm';
import { PlateRows } from './PlateRows';
import { VisitFormPage } from './VisitFormPage';

/**
 * Both the request for the options and the select field use this code, so the two have to stay the
 * same.
 */
const needClass = 'PERSONNELMANAGE/fangkxq';

interface InviteProps {
  /** The invitation has been sent, and its author has read so. */
  submitCallback: () => void;
}

/** Invites visitors. It stands in the page of the user's visitors. */
export class VisitorInvitePage extends VisitFormPage<ApplyVisitState, InviteProps> {
  static override namespace = applyVisit.namespace;
  override headerContent = '访客邀约';
  /**
   * The page shows its own header if the address carries a newPage parameter that isn't empty;
   * otherwise it goes without one.
   */
  override showheader = !!this.getSearchParam('newPage');
  protected override photoCode = 'e11f2fa0-ac3d-41b3-90f6-71fa5586e84a';

  /**
   * The base method resets State and CatalogDTO, so it comes before createState. Values missing
   * from storage become empty strings, and without stored user data the empty object keeps the
   * destructuring from failing.
   */
  override componentDidMount(): void {
    super.componentDidMount();
    const { ID, Mobile }: Partial<LoginUser> = JSON.parse(localStorage.getItem('UserData') ?? '{}');
    this.inputPostData({
      sfgs: localStorage.getItem('CompanyName') ?? '',
      sfgsid: localStorage.getItem('CompanyID') ?? '',
      sfr: currentUser.name,
      sfrid: ID ?? '',
      sfrdh: Mobile ?? '',
    });
    void this.dispatch(applyVisit.createState());
    void this.getTags({ codes: needClass });
  }

  /** The list beside the form loads by itself. */
  protected override isLoading(): boolean {
    // Once the form has loaded, a list that is loading no longer makes the form count as loading.
    // Before that, the inherited answer stands unchanged.
    return super.isLoading() && !(this.hasLoaded && listStatus(this.props.state)?.isLoading);
  }

  /**
   * Compares the label of the chosen need, not its value, so the text has to match the option
   * exactly. Fields and checks both ask here, which keeps the rows and their check in step.
   */
  private get needsPlates(): boolean {
    return this.postData.fkxq === '停车券';
  }

  override getFields(): FormEntry[] {
    return [
      this.renderVisitors(),
      ...this.getVisitFields(),
      { type: 'select', title: '访客需求', dataAttr: needClass, labelAttr: 'fkxq', valueAttr: 'fkxqValue' },
      this.needsPlates && (
        <PlateRows
          key="plates"
          plates={this.carNums}
          onChange={this.setPlates}
          required
          fault={this.faultAt('车牌号码')}
        >
          <MarqueeText text="温馨提示：请关注停车券审批通过短信" />
        </PlateRows>
      ),
      '受访信息',
      { type: 'readonly', title: '受访公司', valueAttr: 'sfgs' },
      this.buildingField,
      { type: 'readonly', title: '受访人', valueAttr: 'sfr' },
    ];
  }

  override getCheckData(): FormCheckItem[] {
    // Taken by position: start, end, reason, building. The need is not required and has no place
    // among them; another required field in getFields would shift the names.
    const [start, end, reason, building] = super.getCheckData();
    // Without plates the joined value is an empty string, which counts as not filled in; two
    // plates give one text with a comma between them. The item is ignored unless a coupon is
    // wanted.
    const plates = {
      text: '车牌号码',
      value: this.carNums.join(),
      tip: '请添加车牌号',
      ignore: !this.needsPlates,
    };
    return [this.visitorCheck, start, end, reason, plates, building];
  }

  /**
   * Pairs the names of the form's controls with the host's details that componentDidMount put into
   * postData, and with the chosen need.
   */
  protected override getValues(): VisitValue[] {
    const { fkxq, fkxqValue, sfgs, sfgsid, sfr, sfrid, sfrdh } = this.postData;
    return [
      ['访客需求', fkxq, fkxqValue],
      ['受访公司', sfgs, sfgsid],
      ['受访人', sfr, sfrid],
      ['受访人电话', sfrdh],
    ];
  }

  override submit(): Promise<void> {
    return this.post(applyVisit.submit, {
      question: '确认邀约？',
      done: '邀约成功',
      leave: this.props.submitCallback,
      // The callback returns without waiting for the gates, so a failure there doesn't undo or
      // delay the invitation.
      after: () => this.tellGates(),
    });
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确认邀约', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(VisitorInvitePage);
