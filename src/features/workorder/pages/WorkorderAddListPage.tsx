/*
 * Fills in the report page for two catalogues, told apart by the `code` in the address. That code
 * picks the header, the two menu titles, the filter of the list and the lines on each card; an
 * unknown code leaves header and menus undefined.
 */
import { catalogueIdOfCode, WorkOrderCatalogueCode } from '@/api/workorder/records';
import { connectPage } from '@/framework/connectPage';
import { formatDateTime } from '@/framework/utils/dates';
import { type ReportRow, type WorkorderAddListState, workorderAddList } from '../models/workorderAddList';
import { type ReportField, ReportPage } from './ReportPage';

const { wxgd, sjgd } = WorkOrderCatalogueCode;

const menus: Partial<Record<string, ReportPage<WorkorderAddListState>['menus']>> = {
  [wxgd]: ['物业报修', '报修记录'],
  [sjgd]: ['上报申请', '上报记录'],
};
const titles: Partial<Record<string, string>> = { [wxgd]: '物业报修', [sjgd]: '事件上报' };

/** Reports a repair or an event, as the address says. */
export class WorkorderAddListPage extends ReportPage<WorkorderAddListState> {
  static override namespace = workorderAddList.namespace;
  /**
   * Has to stay above `headerContent` and `menus`: fields are set from top to bottom, and both
   * look themselves up by this code.
   */
  override code = this.getSearchParam('code') ?? '';
  override headerContent = titles[this.code];
  override menus = menus[this.code];
  override orderQuery = '?isMySubmit=1';

  override getList(data?: Record<string, unknown>): Promise<unknown> {
    // `data` is spread last, so a CatalogueID that the caller passes wins over the one of the
    // page.
    return super.getList({ CatalogueID: catalogueIdOfCode(this.code), ...data });
  }

  override getFields({ Order, obj }: ReportRow): ReportField[] {
    // Events take their lines from the form's own fields, where a missing one becomes an empty
    // text; any other code gets the lines of a repair.
    if (this.code === sjgd)
      return ['事件类型', '详细位置', '事件描述'].map(title => ({ title, value: String(obj[title] ?? '') }));
    return [
      { title: '工单编号', value: Order.OrderNo },
      { title: '报修类型', value: Order.Subject },
      { title: '报修时间', value: formatDateTime(obj.报修时间 as string) },
    ];
  }
}

export const Page = connectPage(WorkorderAddListPage);
