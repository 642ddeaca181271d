import { goodsRegisterService } from '@/api/stock/services';
import { busy } from '@/components/asking';
import { isRefusal } from '@/framework/http/failures';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { digitsPattern, parseUrlQuery } from '@/framework/utils/texts';

interface Target {
  /** What the address on the web side contains, or the table that the record stands in. */
  marker?: string;
  table?: string;
  /** The detail page. */
  place?: string;
  /** Finds a route that the record's ID alone doesn't give. */
  find?: (id: string, tableName?: string) => string | Promise<string | undefined>;
}

const isID = (id: unknown): id is string => digitsPattern.test(String(id));

/** A register is shown with the requisition that it belongs to. */
async function findRequisition(id: string, tableName?: string): Promise<string | undefined> {
  if (!isID(id)) return '';
  try {
    const { GoodsApplyID } = await busy('请求中...', goodsRegisterService.get(id));
    if (!isID(GoodsApplyID)) return '';
    return `workorderDetail/${GoodsApplyID}${tableName === 'Q7415GoodsRegister' ? '?isProcess=1' : ''}`;
  } catch (failure) {
    toastError(failure);
    return isRefusal(failure) ? '' : undefined;
  }
}

function tellWebOnly(): string {
  toast.fail('请至 web 完成对应操作');
  return '';
}

/** The first that fits counts. */
const targets: Target[] = [
  { marker: ':ticket_gdgl/', place: 'workorderDetail' },
  { marker: ':security_manage/view', place: 'alarmRecordDetail' },
  { marker: ':member' },
  { marker: ':personnelmanage_permanentaudit', place: 'permanentDetail' },
  {
    marker: ':warehouse_warehousemanage/goodsApplyEdit',
    table: 'Q7415GoodsRegister',
    find: findRequisition,
  },
  { marker: ':warehouse_warehousemanage/goodsRegisterEdit', find: tellWebOnly },
  { marker: ':warehouse_warehousemanage/purchase', place: 'purchaseDetail' },
  { table: 'Q7415ReturnOrder', place: 'returnDetail' },
  { marker: ':warehouse_warehousemanage/housingRegisterConfirm', place: 'warehousingDetail' },
  { marker: ':warehouse_takestock', place: 'takeStockDetail' },
  { marker: ':propertymanageschedule_workforce', place: 'schedulingConfirm' },
  { marker: ':warehouse_warehousemanage/scrapConfirm', place: 'scrapDetail' },
  { marker: ':vehiclemanage_vehicle/audit', place: 'ticketApprovalDetail' },
  { marker: ':warehouse_goodsborrow/audithousing', place: 'borrowRevertDetail' },
  { marker: ':warehouse_goodsborrow/audit', place: 'borrowDetail' },
];

/**
 * Where the record of a notification is shown: an empty text when it has no page in the client, nothing when the
 * server was asked and didn't say.
 */
export async function resolveNotificationRoute(
  url?: string,
  tableName?: string,
): Promise<string | undefined> {
  if (!url) return '';
  const target = targets.find(
    ({ marker, table }) => (table && table === tableName) || (marker && url.includes(marker)),
  );
  const id = parseUrlQuery(url, 'ID') as string;
  if (target?.find) return target.find(id, tableName);
  return target?.place && isID(id) ? `${target.place}/${id}` : '';
}
