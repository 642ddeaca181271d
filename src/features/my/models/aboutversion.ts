/*
 * Keeps two answers of the same version service side by side: both effects pass the caller's query
 * on through one function and differ only in the state field that they fill.
 */
import type { AppVersionInfo, VersionQuery } from '@/api/home/records';
import { appVersionService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

export interface NewFeatureState {
  version?: AppVersionInfo;
  /** The newest version that phones load by themselves. */
  hotversion?: AppVersionInfo;
}

const ask = ({ data }: { data: VersionQuery }) => appVersionService.getAppVersion(data);

export const aboutversion = defineModel<NewFeatureState>('aboutversion')({
  getNewAppVersion: load('version', ask),
  getNewHotAppVersion: load('hotversion', ask),
});
