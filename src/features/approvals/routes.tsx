import type { ReactNode } from 'react';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { unavailableRoutes } from '@/shared/unavailableRoutes';

const Approval = lazyPage(() => import('./pages/Approval'));
const ApprovalWeChat = lazyPage(() => import('./pages/ApprovalWeChat'));
const ApprovalCatalogue = lazyPage(() => import('./pages/ApprovalCatalogue'));
const ApprovalReturn = lazyPage(() => import('./pages/ApprovalReturn'));

export const approvalRetunRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/return`} component={ApprovalReturn} />
);

/** A new request of one flow. */
export const approvalFromRoutes = (match: Match): ReactNode => unavailableRoutes(match, ['form/:id']);

/** The same for hosts that open one form directly. */
export const approvalFromAppRoutes = ({ path, ...match }: Match): ReactNode =>
  approvalFromRoutes({ ...match, path: `${path}/create` });

export const approvalCreateRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/catalogue/create`} component={ApprovalCatalogue}>
    {approvalFromRoutes}
  </PageRoute>
);

/** A request, with the tab that it was opened from. */
export const approvalDetailRoutes = (match: Match): ReactNode =>
  unavailableRoutes(match, ['detail/:id/:type']);

const listRoutes = (list: Match) => (
  <RouteSwitch>
    {approvalRetunRoutes(list)}
    {approvalCreateRoutes(list)}
    {approvalDetailRoutes(list)}
  </RouteSwitch>
);

/** What waits for the user's decision, with all that can be done from there. */
export const approvalRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/approval`} component={Approval}>
    {listRoutes}
  </PageRoute>
);

/** The same, for links that open one of the lists. */
export const approvalWechatRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workflow/:type`} component={ApprovalWeChat}>
    {listRoutes}
  </PageRoute>
);
