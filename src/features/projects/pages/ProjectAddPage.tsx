/*
 * Fills, checks and saves the form of an investment project. The route decides the mode: a
 * projectID means changing, else a clueID means converting that clue, else the project is new.
 * Parks, tags, the record and the possible managers load side by side and may arrive in any order,
 * so the callbacks propose values only where the form is still empty. Choosing a park loads its
 * people and settles the manager anew. Saving hands both IDs to projectAdd, and `way` picks the
 * page that follows.
 */
import type { ReactNode } from 'react';
import { currentUser } from '@/api/account/currentUser';
import { CardScanOrigin } from '@/api/clues/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import type { Id } from '@/framework/http/HttpService';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FieldOption, FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import {
  businessTypes,
  helpKinds,
  type ProjectAddState,
  type ProjectField,
  projectadd,
} from '../models/projectadd';
import './ProjectAddPage.css';

const { required, cellphone } = Validators;
/**
 * Exactly eight digits from start to end: 88160320 matches, 8816032 doesn't.
 */
const telephone = Validators.pattern(/^\d{8}$/);

/**
 * These codes do double duty: they are requested in getTags at mounting, and they are the state
 * keys under which begin and the fields look up the options. A code changed in one place only
 * would leave a field without its list.
 */
const importances = 'MERCHANTS/zhongyx';
const sources = 'MERCHANTS/xiangmly';
const chances = 'MERCHANTS/yixdj';
const industries = 'CUSTOMER/chanylx';

/** Fields that begin with the first tag of their class. */
const firstTags: [tagClass: string, value: keyof ProjectAddState, label: keyof ProjectAddState][] = [
  [importances, 'ImportanceValue', 'Importance'],
  [sources, 'ProjectSourceValue', 'ProjectSource'],
  [industries, 'industryValue', 'industryLabel'],
];

/**
 * Serves as the placeholder of both number fields and as the message when both are empty.
 */
const eitherNumber = '手机和电话至少填写一个';

/** Reports an investment project, changes one, or makes one of a clue. */
export class ProjectAddPage extends FormPage<ProjectAddState> {
  static override namespace = projectadd.namespace;
  /**
   * The page that shows a scanned card puts `scanned` into this model before it leads here;
   * componentDidMount reads it.
   */
  static override ownState = ['scanned'];
  override inModel = true;
  override bodyClass = 'project-form';
  protected override isCompact = true;
  /**
   * The order of these fields matters, as the title and `needs` are worked out from id and clueID.
   * A project ID wins: if the route has both, clueID becomes undefined, so submit never passes the
   * two together.
   */
  override id: string | undefined = this.props.match!.params.projectID;
  private readonly clueID: string | undefined = this.id ? undefined : this.props.match!.params.clueID;
  override headerContent = this.id ? '编辑项目' : this.clueID ? '项目立项' : '创建项目';
  override needs = this.id || this.clueID ? (['record'] as const) : [];

  override componentDidMount(): void {
    void this.dispatch(projectadd.getAllParkAreaList());
    void this.getTags({
      codes: [importances, sources, businessTypes, chances, helpKinds, 'MERCHANTS/genzfs', industries].join(),
      ofUnit: true,
      callback: tags => this.begin(tags),
    });
    // Runs when the project or clue has arrived. The record may have left tag fields empty, so
    // begin goes over them again, this time with the tags found in the state. If the tags come
    // later, their own callback does it.
    const callback = () => {
      this.begin();
      this.proposeManager();
    };
    if (this.id) void this.dispatch(projectadd.projectDetail(this.id, { callback }));
    else if (this.clueID) void this.dispatch(projectadd.getClueDetail(this.clueID, { callback }));
    // No park is given yet. Whichever comes last, this list or the record, gets the manager
    // proposed, since proposeManager does nothing until hasLoaded is true and takeCharge nothing
    // without a list.
    void this.dispatch(projectadd.getPrincipals(undefined, { callback: () => this.proposeManager() }));
    const scanned = this.getState('scanned');
    if (scanned) {
      // The card's names differ from the form's: FullName becomes ContactPerson and Email becomes
      // EMail. The company also serves as the project name. Chosen tags are joined, so [3, 5]
      // becomes '3,5', and no choice stays undefined.
      const { FullName, Mobile, Email, Position, CompanyName, linkmanChose, linkmanChoseLabel } = scanned;
      this.inputData({
        ContactPerson: FullName,
        Mobile,
        EMail: Email,
        Position,
        CompanyName,
        ContactTagIDs: linkmanChose?.join(),
        ContactTagNames: linkmanChoseLabel?.join(),
        ProjectName: CompanyName,
      });
    }
  }

