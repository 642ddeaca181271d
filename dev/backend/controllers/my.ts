/*
 * Serves what concerns the user's own account: face photo changes, the card, favourites, and the
 * versions of the app. A face change is a document of type rlbg that goes to an auditor. Its photo
 * is a separate file bound to the record, and it reaches facePhotos only when the request is
 * passed. Until then faceInfo gives the old photo beside the latest request.
 */
import {
  AuthChangeType,
  FaceChangeAuditStatus,
  ProcessItemType,
} from '../../../src/api/workorder/records.ts';
import { type Call, type Controllers, type Handler, Refusal } from '../backend.ts';
import type { Document } from '../data/documents.ts';
import { faceTable, favoriteTypes, versions } from '../data/my.ts';
import { handTo } from '../data/news.ts';
import { cardOf } from '../data/people.ts';
import { firm } from '../data/places.ts';
import { now } from '../data/times.ts';
import { asked, entered, found, newID, paged, requireFixed, requireSelf } from '../lists.ts';
import { byStatus, firstAuditor, reader, recordsOf } from './documents.ts';

const { qxbg, ygzx, rlbg } = ProcessItemType;
const { Wait, Pass } = FaceChangeAuditStatus;

/**
 * Takes the account first, so that the result can serve as a test for some and findLast.
 */
const isFaceChangeOf =
  (accountID: number) =>
  ({ type, record }: Document): boolean =>
    type === rlbg && record.ProposerID === accountID;

/** What a person may say in a request; whose it is, the server knows. Its photo comes by itself. */
function request(call: Call) {
  const { user, body } = call;
  if (!body.FacePhoto) throw new Refusal('请选择人脸照片');
  // The server's own fields come after those of the body and so win over them. Every request, a
  // changed one too, starts again as waiting.
  return {
    ...entered(body, recordsOf(call, rlbg)),
    InputTime: now(),
    Type: AuthChangeType.FaceChange,
    Status: Wait,
    Proposer: user.RealName,
    ProposerID: user.ID,
    Mobile: user.Mobile,
  };
}

function addFaceChange(call: Call): number {
  const { user, data } = call;
  const isOwn = isFaceChangeOf(user.ID);
  // A request that still has an auditor is undecided, and a person may have only one of those at a
  // time.
  if (data.documents.some(document => isOwn(document) && document.auditor)) {
    throw new Refusal('已有待审核的人脸变更申请');
  }
  // The new ID is taken over the records of all types, because changeOrDecide finds a document by
  // its ID alone.
  const ID = newID(data.documents.map(({ record }) => record));
  const record = { ...request(call), ID };
  const document = { type: rlbg, record, logs: [], handled: [] };
  data.documents.push(document);
  handTo(data.messages, document, firstAuditor(call));
  return ID;
}

const decide = byStatus([qxbg, ygzx, rlbg], 'Status', 'ReturnReason');

/** Changes the own request for a face photo, or decides on that of another. */
const changeOrDecide: Handler = call => {
  const { user, data, id } = call;
  const document = data.documents.find(({ record }) => record.ID === Number(id));
  // The own request always takes this way, so nobody gets to decide on the own photo.
  if (document && isFaceChangeOf(user.ID)(document)) {
    // The old ID is set last, so the record keeps it and the photo bound to it. The request then
    // goes back to the first auditor.
    Object.assign(document.record, request(call), { ID: document.record.ID });
    handTo(data.messages, document, firstAuditor(call));
    return true;
  }
  // Has to run before the status is read below, which should be the one after the decision.
  const answer = decide(call);
  const { ID, ProposerID, Status } = document!.record;
  const photo = data.files.find(file => file.BindTableName === faceTable && file.BindTableID === ID);
  // Only a passed request replaces the photo, which is stored as base64 text under the proposer's
  // ID, not the auditor's.
  if (Status === Pass && photo)
    data.facePhotos.set(ProposerID, Buffer.from(photo.content).toString('base64'));
  return answer;
};

/** Persons see their own card, and auditors that of a person who has asked them for a change. */
function faceInfo({ data, query, user }: Call) {
  const person = data.people.find(({ ID }) => ID === Number(asked(query, 'AccountID')));
  const last = person && data.documents.findLast(isFaceChangeOf(person.ID));
  // Looks at the latest request only: its present auditor may see the card, and so may whoever has
  // handled it already.
  const mayAudit = last?.auditor === user.ID || last?.handled.some(({ userID }) => userID === user.ID);
  // An unknown account gets the same answer as a forbidden one. People are compared as objects, so
  // the user has to be the very entry from data.people.
  if (!person || (person !== user && !mayAudit)) throw new Refusal('您没有权限查看此账号');
  return {
    Company: firm,
    CardNumber: cardOf(person).number,
    MicrochipNum: cardOf(person).chip,
    IsValidPic: 1,
    FacePhoto: data.facePhotos.get(person.ID),
    FaceChange: last?.record,
  };
}

export const my: Controllers = {
  'Q7415AuthCenter/Q7415AuthDataChangeLog': {
    'GET Get': reader(qxbg, ygzx, rlbg),
    'GET GetByAccountID': faceInfo,
    'POST Post': addFaceChange,
    'PUT Put': changeOrDecide,
    'POST RemoveFace': call => {
      entered(call.body, recordsOf(call, rlbg));
      if (call.body.FacePhoto) throw new Refusal('人脸照片应为空');
      // Who has none is content, too.
      call.data.facePhotos.delete(call.user.ID);
      return true;
    },
  },
  'Favorites/Index': {
    'GET GetFavoritesType': () => favoriteTypes,
    'GET GetPaged': call => {
      const { data, query, user } = call;
      requireSelf(call, 'UserID');
      requireFixed(query, { UnitID: 1 });
      const own = data.favorites.filter(({ ownerID }) => ownerID === user.ID);
      return paged(found(own, query, { search: { key: ['Title'] }, same: ['BindTable'] }), query);
    },
    'DELETE Delete': ({ data, id, user }) => {
      // Keeps everything except the entry where both ID and owner fit. If nothing went, the
      // favourite doesn't exist or is somebody else's, and both are refused alike.
      const rest = data.favorites.filter(({ ID, ownerID }) => ID !== Number(id) || ownerID !== user.ID);
      if (rest.length === data.favorites.length) throw new Refusal('收藏不存在');
      data.favorites = rest;
      return true;
    },
  },
};

export const apps: Controllers = {
  'MobileApp/AppVersion': {
    'GET GetNewVersion': ({ query }) => {
      // Any UpdateTypeID that isn't empty selects the "hot" version.
      const { Version, Remark = '' } = versions[asked(query, 'UpdateTypeID') ? 'hot' : 'app'];
      // One of each for iOS and Android alike.
      if (!/^\d?$/.test(asked(query, 'typeID'))) throw new Refusal('没有这个平台');
      // The older edition shows plain text.
      const text = Remark.replaceAll('</li>', '\n').replace(/<[^>]+>/g, '');
      return { Version, Remark: asked(query, 'EditionTypeID') === '1' ? text : Remark };
    },
  },
};
