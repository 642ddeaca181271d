import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import type { Id } from '@/framework/http/HttpService';
import type { Action, Answering } from '@/framework/models';
import { toast } from '@/framework/toast';
import { FieldPage } from './FieldPage';
import { checksOf, type Fault, faultOf, hasChanged, isBlank, lengthChecks } from './formChecks';
import type { FormCheckItem, FormEntry } from './formFields';

interface Confirmation {
  /** The question that comes first: "确认新增物品吗？". */
  title?: ReactNode;
  data: unknown;
  /** The model's effect that sends the data. `afterSubmit` receives what it answers. */
  dispatchType?: string;
}

/**
 * A page to fill in and send. It says what its fields are, what is sent and what follows:
 *
 *     class GoodsAddPage extends FormPage<GoodsAddState> {
 *       static override namespace = baseGoodAdd.namespace;
 *       override headerContent = '新增物品';
 *       override postData: Partial<NewGoods> = {};
 *
 *       override getFields(): FormEntry<keyof NewGoods>[] {
 *         return [
 *           { title: '物品名称', attr: 'GoodsName', required: true },
 *           { type: 'select', title: '单位', labelAttr: 'GoodsUnit', valueAttr: 'GoodsUnitID', dataAttr: 'WAREHOUSE/wupdw' },
 *           { type: 'pic', title: '物品图片', tableName: 'Q7415Goods', customType: 0 },
 *         ];
 *       }
 *
 *       override submit() {
 *         return this.send(baseGoodAdd.submit(this.postData), {
 *           question: '确认新增物品吗？', creates: true, record: goodsID => goodsID, done: '新增成功',
 *         });
 *       }
 *     }
 */
export class FormPage<S extends object = Record<string, unknown>, P = {}, O = {}> extends FieldPage<S, P, O> {
  /** Each visit begins anew. What the page before stored for it is named here. */
  static ownState?: readonly string[] = [];

  showFooter = true;
  /** The record that is changed; a form without one makes a new record. */
  id?: Id = this.props.match?.params.id;
  private faults: Fault[] = [];
  private isSubmitting = false;

  /** The form from top to bottom. */
  getFields(): readonly FormEntry[] {
    return [];
  }

  /** What must be filled in, in the order in which it is asked for: the required fields, unless the page knows better. */
  getCheckData(): FormCheckItem[] {
    return checksOf(this.getFields(), this);
  }

  /** Tells the first thing that is missing, and marks every field that failed until it is changed. */
  check(items = this.getCheckData()): boolean {
    const all = [...items, ...lengthChecks(this.getFields())];
    const own = this.id === undefined ? all : all.filter(this.isChanged);
    this.faults = own.flatMap(item => faultOf(item, this.valueAt) ?? []);
    if (this.faults.length === 0) return true;
    toast.fail(this.faults[0].message, 1);
    this.refresh();
    this.showFault();
    return false;
  }

  /** What others have written in a record keeps nobody from changing the rest. */
  private isChanged = ({ attr = '' }: FormCheckItem): boolean => {
    const text = this.loaded.get(attr);
    return typeof text !== 'string' || !text || text !== this.valueAt(attr);
  };

  /** Checks, then submits. Until that has ended another tap does nothing, whatever the page does in `submit`. */
  beforeSubmit = (): void => {
    if (!this.isSubmitting && !this.sending.isBusy && this.check()) void this.submitOnce();
  };

  private async submitOnce(): Promise<void> {
    this.isSubmitting = true;
    if (this.id !== undefined) this.sayEmptied();
    try {
      await this.submit();
    } finally {
      this.isSubmitting = false;
    }
  }

  /**
   * What people have emptied goes out as null: the server keeps what it doesn't get. What the form never showed may
   * never have been loaded, and stays out.
   */
  private sayEmptied(): void {
    const emptied = [...this.filled].filter(name => isBlank(this.valueAt(name)));
    if (emptied.length) this.inputPostData(Object.fromEntries(emptied.map(name => [name, null])));
  }

  submit(): unknown {
    return this.confirm({ data: this.postData });
  }

  /** For pages that override `afterSubmit`. All others use `send`, with `after`. */
  async confirm({ title, data, dispatchType }: Confirmation): Promise<void> {
    if (!dispatchType) return;
    const type = dispatchType.includes('/') ? dispatchType : `${this.namespace}/${dispatchType}`;
    await this.send({ type, data } as Action & Answering<unknown>, {
      question: title,
      creates: this.id === undefined,
      after: answer => this.afterSubmit(answer),
    });
  }

  afterSubmit(_answer: unknown): unknown {
    return undefined;
  }

  /**
   * Says that the form has been taken, and closes the page; a form inside another page says in `leave` what to do
   * instead. The files are bound to the record meanwhile, also after the unmount.
   */
  finish(text: string, recordID?: Id, leave?: () => unknown): void {
    this.sending.finish(text, recordID, leave);
  }

  protected override faultAt(title: string, ...attrs: (string | undefined)[]): string | undefined {
    return this.faults.find(({ item }) => item.text === title || (item.attr && attrs.includes(item.attr)))
      ?.message;
  }

  /** A form that loads nothing can be filled in at once, without a loading layer. */
  protected override isLoading(): boolean {
    return (this.needs.length > 0 || this.stateAt('isLoading') === true) && super.isLoading();
  }

  override render(): ReactNode {
    if (this.faults.length) {
      const checks = [...this.getCheckData(), ...lengthChecks(this.getFields())];
      this.faults = this.faults.filter(fault => !hasChanged(fault, checks, this.valueAt));
    }
    return super.render();
  }

  override renderBody(): ReactNode {
    return this.renderFields(this.getFields());
  }

  override renderFooter(): ReactNode {
    if (!this.showFooter) return null;
    return (
      <Foot
        buttons={[
          { text: '取消', onTap: () => this.goBack() },
          { text: '确定', onTap: this.beforeSubmit, primary: true },
        ]}
      />
    );
  }
}
