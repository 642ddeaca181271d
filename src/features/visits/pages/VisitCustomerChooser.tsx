import type { SimpleCustomer } from '@/api/customers/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { connectPage } from '@/framework/connectPage';
import { NavBar } from '@/framework/frame/NavBar';
import { toast } from '@/framework/toast';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type VisitCustomersState, visitCustomers } from '../models/visitCustomers';
import '@/shared/pickers/SelectModal.css';

interface ChooserProps {
  isOpen?: boolean;
  titleText?: string;
  cancelText?: string;
  close: () => void;
  selected: (customer: SimpleCustomer) => void;
}

/** Picks the customer to visit. The one that is marked stays so for the next time. */
export class VisitCustomerChooser extends SearchListPage<VisitCustomersState, ChooserProps> {
  static override namespace = visitCustomers.namespace;
  static ownState = [];
  override searchDelay = 0;

  override componentDidMount(): void {
    if (this.props.isOpen) super.componentDidMount();
  }

  override componentDidUpdate(before: Readonly<this['props']>): void {
    super.componentDidUpdate(before);
    if (this.props.isOpen && !before.isOpen) void this.inputSearchWithCur();
  }

  private confirm = (): void => {
    const item = this.getState('item');
    if (item) this.props.selected(item);
    else toast.fail('至少选择一项，否则无法操作！', 1);
  };

  override renderItemsContent(customer: SimpleCustomer) {
    return (
      <ChoiceRow
        type="radio"
        isChosen={this.getState('item')?.ID === customer.ID}
        onChoose={() => this.inputData({ item: customer })}
      >
        {customer.CustomerName}
      </ChoiceRow>
    );
  }

  override render() {
    const { isOpen, titleText = '选择项目', cancelText = '取消', close } = this.props;
    return (
      <Popup name={titleText} position="full" className="tree-model" visible={isOpen} onClose={close}>
        <NavBar back onBack={close}>
          {titleText}
        </NavBar>
        {this.renderSearch({ placeholder: '搜索' })}
        <div
          className="container-fill container-column container-scrollable container-no-white"
          ref={this.refScroll}
        >
          {this.getListView()}
        </div>
        <Foot
          buttons={[
            { text: cancelText, onTap: close },
            { text: '确定', onTap: this.confirm, primary: true },
          ]}
        />
      </Popup>
    );
  }
}

export const Page = connectPage(VisitCustomerChooser);
