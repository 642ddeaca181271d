/*
 * Answers requests that several parts of the app share: tags, catalogues, face photos, customers
 * and the current user. The handlers in common also serve forms that are filled in before signing
 * in, so each of them must manage without a user or ask for a token itself. Customers are kept
 * twice, as tenants and as customer files with the same ID, and a tenant is listed only if one of
 * its files fits.
 */
import { type Call, type Controllers, Refusal, requireToken } from '../backend.ts';
import { isServedBy, parkStatusOf } from '../data/customers.ts';
import { bind, newFile, type StoredFile } from '../data/files.ts';
import { findPlan } from '../data/flows.ts';
import type { SampleData } from '../data/index.ts';
import { companyOf, type Tenant } from '../data/places.ts';
import { asked, found, paged, requireFixed, requireRow } from '../lists.ts';

/** Codes that begin no flow; the server gives their catalogues all the same. */
const otherCatalogues: Record<string, string> = { fwjgrz: '服务机构入驻', TZTG: '通知通告' };

function catalogue({ id, query }: Call) {
  // The code may come in the path or in the query; the path wins.
  const Code = id || asked(query, 'Id');
  const plan = findPlan(Code);
  const CatalogName = plan?.name ?? otherCatalogues[Code];
  if (!CatalogName) throw new Refusal('未找到该目录');
  // Codes that begin no flow have no catalogue ID of their own and get 1.
  return { ID: plan?.catalogueID ?? 1, Code, CatalogName };
}

const customers = (call: Call): Tenant[] => {
  const { data, query } = call;
  // Splitting empty text gives one empty entry. Filtering it out lets a missing list mean all
  // customers instead of none.
  const ids = asked(query, 'CustomerIDs').split(',').filter(Boolean);
  const isOwn = asked(query, 'IsSelf') === 'true';
  const status = asked(query, 'CustomerSubStatus');
  // Each condition applies only if it was asked for; otherwise all files pass.
  const files = data.customers.filter(
    customer =>
      (!isOwn || isServedBy(customer, call.user.RealName)) &&
      (!status || String(parkStatusOf(customer)) === status),
  );
  const wanted = data.tenants.filter(
    ({ ID }) => (!ids.length || ids.includes(String(ID))) && files.some(file => file.ID === ID),
  );
  return found(wanted, query, {
    search: { Key: ['CustomerName'] },
    same: ['CustomerType', 'IndustryCategory'],
  });
};

/** A record has one face photo. */
function keepFace(data: SampleData, photo: string, place: Parameters<typeof bind>[1]): void {
  const picture = bind(newFile('face.jpg', 'image/jpeg', Buffer.from(photo, 'base64')), place);
  // A file is another one as soon as table, record or custom type differs. Only a file that agrees
  // in all three gives way to the new picture.
  const isOther = (file: StoredFile) =>
    (['BindTableName', 'BindTableID', 'CustomType'] as const).some(key => file[key] !== picture[key]);
  data.files = [...data.files.filter(isOther), picture];
}

/** All parks have the same. */
function tagsOf({ data, query }: Call): SampleData['tags'] {
  const park = asked(query, 'ParkID');
  // The park doesn't change the answer, but an unknown one is refused.
  if (park) requireRow(data.parks, park, '园区不存在');
  return data.tags;
}

/** Forms need these before anybody has signed in. */
export const common: Controllers = {
  'Tag/Index': {
    'GET GetTagByTagClass': call => tagsOf(call)[asked(call.query, 'tagClass')] ?? [],
    'GET GetTagByTagClasses': call => {
      const tags = tagsOf(call);
      if (asked(call.query, 'UnitID')) requireFixed(call.query, { UnitID: 1 });
      // Each code asked for gets a key, with an empty list if there are no such tags.
      return Object.fromEntries(
        asked(call.query, 'tagClass')
          .split(',')
          .map(code => [code, tags[code] ?? []]),
      );
    },
  },
  'ProcessCenter/ProcessCenter': {
    // Takes any picture of a fair size for a face. Visitors send theirs too.
    'POST FaceCheck': ({ body, token, data }) => {
      const { Base64Str, ExtendName, TableName, TableID, CustomType } = body;
      // Expects the dot as well: ".jpg" passes, "jpg" doesn't.
      if (!/^\.\w+$/.test(ExtendName)) throw new Refusal('照片格式不正确');
      // The negated comparison also catches a missing picture, since undefined > 1000 is false.
      // The length is that of the base64 text, so 1000 characters are about 750 bytes. The failure
      // is an ordinary answer with code 500, not a refusal.
      if (!token || !(Base64Str?.length > 1000)) return { code: 500, message: '照片中未检测到人脸' };
      // A record that isn't saved yet has no ID, so its photo is only checked and not kept.
      if (TableID) keepFace(data, Base64Str, [TableName, TableID, CustomType]);
      return { code: 200, message: '' };
    },
  },
  'Park/Catalogue': { 'GET GetByCode': catalogue },
  'Customer/Index': {
    // Whoever reports a repair without an account says for whom it is.
    'GET GetSimple': call => {
      requireToken(call);
      return paged(
        customers(call).map(({ ID, CustomerName }) => ({ ID, CustomerName })),
        call.query,
      );
    },
  },
};

export const shared: Controllers = {
  'Customer/Index': {
    'GET GetCustomerType': ({ data }) =>
      data.tags['CUSTOMER/kehlx'].map(({ TagValue, TagName }) => ({ Value: TagValue, TagName })),
  },
  'Member/Index': {
    'GET GetCurrentUser': ({ user: { Password: _, ...user } }) => user,
    'GET Get': ({ data, id, user }) => {
      if (Number(id) !== user.ID) throw new Refusal('您没有权限查看此会员');
      const { CustomerName, ID } = companyOf(user, data.tenants);
      // Takes the first park for the certificate, so the data must hold at least one.
      return {
        Account: { Mobile: user.Mobile, RealName: user.RealName, Email: user.Email },
        Certify: [{ IsValid: true, ParkID: data.parks[0].ID, CompanyName: CustomerName, CompanyID: ID }],
      };
    },
  },
};
