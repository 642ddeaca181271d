import { Button } from 'antd-mobile';
import { Tap } from '@/components/Tap';
import { Tick } from '@/components/Tick';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import { PageBase, type PageProps } from '@/framework/PageBase';
import { toast } from '@/framework/toast';
import { failureText, toastError } from '@/framework/toastError';
import { digitsOf } from '@/framework/utils/numbers';
import { quiet } from '@/framework/utils/quiet';
import { composeControl, isMobileNumber, ValidatorControl, Validators } from '@/framework/validators';
import { product } from '@/shared/product';
import { isDefaultPassword } from '../defaultPassword';
import { type LoginState, LoginType } from '../loginState';
import { loadSignIn, login2 } from '../models/login2';
import { LoginField } from './LoginField';

const unread = '请阅读并同意隐私政策和用户协议';

interface V3LoginState {
  /** Why nobody has been signed in. It stands until something is changed. */
  fault?: string;
}

export class V3Login extends PageBase<LoginState, {}, V3LoginState> {
  static override namespace = login2.namespace;
  static override defaultProps = { classPrefix: 'view login' };
  override headerContent = '登录';
  override showheader = false;
  override showloading = false;
  override bodyClass = 'bg-white1';

  constructor(props: PageProps & ComponentProps<LoginState>) {
    super(props);
    this.inputData({ loginType: LoginType.pwd, checked: false, loading: false });
  }

  /** "Back" from the home page leads here after a sign-in with a code. */
  override componentDidMount(): void {
    quiet(loadSignIn());
    if (this.isAuth() && this.props.match?.isExact) this.jump('/');
  }

  override componentWillUnmount(): void {
    this.forgetTyped();
  }

  private forgetTyped(): void {
    this.inputData({ loginName: '', mobile: undefined, password: '' });
  }

  private change(data: Partial<LoginState>): void {
    this.setState({ fault: undefined });
    this.inputData(data);
  }

  private tell(fault: string): void {
    toast.fail(fault);
    this.setState({ fault });
  }

  loginNameValidator = () =>
    composeControl([Validators.required], { value: this.getState('loginName'), name: '用户名' });

  validator = (): string[] | undefined =>
    ValidatorControl(
      composeControl([Validators.requiredTrue], {
        value: this.getState('checked'),
        errors: { required: unread },
      }),
      this.loginNameValidator(),
      composeControl([Validators.required], { value: this.getState('password'), name: '密码' }),
    )?.();

  login = async (): Promise<void> => {
    toast.hide();
    const missing = this.validator();
    if (missing) {
      this.tell(missing.join(','));
      return;
    }
    const password = this.getState('password');
    this.change({ loading: true });
    try {
      await this.dispatch(login2.submit());
    } catch (failure) {
      this.inputData({ loading: false });
      toastError(failure);
      this.setState({ fault: failureText(failure) });
      return;
    }
    this.enter(password);
  };

  private enter(password?: string): void {
    if (!isDefaultPassword(password)) {
      // "Back" doesn't lead from the home page to a sign-in that is done.
      this.jump('/');
      return;
    }
    toast.fail('登录密码太过简单，请修改密码', 1.5, () => {
      // This page stays under the next one.
      this.forgetTyped();
      this.inputData({ loading: false });
      this.goTo('change/password/1');
    });
  }

  private checkMobile = async (): Promise<void> => {
    const mobile = this.getState('mobile');
    if (!this.getState('checked')) this.tell(unread);
    else if (!mobile) this.tell('请输入手机号码');
    else if ((await this.mayReceiveCode(mobile)) && this.isOnTop()) this.goTo('code');
  };

  private async mayReceiveCode(mobile: string): Promise<boolean> {
    try {
      return await (await loadSignIn()).checkLoginMobile(mobile);
    } catch (failure) {
      toastError(failure);
      return false;
    }
  }

  /** A name that is a number may be the one to send the code to. */
  private turnToMobile = (): void => {
    const { loginName, mobile } = this.store;
    this.change({ loginType: LoginType.sms, mobile: isMobileNumber(loginName) ? loginName : mobile });
  };

  override renderBody() {
    const isPassword = this.getState('loginType') === LoginType.pwd;
    const submit = isPassword ? this.login : this.checkMobile;
    const { fault } = this.state;
    return (
      <form
        noValidate
        onSubmit={event => {
          event.preventDefault();
          void submit();
        }}
      >
        <img className="login-logo" src={product.logo} width="105" height="105" alt="" />
        <h1 className="title">{product.name}</h1>
        <div className="login-tabs login-list">
          {isPassword ? this.renderPasswordFields() : this.renderMobileField()}
          {fault && <p className="fault">{fault}</p>}
        </div>
        <p className="line">
          <Tap
            className="link"
            onClick={isPassword ? this.turnToMobile : () => this.change({ loginType: LoginType.pwd })}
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
          onChange={loginName => this.change({ loginName })}
        />
        <LoginField
          placeholder="请输入密码"
          name="password"
          type="password"
          autoComplete="current-password"
          enterKeyHint="go"
          value={this.getState('password')}
          onChange={password => this.change({ password })}
        />
      </>
    );
  }

  private renderMobileField() {
    return (
      <LoginField
        label={<span className="areacode">+86</span>}
        placeholder="手机号码"
        type="tel"
        autoComplete="tel-national"
        enterKeyHint="next"
        clearable
        value={this.getState('mobile')}
        onChange={text => this.change({ mobile: digitsOf(text) })}
      />
    );
  }

  renderUserAgreement() {
    return (
      <div className="line agree">
        <Tick
          name={unread}
          isTicked={!!this.getState('checked')}
          onTick={checked => this.change({ checked })}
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
