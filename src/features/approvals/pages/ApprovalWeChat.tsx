/*
 * Shows the lists of `Approval` with a model of its own and on a tab named by the route. Only the
 * tab, the tracking and the number of a row differ; the rest is inherited.
 */
import type { ReactNode } from 'react';
import type { ApprovalListItem } from '@/api/approvals/records';
import { TaskTab } from '@/api/flowstate/records';
import { connectPage } from '@/framework/connectPage';
import { approvalWeChat } from '../models/approval';
import { Approval, TABs } from './Approval';

/** The lists of requests, for links that open one of them. */
export class ApprovalWeChat extends Approval {
  static override namespace = approvalWeChat.namespace;
  protected override readonly model = approvalWeChat;

  override componentDidMount(): void {
    const named = Number.parseInt(this.props.match!.params.type ?? '', 10);
    const tabIndex = TABs.some(({ value }) => value === named) ? named : TaskTab.TODO;
    // Set before the parent's mounting code runs, so that it finds the tab in place.
    this.inputData({ tabIndex });
    super.componentDidMount();
  }

  /** Only visits of the client itself are counted. */
  protected override track(): void {}

  protected override numberOf({ ProjectNumber, SerialNumber, ID }: ApprovalListItem): ReactNode {
    return ProjectNumber || SerialNumber || ID;
  }
}

export const Page = connectPage(ApprovalWeChat);