  /**
   * Fills empty fields with the first tag of their class. What a clue says replaces it, even if it loads later. A
   * project that is changed is left as it is.
   */
  private begin(tags?: Record<string, FieldOption[]>): void {
    if (this.id) return;
    for (const [tagClass, value, label] of firstTags) {
      // Tags just delivered are preferred to those in the state, and without either the list is
      // empty and nothing is filled. If the first option is { value: '1', label: '高' } and
      // ImportanceValue is empty, both it and Importance are set; a value already there stays.
      const [first] = tags?.[tagClass] ?? (this.stateAt(tagClass) as FieldOption[] | undefined) ?? [];
      if (first && !this.valueAt(value)) this.inputData({ [value]: first.value, [label]: first.label });
    }
  }

  /** The user is in charge of a new project, unless somebody else is named. */
  private proposeManager(): void {
    if (this.hasLoaded && !this.getState('ProjectManagerID') && !this.id) this.takeCharge();
  }

  /** With a park come its people. Where it has some, the user is in charge if he is one of them, else nobody. */
  private takeCharge = (): void => {
    const staff = this.getState('clueAllot');
    // An empty or missing list says nothing about who belongs to the park, so the manager is left
    // alone.
    if (!staff?.length) return;
    // Option values may be strings, so they are converted before comparing. For user 12, the
    // values '12' and '30' put him in charge, while '30' alone clears both the ID and the name.
    const isStaff = staff.some(({ value }) => Number(value) === currentUser.id);
    this.inputData({
      ProjectManagerID: isStaff ? currentUser.id : undefined,
      ProjectManager: isStaff ? currentUser.name : undefined,
    });
  };

  private choosePark = ({ value, label }: { value?: Id; label?: string }): void => {
    // Picking the same park again must not replace a manager chosen by hand. An emptied choice
    // passes this test and is stored. For another park takeCharge runs as soon as its people are
    // loaded, and it overrides the present manager, even in a project that is being changed.
    if (value && value === this.getState('ParkValue')) return;
    this.inputData({ ParkValue: value, ParkLabel: label });
    void this.dispatch(projectadd.getPrincipals(value, { callback: this.takeCharge }));
  };

