/*
 * Adapts the shared ReportPage to events: it gives the catalogue code, the names of the two tabs
 * and the fields shown for a reported order. The rest is inherited.
 */
import { type OrderRow, WorkOrderCatalogueCode } from '@/api/workorder/records';
import { readFormXml } from '@/api/workorder/summaries';
import { connectPage } from '@/framework/connectPage';
import { type EventReportState, eventReport } from '../models/eventReport';
import { type ReportField, ReportPage } from './ReportPage';

/** Reports an event. It closes once the event has been taken. */
export class EventReportPage extends ReportPage<EventReportState> {
  static override namespace = eventReport.namespace;
  override headerContent = '事件上报';
  override code = WorkOrderCatalogueCode.sjgd;
  override menus = ['上报申请', '上报记录'] as const;

  protected override get submitCallback() {
    return undefined;
  }

  override getFields({ Order }: OrderRow): ReportField[] {
    const form = readFormXml(Order.FormXML);
    // Each title is also the key into the order's form, so it must equal the field's name there
    // letter for letter, or no value is found.
    return ['事件类型', '详细位置', '事件描述'].map(title => ({ title, value: form[title] }));
  }
}

export const Page = connectPage(EventReportPage);
