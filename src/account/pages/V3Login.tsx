/*
 * Signs a person in with a password, or takes a mobile number and leads on to the page for the SMS
 * code. Both ways share one form, the `loginName` in the state and the consent box; `loginType`
 * picks the fields and what a submit does. A password sign-in runs through `submit` and
 * `getUserUnits` to `enter`, which opens the home page or, for a default password, the page to
 * change it. Pages opened with `goTo` lie on top while this one stays mounted, so late answers and
 * leftover input need care.
 */
import { Button, Checkbox } from 'antd-mobile';
import { Tap } from '@/components/Tap';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import { toastError } from '@/framework/loading';
import { PageBase, type PageProps } from '@/framework/PageBase';
import { toast } from '@/framework/toast';
import { composeControl, ValidatorControl, Validators } from '@/framework/validators';
import { product } from '@/shared/product';
import { checkLoginMobile } from '../checkLoginMobile';
import { isDefaultPassword } from '../defaultPassword';
import { AppAccountNamespace } from '../namespaces';
import { type LoginState, LoginType } from '../signIn';
import { digitsOf } from './digitsOf';
import { LoginField } from './LoginField';
import '../models/login2';

/**
 * Serves as the validator's error, the toast of the mobile way and the label of the checkbox.
 */
const unread = '请阅读并同意隐私政策和用户协议';

export class V3Login extends PageBase<LoginState> {
  static override namespace = AppAccountNamespace.login;
  static override defaultProps = { classPrefix: 'view login' };
  override headerContent = '登录';
  override showheader = false;
  override showloading = false;
  override bodyClass = 'bg-white1';

  constructor(props: PageProps & ComponentProps<LoginState>) {
    super(props);
    // The starting values: password sign-in, consent not given, button idle.
    this.dispatch('hideLoading', { loginType: LoginType.pwd, checked: false, loading: false });
  }

  /** "Back" from the home page leads here after a sign-in with a code. */
  override componentDidMount(): void {
    // An inexact match means that a page below this route is being opened, which a jump home would
    // cut off.
    if (this.isAuth() && this.props.match?.isExact) this.jump('/');
  }

  override componentWillUnmount(): void {
    this.forgetTyped();
  }

  private forgetTyped(): void {
    // The entries live in the model's state, not in the fields, so a typed password has to be
    // emptied there.
    this.inputData({ loginName: '', password: '' });
  }

  loginNameValidator = () =>
    composeControl([Validators.required], { value: this.getState('loginName'), name: '用户名' });

  /**
   * Gives the messages for consent, name and password in that order, or undefined when nothing is
   * wrong.
   */
  validator = (): string[] | undefined =>
    ValidatorControl(
      composeControl([Validators.requiredTrue], {
        value: this.getState('checked'),
        errors: { required: unread },
      }),
      this.loginNameValidator(),
      composeControl([Validators.required], { value: this.getState('password'), name: '密码' }),
    )?.();

  login = (): void => {
    toast.hide();
    const missing = this.validator();
    if (missing) {
      toast.fail(missing.join(','));
      return;
    }
    // Set only after the checks, so that a refused form never leaves the button spinning.
    this.inputData({ loading: true });
    this.dispatch({
      type: 'submit',
      error: toastError,
      // The password travels on with `getUserUnits` because `enter` still has to judge it once the
      // units are there.
      callback: (passwd: string) =>
        this.dispatch({ type: 'getUserUnits', data: { passwd }, resaultBack: this.enter }),
    });
  };

  private enter = ({ passwd }: { passwd: string }): void => {
    if (!isDefaultPassword(passwd)) {
      // "Back" doesn't lead from the home page to a sign-in that is done.
      this.jump('/');
      return;
    }
    // The callback waits for the toast to close, so the message can be read before the page
    // changes.
    toast.fail('登录密码太过简单，请修改密码', 1.5, () => {
      // This page stays under the next one.
      this.forgetTyped();
      // Without this the button would still be spinning when the user comes back from changing the
      // password.
      this.inputData({ loading: false });
      this.goTo('change/password/1');
    });
  };

  private checkMobile = async (): Promise<void> => {
    const mobile = this.getState('loginName');
    // Consent and an empty number are settled without a request. `isOnTop` is asked last, after
    // the wait, so that a slow answer opens nothing over another page.
    if (!this.getState('checked')) toast.fail(unread);
    else if (!mobile) toast.fail('请输入手机号码');
    else if ((await checkLoginMobile(mobile)) && this.isOnTop()) this.goTo('code');
  };

  override renderBody() {
    const isPassword = this.getState('loginType') === LoginType.pwd;
    // Chosen per render and run by the form's submit event, so the Enter key and the button do the
    // same in both modes.
    const submit = isPassword ? this.login : this.checkMobile;
    return (
      <form
        noValidate
        onSubmit={event => {
          // The browser would otherwise send the form itself and reload the app.
          event.preventDefault();
          void submit();
        }}
      >
        <img className="login-logo" src={product.logo} width="105" height="105" alt="" />
        <h1 className="title">{product.name}</h1>
        <div className="login-tabs login-list">
          {isPassword ? this.renderPasswordFields() : this.renderMobileField()}
        </div>
        <p className="line">
          <Tap
            className="link"
            onClick={() => this.inputData({ loginType: isPassword ? LoginType.sms : LoginType.pwd })}
          >
            {isPassword ? '短信验证码登录' : '账号密码登录'}
          </Tap>
          <Tap className="link soft countdown" onClick={() => this.goTo('forgetPassword')}>
            忘记密码?
          </Tap>
        </p>
        <Button
          block
          color="primary"
          className="mt30 boxshadow"
          type="submit"
          loading={isPassword && this.getState('loading')}
          loadingText="登录"
        >
          {isPassword ? '登录' : '下一步'}
        </Button>
        {this.renderUserAgreement()}
      </form>
    );
  }

  private renderPasswordFields() {
    return (
      <>
        <LoginField
          placeholder="请输入用户名"
          name="username"
          autoComplete="username"
          value={this.getState('loginName')}
          onChange={loginName => this.inputData({ loginName })}
        />
        <LoginField
          placeholder="请输入密码"
          name="password"
          type="password"
          autoComplete="current-password"
          enterKeyHint="go"
          value={this.getState('password')}
          onChange={password => this.inputData({ password })}
        />
      </>
    );
  }

  /**
   * Writes the same `loginName` as the password mode, so the text is carried over when the mode
   * changes. `digitsOf` cleans each edit: `+86 138-0000-0000` becomes `13800000000`.
   */
  private renderMobileField() {
    return (
      <LoginField
        label={<span className="areacode">+86</span>}
        placeholder="手机号码"
        type="tel"
        autoComplete="tel-national"
        enterKeyHint="next"
        clearable
        value={this.getState('loginName')}
        onChange={text => this.inputData({ loginName: digitsOf(text) })}
      />
    );
  }

  /**
   * Ticking only stores `checked`; the two submit ways enforce it. `Boolean` keeps the box
   * controlled while the state holds no value yet.
   */
  renderUserAgreement() {
    return (
      <div className="line agree">
        <Checkbox
          aria-label={unread}
          checked={Boolean(this.getState('checked'))}
          onChange={checked => this.inputData({ checked })}
        />
        <Tap className="link" onClick={() => this.goTo('agreement')}>
          隐私政策
        </Tap>
        和
        <Tap className="link" onClick={() => this.goTo('tactics')}>
          用户协议
        </Tap>
      </div>
    );
  }
}

export const Page = connectPage(V3Login);
