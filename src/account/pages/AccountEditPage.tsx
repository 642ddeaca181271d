/*
 * Edits the facts of the account and saves them together. Each change goes into the model through
 * inputData, while the picture made ready for upload stays on the page as a promise. submit
 * validates, waits for that promise and then sends saveData, so a save tapped right after picking
 * a picture still carries it.
 */
import { Gender, genderText } from '@/api/account/records';
import { DatePicker } from '@/components/DatePicker';
import { FormRow } from '@/components/FormRow';
import { Picker } from '@/components/Picker';
import { transformPic } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { formatDate, parseDate } from '@/framework/utils/dates';
import { Validators } from '@/framework/validators';
import { avatarForm } from '../avatarForm';
import type { AccountEditState } from '../models/accountEdit';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { Avatar } from './Avatar';

/**
 * Built once from the enum; the labels come from genderText, which also writes the row's text, so
 * both read alike.
 */
const genders = [Gender.Man, Gender.Woman].map(value => ({ label: genderText(value), value }));
/**
 * Months count from zero, so this is the first of January 1900.
 */
const earliestBirthday = new Date(1900, 0, 1);

/** Changes the facts of the account, all in one save. */
export class AccountEditPage extends AccountFormPage<AccountEditState> {
  static override namespace = AccountNamespace.accountEdit;
  static ownState = [];
  override headerContent = '个人信息编辑';
  /** What the server has must not arrive over what is being typed. */
  override showloading = true;
  /** The head picture as it goes up; on iOS the shell makes it smaller first. */
  private prepared?: Promise<File>;

  override componentDidMount(): void {
    void this.dispatch('getAccountInfo');
  }

  /**
   * Takes the first picked file and ignores the rest; an empty pick changes nothing, so an earlier
   * picture stays.
   */
  loadAvatarFile = ([picture]: File[]): void => {
    if (!picture) return;
    // The browser's reported type is tested, such as image/png; a file with an empty type is
    // turned down.
    if (!/image/i.test(picture.type)) {
      toast.fail('请选择图片文件。');
      return;
    }
    // The picture as picked goes into the state at once, so the avatar can show it while the
    // upload version is still being made.
    this.inputData({ picture });
    // If the conversion rejects, the picked file itself takes its place, so submit can await this
    // without a catch. A second pick replaces the promise, and the last one is sent.
    this.prepared = transformPic(picture, { isCompressed: true }).catch(() => picture);
  };

  validator(): boolean {
    // A real name already on the user wins over the typed one. With a RealName of "Li" and an
    // empty RealNameedit the required check gets "Li" and passes, which matters because no input
    // is drawn for the name then.
    return this.passes([
      { attr: 'NickName', name: '昵称', checks: [Validators.required] },
      {
        attr: 'RealNameedit',
        value: this.getState('user')?.RealName || this.getState('RealNameedit'),
        name: '真实姓名',
        checks: [Validators.required],
      },
      { attr: 'Email', name: '邮箱', checks: [Validators.email] },
    ]);
  }

  submit = async (): Promise<void> => {
    if (!this.validator()) return;
    // Undefined when no picture was picked; the avatar field is then undefined too, and no form is
    // built.
    const picture = await this.prepared;
    await this.send('saveData', {
      avatar: picture && avatarForm(picture),
      callback: () => this.goBackAfter('修改成功', 2),
    });
  };

  renderAvatar() {
    return (
      <FormRow title="头像" className="row">
        <Avatar
          size={56}
          path={this.getState('avatar')?.Image}
          picture={this.getState('picture')}
          onPick={this.loadAvatarFile}
        />
      </FormRow>
    );
  }

  renderRealName() {
    // A name that is already there is shown as plain text; only without one does the row become an
    // input, which writes to RealNameedit and leaves user alone.
    const name = this.getState('user')?.RealName;
    if (name) {
      return (
        <FormRow title="真实姓名" className="certifyLight">
          {name}
        </FormRow>
      );
    }
    return this.renderText({ attr: 'RealNameedit', title: '真实姓名', placeholder: '请输入真实姓名' });
  }

  renderGender() {
    const gender = this.getState('Gender');
    return (
      <Picker
        title="选择性别"
        options={genders}
        value={gender}
        onConfirm={chosen => this.inputData({ Gender: chosen })}
      >
        <FormRow title="性别">{genderText(gender)}</FormRow>
      </Picker>
    );
  }

  renderBirthday() {
    // The state keeps the birthday as text while the picker works with a Date, so it is parsed
    // here and formatted again on confirming. Without a parsed date the row shows its placeholder.
    const birthday = parseDate(this.getState('Birthday'));
    return (
      <DatePicker
        value={birthday}
        minDate={earliestBirthday}
        maxDate={new Date()}
        onConfirm={date => this.inputData({ Birthday: formatDate(date) })}
      >
        <FormRow title="生日">
          {birthday ? formatDate(birthday) : <span className="placeholder">请选择日期</span>}
        </FormRow>
      </DatePicker>
    );
  }

  override renderBody() {
    return (
      <div className="adm-list">
        {this.renderAvatar()}
        {this.renderText({ attr: 'NickName', title: '昵称', placeholder: '请输入昵称' })}
        {this.renderRealName()}
        {this.renderText({ attr: 'Email', title: '邮箱', placeholder: '请输入邮箱', inputMode: 'email' })}
        {this.renderGender()}
        {this.renderBirthday()}
      </div>
    );
  }

  override renderFooter() {
    // There is no submit button until the state holds a user, so the form can't be sent from here
    // before that.
    return this.getState('user') && this.renderSubmit('修改', this.submit);
  }
}

export const Page = connectPage(AccountEditPage);
