/*
 * Draws the page of the signed-in person: a header with picture and name, a card on the state of
 * the face check, a menu and the button for signing out. Three separate requests fill the model
 * state on mounting and again on return, and the parts of the page cope with their data missing,
 * so that nothing waits for the rest. Menu entries are routes for goTo, apart from the one that
 * clears the cache. The footer draws the tab bar.
 */
import mobile from '@tabler/icons/outline/device-mobile.svg?raw';
import edit from '@tabler/icons/outline/edit.svg?raw';
import eraser from '@tabler/icons/outline/eraser.svg?raw';
import faceID from '@tabler/icons/outline/face-id.svg?raw';
import info from '@tabler/icons/outline/info-circle.svg?raw';
import lock from '@tabler/icons/outline/lock.svg?raw';
import userEdit from '@tabler/icons/outline/user-edit.svg?raw';
import type { ReactNode } from 'react';
import type { AccountFaceInfo } from '@/api/stock/records';
import { FaceChangeAuditStatus } from '@/api/workorder/records';
import { giveUpFiles } from '@/components/attachments/giveUpFiles';
import { CachedImage } from '@/components/CachedImage';
import { confirmClearCache } from '@/components/device';
import { LinkRow } from '@/components/LinkRow';
import { Tap } from '@/components/Tap';
import { user } from '@/features/account/models/user';
import { getHotUpdateVersion, getVersion, isGesture } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { isAnonymous } from '@/framework/http/authProvider';
import { PageBase } from '@/framework/PageBase';
import person from '@/framework/pictures/person.svg';
import { cacheCurrentUser, currentUser } from '@/shared/currentUser';
import { TabBarContext } from '@/shared/tabbar/AppTabBar';
import { isCertified, type MyState, my } from '../models/my';
import './PersonalPage.css';

/**
 * Each route is handed to goTo as it stands, so a new entry needs a matching path below this page.
 * The exception is 'cleanCache', which open catches before it gets there.
 */
const personalMenuEntries = [
  { title: '修改密码', route: 'change/password/0', svg: lock },
  { title: '手机换绑', route: 'changeMobile', svg: mobile },
  { title: '建议反馈', route: 'create/yjfk', svg: edit },
  { title: '清理缓存', route: 'cleanCache', svg: eraser },
  { title: '关于我们', route: 'about', svg: info },
];

/** What the card says about the newest request for another face photo, and what its button offers. */
function describeFace(card: AccountFaceInfo) {
  // The order of the cases matters. An open request comes before the certificate, so a certified
  // person who has asked for another photo reads that it is being looked at. The certificate and
  // the photo decide only when the newest request is neither waiting nor rejected, or when there
  // is none.
  const { Status, ReturnReason } = card.FaceChange ?? {};
  if (Status === FaceChangeAuditStatus.Wait) return { text: '您的提交正在审核中...', action: '审核中' };
  if (Status === FaceChangeAuditStatus.Reject) {
    return { text: `变更驳回：${ReturnReason ?? ''}`, action: '查看', isRejected: true };
  }
  if (isCertified(card)) return { text: '您已认证成功', action: '已认证' };
  // A photo that is there but not certified falls through to the last line, which shows
  // PicValidRemark in red.
  if (!card.FacePhoto) return { text: '未认证', action: '查看' };
  return { text: card.PicValidRemark ?? '', action: '查看', isRejected: true };
}

/** The person who is signed in, and all that belongs to the account. */
export class PersonalPage extends PageBase<MyState> {
  static override namespace = my.namespace;
  override bodyClass = 'bg-white1';
  /** The page can be used at once, to sign out above all. */
  override showloading = false;

  override componentDidMount(): void {
    this.load();
    // The answers are not used here, and the page does not wait for them.
    for (const ask of [getHotUpdateVersion, getVersion, isGesture]) void ask();
    // A failure is swallowed, since the page can be drawn without this call.
    cacheCurrentUser().catch(() => {});
  }

  /** What was changed on the page above shows here too. */
  protected override onReturn(): void {
    this.load();
  }

  private load(): void {
    void this.dispatch(my.getPersonInfoAction());
    void this.dispatch(my.getHeadImageAction());
    void this.dispatch(my.getHumanFace());
  }

