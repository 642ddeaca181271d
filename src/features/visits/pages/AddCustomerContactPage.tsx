/*
 * Shows the form for a new contact person of the customer named in the route and saves it through
 * `interviewaddcontact`. Mounting writes the customer into the state and loads the tags that feed
 * several fields. The parks normally come from the plan page, which puts them into this model
 * before it navigates here. `addContact()` is called without arguments, so what was entered has to
 * be in the model's state by then.
 */
import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import type { ParkOption } from '../models/interviewadd';
import {
  certificates,
  contactTags,
  type InterviewAddContactState,
  interviewaddcontact,
  positions,
} from '../models/interviewaddcontact';

const { required, cellphone } = Validators;

const genders = [
  { label: '男', value: 1 },
  { label: '女', value: 2 },
];

/** Somebody new at the customer whom a visit is planned for; the plan then leads to him. */
export class AddCustomerContactPage extends FormPage<InterviewAddContactState> {
  static override namespace = interviewaddcontact.namespace;
  override headerContent = '新增联系人信息';
  /** The plan knows them already. */
  static override ownState = ['parks', 'selectedPark'];
  override inModel = true;
  /** Whoever belongs to no park is never offered for a plan. */
  override needs = ['parks'] as const;

  override componentDidMount(): void {
    // The `!` needs a route that carries both parameters. They are strings, so the ID is
    // converted: `addcontact/57/...` gives a `BindTableID` of 57.
    const { customerID, customerName } = this.props.match!.params;
    this.inputData({ BindTableID: Number(customerID), BindTableValue: customerName });
    // An empty array is truthy, so a customer known to have no parks causes no further request;
    // only missing parks do.
    if (!this.getState('parks')) void this.dispatch(interviewaddcontact.getCustomerDetail(customerID));
    // One request fetches three groups of tags. The fields below find their group again by the
    // same constants in `dataAttr`.
    void this.getTags({ codes: [contactTags, positions, certificates].join(','), ofUnit: true });
  }

  override getFields(): FormEntry<keyof InterviewAddContactState>[] {
    // With one park or none there is nothing to choose, and `parks.length > 1` leaves `false` in
    // the list in place of the field.
    const parks = this.getState('parks') ?? [];
    const selectedPark = this.getState('selectedPark');
    return [
      { type: 'readonly', title: '企业名称', required: true, valueAttr: 'BindTableValue' },
      parks.length > 1 && {
        type: 'select',
        title: '园区',
        pickerTitle: '请选择园区',
        required: true,
        checks: [required],
        dataSource: parks,
        value: selectedPark?.value,
        label: selectedPark?.label,
        // An option without a value clears the park instead of storing an object that has no
        // value.
        onChange: park => this.inputData({ selectedPark: park.value && (park as ParkOption) }),
      },
      {
        title: '姓名',
        attr: 'FullName',
        placeholder: '请输入联系人姓名',
        required: true,
        checks: [required],
      },
      {
        title: '手机',
        name: '手机号码',
        attr: 'Mobile',
        placeholder: '请输入手机号码',
        isMobile: true,
        required: true,
        checks: [required, cellphone],
      },
      {
        type: 'select',
        title: '性别',
        pickerTitle: '请选择性别',
        dataSource: genders,
        valueAttr: 'Gender',
      },
      { title: '电子邮箱', attr: 'Email' },
      { title: '传真', attr: 'Fax' },
      { title: '微信号', attr: 'Wechat' },
      { title: 'QQ', attr: 'QQ', digits: 20 },
      {
        type: 'select',
        title: '职务',
        pickerTitle: '请选择职务',
        dataAttr: positions,
        valueAttr: 'PositionValue',
        labelAttr: 'Position',
      },
      {
        type: 'select',
        title: '证件类型',
        pickerTitle: '请选择证件类型',
        dataAttr: certificates,
        valueAttr: 'CertificateTypeValue',
        labelAttr: 'CertificateType',
      },
      { title: '证件号码', attr: 'CertificateNo' },
      { type: 'tags', title: '标签', dataAttr: contactTags, valueAttr: 'chosenTags' },
      { type: 'textarea', title: '个人简介', attr: 'Resume', count: 200 },
    ];
  }

  override submit(): unknown {
    return this.send(interviewaddcontact.addContact(), { creates: true, done: '保存成功' });
  }

  override renderFooter(): ReactNode {
    const text = this.stateAt('isLoading') ? '保存中...' : '保存';
    return <Foot buttons={[{ text, onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(AddCustomerContactPage);
