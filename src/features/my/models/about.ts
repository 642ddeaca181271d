import type { AppVersionInfo, VersionQuery } from '@/api/home/records';
import { appVersionService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

export interface AboutState {
  /** The newest published version. */
  version?: AppVersionInfo;
  /** The label shows the version of the app in place of that of what it has loaded. */
  versionSwitch?: boolean;
}

export const about = defineModel<AboutState>('about')({
  getNewAppVersion: load('version', ({ data }: { data: VersionQuery }) =>
    appVersionService.getAppVersion(data),
  ),
});
