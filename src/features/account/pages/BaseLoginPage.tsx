/*
 * Signs a person in by SMS code, by password or through another platform. The model's loginType
 * picks the fields, texts and links, and both modes write to the same two attrs, loginName and
 * password. Submitting goes through the model's submit, which gets no mode from here, while the
 * agreement box is checked along with the fields. After a successful sign-in a default password
 * sends the person on to change it.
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
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { product } from '@/shared/product';
import { isDefaultPassword } from '../defaultPassword';
import { type LoginState, LoginType } from '../loginState';
import { login } from '../models/login';
import { sendCode } from '../sendCode';
import { codeField, mobileField } from './fields';
import './login.css';

const { required, requiredTrue } = Validators;

/**
 * The name does triple duty as React key, icon name and spoken label, so it must be unique.
 */
const platforms = [
  { name: 'QQ', svg: brandQq, type: SocialLoginType.qq },
  { name: 'weixin', svg: brandWechat, type: SocialLoginType.wechat },
  { name: 'weibo', svg: brandWeibo, type: SocialLoginType.weibo },
];

/** The older login page: both ways to sign in on one screen, and the accounts of other platforms. */
export class BaseLoginPage extends FormPage<LoginState> {
  static override namespace = login.namespace;
  override headerContent = '登录';
  override bodyClass = 'bg-white1';
  override showFooter = false;
  override showloadingContent = '登录中...';

  private get isPassword(): boolean {
    // Any other value, even a missing one, counts as SMS mode.
    return this.getState('loginType') === LoginType.pwd;
  }

  override getFields(): FormEntry[] {
    // In SMS mode the attr password holds the code that was sent, not a password.
    if (!this.isPassword) return [mobileField('loginName', this.sendVerifyCode), codeField('password')];
    return [
      {
        title: '用户名',
        label: null,
        attr: 'loginName',
        placeholder: '请输入用户名、手机号或邮箱',
        checks: [required],
        autoComplete: 'username',
      },
      {
        type: 'password',
        title: '密码',
        label: null,
        attr: 'password',
        checks: [required],
        autoComplete: 'current-password',
      },
    ];
  }

  override getCheckData(): FormCheckItem[] {
    const terms = '请阅读并同意用户协议';
    // This item has no attr, so the filter in sendVerifyCode drops it: a code can be requested
    // before the box is ticked, but the full list includes it.
    return [
      ...super.getCheckData(),
      { text: terms, value: Boolean(this.getState('checked')), checks: [requiredTrue] },
    ];
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    // Narrows the checks to the number, because the code field is still empty at this point.
    if (!this.check(this.getCheckData().filter(({ attr }) => attr === 'loginName'))) return;
    void sendCode(start, () => this.dispatch(login.sendVerifyCode(this.postData.loginName)));
  };

  override async submit(): Promise<void> {
    const { loginName, password } = this.postData;
    const { c_app_Myself_accountPasswordLogin, c_app_Myself_verificationCodeLogin } = appStatisticsEvents;
    // Counted before the send, so failed attempts are included in the figures.
    trackEvent(this.isPassword ? c_app_Myself_accountPasswordLogin : c_app_Myself_verificationCodeLogin);
    const sent = await this.send(login.submit({ loginName, password }), { context: '' });
    // Stops after a failed sign-in, and after a good one whose password isn't a default. In SMS
    // mode the value tested here is the code.
    if (!sent || !isDefaultPassword(password)) return;
    // The move to the password page hangs on the toast's callback, so the message is seen first.
    toast.fail('登录密码太过简单，请修改密码', 1.5, () => this.goTo('pchangePassword/1'));
  }

  private changeMode = (): void => {
    // Both modes share this attr: without the delete, a code such as 482913 would turn up in the
    // password field after the switch. The loginName is kept.
    delete this.postData.password;
    // Going to SMS just sets the state; the way to password mode runs through the model's swap.
    if (this.isPassword) this.inputData({ loginType: LoginType.sms });
    else void this.dispatch(login.swap());
  };

  private askPlatform(type: SocialLoginType): void {
    // Shown before the dispatch, to cover the wait for the other platform. The result isn't
    // awaited here.
    toast.loading('正在拉取...', 3);
    void this.dispatch(login.thirdLogin(type, { isLogin: true }));
  }

  override renderBody() {
    return (
      <div className="login-step">
        <h2 className="login-title">{this.isPassword ? '账号密码登录' : '手机号快捷登录'}</h2>
        <p className="soft">
          {this.isPassword ? '新用户请选择手机号快捷登录' : '新用户首次使用手机号快捷登录将自动创建账号'}
        </p>
        {super.renderBody()}
        {this.isPassword && (
          <Tap className="link" onClick={() => this.goTo('/login/find')}>
            找回密码
          </Tap>
        )}
        <div className="line">
          <Checkbox
            checked={Boolean(this.getState('checked'))}
            onChange={checked => this.inputData({ checked })}
          >
            我已阅读并同意{product.name}
          </Checkbox>
          <Tap className="link" onClick={() => this.goTo('agreement')}>
            《用户协议》
          </Tap>
        </div>
        <Button block color="primary" onClick={this.beforeSubmit}>
          登录
        </Button>
        <Tap className="link" onClick={this.changeMode}>
          {this.isPassword ? '免密登录' : '账号密码登录'}
        </Tap>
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
}

export const Page = connectPage(BaseLoginPage);
