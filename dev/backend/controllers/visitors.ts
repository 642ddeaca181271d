/*
 * Tells a visitor which companies can be visited, whom to see there, and which code to show at the
 * gate. The company list feeds the person list, which brings staff and tenant contacts into one
 * shape. The visitors of an appointment are read from JSON inside its flow state's form, and a
 * request that does not fit ends in a Refusal.
 */
import type { VisitedCompany, VisitedPerson, VisitorEntry } from '../../../src/api/visitors/records.ts';
import { type Call, type Controllers, Refusal, requireToken } from '../backend.ts';
import { isTenant } from '../data/people.ts';
import { type FlowState, nodeOf } from '../flow.ts';
import { asked, found, paged, requireFixed } from '../lists.ts';

/**
 * personsIn tells the firm from the tenants by this ID alone, so no tenant may have ID 1.
 */
const firm: VisitedCompany = { RenantID: 1, RenantName: '澜湾物业服务有限公司', IsUnit: true };

const companies = ({ data }: Call): VisitedCompany[] => [
  firm,
  ...data.tenants.map(({ ID, CustomerName }) => ({ RenantID: ID, RenantName: CustomerName, IsUnit: false })),
];

/** Who can be visited in a company: the firm's own staff, or those whom it knows at a tenant. */
function personsIn(call: Call): VisitedPerson[] {
  const { data, query } = call;
  requireFixed(query, { AbsoluteMatch: true });
  const [company] = found(companies(call), query, { same: ['RenantID', 'IsUnit'] });
  if (!company || !asked(query, 'RenantID')) throw new Refusal('请选择受访公司');
  const { RenantID, RenantName } = company;
  const persons =
    company.RenantID === firm.RenantID
      ? data.people.filter(person => !isTenant(person))
      : data.contacts
          .filter(({ BindTableID }) => BindTableID === RenantID)
          .map(({ ID, FullName, ContactName = '', Mobile = '' }) => {
            // An empty FullName still wins over ContactName, because ?? passes over null and
            // undefined only.
            const RealName = FullName ?? ContactName;
            // Some tenants have an account here, and let their visitors in themselves.
            const account = data.people.find(person => isTenant(person) && person.RealName === RealName);
            // With an account the ID is that of a person, otherwise that of a contact. hostOf in
            // workorder.ts looks among people first and then among contacts.
            return account ?? { ID, RealName, Mobile };
          });
  return persons.map(({ ID, RealName, Mobile }) => ({ ID, RealName, Mobile, RenantID, RenantName }));
}

export function visitorsOf({ form }: FlowState): VisitorEntry[] {
  // HidValue holds a JSON array as text. A missing control or an empty value gives an empty list
  // instead of a parse error.
  const subject = form.Controls.find(({ ControlCode }) => ControlCode === 'TQWorkOrder_Subject');
  return JSON.parse(subject?.HidValue || '[]');
}

function findVisit({ data }: Call, id: string | null): FlowState {
  const state = data.states.get(Number(id));
  if (!state?.plan.code.startsWith('FKYY_')) throw new Refusal('访客预约不存在');
  return state;
}

/** The gate reads it while the visitor is expected. */
function codeOf(call: Call): string {
  requireToken(call);
  const state = findVisit(call, call.query.get('FlowStateID'));
  const visitor = visitorsOf(state).find(({ customType }) => String(customType) === call.query.get('PicNo'));
  if (!visitor) throw new Refusal('访客不存在');
  if (nodeOf(state).name !== '待来访') throw new Refusal('访客预约未通过或已取消');
  // State 12 and customType 3 give VISIT-12-3, so visitors of one appointment have different codes
  // as long as their customType differs.
  return `VISIT-${state.ID}-${visitor.customType}`;
}

/** Whom the gates let in. */
function syncVisitorAuth(call: Call): true {
  const state = findVisit(call, call.query.get('FlowStateID'));
  if (state.submitter?.ID !== call.user.ID) throw new Refusal('只能同步自己邀约的访客');
  return true;
}

/** Visitors without an account use it, too. */
export const visitors: Controllers = {
  'WorkOrder/Index': {
    'GET GetRenantList': call => {
      requireToken(call);
      return paged(found(companies(call), call.query, { search: { Key: ['RenantName'] } }), call.query);
    },
    'GET GetRenantUserList': call => {
      requireToken(call);
      return paged(found(personsIn(call), call.query, { search: { Key: ['RealName'] } }), call.query);
    },
  },
  'Q7415PersonnelManage/Q7415Visitor': {
    'GET GetVisitorQRCode': codeOf,
    'GET SyncVisitorAuth': syncVisitorAuth,
  },
};
