/*
 * Rates the order named in the address, with the evaluate model and the Rating control, a comment
 * and a box for staying anonymous. Mounting starts the model with a fixed class of tags, and the
 * fields write to its store. The button at the foot goes through the inherited beforeSubmit, while
 * submit sends what the store holds. Leaving then goes back and counts the rating for the
 * statistics.
 */
import { Checkbox, TextArea } from 'antd-mobile';
import type { ReactNode } from 'react';
import { trackEvent } from '@/api/analytics/analytics';
import { parkStatisticsEvents } from '@/api/analytics/parkEvents';
import { Foot } from '@/components/Foot';
import { FormBlock } from '@/components/FormRow';
import { connectPage } from '@/framework/connectPage';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem } from '@/shared/pages/formFields';
import { type EvaluateState, evaluate } from '../models/evaluate';
import { Rating } from './Rating';

const { evaluationRepairOrder, evaluatePendingOrders } = parkStatisticsEvents;

/** Rates an order, of work or of a resource, on a page of its own. */
export class EvaluatePage extends FormPage<EvaluateState> {
  static override namespace = evaluate.namespace;
  override headerContent = '评价';
  override inModel = true;

  override componentDidMount(): void {
    void this.dispatch(evaluate.initPage('RESOURCE/dingdpj'));
  }

  override getCheckData(): FormCheckItem[] {
    // The comment is the one thing listed as required; neither satisfaction nor tags are named
    // here. The faultAt call in renderBody repeats this text and attribute, so change them
    // together.
    return [{ text: '评论内容', attr: 'content', checks: [Validators.required] }];
  }

  override submit(): unknown {
    const { title, type, orderId } = this.props.match!.params;
    // The type in the address picks the table: '1' is a resource order, and any other value, such
    // as '2', falls to the work orders.
    const BindTableName = type === '1' ? 'TQResourceOrder' : 'TQWorkOrder';
    const rated = { BindTableName, BindTableID: orderId, title };
    const { satisfaction, selectTagTexts, content, IsAnonymous } = this.store;
    return this.send(evaluate.evaluateAction(rated), {
      creates: true,
      find: () => this.dispatch(evaluate.find(rated)),
      content: [satisfaction, selectTagTexts, content, IsAnonymous],
      done: '评价成功',
      leave: this.leave,
    });
  }

  /** Whoever has come from the order itself goes back to where that was opened. */
  private leave = (): void => {
    // Taken before going back, so that the tests below judge the address of this page and not the
    // one that follows.
    const address = window.location.href;
    // One step back would end at the order itself, so an address with one of these words goes two.
    // The words may stand anywhere in it, the query included, but their case must fit:
    // "workorderDetail" matches, "workorderdetail" doesn't.
    if (/Detail|ticket_gdgl/.test(address)) this.goBackOver(2);
    else this.goBack();
    // This test and the next are independent: an address with both words counts both events, and
    // one with neither counts none.
    if (address.includes('apply')) trackEvent(evaluationRepairOrder);
    if (address.includes('order')) trackEvent(evaluatePendingOrders);
  };

  override renderBody(): ReactNode {
    return (
      <>
        <section className="card">
          <h2 className="title">{this.props.match!.params.title}</h2>
        </section>
        <FormBlock title="满意度：">
          <Rating
            satisfaction={this.getState('satisfaction')}
            evaluateTags={this.getState('evaluateTags')}
            selectTagTexts={this.getState('selectTagTexts')}
            onChange={change => this.inputData({ ...change })}
          />
        </FormBlock>
        <FormBlock title="评论内容" required fault={this.faultAt('评论内容', 'content')}>
          <TextArea
            rows={5}
            autoSize={{ minRows: 5 }}
            placeholder="写下您的评价吧"
            value={this.getState('content')}
            onChange={content => this.inputData({ content })}
          />
          <Checkbox
            checked={!!this.getState('IsAnonymous')}
            onChange={IsAnonymous => this.inputData({ IsAnonymous })}
          >
            匿名评价
          </Checkbox>
        </FormBlock>
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确认提交', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(EvaluatePage);
