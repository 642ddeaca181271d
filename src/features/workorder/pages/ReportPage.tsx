/*
 * Pairs a form that makes a new order with cards of the orders already reported. A subclass names
 * the catalogue in `code` and turns a row into titled lines with `getFields`; this class builds
 * the card around them and embeds WorkorderCreate with that code. Once the form has been sent,
 * `submitCallback` decides what follows, and a tap on a card leads to the page of its order.
 */
import type { ReactNode } from 'react';
import { type OrderRow, orderStatusClass } from '@/api/workorder/records';
import { FallbackImage } from '@/components/FallbackImage';
import { Tap } from '@/components/Tap';
import { formatDateTime } from '@/framework/utils/dates';
import { FormRecordsPage, type FormRecordsState } from '@/shared/pages/FormRecordsPage';
import { Page as WorkorderCreate } from './WorkorderCreate';
import './ReportPage.css';

export interface ReportField {
  title: string;
  value: ReactNode;
}

/** Reports something, and shows what the user has reported. */
export abstract class ReportPage<S extends FormRecordsState> extends FormRecordsPage<S> {
  /** The catalogue of the reports. */
  abstract code: string;
  /** Tells the page of an order where it was opened. */
  orderQuery = '';

  /**
   * The title is also the React key of its line, so no title may occur twice in one row.
   */
  abstract getFields(row: OrderRow): ReportField[];

  /**
   * A subclass that wants something else to happen after the sending overrides this getter, and
   * `renderForm` can stay as it is.
   */
  protected get submitCallback(): (() => void) | undefined {
    return this.showRecords;
  }

  /**
   * `orderQuery` is put straight behind the ID, so a subclass has to write the question mark
   * itself: ID 7 and '?isMySubmit=1' give workorderDetail/7?isMySubmit=1.
   */
  override renderItemsContent(row: OrderRow): ReactNode {
    const { ID, InputTime, FlowStateStatus } = row.Order;
    return (
      <Tap className="card" onClick={() => this.goTo(`workorderDetail/${ID}${this.orderQuery}`)}>
        <p className="title soft">
          {formatDateTime(InputTime)}
          <span className={`state-style ${orderStatusClass(FlowStateStatus)}`}>{FlowStateStatus}</span>
        </p>
        <div className="report">
          <FallbackImage src={this.transformUrl(row.Image) ?? undefined} />
          <div className="lines">
            {this.getFields(row).map(({ title, value }) => (
              <p key={title} className="two-lines">
                <span className="soft">{title}：</span>
                {value}
              </p>
            ))}
          </div>
        </div>
      </Tap>
    );
  }

  override renderForm(key: number): ReactNode {
    return this.renderEmbeddedView(WorkorderCreate, {
      key,
      code: this.code,
      showheader: false,
      submitCallback: this.submitCallback,
    });
  }
}
