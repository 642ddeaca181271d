/*
 * Edits the account's facts and head picture. The model loads the record, fill copies the editable
 * part into postData, and a save sends postData together with the avatar form. A chosen picture
 * lives in two fields: the raw file for the preview and a promise of the file to send.
 */
import { Gender, genderText } from '@/api/account/records';
import { Foot } from '@/components/Foot';
import { transformPic } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { avatarForm } from '../avatarForm';
import { type AccountEditState, accountEdit, type PersonEdit } from '../models/accountEdit';
import { Avatar } from './Avatar';
import { usualBirthday } from './fields';

const { required, email } = Validators;
const genders = [Gender.Man, Gender.Woman].map(value => ({ label: genderText(value), value }));

/** Changes the facts of the account, all in one save. */
export class AccountEditPage extends FormPage<AccountEditState> {
  static override namespace = accountEdit.namespace;
  override headerContent = '个人信息编辑';
  override needs = ['user'] as const;
  override postData: PersonEdit = {};
  /** The head picture that the user has just chosen. */
  private picture?: File;
  /** The head picture as it goes up; on iOS the shell makes it smaller first. */
  private prepared?: Promise<File>;

  override componentDidMount(): void {
    // The form is filled from the callback, once the model has the user.
    void this.dispatch(accountEdit.getUserInfo(undefined, { callback: this.fill }));
  }

  private fill = ({ user }: AccountEditState): void => {
    // Relies on user being present in the state that the callback receives. Gender here is the
    // person's value and hides the imported enum within this method.
    const { ID, NickName, Email, Gender, Birthday } = user!;
    this.id = ID;
    this.inputPostData({ NickName, Email, Gender, Birthday });
  };

  /**
   * An empty choice keeps the earlier picture. A file whose type doesn't contain "image", such as
   * "application/pdf" or an empty type, is turned down with a message and also leaves the earlier
   * one in place.
   */
  loadAvatarFile = ([picture]: File[]): void => {
    if (!picture) return;
    if (!/image/i.test(picture.type)) {
      toast.fail('请选择图片文件。');
      return;
    }
    this.picture = picture;
    // Preparation starts at once, while the person goes on editing. If it rejects, the promise
    // yields the picture as chosen, so a failed conversion doesn't stop the save.
    this.prepared = transformPic(picture, { isCompressed: true }).catch(() => picture);
    this.refresh();
  };

  override getFields(): FormEntry<keyof PersonEdit>[] {
    // A real name that is already on record shows as a plain row. Without one the person must
    // enter it, under the attr RealNameedit.
    const name = this.getState('user')?.RealName;
    const path = this.getState('avatar')?.Image;
    return [
      {
        type: 'row',
        title: '头像',
        className: 'row',
        children: <Avatar size={56} path={path} picture={this.picture} onPick={this.loadAvatarFile} />,
      },
      { title: '昵称', attr: 'NickName', checks: [required] },
      name
        ? { type: 'row', title: '真实姓名', className: 'certifyLight', children: name }
        : { title: '真实姓名', attr: 'RealNameedit', checks: [required] },
      { title: '邮箱', attr: 'Email', checks: [email] },
      {
        type: 'select',
        title: '性别',
        pickerTitle: '选择性别',
        valueAttr: 'Gender',
        dataSource: genders,
      },
      {
        type: 'date',
        title: '生日',
        attr: 'Birthday',
        placeholder: '请选择日期',
        minDate: '1900-01-01',
        maxDate: new Date(),
        openAt: usualBirthday,
      },
    ];
  }

  override async submit(): Promise<void> {
    // Waits for a picture that is still being prepared. With none chosen this gives undefined, and
    // so avatar is undefined too.
    const picture = await this.prepared;
    const avatar = picture && avatarForm(picture);
    await this.send(accountEdit.saveData(this.postData, { avatar }), { context: '', done: '修改成功' });
  }

  override renderFooter() {
    return <Foot buttons={[{ text: '修改', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(AccountEditPage);
