/*
 * Asks what the check on site found and, where there are fees, which charges apply, then moves the
 * repair along the route of the address. The model loads the state, its form and the list of
 * charges; that form decides which fields appear. Plain answers live in postData and the chosen
 * charges in selectItems, which the picker and the rows of the form both change through the same
 * method. On submit both are written into the form, which is sent as JSON.
 */
import { Input } from 'antd-mobile';
import type { ReactElement, ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { FormBlock } from '@/components/FormRow';
import { type Count, Quantity } from '@/components/Quantity';
import { SwipeAction } from '@/components/SwipeAction';
import { connectPage } from '@/framework/connectPage';
import { isPlainNumber, plainNumber } from '@/framework/utils/numbers';
import type { FormValues } from '@/shared/pages/FieldPage';
import { FormPage } from '@/shared/pages/FormPage';
import { countCheck } from '@/shared/pages/formChecks';
import type { FormCheckItem, FormEntry, FormField } from '@/shared/pages/formFields';
import { type ChargeItem, type RepairRegisterState, repairRegister } from '../models/repairRegister';
import { type ChargedItem, totalOf, withCheck } from '../repairFees';
import { ChargeItemPicker, priceText } from './ChargeItemPicker';

/**
 * Title of the field, key in postData and name of the control in the form at once, so these can't
 * be changed apart from each other.
 */
const hasFees = '是否产生维修费用';
/**
 * Also the text of the check in getCheckData, by which the block finds its fault.
 */
const feesTitle = '收费项目';
const yesOrNo = ['是', '否'].map(text => ({ label: text, value: text }));
/** The route of repairs that are free. */
const freeRoute = '20';
/**
 * The highest amount for the custom item; a larger one is cut down to it.
 */
const mostCustom = 100;

/** Registers what the check of a repair on site has found, and what it costs. It leads the repair on. */
export class RepairRegisterPage extends FormPage<RepairRegisterState> {
  static override namespace = repairRegister.namespace;
  override headerContent = '检查情况登记';
  override needs = ['State', 'form'] as const;
  private StateID = this.getSearchParam('StateID') ?? '';
  private RouteID = this.getSearchParam('RouteID') ?? '';
  /**
   * Has to stand below RouteID, as fields are set in the order they are written.
   */
  isFree = this.RouteID === freeRoute;
  override postData: FormValues = { [hasFees]: '否' };
  /** The amount that was typed, as it was typed. */
  private customText = '';

  override componentDidMount(): void {
    void this.dispatch(repairRegister.initPage({ StateID: this.StateID }));
  }

  private get chosen(): ChargedItem[] {
    return this.getState('selectItems');
  }

  /**
   * An item that isn't chosen counts as 0. The custom item has no ID, and undefined finds it just
   * as a number finds the others.
   */
  private countOf = ({ ID }: ChargeItem): Count => this.chosen.find(item => item.ID === ID)?.num ?? 0;

  /** The chosen items stand in the order of the list. */
  private change = (item: ChargeItem, num: Count): void => {
    // Puts the changed item among the chosen ones by ID, then walks the full list to restore its
    // order: with 3, 5 and 8 in the list and 8 chosen, adding 5 gives 5, 8. An item with a count
    // of 0 drops out, and so would one that the list doesn't contain.
    const kept = new Map(this.chosen.map(each => [each.ID, each]));
    kept.set(item.ID, { ...item, num });
    // The typed text is kept outside the item, so it has to go when the custom item does.
    if (item.ID === undefined && !num) this.customText = '';
    const selectItems = (this.getState('chargeItems') ?? []).flatMap(({ ID }) => {
      const each = kept.get(ID);
      return each?.num ? each : [];
    });
    this.inputData({ selectItems });
  };

  private reset = (): void => {
    this.customText = '';
    this.inputData({ selectItems: [] });
  };

  private changeCustom(item: ChargedItem, text: string): void {
    // Typing 50 gives a price of 50. Typing 250 gives 100, and the field shows 100 as well. Typing
    // 7,50 gives 0, while the text stays as it is. An amount of 12.346 is rounded to 12.35.
    const typed = plainNumber(text);
    const amount = isPlainNumber(typed) ? Math.min(Number(typed), mostCustom) : 0;
    this.customText = amount === mostCustom ? String(mostCustom) : typed;
    // What is no number costs nothing, and is refused.
    this.change({ ...item, Price: Math.round(amount * 100) / 100 }, 1);
  }

  /**
   * Deleting sets the count to 0, which change takes as removal. The item without an ID is the
   * custom one: it has a field for its amount in place of a count, and no price text.
   */
  private renderItem = (item: ChargedItem): ReactNode => (
    <SwipeAction
      key={String(item.ID)}
      rightActions={[{ key: 'delete', text: '删除', color: 'danger', onClick: () => this.change(item, 0) }]}
    >
      <div className="charge-item">
        <div className="lines">
          <p>{item.ProjectName}</p>
          {item.ID !== undefined && <p className="soft">{priceText(item)}</p>}
        </div>
        {item.ID === undefined ? (
          <>
            <Input
              inputMode="decimal"
              placeholder="输入金额小于100"
              value={this.customText}
              onChange={text => this.changeCustom(item, text)}
            />
            元
          </>
        ) : (
          <Quantity
            name={item.ProjectName}
            min={1}
            value={item.num}
            onChange={num => this.change(item, num)}
          />
        )}
      </div>
    </SwipeAction>
  );

  renderChargeItems(): ReactElement {
    const open = () => this.inputData({ showChargeItemsModal: true });
    const titles = [feesTitle, ...this.chosen.map(({ ProjectName }) => ProjectName)];
    // Looks up the faults by the same texts that getCheckData gives its checks, the block's own
    // title first. Only the first fault found is shown, even when several charges have one.
    const [fault] = titles.flatMap(title => this.faultAt(title) ?? []);
    return (
      <FormBlock
        key="fees"
        title={feesTitle}
        required
        fault={fault}
        extra={
          <button type="button" onClick={open}>
            选择
          </button>
        }
      >
        {this.chosen.map(this.renderItem)}
        {this.chosen.length > 0 && (
          <p className="charge-total">
            费用合计： <b>{totalOf(this.chosen)}</b> 元
          </p>
        )}
      </FormBlock>
    );
  }

  /** Whether the form of the repair has these fields. */
  private takes(...names: string[]): boolean {
    // Until the form is loaded there are no controls, so no field counts as present.
    const { Controls = [] } = this.getState('form') ?? {};
    return names.every(name => Controls.some(({ ControlName }) => ControlName === name));
  }

  /**
   * A form can hold fees in two ways: with an item field and an amount field together, or with the
   * single field for repair items.
   */
  private get takesFees(): boolean {
    return this.takes('费用项目', '费用金额') || this.takes('维修项目');
  }

  /**
   * The answer yes isn't enough: without a field to hold them, the charges are neither shown,
   * checked nor sent.
   */
  private get isCharged(): boolean {
    return this.postData[hasFees] === '是' && this.takesFees;
  }

  /** What the form of the repair has no field for isn't asked: it would get lost. */
  override getFields(): FormEntry[] {
    // Gives false in place of a field that the form lacks. The title is compared with the names of
    // the controls, so changing a title here would make its field disappear.
    const ifTaken = (field: FormField & { title: string }): FormEntry => this.takes(field.title) && field;
    return [
      ifTaken({ type: 'textarea', title: '检查情况描述', attr: '检查情况描述', required: true }),
      !this.isFree &&
        (this.takes(hasFees) || this.takesFees) && {
          type: 'select',
          title: hasFees,
          valueAttr: hasFees,
          label: this.postData[hasFees] || '否',
          dataSource: yesOrNo,
          required: true,
        },
      this.isCharged && this.renderChargeItems(),
      ifTaken({ title: '协助人', attr: '协助人' }),
      ifTaken({ type: 'date', mode: 'datetime', title: '预计维修时间', attr: '预计维修时间' }),
    ];
  }

  override getCheckData(): FormCheckItem[] {
    // Charges chosen before the answer was changed to no stay in the state, but aren't checked.
    // For the custom item a price of 0 counts as missing, and the typed text decides the tip: an
    // empty one asks for an amount, another is called incorrect. The other charges have their
    // count checked.
    const fees = this.isCharged ? this.chosen : [];
    return [
      ...super.getCheckData(),
      {
        text: feesTitle,
        value: this.chosen.length > 0,
        tip: `请选择${feesTitle}`,
        ignore: !this.isCharged,
      },
      ...fees.map(({ ID, ProjectName, Price, num }) =>
        ID === undefined
          ? {
              text: ProjectName,
              value: Price,
              tip: this.customText ? `${ProjectName}费用的金额不正确` : `请输入${ProjectName}费用的金额`,
            }
          : countCheck(ProjectName, num),
      ),
    ];
  }

  override submit(): unknown {
    // Needs the loaded form and state, both named in needs. Without fees, undefined is passed, so
    // charges left over from an earlier yes aren't written into the form.
    const form = withCheck(this.getState('form')!, this.postData, this.isCharged ? this.chosen : undefined);
    const StateID = this.getState('State')!.ID;
    // Built once and used both for sending and for the search below, so the two agree on form,
    // state and route.
    const way = { FormData: JSON.stringify(form), StateID, RouteID: Number(this.RouteID) };
    return this.send(repairRegister.transitState(way), {
      question: '确认登记？',
      creates: true,
      find: () => this.dispatch(repairRegister.find(way)),
      content: [this.postData, this.chosen],
      done: '登记成功！',
    });
  }

  /**
   * Closing the picker only hides it. The choice is what change and reset have already put into
   * selectItems, which the rows of the form show too.
   */
  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        <ChargeItemPicker
          visible={this.getState('showChargeItemsModal')}
          items={this.getState('chargeItems') ?? []}
          missing={this.renderMissing('chargeItems')}
          countOf={this.countOf}
          onChange={this.change}
          onReset={this.reset}
          onClose={() => this.inputData({ showChargeItemsModal: false })}
        />
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确认登记', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(RepairRegisterPage);
