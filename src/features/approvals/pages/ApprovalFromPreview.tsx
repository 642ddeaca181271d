/*
 * Shows the form of a flow so that it can be filled in without a request behind it. The flow and
 * the title come from the address, the form is loaded on mounting, and the page itself serves as
 * host of the form.
 */
import type { ReactNode } from 'react';
import type { FormHost } from '@/forms/FormHost';
import type { OpenForm } from '@/forms/OpenForm';
import { FormBody } from '@/forms/view/FormBody';
import { connectPage } from '@/framework/connectPage';
import { isInHost } from '@/framework/utils/host';
import { ModelPage } from '@/shared/pages/ModelPage';
import { approvalFromPreview } from '../models/approvalFromPreview';

/** Lets people try a form out. Nothing of it is sent. */
export class ApprovalFromPreview extends ModelPage<{ form?: OpenForm }> implements FormHost {
  static override namespace = approvalFromPreview.namespace;
  static ownState = [];
  /**
   * Has to stay above `needs` and `showloading`, which read it as the fields are set in order.
   */
  private readonly flowID = this.getSearchParam('flowID');
  override headerContent = this.getSearchParam('flowName') ?? '申请';
  /**
   * Without a flow nothing is loaded, so the page must not wait for a form that would not come.
   */
  override needs = this.flowID ? (['form'] as const) : [];
  override showloading = !!this.flowID;

  override componentDidMount(): void {
    if (this.flowID) void this.dispatch(approvalFromPreview.getWorkFlowFormPreview(this.flowID));
  }

  /** Only lists of tags can be tried. */
  ask: FormHost['ask'] = request =>
    request.type === 'tags'
      ? this.dispatch(approvalFromPreview.getTag(request.tagClass))
      : Promise.resolve({ rows: [], hasMore: false });

  override renderHeader(title?: ReactNode): ReactNode {
    // Inside the host app no header is drawn here.
    return isInHost ? null : super.renderHeader(title);
  }

  override renderBody(): ReactNode {
    const form = this.getState('form');
    return form && <FormBody form={form} host={this} />;
  }
}

export const Page = connectPage(ApprovalFromPreview);
