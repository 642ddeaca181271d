/*
 * Collects the data of a new catalogue item and sends it. The fields are built anew from postData,
 * so some of them depend on others: a category with children brings a second select, and an expiry
 * date brings the reminder field. Every change to the expiry date, the reminder value or its unit
 * goes through changeAlert, which keeps AlertDate in step with them.
 */
import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { Segmented } from '@/components/Segmented';
import { connectPage } from '@/framework/connectPage';
import { dateAfter } from '@/framework/utils/dateSteps';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type CategoryState, categoryClass, type GoodsCategory, withCategories } from '../categories';
import { baseGoodAdd, type NewGoods } from '../models/baseGoodAdd';
import { recordID } from '../recordID';

/**
 * The values must stay 1, 2, 3 in this order, because getAlertDate uses AlertUnit - 1 as the
 * index.
 */
const alertUnits = [
  { label: '天', value: 1, step: 'd' },
  { label: '月', value: 2, step: 'M' },
  { label: '年', value: 3, step: 'y' },
] as const;

/** Adds goods to the catalogue. */
export class GoodsAddPage extends FormPage<CategoryState> {
  static override namespace = baseGoodAdd.namespace;
  override headerContent = '新增物品';
  override postData: Partial<NewGoods> = { AlertUnit: 1 };

  override componentDidMount(): void {
    void this.getTags(withCategories('WAREHOUSE/wulfl', 'WAREHOUSE/wupdw'));
  }

  /**
   * It is undefined while the categories are loading or none is chosen; the second select is then
   * left out.
   */
  private get category(): GoodsCategory | undefined {
    return this.getState(categoryClass)?.find(({ value }) => value === this.postData.GoodsCategoryValue);
  }

  /** When to remind of the expiry date; absent until somebody has said how long before. */
  getAlertDate({ ExpireDate, AlertValue = '', AlertUnit = 1 } = this.postData): string | undefined {
    const { step } = alertUnits[AlertUnit - 1];
    // Three digits of years still give a date.
    const isRight = /^\d{1,3}$/.test(AlertValue) && Number(AlertValue) > 0;
    // AlertValue '10' with AlertUnit 2 steps ten months back from the expiry date. An empty text,
    // '0', '1.5' and '1000' all give undefined.
    return ExpireDate && isRight ? dateAfter(ExpireDate, -Number(AlertValue), step) : undefined;
  }

  /**
   * The change is laid over postData before the date is worked out, since postData doesn't hold it
   * yet. Without that, AlertDate would lag one input behind.
   */
  private changeAlert(change: object): void {
    this.inputPostData({ ...change, AlertDate: this.getAlertDate({ ...this.postData, ...change }) });
  }

  private getAlertField(): FormEntry<keyof NewGoods> {
    const { AlertValue, AlertUnit, AlertDate, ExpireDate } = this.postData;
    if (!ExpireDate) return null;
    // The check below looks only at AlertDate, which is missing for an empty and for a wrong value
    // alike; this picks the message that fits.
    const msg = AlertValue ? '提前提醒应为1到999的整数' : '请填写提前提醒';
    return {
      type: 'num',
      title: '提前提醒',
      value: AlertValue,
      // The text is stored even when it is wrong, so the user sees what was typed while AlertDate
      // is undefined.
      onChange: (text: string) => this.changeAlert({ AlertValue: text }),
      required: true,
      checks: [() => (AlertDate ? undefined : { required: { msg } })],
      extra: (
        <Segmented
          name="单位"
          options={alertUnits}
          value={AlertUnit}
          onChange={unit => this.changeAlert({ AlertUnit: unit })}
        />
      ),
    };
  }

  override getFields(): FormEntry<keyof NewGoods>[] {
    const { category } = this;
    return [
      { title: '物品名称', attr: 'GoodsName', required: true },
      {
        type: 'searchSelect',
        title: '供应商',
        api: 'Q5827Material/Index/GetPaged',
        rowLabel: 'SupplierName',
        labelAttr: 'Supplier',
        valueAttr: 'SupplierID',
      },
      { title: '物品编码', attr: 'GoodsCode' },
      {
        type: 'select',
        title: '物品类型',
        dataAttr: 'WAREHOUSE/wulfl',
        valueAttr: 'GoodsTypeID',
        labelAttr: 'GoodsType',
        required: true,
      },
      { title: '规格型号', attr: 'GoodsModel', required: true },
      {
        type: 'select',
        title: '单位',
        dataAttr: 'WAREHOUSE/wupdw',
        valueAttr: 'GoodsUnitID',
        labelAttr: 'GoodsUnit',
        required: true,
      },
      { type: 'num', title: '最低库存', attr: 'MinStock', placeholder: '按实际情况采购' },
      { type: 'num', title: '最大库存', attr: 'MaxStock' },
      {
        type: 'select',
        title: '物品类别',
        dataAttr: categoryClass,
        valueAttr: 'GoodsCategoryValue',
        labelAttr: 'GoodsCategory',
        required: true,
        // The finer category belongs to the children of the former choice, so it is cleared
        // together with its label. Otherwise a value that the new list may not contain would be
        // sent.
        onChange: ({ value, label }) =>
          this.inputPostData({
            GoodsCategoryValue: value,
            GoodsCategory: label,
            UniformCategoryValue: undefined,
            UniformCategory: undefined,
          }),
      },
      !!category?.children.length && {
        type: 'select',
        title: `${category.TagName}类别`,
        dataSource: category.children,
        valueAttr: 'UniformCategoryValue',
        labelAttr: 'UniformCategory',
        required: true,
      },
      {
        type: 'date',
        title: '有效期',
        attr: 'ExpireDate',
        // Clearing the expiry date also drops the reminder value, and AlertDate becomes undefined
        // with it. The unit is kept for the next date.
        onOk: ExpireDate => this.changeAlert({ ExpireDate, ...(!ExpireDate && { AlertValue: undefined }) }),
      },
      this.getAlertField(),
      { type: 'pic', title: '物品图片', tableName: 'Q7415Goods', customType: 0 },
    ];
  }

  override submit(): unknown {
    return this.send(baseGoodAdd.submit(this.postData), {
      question: '确认新增物品吗？',
      creates: true,
      record: recordID,
      done: '新增成功',
    });
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '新增', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(GoodsAddPage);
