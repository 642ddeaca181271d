import type { ReactNode } from 'react';
import { Segmented } from '@/components/Segmented';
import type { ListState } from '@/framework/pagedList';
import { FilterListPage } from './FilterListPage';
import './FormRecordsPage.css';

export interface FormRecordsState extends ListState {
  menuValue?: number;
}

const records = 1;

/**
 * A form, and what has been sent with it. A form that was begun stays while its author looks at the records, which have
 * a drawer when the page names filters.
 */
export abstract class FormRecordsPage<S extends FormRecordsState> extends FilterListPage<S> {
  static ownState: readonly string[] = [];
  /** Its header switches what is listed, so it stays under the title bar of another app, too. */
  override showheaderUnconstrained = true;
  /** The form and the records, as the header calls them. */
  menus: readonly [form: string, records: string] | undefined;
  private forms = 0;

  /** The form inside the page. A new `key` empties it. */
  abstract renderForm(key: number): ReactNode;

  /** The records load when they are shown, not with the page: the form needs the connection first. */
  override componentDidMount(): void {
    this.onReturn();
  }

  protected override onReturn(): void {
    if (this.isList) void this.backRefreshList();
  }

  private show = (menuValue?: number): void => {
    this.inputAt({ menuValue });
    if (menuValue === records) void this.backRefreshList();
  };

  /** The form has been sent. */
  protected showRecords = (): void => {
    this.forms++;
    this.show(records);
  };

  private get isList(): boolean {
    return this.getState('menuValue') === records;
  }

  private get hasFilters(): boolean {
    return this.isList && this.getFilters().length > 0;
  }

  override openDrawer(): void {
    if (this.hasFilters) super.openDrawer();
  }

  override renderHeaderRight(): ReactNode {
    return this.hasFilters ? super.renderHeaderRight() : null;
  }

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
        onChange={this.show}
      />
    );
  }

  override renderBody(): ReactNode {
    return (
      <>
        <div className="form-beside-records" hidden={this.isList}>
          {this.renderForm(this.forms)}
        </div>
        {this.isList && super.renderBody()}
      </>
    );
  }
}
