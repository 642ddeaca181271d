/*
 * Joins the form for requesting goods with the list of requests made so far, which can be filtered
 * by warehouse. The form is embedded without its header and calls showRecords once a request is
 * sent, so the user lands on the records. Each record reads its date and name from the form XML of
 * its order and leads to the details of that order.
 */
import type { ReactNode } from 'react';
import { orderDisplayStatus } from '@/api/workorder/records';
import { readFormXml } from '@/api/workorder/summaries';
import { Tap } from '@/components/Tap';
import { nodeStatusClass } from '@/forms/nodes';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import type { FilterEntry } from '@/shared/pages/FilterListPage';
import { FormRecordsPage } from '@/shared/pages/FormRecordsPage';
import { type ItemRequisitionState, itemRequisition, type RequisitionRow } from '../models/itemRequisition';
import { dateField } from '../requisition';
import { Page as RequisitionForm } from './RequisitionFormPage';
import './RequisitionListPage.css';

/** Asks for goods, and shows what the user has asked for. */
export class RequisitionListPage extends FormRecordsPage<ItemRequisitionState> {
  static override namespace = itemRequisition.namespace;
  override headerContent = '物品领用';
  override menus = ['领用申请', '申请记录'] as const;
  /**
   * Resetting the filters clears the warehouse, the one filter that getFilters offers.
   */
  override sliderResetData = { HouseID: undefined };

  override componentDidMount(): void {
    void this.dispatch(itemRequisition.initPage());
  }

  override getFilters(): FilterEntry<keyof ItemRequisitionState>[] {
    return [{ title: '所属仓库', attr: 'HouseID', code: 'wareHouses' }];
  }

  /**
   * The key is handed on because React mounts a new form when it changes, and the fields then
   * start over.
   */
  renderForm(key: number): ReactNode {
    return this.renderEmbeddedView(RequisitionForm, { key, showheader: false, onSent: this.showRecords });
  }

  override renderItemsContent({ Order, State, wps }: RequisitionRow): ReactNode {
    // The date is found under dateField, the same key the form page stores it by, so the two must
    // stay in step.
    const form = readFormXml(Order.FormXML);
    return (
      <Tap className="card requisition" onClick={() => this.goTo(`workorderDetail/${Order.ID}`)}>
        <p>
          <span className="soft">申请时间：</span>
          {formatDate(form[dateField], 'yyyy.MM.dd hh:mm')}
          <span className={`state-style ${nodeStatusClass(State)}`}>{orderDisplayStatus(Order)}</span>
        </p>
        <p>
          <span className="soft">领用名称：</span>
          {form.领用名称}
        </p>
        <p>
          <span className="soft">领用物品：</span>
          {wps}
        </p>
      </Tap>
    );
  }
}

export const Page = connectPage(RequisitionListPage);
