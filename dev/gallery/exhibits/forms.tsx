/*
 * Opens sample forms as gallery pages, with the answers a server would give held in memory. A base
 * page opens one form from a record and a policy, and is itself the host that the form body turns
 * to for list rows, numbers, users and departments. The pages built on it change the record, the
 * policy or the frame around the form. They share one submit path: read the form's data, stop if
 * there is none, save the attachments, then show a toast.
 */
import type { ReactNode } from 'react';
import { DisplayMode, type StateRecord } from '@/api/flowstate/records';
import { DialogBox } from '@/components/dialogs';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import type { FormHost } from '@/forms/FormHost';
import type { OpenForm } from '@/forms/OpenForm';
import { type OpenOptions, openForm } from '@/forms/open';
import { type FormPolicy, stateDetail, stateFill } from '@/forms/policies';
import { startRouteInput } from '@/forms/routeInput';
import { addRow } from '@/forms/rows';
import type { ListRequest } from '@/forms/triggers';
import { FormBody } from '@/forms/view/FormBody';
import { getFormData } from '@/forms/view/getFormData';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { sleep } from '@/framework/utils/timing';
import { largeRecord, sampleRecord, sampleVariables } from '../sampleForm';

/**
 * The index makes the IDs: the second name of a list gets ID 7101 and value tag1. IDs are unique
 * within one list only, since both tag lists start at 7100.
 */
const tag = (TagName: string, index: number) => ({ ID: 7100 + index, TagName, TagValue: `tag${index}` });

/** The lists that the sample form asks for. */
const lists: Record<string, unknown[]> = {
  'TICKET/baoxlb': ['公区报修', '租户报修'].map(tag),
  'TICKET/sheslx': '空调 照明 插座与开关 给排水 门窗与门禁 电梯 网络与电话 消防设施 墙面与吊顶 其他'
    .split(' ')
    .map(tag),
  GetSimple: [
    '澄明数据科技（杭州）有限公司',
    '云栖生物医药有限公司',
    '远航国际货运代理有限公司',
    ...Array.from({ length: 37 }, (_, index) => `创业园 ${index + 101} 室工作室`),
  ].map((CustomerName, index) => ({ ID: 31 + index, CustomerName })),
  故障部位: ['压缩机', '风机', '控制面板'].map((PartName, index) => ({ PartID: 11 + index, PartName })),
};

/**
 * GetSimple has 3 + 37 = 40 rows, so it takes three pages of 15, 15 and 10; the other lists fit on
 * one.
 */
const pageSize = 15;

/**
 * Gives the key under which ask looks in lists: the class of a tag request, the name of a source,
 * or else the action. A new field that asks for rows needs an entry under that same key, because
 * ask slices whatever it finds there.
 */
const nameOf = (request: ListRequest) =>
  request.type === 'tags'
    ? request.tagClass
    : request.type === 'source'
      ? request.source.Name
      : request.action;

class FormPage extends PageBase implements FormHost {
  override showloading = false;
  readonly form: OpenForm;
  private drawn = 0;

  /**
   * The default calls sampleRecord for each page that is built, not once for the class. The form
   * is opened here and never replaced, so whatever shapes it must be in the record, policy or
   * options by now.
   */
  constructor(props: any, policy: FormPolicy, options?: OpenOptions, record = sampleRecord()) {
    super(props);
    this.form = openForm(record, sampleVariables(), policy, options);
  }

  /**
   * Pages count from 1. For page 3 of 40 rows the slice runs from 30 to 45 and yields the last 10,
   * and 40 > 45 is false, so hasMore ends the paging.
   */
  ask: FormHost['ask'] = async (request, page) => {
    await sleep(400);
    const rows = lists[nameOf(request)];
    return {
      rows: rows.slice((page - 1) * pageSize, page * pageSize),
      hasMore: rows.length > page * pageSize,
    };
  };

