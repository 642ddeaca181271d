import { isMe } from '@/api/account/currentUser';
import { contactName, type PersonalContact } from '@/api/contactPersons/records';
import { askToCall } from '@/components/asking';
import { showAlert } from '@/components/dialogs';
import { byLetter } from '@/framework/utils/lists';
import { getAvatarLetter } from '@/framework/utils/names';

const close = [{ text: '取消' }];

/** Calls a contact person, after asking. */
export function dialContact(number?: string): void {
  if (number) askToCall('拨号提示', `您确定要拨打${number}？`, number);
  else showAlert('拨号提示', '该联系人暂无手机号', close);
}

/** Whoever may not call a contact person is led to the colleague who answers for it. */
export function dialUnsharedContact(name: string, mobile?: string): void {
  const notShared = '该用户为非共享用户，无法直接联系';
  if (mobile) {
    askToCall('提示', `${notShared}，系统将拨打负责人 ${name} ${mobile}，您确认是否拨打？`, mobile);
  } else {
    showAlert('提示', `${notShared}，请联系负责人 ${name} `, close);
  }
}

/** Whoever entered a person may call it, and others may where it is shared or in their care. */
export const canCall = ({ IsShare, IsAuthority, InputerID }: PersonalContact): boolean =>
  !!IsShare || !!IsAuthority || isMe(InputerID);

/** Calls a contact person, or offers the colleague who may. */
export function callContact(person: PersonalContact): void {
  if (canCall(person)) dialContact(person.Mobile || person.Tel);
  else dialUnsharedContact(person.Inputer ?? '', person.InputerMobile);
}

const bindTableLabels: Record<string, string> = {
  TQCustomer: '关联客户',
  TQRentalProject: '关联项目',
  TQContract: '关联合同',
};

/** What the record that a contact person belongs to is called. */
export const bindTableLabel = (bindTableName?: string): string =>
  bindTableLabels[bindTableName ?? ''] ?? '关联线索';

/** The persons from A to Z, and the others. Each receives the letter that stands for it. */
export function groupContactsByInitial(list: readonly PersonalContact[]): PersonalContact[][] {
  const lettered = list.map(person => ({
    ...person,
    Avatar: getAvatarLetter(contactName(person)),
  }));
  return byLetter(lettered, ({ Avatar }) => Avatar);
}
