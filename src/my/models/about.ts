import type { AppVersionInfo } from '@/api/home/records';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';
import { loadVersion } from '../versions';

export interface AboutState {
  /** The newest published version. */
  version?: AppVersionInfo;
  /** The label shows the version of the app in place of that of what it has loaded. */
  versionSwitch?: boolean;
}

application.model<AboutState>({
  namespace: 'about',
  state: {},
  reducers: standardReducers,
  effects: { getNewAppVersion: loading(loadVersion('version')) },
});