  /**
   * The counter belongs to the page and goes up before the text is made, so two calls never share
   * a number. The first gives WXSQ20260001; padStart only fills up, so the 10000th simply has five
   * digits.
   */
  drawNumber = async () => `WXSQ2026${String(++this.drawn).padStart(4, '0')}`;

  pickUsers: FormHost['pickUsers'] = async () => [
    { ID: 12, RealName: '吴海峰', Name: '吴海峰', UserName: 'wuhaifeng' },
  ];

  pickDepartments: FormHost['pickDepartments'] = async () => [{ ID: 4, DeptName: '工程部' }];

  /**
   * An arrow field, because the footer and the dialog of DelayPage hand it over as a bare onTap.
   * The attachments are saved under the ID of the record's State before the toast, so a failed
   * save shows no success.
   */
  protected submit = async (): Promise<void> => {
    const record = getFormData(this.form, this);
    if (!record) return;
    await this.saveAttach((record as StateRecord).State.ID);
    toast.success('提交成功', 1);
  };

  override renderBody() {
    return <FormBody form={this.form} host={this} />;
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '提交', onTap: this.submit, primary: true }]} />;
  }
}

class FillPage extends FormPage {
  override headerContent = '设备维修申请';

  constructor(props: any) {
    super(props, stateFill);
  }
}

/** The fields of the sample form as questions. */
class QuestionsPage extends FormPage {
  override headerContent = '设备维修问卷';

  /**
   * The mode is set before super, because the base constructor opens the form from the record at
   * once.
   */
  constructor(props: any) {
    const record = sampleRecord();
    record.Flow.DisplayMode = DisplayMode.Quest;
    super(props, stateFill, undefined, record);
  }
}

/** What the benchmark opens: 300 fields and 50 rows. */
class LargePage extends FormPage {
  override headerContent = '设备维修申请（300 项）';

  /**
   * The loop adds 49 rows, for 1 to 49, so reaching 50 counts on one row being there already. It
   * needs this.form and so has to follow super.
   */
  constructor(props: any) {
    super(props, stateFill, undefined, largeRecord());
    for (let row = 1; row < 50; row++) addRow(this.form, 'parts');
  }
}

class DetailPage extends FormPage {
  override headerContent = '处理设备维修申请';

  constructor(props: any) {
    super(props, stateDetail);
  }
}

/** A route that asks for some fields, in a dialog over the request. */
class DelayPage extends FormPage {
  override headerContent = '申请延时';

  /**
   * Both calls must name the same route: the options open the form for it, and startRouteInput
   * then works on the form that super has opened.
   */
  constructor(props: any) {
    super(props, stateDetail, { routeID: 5 });
    startRouteInput(this.form, 5);
  }

  /**
   * Only the frame changes: the form, its host and submit are those of the base page.
   */
  override renderBody() {
    return (
      <Popup name="申请延时" visible position="center">
        <DialogBox
          title="您确认申请延时吗？"
          buttons={[{ text: '取消' }, { text: '确定', onTap: this.submit }]}
        >
          <FormBody form={this.form} host={this} />
        </DialogBox>
      </Popup>
    );
  }

  /**
   * The dialog has its own button for submit, so the footer of the base page would offer it twice.
   */
  override renderFooter() {
    return null;
  }
}

/**
 * The ends of these paths are repeated in pages below; change both together.
 */
const routes = ({ path }: Match) => (
  <>
    <PageRoute path={`${path}/fill`} component={FillPage} />
    <PageRoute path={`${path}/detail`} component={DetailPage} />
    <PageRoute path={`${path}/questions`} component={QuestionsPage} />
    <PageRoute path={`${path}/delay`} component={DelayPage} />
    <PageRoute path={`${path}/large`} component={LargePage} />
  </>
);

export default {
  title: '流程表单',
  pages: {
    填写流程表单: '/fill',
    处理流程表单: '/detail',
    填写问卷: '/questions',
    在弹窗中填写: '/delay',
    填写大型表单: '/large',
  },
  routes,
};
