import type { ReactNode } from 'react';
import { currentUser } from '@/api/account/currentUser';
import { LinkmanKind } from '@/api/clues/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import type { Id } from '@/framework/http/HttpService';
import { Validators } from '@/framework/validators';
import { longestText } from '@/shared/followUps/DictatedText';
import { FormPage } from '@/shared/pages/FormPage';
import type { FieldOption, FormEntry } from '@/shared/pages/formFields';
import { type ClueAddState, type ClueField, clueAdd } from '../models/clueAdd';

const { required, cellphone } = Validators;
const sources = 'MERCHANTS/xiangmly';
const industries = 'CUSTOMER/chanylx';

/** Writes a clue down: a new one, one of a person that is known already, or one that is there. */
export class ClueEditPage extends FormPage<ClueAddState> {
  static override namespace = clueAdd.namespace;
  override inModel = true;
  /** The ID 0 stands for a new clue. */
  override id = Number(this.props.match!.params.editClueID) || undefined;
  private readonly linkID = this.getSearchParam('linkID');
  override headerContent = this.id ? '编辑线索' : '新增线索';
  override needs = this.id ? (['status'] as const) : this.linkID ? (['linkManByIDData'] as const) : [];

  override componentDidMount(): void {
    void this.dispatch(clueAdd.getAllParkAreaList());
    void this.getTags({ codes: `${sources},${industries}`, callback: this.id ? undefined : this.begin });
    if (this.id) {
      void this.loadAttach(this.id);
      const loadStaff = () => void this.dispatch(clueAdd.getClueAllotList(this.getState('ParkID')));
      void this.dispatch(clueAdd.getEditClueDetail(this.id, { callback: loadStaff }));
      return;
    }
    if (this.linkID) void this.dispatch(clueAdd.getLinkManByID(this.linkID));
    this.loadStaff();
  }

  /** A new clue begins with the first source and industry. */
  private begin = ({
    [sources]: [source],
    [industries]: [industry],
  }: Record<string, FieldOption[]>): void => {
    this.inputData({
      ...(source && { clueOriginValue: source.value, clueOriginLabel: source.label }),
      ...(industry && { industryValue: industry.value, industryLabel: industry.label }),
    });
  };

  /** Offers the people of a park. The user is in charge where he is one of them, unless somebody has been picked meanwhile. */
  private loadStaff(park?: Id): void {
    const former = this.getState('OperatorID');
    const propose = (staff: FieldOption[]) => {
      if (!staff.length || this.getState('OperatorID') !== former) return;
      const isStaff = staff.some(({ value }) => Number(value) === currentUser.id);
      this.inputData({
        OperatorID: isStaff ? currentUser.id : '',
        Operator: isStaff ? currentUser.name : '',
      });
    };
    void this.dispatch(clueAdd.getClueAllotList(park, { callback: propose }));
  }

  override getFields(): FormEntry<ClueField | 'areaParkData' | 'clueAllot'>[] {
    const choosePark = ({ value, label }: Partial<FieldOption>) => {
      if (value && value === this.getState('ParkID')) return;
      this.inputData({ ParkID: value, ParkName: label });
      this.loadStaff(value);
    };
    return [
      { title: '姓名', attr: 'FullName', required: true, checks: [required] },
      {
        title: '手机',
        name: '手机号码',
        attr: 'Mobile',
        placeholder: '请输入手机号码',
        isMobile: true,
        required: true,
        checks: [required, cellphone],
      },
      { title: '公司', attr: 'CompanyName', placeholder: '请输入公司名称' },
      {
        type: 'select',
        title: '所属园区',
        required: true,
        checks: [required],
        dataAttr: 'areaParkData',
        valueAttr: 'ParkID',
        labelAttr: 'ParkName',
        onChange: choosePark,
      },
      {
        type: 'select',
        title: '所属产业',
        dataAttr: industries,
        valueAttr: 'industryValue',
        labelAttr: 'industryLabel',
      },
      {
        type: 'select',
        title: '负责人',
        dataAttr: 'clueAllot',
        valueAttr: 'OperatorID',
        labelAttr: 'Operator',
        onChange: ({ value = '', label = '' }) => this.inputData({ OperatorID: value, Operator: label }),
      },
      {
        type: 'select',
        title: '线索来源',
        required: true,
        checks: [required],
        dataAttr: sources,
        valueAttr: 'clueOriginValue',
        labelAttr: 'clueOriginLabel',
      },
      { title: '推荐人', attr: 'Referee' },
      {
        type: 'textarea',
        title: '线索描述',
        attr: 'Remark',
        count: longestText,
      },
      { type: 'pic', title: '名片', tableName: 'TQClue', customType: 0 },
    ];
  }

  /** Where the page leads once a clue has been made of a person, or from the panel of shortcuts. */
  private get way() {
    const { type, cardID } = this.props.match!.params;
    if (!this.linkID) {
      return this.getSearchParam('fromhome') ? { next: () => '/service/clues?ismyclue=true' } : {};
    }
    if (Number(type) !== LinkmanKind.NOMALCONTACT) return { next: () => '/service' };
    return {
      leave: () => {
        this.goBackOver(3);
        setTimeout(() => this.__goTo(`/service/contact/contactDetail/${cardID}`), 600);
      },
    };
  }

  override submit(): unknown {
    return this.send(clueAdd.editClues(this.id), {
      creates: !this.id,
      record: ID => this.id ?? ID,
      step: this.id ? { ID: this.id } : undefined,
      done: this.linkID ? '线索提交成功' : `线索${this.id ? '编辑' : '新增'}成功`,
      ...this.way,
    });
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ClueEditPage);
