/*
 * Rates a record in a dialog laid over the caller's page. The caller names the record by table, ID
 * and title; satisfaction, tags and free text live in the store of the evaluate model, which is
 * started on mounting with the class of tags. Confirming checks the tags and then sends the
 * rating, and the caller learns the outcome through success or cancel.
 */
import { TextArea } from 'antd-mobile';
import type { ReactNode } from 'react';
import { ConfirmModal } from '@/components/ConfirmModal';
import { Fault } from '@/components/FormRow';
import { connectPage } from '@/framework/connectPage';
import type { Id } from '@/framework/http/HttpService';
import { toast } from '@/framework/toast';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type EvaluateState, evaluate } from '../models/evaluate';
import { Rating, tagsAt } from './Rating';

interface EvaluateModalProps {
  title?: string;
  /** The class of the tags to choose from. */
  evaluateTagClassCode?: string;
  bindTableName: string;
  bindTableID: Id;
  /** What the rated record is called. */
  bindTableValue?: string;
  cancel: () => void;
  success: () => void;
}

/** Asks how satisfied the user is. It is there while it is asked. */
export class EvaluateModal extends ModelPage<EvaluateState, EvaluateModalProps> {
  static override namespace = evaluate.namespace;
  static ownState = [];
  /**
   * Lives on the instance and not in the store, so setting it draws nothing by itself: submit
   * calls refresh for that, and the handler of Rating goes on to inputData.
   */
  private fault?: string;

  override componentDidMount(): void {
    void this.dispatch(evaluate.initPage(this.props.evaluateTagClassCode));
  }

  private submit = (): void => {
    const { bindTableName, bindTableID, bindTableValue, success } = this.props;
    const { satisfaction, evaluateTags, selectTagTexts } = this.store;
    // A tag is demanded where the chosen satisfaction offers some. If tagsAt gives an empty list,
    // the rating goes out without tags.
    if (tagsAt(satisfaction, evaluateTags).length && !selectTagTexts.length) {
      this.fault = '请评价标签';
      toast.fail(this.fault);
      this.refresh();
      return;
    }
    const rated = { BindTableName: bindTableName, BindTableID: bindTableID, title: bindTableValue };
    void this.send(evaluate.orderEvaluateAction(rated), {
      creates: true,
      // Searches with the same `rated` that is sent, so that both speak of the same record.
      find: () => this.dispatch(evaluate.find(rated)),
      content: [satisfaction, selectTagTexts, this.getState('content')],
      after: success,
      done: '评价成功',
      leave: false,
    });
  };

  override render(): ReactNode {
    const { title = '评价', cancel } = this.props;
    return (
      <ConfirmModal visible title={title} onClose={cancel} onOk={this.submit}>
        <p>请对我们的服务做出评价</p>
        <Rating
          satisfaction={this.getState('satisfaction')}
          evaluateTags={this.getState('evaluateTags')}
          selectTagTexts={this.getState('selectTagTexts')}
          onChange={change => {
            // Any new choice takes the complaint away, even if a tag is still missing; the next
            // submit checks again.
            this.fault = undefined;
            this.inputData({ ...change });
          }}
        />
        <Fault text={this.fault} />
        <TextArea
          rows={3}
          autoSize={{ minRows: 3 }}
          placeholder="填写更多评价"
          value={this.getState('content')}
          onChange={content => this.inputData({ content })}
        />
      </ConfirmModal>
    );
  }
}

export const Page = connectPage(EvaluateModal);
