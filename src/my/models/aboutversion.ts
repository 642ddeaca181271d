/*
 * Keeps two version records side by side, version and hotversion. Each has its own effect, built
 * by the same loader from the name of the field, so either can be loaded without the other.
 */
import type { AppVersionInfo } from '@/api/home/records';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';
import { telling } from '@/shared/commonEffects';
import { loadVersion } from '../versions';

export interface NewFeatureState {
  version?: AppVersionInfo;
  /** The newest version that phones load by themselves. */
  hotversion?: AppVersionInfo;
}

application.model<NewFeatureState>({
  namespace: 'aboutversion',
  state: {},
  reducers: standardReducers,
  effects: {
    getNewAppVersion: telling(loadVersion('version')),
    getNewHotAppVersion: loading(loadVersion('hotversion'), { isPage: true }),
  },
});
