import type { FormControl } from '@/api/flowstate/records';
import type { OrderRow } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { savedForm } from '@/forms/savedForm';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';

/** A report with what stands in its form, by the names of the fields. */
export interface ReportRow extends OrderRow {
  obj: Partial<Record<string, FormControl['Value']>>;
}

export interface WorkorderAddListState extends ListState<ReportRow> {
  /** 1 while the reports are listed; nothing while one is being made. */
  menuValue?: number;
}

function controlsOf({ State }: OrderRow): FormControl[] {
  try {
    return (State?.State && savedForm(State.State).Controls) ?? [];
  } catch {
    // A report whose form can't be read is listed without it.
    return [];
  }
}

const withForm = (row: OrderRow): ReportRow => ({
  ...row,
  obj: Object.fromEntries(controlsOf(row).map(({ ControlName, Value }) => [ControlName, Value])),
});

const list = pagedList<OrderRow, WorkorderAddListState>(workOrderService.getPaged, [], {
  query: query => ({ ...query, InputerID: currentUser.id }),
  rows: rows => rows.map(withForm),
  record: 'Order',
});

/** What the user has reported. */
export const workorderAddList = defineModel<WorkorderAddListState>('workorderAddList')(
  { getList: list.load },
  list.reducers,
);
