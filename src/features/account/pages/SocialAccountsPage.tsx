import qq from '@tabler/icons/outline/brand-qq.svg?raw';
import wechat from '@tabler/icons/outline/brand-wechat.svg?raw';
import weibo from '@tabler/icons/outline/brand-weibo.svg?raw';
import type { SocialAccount } from '@/api/account/records';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import { showAlert } from '@/components/dialogs';
import { LinkRow } from '@/components/LinkRow';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { SocialPlatform } from '@/framework/utils/host';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type AccountBindState, accountBindMobile } from '../models/accountBindMobile';
import { platformNamed } from '../socialPlatforms';

const { c_app_Myself_weChatBind, c_app_Myself_qqBind, c_app_Myself_weiboBind } = appStatisticsEvents;

const rows = [
  {
    label: '微信',
    platform: SocialPlatform.WeChat,
    icon: 'weixin2',
    svg: wechat,
    event: c_app_Myself_weChatBind,
  },
  { label: 'QQ', platform: SocialPlatform.QQ, icon: 'qq2', svg: qq, event: c_app_Myself_qqBind },
  { label: '微博', platform: SocialPlatform.WeiBo, icon: 'weibo', svg: weibo, event: c_app_Myself_weiboBind },
];
type Row = (typeof rows)[number];

/** Links the account with those at other platforms. */
export class SocialAccountsPage extends ModelPage<AccountBindState> {
  static override namespace = accountBindMobile.namespace;
  static ownState = [];
  override headerContent = '社交账号';
  override showloading = false;

  override componentDidMount(): void {
    if (!this.bindFromAddress()) void this.dispatch(accountBindMobile.accountAccess());
  }

  /** A sign-in at a platform comes back with its code in the address, while the page stands. */
  override shouldComponentUpdate(next: ComponentProps, nextState: object): boolean {
    return (
      next.location?.search !== this.props.location?.search || super.shouldComponentUpdate(next, nextState)
    );
  }

  override componentDidUpdate(before: ComponentProps): void {
    super.componentDidUpdate(before);
    if (before.location?.search !== this.props.location?.search) this.bindFromAddress();
  }

  private bindFromAddress(): boolean {
    const code = this.getSearchParam('thirdcode');
    if (!code) return false;
    const thirdType = this.getSearchParam('type');
    void this.send(accountBindMobile.socialGetThirdAccountBindAction({ thirdType, code }), {
      context: '',
      done: '绑定成功',
      leave: false,
    });
    return true;
  }

  getItem(platform: string): SocialAccount | undefined {
    return this.getState('social')?.find(({ OpenPlatformCode }) => OpenPlatformCode === platform);
  }

  isBind(platform: string): boolean {
    return Boolean(this.getItem(platform));
  }

  unBind = (row: Row): void => {
    if (!this.getState('social')) return;
    const [question, confirm] = this.isBind(row.platform)
      ? ['是否解除绑定？', this.unbindConfirm]
      : ['是否绑定社交账号？', this.bindConfirm];
    showAlert(question, undefined, [{ text: '取消' }, { text: '确认', onTap: () => confirm(row) }]);
  };

  private unbindConfirm = async ({ platform }: Row): Promise<void> => {
    const { OpenID: openID } = this.getItem(platform)!;
    const sent = await this.send(accountBindMobile.accountUnBindAction({ openID, code: platform }), {
      context: '',
    });
    if (sent?.answer) toast.success('解除绑定成功');
  };

  private bindConfirm = ({ platform, event }: Row): void => {
    const { type } = platformNamed(platform);
    void this.dispatch(accountBindMobile.socialThirdLogin(type, { isLogin: false }));
    trackEvent(event);
  };

  override renderBody() {
    const isLoaded = this.getState('social') !== undefined;
    return (
      <div className="adm-list">
        {rows.map((row, index) => (
          <LinkRow
            key={row.platform}
            icon={<Icon name={row.icon} svg={row.svg} className={`color-${index}`} />}
            extra={isLoaded && (this.isBind(row.platform) ? '已绑定' : '未绑定')}
            onTap={() => this.unBind(row)}
          >
            {row.label}
          </LinkRow>
        ))}
      </div>
    );
  }
}

export const Page = connectPage(SocialAccountsPage);
