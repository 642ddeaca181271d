/*
 * A base for pages that hold a form and the list of what was sent with it. `menuValue` in the
 * state decides which of the two is seen, and the header switches it. Sending a report goes
 * through `showRecords`, which renews the form, turns to the list and refreshes it. Subclasses
 * supply the catalogue code and the fields of a row.
 */
import type { ReactNode } from 'react';
import { type OrderRow, orderStatusClass } from '@/api/workorder/records';
import { FallbackImage } from '@/components/FallbackImage';
import { Segmented } from '@/components/Segmented';
import { Tap } from '@/components/Tap';
import type { ListState } from '@/framework/pagedList';
import { formatDateTime } from '@/framework/utils/dates';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { Page as WorkorderCreate } from './WorkorderCreate';
import './ReportPage.css';

interface ReportState extends ListState {
  /**
   * Undefined stands for the form, so a page without a value yet opens with it.
   */
  menuValue?: number;
}

export interface ReportField {
  title: string;
  value: ReactNode;
}

const records = 1;

/** Reports something, and shows what the user has reported. A report that was begun stays while its author looks there. */
export abstract class ReportPage<S extends ReportState> extends SearchListPage<S> {
  static ownState = [];
  /** The catalogue of the reports. */
  abstract code: string;
  /** The form and the records, as the header calls them. */
  menus: readonly [form: string, records: string] | undefined;
  /** Tells the page of an order where it was opened. */
  orderQuery = '';
  /**
   * Serves as the key of the form. A new number makes React drop the old form with its contents
   * and mount an empty one.
   */
  private reports = 0;

  abstract getFields(row: any): ReportField[];

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  /** A report has been sent. */
  protected showRecords = (): void => {
    // Raised before the state changes, so the render that follows already uses the new key.
    this.reports++;
    this.inputData({ menuValue: records } as any);
    void this.backRefreshList();
  };

  /**
   * A getter, so a subclass can put another callback in its place or give none.
   */
  protected get submitCallback(): (() => void) | undefined {
    return this.showRecords;
  }

  private get isList(): boolean {
    return this.getState('menuValue') === records;
  }

  /**
   * Without `menus` there is nothing to switch between, and the plain header content stays.
   */
  override renderHeaderContent(): ReactNode {
    if (!this.menus) return this.headerContent;
    const [form, list] = this.menus;
    return (
      <Segmented
        name={String(this.headerContent)}
        options={[
          { label: form, value: undefined },
          { label: list, value: records },
        ]}
        value={this.getState('menuValue')}
        onChange={menuValue => this.inputData({ menuValue } as any)}
      />
    );
  }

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

  /**
   * The form is merely hidden while the list shows, because unmounting it would lose what was
   * typed. The list is mounted when it is chosen.
   */
  override renderBody(): ReactNode {
    return (
      <>
        <div className="report-form" hidden={this.isList}>
          {this.renderEmbeddedView(WorkorderCreate, {
            key: this.reports,
            code: this.code,
            showheader: false,
            submitCallback: this.submitCallback,
          })}
        </div>
        {this.isList && super.renderBody()}
      </>
    );
  }
}
