import type { FlowForm } from '@/api/flowstate/records';
import { pictureCleanupService } from '@/api/shared/services';
import { pictureCategories, type VisitorEntry, visitedBuildingOptions } from '@/api/visitors/records';
import { visitorService } from '@/api/visitors/services';
import type { WorkOrderSubmission } from '@/api/workorder/records';
import { wrokorderCreate } from '@/features/workorder/models/wrokorderCreate';
import { toast } from '@/framework/toast';
import { dateAfter } from '@/framework/utils/dateSteps';
import { formatToday } from '@/framework/utils/dates';
import { quiet } from '@/framework/utils/quiet';
import { newOrder } from '@/shared/newOrder';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import type { Submission } from '@/shared/pages/Sending';
import type { VisitState } from '../models/visitFlow';
import { fillVisitForm, type VisitValue } from '../visitForm';
import { checkVisitorLimit, visitorList } from '../visitorList';
import { VisitorRows } from './VisitorRows';

/** Days between the first and the last of a visit. */
const longest = 6;

/** Asks for a visit: who comes, when, and what for. */
export abstract class VisitFormPage<S extends VisitState, P = {}> extends FormPage<S, P> {
  override needs = ['State'] as (keyof S & string)[];
  protected carNums: string[] = [];
  /** The column of the visitors' table that says where the photos are. */
  protected abstract photoCode: string;
  /** Appended to every address that leads to the editor of visitors. */
  protected editorQuery = '';

  /** What the controls of the form get. */
  protected abstract getValues(): VisitValue[];

  override componentDidMount(): void {
    visitorList.clear();
    // The request of the form before this one has been sent, or given up.
    this.inputAt({ State: undefined, CatalogDTO: undefined });
    // A visitor's page that is opened by its address belongs to a form that is gone.
    if (this.props.location?.pathname.endsWith('/visitorAdd')) this.jump('.');
  }

  protected override onReturn(): void {
    this.refresh();
  }

  protected get visitors(): VisitorEntry[] {
    return visitorList.of(this.getState('State')?.ID);
  }

  protected setPlates = (carNums: string[]): void => {
    this.carNums = carNums;
    this.refresh();
  };

  private edit = (index?: number): void => {
    const place = index === undefined ? '' : `&idx=${index}`;
    this.goTo(`visitorAdd?StateID=${this.getState('State')!.ID}${place}${this.editorQuery}`);
  };

  private remove = (visitor: VisitorEntry): void => {
    visitorList.remove(visitor);
    const BindTableID = visitor.tableId;
    for (const CustomType of pictureCategories(visitor)) {
      void quiet(pictureCleanupService.deleteAll({ BindTableName: 'TQFlowState', BindTableID, CustomType }));
    }
    this.refresh();
  };

  protected renderVisitors() {
    const { visitors } = this;
    return (
      <VisitorRows
        key="visitors"
        visitors={visitors}
        fault={this.faultAt('访客信息')}
        onAdd={() => checkVisitorLimit(visitors, this.edit)}
        onEdit={this.edit}
        onRemove={this.remove}
      />
    );
  }

  protected get visitorCheck(): FormCheckItem {
    return { text: '访客信息', value: this.visitors.length > 0, tip: '至少添加一个访客' };
  }

  /** When, and what for. */
  protected getVisitFields(): FormEntry[] {
    const { dfsj, jssj } = this.postData;
    const today = formatToday();
    const earliest = jssj && dateAfter(jssj, -longest);
    const isSoon = !earliest || earliest < today;
    return [
      {
        type: 'date',
        title: '开始时间',
        attr: 'dfsj',
        required: true,
        placeholder: '请选择到访开始时间',
        minDate: isSoon ? today : earliest,
        maxDate: jssj,
      },
      {
        type: 'date',
        title: '结束时间',
        attr: 'jssj',
        required: true,
        placeholder: '请选择到访结束时间',
        minDate: dfsj ?? today,
        maxDate: dateAfter(dfsj ?? today, longest),
      },
      { type: 'textarea', title: '来访事由', attr: 'lfsy', required: true },
    ];
  }

  protected get buildingField(): FormEntry {
    return {
      type: 'select',
      title: '受访楼宇',
      required: true,
      dataSource: visitedBuildingOptions,
      labelAttr: 'sfly',
      valueAttr: 'sflyValue',
    };
  }

  private getSubmission(): WorkOrderSubmission | undefined {
    const { ID: StateID, FormData } = this.getState('State')!;
    const { sfly, sflyValue, dfsj, jssj, lfsy } = this.postData;
    const { visitors } = this;
    const values: VisitValue[] = [
      ...this.getValues(),
      ['7c43bac2-e842-456c-9714-1a96484c5267', dfsj],
      ['19f21528-22ff-4a19-a889-7b8efd508937', jssj],
      ['来访事由', lfsy],
      ['车牌号码', this.carNums.join()],
      ['访客姓名', visitors.map(({ Name }) => Name).join('、')],
      ['VisitedBuilding', sfly, sflyValue],
    ];
    const form = fillVisitForm(JSON.parse(FormData) as FlowForm, values, visitors, this.photoCode);
    return (
      form && {
        Order: newOrder(this.getState('CatalogDTO')!.Catalog),
        State: {
          FormData: JSON.stringify(form),
          StateID,
          RouteID: 1,
          IsDefault: true,
          ViewAsCreator: true,
          IsFavorite: false,
        },
      }
    );
  }

  /** Sends the visit. When the answer gets lost, the next try asks first whether it came in. */
  protected async post(
    submit: (data: WorkOrderSubmission) => ReturnType<typeof wrokorderCreate.submit>,
    submission: Submission<unknown>,
  ): Promise<void> {
    const state = this.getState('State')!;
    const data = this.getSubmission();
    if (!data) {
      toast.fail('访客表单缺少访客信息，请联系管理员');
      return;
    }
    await this.send(submit(data), {
      creates: true,
      find: () => this.dispatch(wrokorderCreate.find(state)),
      isOwn: true,
      content: [this.postData, this.getValues(), this.carNums, this.visitors],
      ...submission,
    });
  }

  /** Lets the gates know whom to expect. Nobody waits for that. */
  protected tellGates(): void {
    void quiet(visitorService.syncVisitorAuth(this.getState('State')!.ID));
  }
}
