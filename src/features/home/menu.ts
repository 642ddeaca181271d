import addressBook from '@tabler/icons/outline/address-book.svg?raw';
import books from '@tabler/icons/outline/books.svg?raw';
import warehouse from '@tabler/icons/outline/building-warehouse.svg?raw';
import bulb from '@tabler/icons/outline/bulb.svg?raw';
import calendarUser from '@tabler/icons/outline/calendar-user.svg?raw';
import clockCheck from '@tabler/icons/outline/clock-check.svg?raw';
import camera from '@tabler/icons/outline/device-cctv.svg?raw';
import remote from '@tabler/icons/outline/device-remote.svg?raw';
import engine from '@tabler/icons/outline/engine.svg?raw';
import packageExport from '@tabler/icons/outline/package-export.svg?raw';
import stamp from '@tabler/icons/outline/rubber-stamp.svg?raw';
import cart from '@tabler/icons/outline/shopping-cart.svg?raw';
import tool from '@tabler/icons/outline/tool.svg?raw';
import truckReturn from '@tabler/icons/outline/truck-return.svg?raw';
import urgent from '@tabler/icons/outline/urgent.svg?raw';
import userPlus from '@tabler/icons/outline/user-plus.svg?raw';
import { keepIfRoom } from '@/framework/utils/storage';
import { currentUser, hasRole, isUserIn, RoleCode } from '@/shared/currentUser';
import { firmSettings } from '@/shared/firmSettings';

export enum HomeMenu {
  process,
  wply,
  wybx,
  sjsb,
  equipment,
  pbgl,
  kqbk,
  zsk,
  securityVideo,
  remoteControl,
  lightingControl,
  fkyy,
  cgsq,
  thsq,
  wpkc,
  txl,
}

/** What the server lets the user do, by the names of its switches. */
export type Authority = Record<string, boolean | undefined>;

/** What decides which entries a user has. */
export interface MenuRights {
  authority: Authority;
  hasStock?: boolean;
  isInAddressbook?: boolean;
}

/** A place that the home page leads to. */
export interface MenuEntry {
  value: HomeMenu;
  title: string;
  /** The icon's classes in an icon font, which has two sets of them, and the drawing that shows without one. */
  icon: string;
  svg: string;
  /** The route, below the home page. */
  link: string;
}

const { process, wply, wybx, sjsb, equipment, pbgl, kqbk, zsk } = HomeMenu;
const { securityVideo, remoteControl, lightingControl, fkyy, cgsq, thsq, wpkc, txl } = HomeMenu;
const { ID, DeptName } = firmSettings.wyglc;

type Row = [value: HomeMenu, title: string, icon: string, svg: string, link: string];

const rows: Row[] = [
  [process, '流程审批', 'icon-gaizhang2', stamp, 'processCenter'],
  [wply, '物品领用', 'icon-chucha', packageExport, 'itemRequisition'],
  [wybx, '物业报修', 'icon-wuyebaoxiu', tool, 'workorderAddList?code=weixiu'],
  [sjsb, '事件上报', 'icon-baogaojiedu', urgent, 'workorderAddList?code=shijgd'],
  [equipment, '设备管理', 'icon-cboa', engine, 'equipment'],
  [pbgl, '排班管理', 'iconqc iconqc-paiban', calendarUser, 'scheduling'],
  [kqbk, '考勤补卡', 'icon-oakaoqin', clockCheck, 'attendanceRepair'],
  [zsk, '知识库', 'icon-edu-line', books, 'file'],
  [securityVideo, '安防视频', 'iconqc iconqc-jiankong1', camera, 'securityVideo'],
  [remoteControl, '远程控制', 'icon-shuju', remote, 'accessControl'],
  [lightingControl, '照明控制', 'icon-shuju', bulb, 'lightControl'],
  [fkyy, '访客邀约', 'icon-ren3', userPlus, 'applyVisit'],
  [cgsq, '采购申请', 'iconqc iconqc-caigoushenqing', cart, 'purchase'],
  [thsq, '退货申请', 'iconqc iconqc-tuihuozhong', truckReturn, 'return'],
  [wpkc, '物品库存', 'iconqc iconqc-lnav7', warehouse, 'stock'],
  [txl, '通讯录', 'icon-newren', addressBook, `oaContact/${ID}/${encodeURIComponent(DeptName)}`],
];

export const homeMenu = rows.map(
  ([value, title, icon, svg, link]): MenuEntry => ({ value, title, icon, svg, link }),
);

const hasFlag = (...flags: string[]) => flags.some(flag => localStorage.getItem(flag));

/** The duty accounts see what their duty needs, and no list of orders. */
function dutyMenu(): HomeMenu[] | undefined {
  if (hasFlag('IsBaoan')) return [wybx, sjsb, kqbk];
  if (hasFlag('IsBaojie')) return [wybx, sjsb];
  if (hasFlag('IsDurim', 'IsGaopz')) return [wybx, sjsb, equipment, zsk];
}

export const isOnDuty = (): boolean => dutyMenu() !== undefined;

/** The entries that the signed-in user has. */
export function menuOf({ authority, hasStock, isInAddressbook }: MenuRights): HomeMenu[] {
  const conditions: Partial<Record<HomeMenu, boolean>> = {
    [equipment]: authority.Equipment,
    [securityVideo]: authority.SecurityVideo,
    [remoteControl]: authority.RemoteControl,
    [lightingControl]: authority.LightingControl,
    [kqbk]: isUserIn('attendanceRepairUsers'),
    [wpkc]: hasStock,
    [txl]: isInAddressbook,
  };
  const limits = [hasRole(RoleCode.qctz) ? [process, wybx, sjsb, fkyy] : undefined, dutyMenu()];
  return homeMenu
    .map(({ value }) => value)
    .filter(value => !(value in conditions) || conditions[value])
    .filter(value => limits.every(limit => !limit || limit.includes(value)));
}

/** What the grid shows. Finding it takes several requests, so it is kept for this run, with the user whose it is. */
export interface KeptMenu {
  menus: HomeMenu[];
  showMoreMenu?: boolean;
}

export const keepMenu = (menu: KeptMenu): void =>
  void keepIfRoom(sessionStorage, 'menus', JSON.stringify({ ...menu, userID: currentUser.id }));

export function readKeptMenu(): KeptMenu | undefined {
  const { userID: owner, ...menu } = JSON.parse(sessionStorage.getItem('menus') ?? '{}');
  return owner === currentUser.id ? menu : undefined;
}
