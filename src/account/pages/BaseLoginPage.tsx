/*
 * Signs a person in by password or by texted code. Both ways share two fields of the state:
 * loginName holds a user name or a mobile number, and password holds a password or a code.
 * loginType picks the view and the checks; login validates, sets loading and dispatches submit
 * with enter as its callback. The platform buttons go round the form and dispatch thirdLogin.
 */
import brandQq from '@tabler/icons/outline/brand-qq.svg?raw';
import brandWechat from '@tabler/icons/outline/brand-wechat.svg?raw';
import brandWeibo from '@tabler/icons/outline/brand-weibo.svg?raw';
import { Button, Checkbox } from 'antd-mobile';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import type { CountdownButton } from '@/components/CountdownButton';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { SocialLoginType } from '@/framework/utils/host';
import { Validators } from '@/framework/validators';
import { isDefaultPassword } from '../defaultPassword';
import { AccountNamespace } from '../namespaces';
import { type LoginState, LoginType } from '../signIn';
import { AccountFormPage } from './AccountFormPage';
import { codeCheck, mobileCheck } from './checks';
import '../models/login';
import './login.css';

const { required, requiredTrue } = Validators;

/**
 * The type goes to thirdLogin; the name serves as React key, icon name and spoken label, so it
 * must be unique.
 */
const platforms = [
  { name: 'QQ', svg: brandQq, type: SocialLoginType.qq },
  { name: 'weixin', svg: brandWechat, type: SocialLoginType.wechat },
  { name: 'weibo', svg: brandWeibo, type: SocialLoginType.weibo },
];

/** The older login page: both ways to sign in on one screen, and the accounts of other platforms. */
export class BaseLoginPage extends AccountFormPage<LoginState> {
  static override namespace = AccountNamespace.login;
  override headerContent = '登录';
  override bodyClass = 'bg-white1';

  override componentDidMount(): void {
    void this.dispatch('hideLoading', { loginName: '', password: '' });
  }

  /**
   * The typed text lives in the model and not in the page, so without this it would still be there
   * after leaving.
   */
  override componentWillUnmount(): void {
    this.inputData({ loginName: '', password: '' });
  }

  /**
   * Any loginType other than pwd, including none at all, gives the view with the texted code.
   */
  private get isPassword(): boolean {
    return this.getState('loginType') === LoginType.pwd;
  }

  /**
   * The same two attributes get different checks: in password mode they must merely be filled in,
   * otherwise they must pass as a mobile number and a code.
   */
  validator(): boolean {
    const typed = this.isPassword
      ? [
          { attr: 'loginName', name: '用户名', checks: [required] },
          { attr: 'password', name: '密码', checks: [required] },
        ]
      : [mobileCheck('loginName'), codeCheck('password')];
    // The agreement comes last, so faults in the typed fields are told first. The checkbox isn't
    // drawn by renderText and gets no mark; the toast is the only sign.
    return this.passes([...typed, { attr: 'checked', name: '请阅读并同意用户协议', checks: [requiredTrue] }]);
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    // Neither the code nor the agreement is asked for yet; a valid number is enough to have a code
    // sent.
    if (!this.passes([mobileCheck('loginName')])) return;
    const data = { username: this.getState('loginName') };
    void this.dispatch({ type: 'sendVerifyCode', data, delay: start });
  };

  login = (): void => {
    if (!this.validator()) return;
    // Drives the button's spinner, and is set only after validation so that a refused form leaves
    // the button as it was.
    this.inputData({ loading: true });
    // Not waited for, so the event below counts attempts, including those that fail.
    void this.dispatch({ type: 'submit', callback: this.enter });
    const { c_app_Myself_accountPasswordLogin, c_app_Myself_verificationCodeLogin } = appStatisticsEvents;
    trackEvent(this.isPassword ? c_app_Myself_accountPasswordLogin : c_app_Myself_verificationCodeLogin);
  };

  /**
   * Gets the password from the submit effect and does something only for a default one: the person
   * is told, then taken to the page that changes it.
   */
  private enter = (password: string): void => {
    if (!isDefaultPassword(password)) return;
    // The change of page is given to the toast as a callback and not made right away, so that the
    // message can be read.
    toast.fail('登录密码太过简单，请修改密码', 1.5, () => this.goTo('pchangePassword/1'));
  };

  private changeMode = (): void => {
    // The field is about to hold a code, so the typed password is emptied; loginName is kept. The
    // way back is left to the swap effect.
    if (this.isPassword) this.inputData({ loginType: LoginType.sms, password: '' });
    else void this.dispatch('swap');
    // Runs for both directions, so a spinner from an earlier attempt doesn't carry over to the
    // other view.
    this.inputData({ loading: false });
  };

  /**
   * Needs no typed fields and runs no validator, so the agreement checkbox isn't asked for on this
   * way.
   */
  private askPlatform(loginType: SocialLoginType): void {
    toast.loading('正在拉取...', 3);
    void this.dispatch({ type: 'thirdLogin', loginType, isLogin: true });
  }

  override renderBody() {
    // The flag may be unset at first, and the button then counts as idle.
    const isBusy = Boolean(this.getState('loading'));
    return (
      <div className="login-step">
        <div className="login-height">
          {this.isPassword ? this.renderPasswordView() : this.renderSmsView()}
          <div className="line">
            <Checkbox
              checked={Boolean(this.getState('checked'))}
              onChange={checked => this.inputData({ checked })}
            >
              我已阅读并同意Tesmo+
            </Checkbox>
            <Tap className="link" onClick={() => this.goTo('agreement')}>
              《用户协议》
            </Tap>
          </div>
          <Button block color="primary" loading={isBusy} loadingText="登录中..." onClick={this.login}>
            登录
          </Button>
          <Tap className="link" onClick={this.changeMode}>
            {this.isPassword ? '免密登录' : '账号密码登录'}
          </Tap>
        </div>
        <div className="openId-box">
          {platforms.map(({ name, svg, type }) => (
            <Tap key={name} aria-label={name} onClick={() => this.askPlatform(type)}>
              <Icon name={name} svg={svg} />
            </Tap>
          ))}
        </div>
      </div>
    );
  }

  /**
   * The code is written to password, where submit's other mode keeps a real password; renderCode
   * limits it to four digits.
   */
  private renderSmsView() {
    return (
      <div className="phone-box">
        <h2 className="login-title">手机号快捷登录</h2>
        <p className="soft">新用户首次使用手机号快捷登录将自动创建账号</p>
        <div className="adm-list">
          {this.renderMobile({ attr: 'loginName', sendCode: this.sendVerifyCode })}
          {this.renderCode('password')}
        </div>
      </div>
    );
  }

  /**
   * Sets no digit limit, unlike the mobile field, because loginName may be a user name or an
   * e-mail address here.
   */
  private renderPasswordView() {
    return (
      <div className="login-box">
        <h2 className="login-title">账号密码登录</h2>
        <p className="soft">新用户请选择手机号快捷登录</p>
        <div className="adm-list">
          {this.renderText({
            attr: 'loginName',
            placeholder: '请输入用户名、手机号或邮箱',
            autoComplete: 'username',
          })}
          {this.renderText({
            attr: 'password',
            type: 'password',
            placeholder: '请输入密码',
            autoComplete: 'current-password',
            extra: (
              <Tap className="link" onClick={() => this.goTo('/login/find')}>
                找回密码
              </Tap>
            ),
          })}
        </div>
      </div>
    );
  }
}

export const Page = connectPage(BaseLoginPage);
