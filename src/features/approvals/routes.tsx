import type { ReactNode } from 'react';
import { signatureRoutes } from '@/features/account/routes';
import { filesPreviewRoute } from '@/features/files/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const Approval = lazyPage(() => import('./pages/Approval'));
const ApprovalWeChat = lazyPage(() => import('./pages/ApprovalWeChat'));
const ApprovalCatalogue = lazyPage(() => import('./pages/ApprovalCatalogue'));
const ApprovalFrom = lazyPage(() => import('./pages/ApprovalFrom'));
const ApprovalFormSubmit = lazyPage(() => import('./pages/ApprovalFormSubmit'));
const ApprovalFromPreview = lazyPage(() => import('./pages/ApprovalFromPreview'));
const ApprovalDetail = lazyPage(() => import('./pages/ApprovalDetail'));
const ApprovalSubmit = lazyPage(() => import('./pages/ApprovalSubmit'));
const ApprovalReturn = lazyPage(() => import('./pages/ApprovalReturn'));

export const approvalRetunRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/return`} component={ApprovalReturn} />
);

/** A new request of one flow. */
export const approvalFromRoutes = ({ path }: Pick<Match, 'path'>) => (
  <PageRoute path={`${path}/form/:id`} component={ApprovalFrom}>
    {form => (
      <PageRoute path={`${form.path}/submit`} component={ApprovalFormSubmit}>
        {signatureRoutes}
      </PageRoute>
    )}
  </PageRoute>
);

/** A new request of one flow, for hosts that open its form directly. */
export const approvalFromAppRoutes = ({ path }: Match) => approvalFromRoutes({ path: `${path}/create` });

export const approvalCreateRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/catalogue/create`} component={ApprovalCatalogue}>
    {approvalFromRoutes}
  </PageRoute>
);

export const approvalSubmitRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/submit`} component={ApprovalSubmit}>
    {signatureRoutes}
  </PageRoute>
);

/** A form before there is any request. */
export const approvalFormPreviewRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/preview`} component={ApprovalFromPreview} />
);

/** What lies above a request: its documents, its second steps, and the requests that belong to it. */
const aboveDetail = (detail: Match) => (
  <RouteSwitch>
    {filesPreviewRoute({ match: detail })}
    {approvalRetunRoutes(detail)}
    {approvalDetailRelateRoute(detail)}
    {approvalSubmitRoutes(detail)}
    {signatureRoutes(detail)}
  </RouteSwitch>
);

/** A request that belongs to another one. */
export const approvalDetailRelateRoute = ({ path }: Match): ReactNode => (
  <PageRoute path={`${path}/detail/:id`} component={ApprovalDetail}>
    {aboveDetail}
  </PageRoute>
);

/** A request, with the tab that it was opened from. */
export const approvalDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/detail/:id/:type`} component={ApprovalDetail}>
    {aboveDetail}
  </PageRoute>
);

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

/** One list of requests, for links that open it. */
export const approvalWechatRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workflow/:type`} component={ApprovalWeChat}>
    {listRoutes}
  </PageRoute>
);
