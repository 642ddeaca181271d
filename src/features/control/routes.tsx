import { workorderCreateRoutes } from '@/features/workorder/createRoutes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { withRight } from '@/shared/withRight';

const AccessControlPage = withRight(
  'RemoteControl',
  lazyPage(() => import('./pages/AccessControlPage')),
);
const LightControlPage = withRight(
  'LightingControl',
  lazyPage(() => import('./pages/LightControlPage')),
);
const SecurityVideoPage = withRight(
  'SecurityVideo',
  lazyPage(() => import('./pages/SecurityVideoPage')),
);
const VideoPlaybackPage = lazyPage(() => import('./pages/VideoPlaybackPage'));

export const remoteControlRoutes = ({ path }: Match) => (
  <RouteSwitch>
    <PageRoute path={`${path}/accessControl`} component={AccessControlPage} />
    <PageRoute path={`${path}/lightControl`} component={LightControlPage} />
  </RouteSwitch>
);

export const securityVideoRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/securityVideo`} component={SecurityVideoPage}>
    {workorderCreateRoutes}
  </PageRoute>
);

export const h5PlaybackRoutes = ({ path }: Match) => (
  <PageRoute root path={`${path}/h5Playback`} component={VideoPlaybackPage} />
);
