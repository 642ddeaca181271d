import { type ReactNode, useEffect, useState } from 'react';
import type { ParentTask, RelateFile, TaskLogs } from '@/api/approvals/records';
import { LinkRow } from '@/components/LinkRow';
import { type ApprovalDetailState, approvalDetail } from '@/features/approvals/models/approvalDetail';
import { approvalReturn } from '@/features/approvals/models/approvalReturn';
import { ApprovalChoose } from '@/features/approvals/pages/ApprovalChoose';
import { ApprovalReturnChoose } from '@/features/approvals/pages/ApprovalReturnChoose';
import { ApprovalTabs } from '@/features/approvals/pages/ApprovalTabs';
import { approvalRetunRoutes, approvalRoutes, approvalWechatRoutes } from '@/features/approvals/routes';
import { connectPage } from '@/framework/connectPage';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { ModelPage } from '@/shared/pages/ModelPage';
import { signIn } from '../signIn';

interface PartsState extends ApprovalDetailState {
  open?: 'ways' | 'back';
  parentTask?: ParentTask;
  logs?: TaskLogs;
  relateFiles?: RelateFile[];
}

/** What is chosen for a request, and what has happened to it. */
class PartsPage extends ModelPage<PartsState> {
  static override namespace = approvalDetail.namespace;
  static ownState = [];
  override headerContent = '审批选择与日志';
  override needs = ['form'] as const;
  private readonly id = Number(this.props.match!.params.id);

  override componentDidMount(): void {
    void this.dispatch(approvalDetail.getWorkFlowDetail({ ProjectID: this.id }));
    void this.dispatch(approvalDetail.getTaskLogs(this.id));
    void this.dispatch(approvalDetail.getRelateFiles({ ProjectID: this.id }));
  }

  private openReturn = (): void => {
    void this.dispatch(approvalReturn.input({ form: this.getState('form') }));
    this.goTo('return');
  };

  override renderBody(): ReactNode {
    const form = this.getState('form');
    if (!form) return null;
    const open = this.getState('open');
    const route = this.getState('route');
    const approvals = this.getState('approvals');
    const close = () => this.inputData({ open: undefined });
    return (
      <>
        <section className="adm-list">
          <LinkRow
            extra={[route?.RouteName, ...(approvals ?? []).map(({ RealName }) => RealName)].join(' ')}
            onTap={() => this.inputData({ open: 'ways' })}
          >
            审批人
          </LinkRow>
          <LinkRow
            extra={this.getState('parentTask')?.CurNode}
            onTap={() => this.inputData({ open: 'back' })}
          >
            退回节点
          </LinkRow>
          <LinkRow onTap={this.openReturn}>退回</LinkRow>
        </section>
        <ApprovalTabs
          logs={this.getState('logs')}
          missing={this.renderPart('logs', () => null)}
          relateFiles={this.getState('relateFiles')}
          onOpen={id => this.goTo(`/approvals/parts/${id}`)}
        />
        <ApprovalChoose
          isOpen={() => open === 'ways'}
          {...{ form, route, approvals, close }}
          confirm={(chosen, people) =>
            this.inputData({ open: undefined, route: chosen, approvals: people, isChosen: true })
          }
        />
        <ApprovalReturnChoose
          isOpen={() => open === 'back'}
          ProjectID={this.id}
          parentTask={this.getState('parentTask')}
          close={close}
          confirm={parentTask => this.inputData({ open: undefined, parentTask })}
        />
      </>
    );
  }
}

const Parts = connectPage(PartsPage);

/** Who is signed in stands in the address, so that a test can be several people: `?as=zhoumin`. */
function SignedIn({ children }: { children: ReactNode }) {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const name = new URLSearchParams(window.location.hash.split('?')[1]).get('as') ?? 'chenzhiyuan';
    void signIn(name)
      .then(storeCurrentUser)
      .then(() => setReady(true));
  }, []);
  return isReady && children;
}

export default {
  title: '审批',
  pages: { 审批: '/approval', 我发起的审批: '/workflow/2', 审批选择与日志: '/parts/20422' },
  routes: (match: Match) => (
    <SignedIn>
      {approvalRoutes(match)}
      {approvalWechatRoutes(match)}
      <PageRoute path={`${match.path}/parts/:id`} component={Parts}>
        {approvalRetunRoutes}
      </PageRoute>
    </SignedIn>
  ),
};
