/*
 * Holds the state behind a customer's visit records and the form of a single visit. The loaders
 * fill `allRecords`, `phones` and `recordDetail` from the services. The effects shared through
 * planEffects are mixed in: `handleVisitPlan` reads `ChangePlanDate` and `Description` from this
 * model's own namespace, while `tempProject` and `findProject` work only on the visit handed to
 * them.
 */
import { contactName } from '@/api/contactPersons/records';
import { enterpriseCustomerService } from '@/api/customers/services';
import { VisitNamespace, type VisitPlan, type VisitRecord } from '@/api/visits/records';
import { visitDataService, visitPlanService } from '@/api/visits/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { findProject, handleVisitPlan, type PlanChange, tempProject } from './planEffects';

interface PhoneOption {
  /** The person's ID. */
  value: number;
  label: string;
  mobile: string;
}

export interface InterviewDetailsState extends PlanChange {
  allRecords?: VisitRecord[];
  /** Only the visits that the user has made. */
  isOnlyMy?: boolean;
  phones?: PhoneOption[];
  /** A plan by itself. */
  recordDetail?: VisitPlan;
  /** It can only be looked at. */
  isReadOnly?: boolean;
}

interface RecordsQuery {
  data: { CustomerID: Id; OperatorID?: number };
}

/** What the visits to a customer have brought. */
export const interviewdetails = defineModel<InterviewDetailsState>(VisitNamespace.interviewdetails)({
  getAllRecord: load('allRecords', ({ data }: RecordsQuery) => visitDataService.getAll(data)),

  /** Whom the user can call there. */
  getCustomerDetail: load('phones', async ({ data: id }: { data: Id }) => {
    const { Personals = [] } = await enterpriseCustomerService.get(id);
    return Personals.flatMap(person => {
      const { ID: value, Mobile: mobile } = person;
      // Somebody without a mobile number yields an empty array, which `flatMap` drops: three
      // persons, one of them without a number, give two options. A missing name leaves only the
      // prefix and the number.
      return mobile ? { value, label: `联系人：${contactName(person) ?? ''}  ${mobile}`, mobile } : [];
    });
  }),

  // Neither put is awaited, so this ends before `recordDetail` has arrived.
  initRecordPage: ({ data: id }: { data: Id }, { put }) => {
    void put(interviewdetails.init());
    void put(interviewdetails.getRecord(id));
  },
  initDetailRecordPage: (_: { data: Id }, { put }) => {
    void put(interviewdetails.input({ isReadOnly: true }));
  },
  getRecord: load('recordDetail', ({ data: id }: { data: Id }) => visitPlanService.get(id)),
  handleVisitPlan: handleVisitPlan(VisitNamespace.interviewdetails),
  tempProject,
  findProject,
});
