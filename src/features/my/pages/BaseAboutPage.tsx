import type { ReactNode } from 'react';
import { tellRefusal } from '@/components/asking';
import { LinkRow } from '@/components/LinkRow';
import {
  cachedHotUpdateVersion,
  cachedVersion,
  checkNewVersion,
  getHotUpdateVersion,
  getVersion,
  hasShell,
  share,
} from '@/framework/bridge';
import { config } from '@/framework/config';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { toast } from '@/framework/toast';
import { debounce } from '@/framework/utils/timing';
import { product } from '@/shared/product';
import { type AboutState, about } from '../models/about';
import { isNewer } from '../versions';
import './AboutPage.css';

const ignore = () => {};

export function checkVersion(): void {
  if (hasShell()) tellRefusal(checkNewVersion());
  else toast.info('网页版重新打开即为最新版本');
}

/** What this app is, and whether there is a newer one. */
export class BaseAboutPage extends PageBase<AboutState> {
  static override namespace = about.namespace;
  override headerContent: ReactNode = '关于';
  /** The edition of the app that the server knows the versions of. */
  protected edition = 1;
  /** Stands before the version. */
  protected versionTitle = '版本号';
  /** The shell takes its time: a second tap would ask it again. */
  protected check = debounce(checkVersion, 5000, true);

  override componentDidMount(): void {
    void this.dispatch(about.getNewAppVersion({ EditionTypeID: this.edition, UpdateTypeID: 5 }));
    // The shell's answers may still be on their way.
    for (const ask of [getHotUpdateVersion, getVersion]) ask().then(() => this.refresh(), ignore);
  }

  private renderVersion(): string {
    return this.getState('versionSwitch')
      ? `${this.versionTitle}(K): ${cachedVersion || '0.0'}`
      : `${this.versionTitle}(R): ${cachedHotUpdateVersion || '0.0.0'}`;
  }

  /** Nothing is said before both versions are known. */
  protected renderUpdate(): ReactNode {
    const version = this.getState('version')?.Version;
    if (!version || !cachedHotUpdateVersion) return null;
    if (!isNewer(version, cachedHotUpdateVersion)) return '已是最新版本';
    return <span className="color-red">有新版本更新</span>;
  }

  protected renderShare(): ReactNode {
    return <LinkRow onTap={() => void share(config.server.shareApp)}>推荐给好友</LinkRow>;
  }

  override renderBody(): ReactNode {
    return (
      <>
        <div className="about-head">
          <img src={product.logo} alt="" />
          <button
            type="button"
            className="soft"
            onClick={() => this.inputData({ versionSwitch: !this.getState('versionSwitch') })}
          >
            {this.renderVersion()}
          </button>
        </div>
        <div className="adm-list">
          <LinkRow onTap={() => this.goTo('version')}>新功能介绍</LinkRow>
          {this.renderShare()}
          <LinkRow extra={this.renderUpdate()} onTap={() => this.check()}>
            版本更新
          </LinkRow>
        </div>
      </>
    );
  }
}

export const Page = connectPage(BaseAboutPage);
