/*
 * Shows the invitation form and the records of visits as two views of one page, on top of
 * `FormRecordsPage`. The form is embedded and returns to the records through its callback; the
 * records are cards filled from the XML that each order carries.
 */
import type { ReactNode } from 'react';
import { type OrderRow, orderStatusClass } from '@/api/workorder/records';
import { readFormXml } from '@/api/workorder/summaries';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { joinNonEmpty } from '@/framework/utils/texts';
import { FormRecordsPage } from '@/shared/pages/FormRecordsPage';
import { type ApplyVisitState, applyVisit } from '../models/applyVisit';
import { Page as VisitorInvite } from './VisitorInvitePage';

/** Whom the user invites, and who comes to see him. */
export class MyVisitorsPage extends FormRecordsPage<ApplyVisitState> {
  static override namespace = applyVisit.namespace;
  override headerContent = '我的访客';
  override menus = ['访客邀约', '访客记录'] as const;

  /**
   * A new `key` makes React build the form afresh, so nothing typed for an earlier visit stays in
   * it.
   */
  override renderForm(key: number): ReactNode {
    return this.renderEmbeddedView(VisitorInvite, { key, submitCallback: this.showRecords });
  }

  override renderItemsContent({ Order }: OrderRow): ReactNode {
    const { ID, CatalogueName, FlowStateStatus, FormXML } = Order;
    const form = readFormXml(FormXML);
    // Some forms hold one time, others a start and an end. The single one wins; otherwise 09:00
    // and 11:00 become 09:00~11:00.
    const time = form.到访时间 || joinNonEmpty([form.到访开始时间, form.到访结束时间], '~');
    return (
      <Tap className="card" onClick={() => this.goTo(`workorderDetail/${ID}`)}>
        <p className="title">
          {CatalogueName}
          <span className={`state-style ${orderStatusClass(FlowStateStatus)}`}>{FlowStateStatus}</span>
        </p>
        {form.访客姓名 && (
          <p>
            <span className="soft">访客姓名：</span>
            {form.访客姓名}
          </p>
        )}
        <p>
          <span className="soft">到访时间：</span>
          {time}
        </p>
        <p>
          <span className="soft">来访事由：</span>
          {form.来访事由}
        </p>
      </Tap>
    );
  }
}

export const Page = connectPage(MyVisitorsPage);
