/*
 * Shows one application for permanent access and lets an auditor pass or refuse it. The ID from
 * the route drives everything: it loads the detail into the model and the attachments beside it,
 * and it is sent along with the decision. `AuditDetailPage` takes the buttons from `getDecisions`
 * and the content from `renderBody`, both of which read the detail from the model's state.
 */
import type { ReactNode } from 'react';
import { PermanentAuditStatus } from '@/api/visitors/records';
import { StepLog } from '@/components/StepLog';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { type ApplyPermanentState, applyPermanent } from '../models/applyPermanent';
import { permanentStatusBadge } from '../permanentStatusBadge';

const { Wait, Success, Refuse } = PermanentAuditStatus;

/** Somebody asks to work in the park for a stated period. */
export class PermanentDetailPage extends AuditDetailPage<ApplyPermanentState> {
  static override namespace = applyPermanent.namespace;
  override headerContent = '常驻申请详情';
  override needs = ['detail'] as const;
  /**
   * Read once, when the page is constructed. The page has to be mounted by a route with a
   * `permanentID`, as the `!` only quiets the compiler and a missing match would throw.
   */
  override id: string = this.props.match!.params.permanentID;

  override componentDidMount(): void {
    super.componentDidMount();
    // The attachments are asked for by the ID alone, so they need not wait for the detail.
    void this.loadAttach(this.id);
  }

  override load(): void {
    void this.dispatch(applyPermanent.getDetail(this.id));
  }

  override getDecisions(): Decision[] {
    // Covers two cases: an application already decided on offers no buttons, and neither does one
    // that has not loaded, since undefined differs from `Wait` too.
    if (this.getState('detail')?.AuditStatus !== Wait) return [];
    const ID = this.id;
    return [
      {
        text: '驳回',
        asksWhy: '确认驳回？',
        // The reason typed into the prompt arrives as the argument and is saved with the status.
        action: AuditFailReason => applyPermanent.cancel({ ID, AuditStatus: Refuse, AuditFailReason }),
        done: '驳回成功',
      },
      {
        text: '通过',
        primary: true,
        question: '确认审核通过？',
        // Goes through the same effect as a refusal; only the status differs, and no reason is
        // sent.
        action: () => applyPermanent.cancel({ ID, AuditStatus: Success }),
        done: '审核通过成功',
      },
    ];
  }

  override renderBody(): ReactNode {
    const application = this.getState('detail');
    // The first render may come before the detail does.
    if (!application) return null;
    // The default for `AuditLogs` lets the step log below map over an empty list when an
    // application comes without one.
    const { Name, PermanentStartDate, PermanentEndDate, AuditStatus, AuditLogs = [] } = application;
    const days = [PermanentStartDate, PermanentEndDate].map(date => formatDate(date, 'yyyy.MM.dd'));
    // Made once, as both the heading card and the table of details show the period.
    const period = joinNonEmpty(days, ' - ');
    return (
      <>
        <section className="card">
          <h2 className="title">
            [常驻申请] {Name}
            {permanentStatusBadge(application)}
          </h2>
          <p className="soft">常驻日期：{period}</p>
          {AuditStatus === Refuse && <p className="color-red">拒绝原因：{application.AuditFailReason}</p>}
        </section>
        {this.renderCommonDetail([
          {
            title: '常驻信息',
            data: [
              { label: '姓名', value: Name },
              { label: '手机', value: application.Mobile },
              { label: '性别', value: application.Sex === 1 ? '男' : '女' },
              { label: '身份证', value: application.IDCard },
              { label: '所属单位', value: application.Company },
              { label: '常驻单位', value: application.PermanentUnit },
              { label: '常驻事由', value: application.PermanentReason },
              { label: '常驻周期', value: period },
              {
                label: '人脸信息',
                picProps: { tableName: 'Q7415PermanentStaffAuditRecord', customType: 0 },
              },
            ],
          },
        ])}
        <StepLog
          title="工单进度"
          steps={AuditLogs.map(({ OperateTime, Operate, StatusDesc }) => ({
            time: formatDate(OperateTime, 'yyyy.MM.dd hh:mm:ss'),
            lines: [
              <span key="step" className="green2">
                {Operate}：{StatusDesc}
              </span>,
            ],
          }))}
        />
      </>
    );
  }
}

export const Page = connectPage(PermanentDetailPage);
