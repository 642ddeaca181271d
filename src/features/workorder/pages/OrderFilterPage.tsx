/*
 * Forms the base for pages that list orders of every kind and narrow them in a drawer. The filters
 * and the flags of the two pickers share the page's store: getFilters builds the drawer from it,
 * and the pickers that render adds beside the list write their choice back. What is offered
 * depends on what is chosen: repairs bring category and type, and the category in turn brings the
 * department or the tenant. A subclass says through orderQuery how an order is opened.
 */
import type { ReactNode } from 'react';
import {
  type OrderRow,
  ProcessItemType,
  RepairCategoryKind,
  workOrderTypeFilterOptions,
} from '@/api/workorder/records';
import { DatePicker } from '@/components/DatePicker';
import { OrderRecord } from '@/components/OrderRecord';
import { formatDate, parseDate } from '@/framework/utils/dates';
import { type FilterEntry, FilterListPage } from '@/shared/pages/FilterListPage';
import { PropertyDeptPicker } from '@/shared/pickers/DeptPicker';
import { Page as SearchSelect } from '@/shared/pickers/SearchSelectModal';
import { noMonth, type OrderFilters } from '../models/orderLists';

const types = workOrderTypeFilterOptions();

interface FilterState extends OrderFilters {
  Year?: number;
  Month?: number;
  RepairDeptName?: string;
  /** Whether the picker of repair departments, or that of tenants, is open. */
  openDept?: boolean;
  /**
   * Set through the openAttr of the matching entry in getFilters, and cleared by the picker's own
   * handlers in render.
   */
  openCompany?: boolean;
}

/** A list of orders of all kinds, with what it can be narrowed to in its drawer. */
export abstract class OrderFilterPage<S extends FilterState> extends FilterListPage<S> {
  override sliderResetData = {
    CustomKey: undefined,
    CatalogueID: undefined,
    InputTimeStart: undefined,
    InputTimeEnd: undefined,
    RepairType: undefined,
    RepairCategory: undefined,
    ...noMonth,
  };
  /** Tells the page of an order where it was opened: "?hideBtn=1". */
  abstract orderQuery: string;

  /** Repair categories are known by their IDs, repair types by their names. */
  loadTags(): void {
    void this.getTags({
      codes: 'TICKET/baoxlb,TICKET/baoxlx',
      callback: tags => {
        // Replaces the value in place, so that choosing a category stores its ID, which getFilters
        // can compare with RepairCategoryKind. The tags of repair types stay as they came.
        for (const category of tags['TICKET/baoxlb']) category.value = category.ID;
      },
    });
  }

  private renderDay(title: string, placeholder: string, attr: 'InputTimeStart' | 'InputTimeEnd'): ReactNode {
    // `day` is the one this button shows, `first` and `last` are the bounds of the range. For the
    // end day, `day` and `last` are the same value.
    const [day, first, last] = ([attr, 'InputTimeStart', 'InputTimeEnd'] as const).map(
      each => this.getState(each) as string | undefined,
    );
    // Picking or clearing a day also gives up a chosen month. noMonth is spread first so that it
    // can't overwrite the day, and a call without an argument stores undefined, which clears it.
    const take = (next?: string) => this.inputData({ ...noMonth, [attr]: next } as Partial<S>);
    // Each day limits the other: with the 5th as start and the 20th as end, the end can't be put
    // before the 5th nor the start after the 20th. A day that isn't set yet gives no limit.
    return (
      <DatePicker
        title={title}
        value={parseDate(day)}
        minDate={attr === 'InputTimeEnd' ? parseDate(first) : undefined}
        maxDate={attr === 'InputTimeStart' ? parseDate(last) : undefined}
        onConfirm={date => take(formatDate(date))}
        onClear={day ? () => take() : undefined}
      >
        <button type="button" className="sidebar-tag">
          {day || <span className="placeholder">{placeholder}</span>}
        </button>
      </DatePicker>
    );
  }

  override getFilters(): readonly FilterEntry<keyof FilterState>[] {
    const isRepair = this.getState('CatalogueID') === ProcessItemType.wxgd;
    // False for anything but repairs. A category left in the store from an earlier choice
    // therefore opens neither the department nor the tenant once the kind of order has changed.
    const category = isRepair && this.getState('RepairCategory');
    return [
      {
        type: 'search',
        attr: 'CustomKey',
        placeholder: isRepair ? '提单人 | 报修内容 | 工单编号' : '提单人 | 工单编号',
      },
      { title: '工单类型', attr: 'CatalogueID', dataSource: types },
      <section key="days" className="sidebar-list">
        <h2 className="title">提单日期</h2>
        {this.renderDay('开始时间', '开始日期', 'InputTimeStart')}
        {this.renderDay('结束时间', '结束日期', 'InputTimeEnd')}
      </section>,
      isRepair && { title: '报修类别', attr: 'RepairCategory', code: 'TICKET/baoxlb' },
      isRepair && { title: '报修类型', attr: 'RepairType', code: 'TICKET/baoxlx' },
      category === RepairCategoryKind.gq && {
        type: 'click',
        title: '报修部门',
        attr: 'RepairDeptName',
        openAttr: 'openDept',
      },
      category === RepairCategoryKind.zh && {
        type: 'click',
        title: '租户名称',
        attr: 'CustomerName',
        openAttr: 'openCompany',
      },
    ];
  }

  /**
   * The query is appended directly to the ID, so orderQuery must bring its own question mark or be
   * empty.
   */
  override renderItemsContent({ Order }: OrderRow): ReactNode {
    return (
      <OrderRecord
        order={Order}
        className="card"
        onClick={() => this.goTo(`workorderDetail/${Order.ID}${this.orderQuery}`)}
      />
    );
  }

  /**
   * The pickers lie outside the list and its drawer and are steered by their flags. Confirming a
   * department stores its ID and name together and closes; confirming without one closes and keeps
   * the earlier choice.
   */
  override render(): ReactNode {
    return (
      <>
        {super.render()}
        <PropertyDeptPicker
          isOpen={() => !!this.getState('openDept')}
          cancel={() => this.inputData({ openDept: false } as Partial<S>)}
          confirm={([dept]) =>
            this.inputData({
              openDept: false,
              ...(dept && { RepairDeptID: dept.ID, RepairDeptName: dept.DeptName }),
            } as Partial<S>)
          }
        />
        {this.renderEmbeddedView(SearchSelect, {
          title: '租户',
          api: 'Customer/Index/GetSimple',
          labelAttr: 'CustomerName',
          valueAttr: 'CustomerName',
          value: this.getState('CustomerName'),
          visible: !!this.getState('openCompany'),
          // Label and value of this search are both the tenant's name, so the filter holds a name
          // and no ID.
          ok: ({ label }: { label: string }) => this.inputData({ CustomerName: label } as Partial<S>),
          close: () => this.inputData({ openCompany: false } as Partial<S>),
        })}
      </>
    );
  }
}
