import { ApprovalNamespace } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { ControlOption, TriggerEvent } from '@/api/flowstate/records';
import { CustomControllerService } from '@/api/flowstate/services';
import type { ListRequest } from '@/forms/triggers';
import { defineModel } from '@/framework/defineModel';
import type { PagedResult } from '@/framework/http/HttpService';
import { type ListState, pagedList } from '@/framework/pagedList';

type Row = Record<string, string | number | undefined>;

export interface ApprovalSelectdsState extends ListState<ControlOption> {
  /** What is asked for, as the form says when the picker opens. */
  request?: ListRequest;
  triggerEvent?: TriggerEvent;
  /** What has been chosen. */
  itemDatas?: ControlOption[];
}

function askPage(request: ListRequest, PageIndex?: number): Promise<PagedResult<Row>> {
  if (request.type === 'action') {
    const service = new CustomControllerService(request.controller);
    return service.getCustom(request.action, { PageIndex, ...request.params }) as Promise<PagedResult<Row>>;
  }
  if (request.type !== 'source') return Promise.reject({ errmsg: '数据源不存在' });
  const { source: DataSource, params: Params } = request;
  return flowProcessService.execPageSql({ PageIndex, DataSource, Params }) as Promise<PagedResult<Row>>;
}

const optionOf = (row: Row, { ShowField = '', BindField = '' }: TriggerEvent): ControlOption => {
  const label = String(row[ShowField] ?? '');
  return { label, value: label, id: row[BindField] };
};

/** Several rows may stand for one record: the contracts of a customer, whose ID the form keeps. */
export const optionKey = ({ id, label }: ControlOption) => `${id} ${label}`;

const list = pagedList<ControlOption, ApprovalSelectdsState>(
  async ({ request, triggerEvent, PageIndex }) => {
    const answer = await askPage(request as ListRequest, PageIndex);
    return { ...answer, Items: answer.Items.map(row => optionOf(row, triggerEvent as TriggerEvent)) };
  },
  ['request', 'triggerEvent'],
  { id: optionKey },
);

/** The rows of a long source, which come page by page. */
export const approvalSelectds = defineModel<ApprovalSelectdsState>(ApprovalNamespace.approvalSelectds)(
  { getList: list.load },
  list.reducers,
);
