/*
 * Edits an address book entry, or creates one when the address has no ID. An existing entry is
 * loaded first and copied into postData, which the fields then change; submit sends postData as a
 * whole, so values without a field, such as the entry's ID, go back too. The department is chosen
 * in a picker whose open state is kept apart from the entry.
 */
import type { ReactNode } from 'react';
import type { FirmAddressBookEntry } from '@/api/contacts/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { PropertyDeptPicker } from '@/shared/pickers/DeptPicker';
import { type AddressBookAddState, addressBookAdd } from '../models/addressBookAdd';

/** A new entry of the address book, or the one that the address names. */
export class AddressBookEditPage extends FormPage<AddressBookAddState> {
  static override namespace = addressBookAdd.namespace;
  /**
   * Has to stay above the three fields below: class fields are set in order, and each of those
   * reads this.id to tell an edit from a new entry.
   */
  override id = this.getSearchParam('id');
  override headerContent = this.id ? '编辑通讯录' : '添加通讯录';
  override needs = this.id ? (['entry'] as const) : [];
  override showloading = !!this.id;

  override componentDidMount(): void {
    if (!this.id) return;
    // The form works on postData, not on the loaded entry in the state, so the answer has to be
    // copied over before anything can be changed.
    const callback = (entry: FirmAddressBookEntry) => this.inputPostData(entry);
    void this.dispatch(addressBookAdd.getDetail(this.id, { callback }));
  }

  /**
   * The attr names are fields of the entry and end up in postData. openDept is no part of the
   * entry: it belongs to the page's state, where renderBody reads it to open the picker.
   */
  override getFields(): FormEntry<keyof FirmAddressBookEntry | keyof AddressBookAddState>[] {
    return [
      { title: '姓名', attr: 'Name', required: true },
      { type: 'clickItem', title: '部门', valueAttr: 'DeptName', openAttr: 'openDept' },
      { title: '岗位', attr: 'Position' },
      { title: '手机号码', attr: 'Mobile', isMobile: true },
      { title: '座机直线', attr: 'Tel' },
      { title: '分机号码', attr: 'TelExtension' },
      { type: 'num', title: '排序', attr: 'SortWeight' },
    ];
  }

  /**
   * The mobile number is optional, so its format is checked only once something has been typed.
   */
  override getCheckData(): FormCheckItem[] {
    return [
      ...super.getCheckData(),
      { text: '手机号码', attr: 'Mobile', type: 'mobile', ignore: !this.postData.Mobile },
    ];
  }

  override submit(): unknown {
    const { SortWeight: typed, ...entry } = this.postData;
    // An input gives text, the server gets a number: "5" becomes 5 and an emptied field null. A
    // weight that was never set stays undefined instead of turning into NaN.
    const SortWeight = typed === '' ? null : typed && Number(typed);
    return this.send(addressBookAdd.submit({ ...entry, SortWeight }), {
      question: '确认提交？',
      creates: !this.id,
      done: '提交成功',
    });
  }

  override renderBody(): ReactNode {
    // The picker knows a department by ID, hence the new name. Without a department it gets an
    // empty selection rather than an entry with no ID.
    const { DeptID: ID, DeptName } = this.postData;
    return (
      <>
        {super.renderBody()}
        <PropertyDeptPicker
          isOpen={() => !!this.getState('openDept')}
          deptSelected={ID ? [{ ID, DeptName }] : []}
          cancel={() => this.inputData({ openDept: false })}
          confirm={([dept]) => {
            this.inputData({ openDept: false });
            // No field shows the ID: without a department it has to be emptied here.
            this.inputPostData({ DeptID: dept?.ID ?? null, DeptName: dept?.DeptName });
          }}
        />
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '提交', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(AddressBookEditPage);
