/*
 * Lists, reads, enters, changes and deletes contacts in data.contacts, the table that new clues
 * also add to and bind. Reads pass through withRights, which puts a flag for the current user on a
 * copy; changes and deletions pass through findOwn, which throws for anyone but the inputer. The
 * author of a new contact comes from the signed-in user, not from the body.
 */
import type { PersonalAnswer, PersonalContact } from '../../../src/api/contactPersons/records.ts';
import { pick } from '../../../src/framework/utils/pick.ts';
import { attached } from '../attached.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import type { Person } from '../data/people.ts';
import { found, ignored, newID, requireRow } from '../lists.ts';

const find = ({ data, id }: Call) => requireRow(data.contacts, id, '联系人不存在');

/** Only who entered a person may change it. */
function findOwn(call: Call): PersonalContact {
  const contact = find(call);
  if (contact.InputerID !== call.user.ID) throw new Refusal('只有录入人可以修改该联系人');
  return contact;
}

/** A manager may call whom people of his department have entered. */
export function withRights(contact: PersonalContact, { data, user }: Call): PersonalContact {
  const inputer = data.people.find(({ ID }) => ID === contact.InputerID);
  // The position has to end in 经理: 招商经理 counts, 经理助理 does not. The flag is computed for the answer
  // only and does not widen what findOwn allows.
  const isAbove = /经理$/.test(user.Position) && inputer?.DeptName === user.DeptName;
  return { ...contact, IsAuthority: isAbove || contact.InputerID === user.ID };
}

/** What may be said about a person; who entered it is the server's to know. */
const fields = [
  'FullName',
  'ContactName',
  'Mobile',
  'Tel',
  'Email',
  'CompanyName',
  'Position',
  'TagIDs',
  'TagNames',
  'IsShare',
  'BindTableName',
  'BindTableID',
  'BindTableValue',
  'ParkID',
  'ParkName',
  'Fax',
  'Wechat',
  'QQ',
  'Gender',
  'PositionValue',
  'CertificateType',
  'CertificateTypeValue',
  'CertificateNo',
  'Resume',
  'GroupNames',
  'GroupIDs',
];

/**
 * The Attach key appears only when the body brings one, so an update without it leaves the held
 * attachment alone.
 */
export const givenContact = (body: Call['body']): Partial<PersonalContact> => ({
  ...pick(body, fields),
  ...(body.Attach && { Attach: attached(body.Attach) }),
});

export const inputerOf = ({ ID, RealName, Mobile }: Person) => ({
  InputerID: ID,
  Inputer: RealName,
  InputerMobile: Mobile,
});

export const contactPersons: Controllers = {
  'Personal/Index': {
    'GET GetAll': call =>
      found(call.data.contacts, call.query, {
        search: { Key: ['FullName', 'ContactName', 'Mobile', 'CompanyName'], TagID: ['TagIDs'] },
        same: ['BindTableName', 'BindTableID'],
      }).map(contact => withRights(contact, call)),
    'GET Get': call => withRights(find(call), call),
    'POST Post': ({ body, data, user }): PersonalAnswer | PersonalContact => {
      // Compared as numbers, so "12" and 12 agree.
      if (body.customerID && Number(body.customerID) !== Number(body.BindTableID))
        throw new Refusal('客户不一致');
      const contact = { ...givenContact(body), ...inputerOf(user), ID: newID(data.contacts) };
      // Contacts without a number are not duplicates of each other, hence the test for an empty
      // Mobile.
      const known = data.contacts.find(({ Mobile }) => Mobile && Mobile === contact.Mobile);
      // Returns before the push. Without NeedCheck the duplicate is entered.
      if (body.NeedCheck && known) return { ID: known.ID, ErrorMsg: '该手机号已有联系人' };
      data.contacts.push(contact);
      return contact;
    },
    'PUT Put': call => {
      // Some say again whom the address names.
      ignored(call.body, 'ID');
      Object.assign(findOwn(call), givenContact(call.body));
      return true;
    },
    'DELETE Delete': call => {
      // indexOf goes by identity, so this relies on findOwn handing back the stored object itself;
      // a copy would give -1 and cut off the last contact.
      call.data.contacts.splice(call.data.contacts.indexOf(findOwn(call)), 1);
      return true;
    },
  },
};
