/*
 * Shows the account's facts read-only, under a head with picture and name. It shares the
 * accountEdit model with the edit page, and asks it for the record on mounting and again on
 * return, so that changes saved there show up here. Until a user is in the state, header and body
 * draw nothing of the account.
 */
import { genderText } from '@/api/account/records';
import { ReadOnlyRow } from '@/components/FormRow';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { type AccountEditState, accountEdit } from '../models/accountEdit';
import { Avatar } from './Avatar';
import './AccountViewPage.css';

/** The facts of the account, and the way to change them. */
export class AccountViewPage extends PageBase<AccountEditState> {
  static override namespace = accountEdit.namespace;
  static ownState = [];
  override headerContent = '个人信息';
  override needs = ['user'] as const;

  override componentDidMount(): void {
    void this.dispatch(accountEdit.getUserInfo());
  }

  protected override onReturn(): void {
    // Without this second request the page could go on showing the facts from before an edit.
    void this.dispatch(accountEdit.getUserInfo());
  }

  goToEdit = (): void => this.goTo('edit');

  override renderHeaderRight() {
    return (
      <Tap className="link" onClick={this.goToEdit}>
        编辑
      </Tap>
    );
  }

  override renderHeader() {
    const user = this.getState('user');
    // With no user there are two cases: after a failure the plain header is drawn, otherwise no
    // header at all.
    if (!user) return this.renderFailed() ? super.renderHeader() : null;
    return (
      <div className="account-head">
        {super.renderHeader()}
        <div className="account-face">
          <Avatar size={90} path={this.getState('avatar')?.Image} />
          {user.NickName || user.UserName || user.RealName}
        </div>
      </div>
    );
  }

  renderCertifyInfo() {
    const company = this.getState('currentCompany');
    // The company decides for both rows: without it currentPark isn't shown, even if it is set.
    if (!company) return <ReadOnlyRow label="所在园区">当前园区未认证</ReadOnlyRow>;
    return (
      <>
        <ReadOnlyRow label="公司名称">{company}</ReadOnlyRow>
        <ReadOnlyRow label="所在园区">{this.getState('currentPark')}</ReadOnlyRow>
      </>
    );
  }

  override renderBody() {
    const user = this.getState('user');
    if (!user) return null;
    return (
      <section className="card">
        <ReadOnlyRow label="真实姓名">{user.RealName}</ReadOnlyRow>
        <ReadOnlyRow label="手机号码">{user.Mobile}</ReadOnlyRow>
        <ReadOnlyRow label="邮箱">{user.Email}</ReadOnlyRow>
        <ReadOnlyRow label="性别">{genderText(user.Gender)}</ReadOnlyRow>
        <ReadOnlyRow label="生日">{user.Birthday?.split('T')[0]}</ReadOnlyRow>
        {this.renderCertifyInfo()}
      </section>
    );
  }
}

export const Page = connectPage(AccountViewPage);
