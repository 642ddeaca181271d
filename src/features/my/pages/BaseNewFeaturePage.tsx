/*
 * Shows the remark of the version that is stored as hotversion. Mounting sends two queries for the
 * same edition, one by platform and one by update type; the body reads only the answer to the
 * second.
 */
import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { PageBase } from '@/framework/PageBase';
import { getPlatform, PlatformType } from '@/framework/utils/host';
import { aboutversion, type NewFeatureState } from '../models/aboutversion';
import './AboutPage.css';

/** What the newest version has brought. */
export class BaseNewFeaturePage extends PageBase<NewFeatureState> {
  static override namespace = aboutversion.namespace;
  override headerContent = '新功能介绍';
  override needs = ['hotversion'] as const;
  /**
   * Both queries read this on mounting, so a subclass can show another edition by overriding it.
   */
  protected edition = 1;

  protected getPlatform(): PlatformType | undefined {
    const platform = getPlatform();
    // Only ios is exchanged for iosAfter; other platforms, and undefined, go into the query as
    // they are.
    return platform === PlatformType.ios ? PlatformType.iosAfter : platform;
  }

  override componentDidMount(): void {
    const EditionTypeID = this.edition;
    void this.dispatch(aboutversion.getNewAppVersion({ typeID: this.getPlatform(), EditionTypeID }));
    void this.dispatch(aboutversion.getNewHotAppVersion({ EditionTypeID, UpdateTypeID: 5 }));
  }

  protected renderRemark(remark: string): ReactNode {
    return <div className="card new-features-text">{remark}</div>;
  }

  override renderBody(): ReactNode {
    const remark = this.getState('hotversion')?.Remark;
    // An empty remark is treated like a missing one.
    return remark ? this.renderRemark(remark) : <NoData />;
  }
}

export const Page = connectPage(BaseNewFeaturePage);
