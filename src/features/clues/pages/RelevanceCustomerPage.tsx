/*
 * Supplies the customer-specific parts of a page that links a contact person to a record: the
 * texts, how a row is named, the binding made from it and the action that stores it.
 */
import type { CompanyCustomer } from '@/api/customers/records';
import { connectPage } from '@/framework/connectPage';
import { type Binding, ContactLinkPage } from '@/shared/choosers/ContactLinkPage';
import { choseProject } from '../models/choseProject';
import { clueAddLinkman } from '../models/clueAddLinkman';

/** Links the person on a card to a customer. */
export class RelevanceCustomerPage extends ContactLinkPage<CompanyCustomer> {
  static override namespace = choseProject.namespace;
  override headerContent = '关联客户';
  protected readonly searchText = '请输入客户名称 ';
  protected readonly missing = '请选择客户!';

  protected named({ TQCustomer }: CompanyCustomer) {
    return { ID: TQCustomer!.ID, name: TQCustomer!.CustomerName };
  }

  protected bindingOf({ TQCustomer }: CompanyCustomer): Binding {
    // The row must carry `TQCustomer`, or this throws. A customer with ID 7 gives `BindTableID` 7
    // and its name as `BindTableValue`; the group is the same for every customer.
    const { ID: BindTableID, CustomerName: BindTableValue } = TQCustomer!;
    return { BindTableID, BindTableName: 'TQCustomer', BindTableValue, GroupNames: '一般', GroupIDs: 35 };
  }

  protected link(ID: string, binding: Binding) {
    return clueAddLinkman.linkContact({ ID, binding });
  }
}

export const Page = connectPage(RelevanceCustomerPage);
