/*
 * Gives purchases and returns one common detail page: heading with status, applicant, goods, log,
 * and the buttons for what may be done. A subclass says which type it is, where its form lies, and
 * how to get and show its application. `materialActions` decides from the application which
 * actions are open, and this class supplies the text and the effect of each. The type travels with
 * most decisions, so that the model can pick the right service.
 */
import type { ReactNode } from 'react';
import {
  type MaterialAction,
  type MaterialApplication,
  MaterialAuditStatus,
  materialActions,
  statusAfterPass,
} from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import { AuditLog } from '@/components/AuditLog';
import type { DetailItem } from '@/components/DetailSections';
import { materialAuditBadge } from '@/components/materialAuditBadge';
import { formatDate } from '@/framework/utils/dates';
import { AuditDetailPage, type Decision, type Opening } from '@/shared/pages/AuditDetailPage';
import { pass, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';

const { Reject, Recall, Cancel } = MaterialAuditStatus;

/** An application to buy goods, or to send some back. */
export abstract class ApplicationDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  /** Purchases or returns. */
  abstract readonly type: ProcessItemType;
  /** The form that changes the application, below this page. */
  abstract readonly formPlace: string;

  /**
   * Undefined while the application isn't loaded; the buttons and the body both stay empty then.
   */
  abstract getApplication(): MaterialApplication | undefined;
  abstract getRows(application: MaterialApplication): DetailItem[];
  abstract renderGoods(application: MaterialApplication): ReactNode;

  /**
   * First describes every possible action, then returns those that are open, in the order
   * `materialActions` gives them.
   */
  override getDecisions(): (Decision | Opening)[] {
    const application = this.getApplication();
    if (!application) return [];
    const ID = this.id!;
    // Goes beside the data, not into it: the model reads `workOrderID` to choose between purchases
    // and returns.
    const kind = { workOrderID: this.type };
    // Builds question and message from one word: "撤回" gives "确认撤回？" and "撤回成功".
    const withdraw = (word: string, action: Decision['action']): Decision => ({
      text: word,
      question: `确认${word}？`,
      action,
      done: `${word}成功`,
    });
    // The record type demands an entry for each action, so a new one can't be forgotten here.
    // Nothing is sent while the entries are built; the effects run when called. The status after a
    // pass depends on the present one, so it is worked out from the application on show.
    const offers: Record<MaterialAction, Decision | Opening> = {
      reject: rejection(Reason => spDetail.audit({ ID, AuditStatus: Reject, Reason }, kind)),
      pass: pass(() => spDetail.audit({ ID, AuditStatus: statusAfterPass(application.AuditStatus) }, kind)),
      cancel: withdraw('取消', () => spDetail.cancel({ ID, AuditStatus: Cancel }, kind)),
      recall: withdraw('撤回', () => spDetail.recall({ ID, AuditStatus: Recall }, kind)),
      edit: { text: '编辑', onTap: () => this.goTo(this.formPlace) },
      settle: {
        text: '结算完成',
        question: '确认结算完成？',
        // Takes no type, because the model settles purchases only.
        action: () => spDetail.settle({ ID, SettlementStatus: 1 }),
        done: '结算成功',
      },
    };
    const actions = materialActions(application, this.type === ProcessItemType.cgsp);
    // The last action becomes the primary one, whatever its entry says. For reject and pass, index
    // 1 equals 2 - 1, so pass is primary; if another action followed, pass would lose its own
    // `primary: true`.
    return actions.map((action, index) => ({ ...offers[action], primary: index === actions.length - 1 }));
  }

  /**
   * The rows of the subclass follow the common ones within the same section, and the log is left
   * out when it is missing or empty.
   */
  override renderBody(): ReactNode {
    const application = this.getApplication();
    if (!application) return null;
    const { Applicant, Dept, InputTime, Logs } = application;
    return (
      <>
        <section className="card">
          <h2 className="title">
            【{this.headerContent}】{materialAuditBadge(application)}
          </h2>
        </section>
        {this.renderCommonDetail([
          {
            title: '申请信息',
            data: [
              { label: '申请人', value: Applicant },
              { label: '申请部门', value: Dept },
              { label: '申请日期', value: formatDate(InputTime, 'yyyy.MM.dd hh:mm') },
              ...this.getRows(application),
            ],
          },
        ])}
        {this.renderGoods(application)}
        {!!Logs?.length && <AuditLog title="工单进度" logs={Logs} />}
      </>
    );
  }
}
