import brandQq from '@tabler/icons/outline/brand-qq.svg?raw';
import brandWechat from '@tabler/icons/outline/brand-wechat.svg?raw';
import brandWeibo from '@tabler/icons/outline/brand-weibo.svg?raw';
import deviceMobile from '@tabler/icons/outline/device-mobile.svg?raw';
import mail from '@tabler/icons/outline/mail.svg?raw';
import { Button, Checkbox } from 'antd-mobile';
import { CountdownButton } from '@/framework/components/CountdownButton';
import { Icon } from '@/framework/components/Icon';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { SocialLoginType } from '@/framework/utils/host';
import { Validators } from '@/framework/validators';
import { appStatisticsEvents, trackEvent } from '@/shared/analytics';
import { isDefaultPassword } from '../defaultPassword';
import { type LoginState, LoginType } from '../signIn';
import { AccountFormPage, type Control } from './AccountFormPage';
import '../models/login';
import './login.css';

const { required, requiredTrue, cellphone, maxLength, minLength } = Validators;

const platforms = [
  { name: 'QQ', svg: brandQq, type: SocialLoginType.qq },
  { name: 'weixin', svg: brandWechat, type: SocialLoginType.wechat },
  { name: 'weibo', svg: brandWeibo, type: SocialLoginType.weibo },
];

/** The older login page: both ways to sign in on one screen, and the accounts of other platforms. */
export class BaseLoginPage extends AccountFormPage<LoginState> {
  static override namespace = 'login';
  override headerContent = '登录';
  override bodyClass = 'bg-white1';

  override componentDidMount(): void {
    void this.dispatch('hideLoading', { loginName: '', password: '' });
  }

  override componentWillUnmount(): void {
    this.inputData({ loginName: '', password: '' });
  }

  private get isPassword(): boolean {
    return this.getState('loginType') === LoginType.pwd;
  }

  private mobileControl: Control = { attr: 'loginName', name: '手机号码', checks: [required, cellphone] };

  validator(): boolean {
    const typed: Control[] = this.isPassword
      ? [
          { attr: 'loginName', name: '用户名', checks: [required] },
          { attr: 'password', name: '密码', checks: [required] },
        ]
      : [
          this.mobileControl,
          { attr: 'password', name: '验证码', checks: [required, maxLength(4), minLength(4)] },
        ];
    return this.passes([...typed, { attr: 'checked', name: '请阅读并同意用户协议', checks: [requiredTrue] }]);
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    if (!this.passes([this.mobileControl])) return;
    const data = { username: this.getState('loginName') };
    void this.dispatch({ type: 'sendVerifyCode', data, delay: start });
  };

  login = (): void => {
    if (!this.validator()) return;
    this.inputData({ loading: true });
    void this.dispatch({ type: 'submit', callback: this.enter });
    const { c_app_Myself_accountPasswordLogin, c_app_Myself_verificationCodeLogin } = appStatisticsEvents;
    trackEvent(this.isPassword ? c_app_Myself_accountPasswordLogin : c_app_Myself_verificationCodeLogin);
  };

  private enter = (password: string): void => {
    if (!isDefaultPassword(password)) return;
    toast.fail('登录密码太过简单，请修改密码', 1.5, () => this.goTo('pchangePassword/1'));
  };

  private changeMode = (): void => {
    if (this.isPassword) this.inputData({ loginType: LoginType.sms, password: '' });
    else void this.dispatch('swap');
    this.inputData({ loading: false });
  };

  private askPlatform(loginType: SocialLoginType): void {
    toast.loading('正在拉取...', 3);
    void this.dispatch({ type: 'thirdLogin', loginType, isLogin: true });
  }

  override renderBody() {
    const isBusy = Boolean(this.getState('loading'));
    return (
      <div className="login-step">
        <div className="login-height">
          {this.isPassword ? this.renderPasswordView() : this.renderSmsView()}
          <p className="line">
            <Checkbox
              checked={Boolean(this.getState('checked'))}
              onChange={checked => this.inputData({ checked })}
            >
              我已阅读并同意Tesmo+
            </Checkbox>
            <a className="link" onClick={() => this.goTo('agreement')}>
              《用户协议》
            </a>
          </p>
          <Button block color="primary" loading={isBusy} loadingText="登录中..." onClick={this.login}>
            登录
          </Button>
          <a className="link" onClick={this.changeMode}>
            {this.isPassword ? '免密登录' : '账号密码登录'}
          </a>
        </div>
        <div className="openId-box">
          {platforms.map(({ name, svg, type }) => (
            <a key={name} aria-label={name} onClick={() => this.askPlatform(type)}>
              <Icon name={name} svg={svg} />
            </a>
          ))}
        </div>
      </div>
    );
  }

  private renderSmsView() {
    return (
      <div className="phone-box">
        <h2 className="login-title">手机号快捷登录</h2>
        <p className="soft">新用户首次使用手机号快捷登录将自动创建账号</p>
        <div className="adm-list">
          {this.renderText({
            attr: 'loginName',
            title: <Icon name="shouji01" svg={deviceMobile} />,
            placeholder: '请输入手机号',
            digits: 11,
            extra: <CountdownButton content="获取验证码" start={this.sendVerifyCode} />,
          })}
          {this.renderText({
            attr: 'password',
            title: <Icon name="xinfeng8" svg={mail} />,
            placeholder: '请输入短信验证码',
            digits: 4,
            autoComplete: 'one-time-code',
          })}
        </div>
      </div>
    );
  }

  private renderPasswordView() {
    return (
      <div className="login-box">
        <h2 className="login-title">账号密码登录</h2>
        <p className="soft">新用户请选择手机号快捷登录</p>
        <div className="adm-list">
          {this.renderText({
            attr: 'loginName',
            title: null,
            placeholder: '请输入用户名、手机号或邮箱',
            autoComplete: 'username',
          })}
          {this.renderText({
            attr: 'password',
            title: null,
            type: 'password',
            placeholder: '请输入密码',
            autoComplete: 'current-password',
            extra: (
              <a className="link" onClick={() => this.goTo('/login/find')}>
                找回密码
              </a>
            ),
          })}
        </div>
      </div>
    );
  }
}

export const Page = connectPage(BaseLoginPage);