  /**
   * dataAttr names the state key that holds the options, valueAttr and labelAttr the two keys a
   * choice is written to. The label is stored along with the value because getCheckData looks at
   * some labels.
   */
  override getFields(): readonly FormEntry<ProjectField | 'areaParkData' | 'clueAllot'>[] {
    return [
      '基本信息',
      { title: '项目名称', attr: 'ProjectName', required: true },
      {
        type: 'select',
        title: '所属园区',
        required: true,
        dataAttr: 'areaParkData',
        valueAttr: 'ParkValue',
        labelAttr: 'ParkLabel',
        onChange: this.choosePark,
      },
      {
        type: 'tags',
        title: '业务类型',
        required: true,
        dataAttr: businessTypes,
        valueAttr: 'EntryModelValue',
        labelAttr: 'EntryModel',
      },
      {
        type: 'select',
        title: '所属产业',
        dataAttr: industries,
        valueAttr: 'industryValue',
        labelAttr: 'industryLabel',
      },
      {
        type: 'num',
        title: '空间需求',
        required: true,
        attr: 'DemandArea',
        placeholder: '请输入空间需求(㎡)',
      },
      {
        type: 'select',
        title: '重要程度',
        dataAttr: importances,
        valueAttr: 'ImportanceValue',
        labelAttr: 'Importance',
      },
      {
        type: 'date',
        title: '首访日期',
        pickerTitle: '请选择首访日期',
        required: true,
        attr: 'FirstVisitDate',
        placeholder: '请选择',
      },
      {
        type: 'select',
        title: '项目来源',
        dataAttr: sources,
        valueAttr: 'ProjectSourceValue',
        labelAttr: 'ProjectSource',
      },
      { title: '推荐人', attr: 'Referee' },
      {
        type: 'select',
        title: '项目经理',
        dataAttr: 'clueAllot',
        valueAttr: 'ProjectManagerID',
        labelAttr: 'ProjectManager',
      },
      {
        type: 'select',
        title: '成交概率',
        required: true,
        dataAttr: chances,
        valueAttr: 'IntentionLevelValue',
        labelAttr: 'IntentionLevel',
      },
      {
        type: 'tags',
        title: '需要帮助',
        dataAttr: helpKinds,
        valueAttr: 'NeedHelperValues',
        labelAttr: 'NeedHelper',
      },
      { type: 'textarea', title: '项目简介', attr: 'Summary', count: 200 },
      { type: 'textarea', title: '备注', attr: 'Remark', count: 200 },
      '客户联系人',
      { title: '姓 名', attr: 'ContactPerson', placeholder: '请输入姓名', required: true },
      { title: '职 位', attr: 'Position', placeholder: '请输入职位' },
      { title: '手 机', attr: 'Mobile', placeholder: eitherNumber, isMobile: true },
      { title: '电 话', attr: 'Tel', placeholder: eitherNumber },
      { title: '公 司', attr: 'CompanyName', placeholder: '请输入公司' },
    ];
  }

  /**
   * Either number will do: with Mobile empty and Tel '88160320' hasNumber is true, with both empty
   * it is false and the tip shows. The demand is listed twice, once for being filled and once for
   * being a number. Park and probability are checked by label, the business type by value.
   */
  override getCheckData(): FormCheckItem[] {
    const hasNumber = !!(this.getState('Mobile') || this.getState('Tel'));
    const filled = (text: string, attr: keyof ProjectAddState) => ({ text, attr, checks: [required] });
    return [
      filled('项目名称', 'ProjectName'),
      filled('业务类型', 'EntryModelValue'),
      filled('首访日期', 'FirstVisitDate'),
      filled('空间需求', 'DemandArea'),
      { text: '空间需求', attr: 'DemandArea', type: 'number', isOptional: true },
      filled('成交概率', 'IntentionLevel'),
      filled('所属园区', 'ParkLabel'),
      filled('姓名', 'ContactPerson'),
      { text: '手机号', attr: 'Mobile', checks: [cellphone] },
      { text: '手 机', value: hasNumber, tip: eitherNumber },
      { text: '电 话', attr: 'Tel', checks: [telephone], errors: { pattern: '请输入正确的电话' } },
    ];
  }

  /** Where the page leads once all is saved: past the business card that it was made of, or to the list of projects. */
  private get way() {
    // Coming from home outranks the card. A missing type becomes NaN and equals no origin, and a
    // clue or an existing project gives an empty object, which adds nothing to the options in
    // submit.
    if (this.getSearchParam('fromhome')) return { next: () => '/service/project?ismyproject=true' };
    const isOfCard = Number(this.props.match!.params.type) === CardScanOrigin.FROMCLUES;
    return isOfCard && !this.clueID && !this.id ? { leave: () => this.goBackOver(2) } : {};
  }

  override submit(): unknown {
    const { clueID, id: projectID } = this;
    return this.send(projectadd.projectAdd({ clueID, projectID }), {
      creates: !projectID,
      done: clueID ? '转换成功' : '提交成功',
      ...this.way,
    });
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ProjectAddPage);
