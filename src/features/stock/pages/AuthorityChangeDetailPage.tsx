/*
 * Shows one request about access rights or a card and lets an auditor reject or pass it. The
 * loaded detail steers everything: its Type picks the header and the way of passing, its Status
 * whether there are buttons at all. A card is passed at once, while a change of rights first needs
 * groups, chosen in a picker that opens from a confirm dialog. Which dialogs are open, the groups
 * and the fault live in the page state beside the detail.
 */
import type { ReactNode } from 'react';
import { AuthChangeAuditStatus, AuthChangeType } from '@/api/workorder/records';
import { ConfirmModal } from '@/components/ConfirmModal';
import { FormRow } from '@/components/FormRow';
import { authChangeStatusBadge } from '@/components/statusLabels';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { formatDateTime } from '@/framework/utils/dates';
import { AuditDetailPage, type Decision, type Opening } from '@/shared/pages/AuditDetailPage';
import { MultiSelectModal } from '@/shared/pickers/MultiSelectModal';
import { pass, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';

const { Pending, Pass, Reject } = AuthChangeAuditStatus;

interface AuthGroup {
  GroupName: string;
  GroupCode: string;
}

interface Dialogs {
  showPassModal?: boolean;
  showAuthGroup?: boolean;
  /** What the applicant is let into. */
  groups?: AuthGroup[];
  /** They were asked for and are still missing. */
  groupFault?: string;
}

/** Somebody asks to be let into more places, or gives his card back. */
export class AuthorityChangeDetailPage extends AuditDetailPage<SpDetailState & Dialogs> {
  static override namespace = spDetail.namespace;
  override needs = ['authorityChangeDetail'] as const;

  override load(): void {
    void this.dispatch(spDetail.getAuthorityChangeDetail(this.id!));
  }

  /**
   * This is false while the detail is still loading, too, so the header tests for the detail
   * first; otherwise every request would briefly be titled as a card matter.
   */
  private get isChange(): boolean {
    return this.getState('authorityChangeDetail')?.Type === AuthChangeType.AuthorityChange;
  }

  override renderHeaderContent(): ReactNode {
    if (!this.getState('authorityChangeDetail')) return '';
    return this.isChange ? '权限变更' : '卡片注销';
  }

  /**
   * Groups A and B become "A,B", and no choice gives an empty string. Names and codes are joined
   * from the same list, so both strings keep the same order.
   */
  private joinGroups(field: keyof AuthGroup): string {
    return (this.getState('groups') ?? []).map(group => group[field]).join();
  }

  /**
   * Only a pending request can be decided. For a change of rights the pass button merely opens the
   * dialog, and the decision is made in passWithGroups.
   */
  override getDecisions(): (Decision | Opening)[] {
    if (this.getState('authorityChangeDetail')?.Status !== Pending) return [];
    const ID = this.id!;
    return [
      rejection(ReturnReason => spDetail.checkAuthorityChange({ ID, Status: Reject, ReturnReason })),
      this.isChange
        ? { text: '通过', primary: true, onTap: () => this.inputData({ showPassModal: true }) }
        : pass(() => spDetail.checkAuthorityChange({ ID, Status: Pass })),
    ];
  }

  private passWithGroups = (): void => {
    const [GroupNames, GroupCodes] = [this.joinGroups('GroupName'), this.joinGroups('GroupCode')];
    // Without a group nothing is sent and the dialog stays open. The fault is kept in the state as
    // well as in the toast, so the row stays marked until the picker's ok clears it.
    if (!GroupNames) {
      const groupFault = '请选择变更权限';
      toast.fail(groupFault, 1);
      this.inputData({ groupFault });
      return;
    }
    // Only the dialog is closed here; the chosen groups stay in the state and are still there if
    // it is opened again.
    this.inputData({ showPassModal: false });
    void this.decide({
      action: () => spDetail.checkAuthorityChange({ ID: this.id!, GroupNames, GroupCodes, Status: Pass }),
      done: '审核通过成功',
    });
  };

  private renderPassModal(): ReactNode {
    const names = this.joinGroups('GroupName');
    return (
      <>
        <ConfirmModal
          visible={this.getState('showPassModal')}
          title="确认审核通过？"
          onClose={() => this.inputData({ showPassModal: false })}
          onOk={this.passWithGroups}
        >
          <div className="adm-list">
            <FormRow
              fault={this.getState('groupFault')}
              onClick={() => this.inputData({ showAuthGroup: true })}
            >
              {names || <span className="placeholder gray5">请选择权限</span>}
            </FormRow>
          </div>
        </ConfirmModal>
        <MultiSelectModal
          title="权限"
          visible={this.getState('showAuthGroup')}
          api="Q7415AuthCenter/Q7415AuthGroup/GetAll"
          labelAttr="GroupName"
          ok={groups => this.inputData({ groups, groupFault: undefined })}
          close={() => this.inputData({ showAuthGroup: false })}
        />
      </>
    );
  }

  /**
   * The dialogs are rendered only for a pending change of rights, the one case whose button can
   * open them. The reason for sending back gets a row only when the request was rejected.
   */
  override renderBody(): ReactNode {
    const change = this.getState('authorityChangeDetail');
    if (!change) return null;
    return (
      <>
        {this.renderCommonDetail([
          {
            title: '申请信息',
            data: [
              { label: '申请人', value: change.Proposer },
              { label: '状态', value: authChangeStatusBadge(change.Status) },
              { label: '申请时间', value: formatDateTime(change.InputTime) },
              { label: '手机号码', value: change.Mobile },
              { label: '实体卡号', value: change.CardNo },
              { label: '公司名称', value: change.CompName },
              { label: '申请描述', value: change.Remark },
              ...(change.Status === Reject ? [{ label: '退回原因', value: change.ReturnReason }] : []),
            ],
          },
        ])}
        {this.isChange && change.Status === Pending && this.renderPassModal()}
      </>
    );
  }
}

export const Page = connectPage(AuthorityChangeDetailPage);
