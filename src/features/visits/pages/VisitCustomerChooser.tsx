/*
 * Offers the customers of `visitCustomers` in a popup and passes the marked one to the `selected`
 * callback of the embedding page.
 */
import type { SimpleCustomer } from '@/api/customers/records';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { ChooserPopup } from '@/shared/choosers/ChooserPopup';
import { visitCustomers } from '../models/visitCustomers';

interface Titles {
  titleText?: string;
  cancelText?: string;
}

/** Picks the customer to visit. The one that is marked stays so for the next time. */
export class VisitCustomerChooser extends ChooserPopup<SimpleCustomer, Titles> {
  static override namespace = visitCustomers.namespace;
  /**
   * The embedding page can override this; the plan page passes `选择企业`.
   */
  protected readonly title = this.props.titleText ?? '选择项目';
  protected override readonly cancelText = this.props.cancelText ?? '取消';
  protected readonly searchText = '搜索';

  protected override open(): void {
    void this.inputSearchWithCur();
  }

  protected named({ ID, CustomerName }: SimpleCustomer) {
    // Maps the customer to the pair of ID and `name` in which the popup takes its rows.
    return { ID, name: CustomerName };
  }

  /**
   * Does not close the popup itself. The plan page does so in its `selected` handler, and without
   * a marked customer only the toast appears.
   */
  protected override confirm(): void {
    const chosen = this.getState('dataItem') as SimpleCustomer | undefined;
    if (chosen) this.props.selected(chosen);
    else toast.fail('至少选择一项，否则无法操作！', 1);
  }
}

export const Page = connectPage(VisitCustomerChooser);
