/*
 * Pairs an embedded application form with the list of applications already made. A subclass
 * supplies the form and the place of the detail page, and this class puts the form among the
 * records and draws each record as a card. Tapping a card goes to that place with the record's ID
 * appended.
 */
import type { ReactNode } from 'react';
import type { MaterialApplication } from '@/api/stock/records';
import { materialAuditBadge } from '@/components/materialAuditBadge';
import { Tap } from '@/components/Tap';
import type { PageComponent } from '@/framework/routing';
import { formatDate } from '@/framework/utils/dates';
import { FormRecordsPage } from '@/shared/pages/FormRecordsPage';
import { type PurchaseState, purchase } from '../models/purchase';

/** Applies for purchases or returns, and shows what has become of each application. */
export abstract class ApplicationListPage extends FormRecordsPage<PurchaseState> {
  static override namespace = purchase.namespace;
  abstract readonly Form: PageComponent;
  /** The page of an application, below this one. */
  abstract readonly detailPlace: string;

  renderForm(key: number): ReactNode {
    // DraftFormPage hands onSent to its sending as `leave`, so the form reports back to this page
    // through showRecords and needs no knowledge of the list.
    return this.renderEmbeddedView(this.Form, { key, showheader: false, onSent: this.showRecords });
  }

  override renderItemsContent(application: MaterialApplication): ReactNode {
    const { ID, Title, InputTime, Dept } = application;
    return (
      <Tap className="card" onClick={() => this.goTo(`${this.detailPlace}/${ID}`)}>
        <h2 className="title">
          <span>{Title}</span>
          {materialAuditBadge(application)}
        </h2>
        <p>
          <span className="soft">申请时间：</span>
          {formatDate(InputTime, 'yyyy.MM.dd hh:mm')}
        </p>
        <p>
          <span className="soft">申请部门：</span>
          {Dept}
        </p>
      </Tap>
    );
  }
}