  private openInfo = (): void => this.goTo('info');

  private open = (route: string): void => (route === 'cleanCache' ? confirmClearCache() : this.goTo(route));

  /** Until the account is there, the name that the device knows. */
  private get name(): string {
    const account = this.getState('info')?.Account;
    // The `||` catches an empty name as well as a missing one. Once the account is loaded its
    // RealName alone counts: when that is empty the text for a missing name follows, and
    // currentUser.name is not tried.
    return isAnonymous() ? '请点击登录' : (account ? account.RealName : currentUser.name) || '未设置昵称';
  }

  /** The department in the unit of the sign-in; that of the main position, if there is one. */
  private get deptName(): string | undefined {
    // UnitID is compared strictly with a number, hence the conversion of the unit of the sign-in.
    const positions = (this.getState('info')?.Positions ?? []).filter(
      ({ UnitID }) => UnitID === Number(currentUser.unitID),
    );
    // With a part-time position A and a full one B in this unit the answer is B, whatever their
    // order. With A alone it is A, and with no position in the unit it is undefined, which leaves
    // the line under the name empty.
    return (positions.find(({ IsPartTime }) => !IsPartTime) ?? positions[0])?.DeptName;
  }

  override renderHeader(): ReactNode {
    const picture = this.transformUrl(this.getState('headImage')?.Image, person);
    return (
      <header className="adm-nav-bar person-bar">
        <Tap className="person" onClick={this.openInfo}>
          <CachedImage src={picture} width={56} height={56} radius="50%" />
          <span className="lines">
            <strong className="ellipsis">{this.name}</strong>
            <span className="soft">{this.deptName}</span>
          </span>
        </Tap>
        <Tap className="header-button" aria-label="个人信息" onClick={this.openInfo}>
          <Icon svg={userEdit} />
        </Tap>
      </header>
    );
  }

  /** Nothing is said about the face before it is known. */
  renderFace(): ReactNode {
    // Before the first request there may be no load record at all; the default makes that count as
    // loading and not as an empty answer.
    const { isLoading = true, hasFailed } = this.loadOf('humanFace') ?? {};
    // Of people without an access card the server may know nothing.
    const face = this.getState('humanFace') ?? (isLoading || hasFailed ? undefined : {});
    // The empty object counts as a known face, so a finished load without a record is described
    // too and does not stay on the loading text. Data in the state also wins over a failed reload;
    // the failure is shown only when there is nothing else to show.
    const { text, action, isRejected } = face
      ? describeFace(face)
      : { text: hasFailed ? '没有加载出来' : '加载中...', action: '查看' };
    return (
      <section className="my-face">
        <Icon svg={faceID} className="iconoa" />
        <div className="lines">
          <strong>人脸认证</strong>
          <p className={isRejected ? 'color-red' : 'soft'}>{text}</p>
        </div>
        <button type="button" className="adm-button" onClick={() => this.goTo(`face/${currentUser.id}`)}>
          {action}
        </button>
      </section>
    );
  }

  override renderBody(): ReactNode {
    return (
      <>
        {this.renderFace()}
        <div className="adm-list my-entries">
          {personalMenuEntries.map(({ title, route, svg }) => (
            <LinkRow key={route} icon={<Icon svg={svg} />} onTap={() => this.open(route)}>
              {title}
            </LinkRow>
          ))}
        </div>
        {!isAnonymous() && (
          <div className="my-logout">
            <button type="button" className="adm-button adm-button-block" onClick={this.signOut}>
              退出登录
            </button>
          </div>
        )}
      </>
    );
  }

  private signOut = async (): Promise<void> => {
    // Signing out waits for giveUpFiles and is dropped when its answer is falsy; the person then
    // stays signed in.
    if (await giveUpFiles()) void this.dispatch(user.logout());
  };

  override renderFooter(): ReactNode {
    // The context holds the component itself, not an element, so it can be given the props of this
    // page.
    return <TabBarContext.Consumer>{TabBar => <TabBar {...this.props} type="my" />}</TabBarContext.Consumer>;
  }
}

export const Page = connectPage(PersonalPage);
