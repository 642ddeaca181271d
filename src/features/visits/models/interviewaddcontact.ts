/*
 * Saves a new contact person of a customer and then makes him the chosen contact of the plan in
 * `interviewadd`. The customer's parks are loaded first-hand here, while the entered fields, the
 * park and the tags are read from the state when `addContact` runs. The plan is touched only after
 * the server has accepted the person and returned his ID.
 */
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { enterpriseCustomerService } from '@/api/customers/services';
import { VisitNamespace } from '@/api/visits/records';
import { defineModel } from '@/framework/defineModel';
import { requireTaken } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { pick } from '@/framework/utils/pick';
import type { TagOption } from '@/shared/pages/tags';
import { contactOption, interviewadd, type ParkOption, parkOptions } from './interviewadd';

/** The classes of a person's tags, positions and papers, as the server writes them. */
export const contactTags = 'CUSTOMER/kehlxrbq';
export const positions = 'CUSTOMER/zhiw';
export const certificates = 'Customer/zhengjlx';

/** What is sent as it was filled in. */
const ownFields = [
  'BindTableID',
  'BindTableValue',
  'FullName',
  'Mobile',
  'Gender',
  'Email',
  'Fax',
  'Wechat',
  'QQ',
  'Position',
  'PositionValue',
  'CertificateType',
  'CertificateTypeValue',
  'CertificateNo',
  'Resume',
] as const;

export interface InterviewAddContactState extends Partial<PersonalContact> {
  parks?: ParkOption[];
  selectedPark?: ParkOption;
  /** Values of the chosen tags, in the order of choosing. */
  chosenTags?: string[];
  /**
   * The tags on offer, under their class as the key; `addContact` takes the names of the chosen
   * ones from here.
   */
  [contactTags]?: TagOption[];
}

/** Somebody at a customer whom the firm doesn't know yet. */
export const interviewaddcontact = defineModel<InterviewAddContactState>(VisitNamespace.interviewaddcontact)({
  getCustomerDetail: load(['parks'], async ({ data: id }: { data: Id }) => {
    const { Settleds } = await enterpriseCustomerService.get(id);
    const parks = parkOptions(Settleds);
    // Unlike in `interviewadd`, the key is written even without a choice, so a park from an
    // earlier customer doesn't stay.
    return { parks, selectedPark: parks.length === 1 ? parks[0] : undefined };
  }),

  addContact: async (_: {}, { call, getState, put }) => {
    const state = getState().toObject();
    const { chosenTags = [], selectedPark, [contactTags]: offered = [] } = state;
    // Filtering what is offered gives the names in that order, whereas `TagIDs` keeps the order of
    // choosing.
    const tags = offered.filter(({ value }) => chosenTags.includes(value));
    const person = pick(state, ownFields);
    const body = {
      ...person,
      BindTableName: 'TQCustomer' as const,
      CompanyName: person.BindTableValue,
      ContactName: person.FullName,
      ParkID: selectedPark?.value,
      ParkName: selectedPark?.label,
      TagIDs: chosenTags.join(','),
      TagNames: tags.map(({ label }) => label).join(','),
      customerID: person.BindTableID,
    };
    // An answer with an `ErrorMsg` makes the check below reject, which ends the effect before the
    // plan is changed.
    const answer = (await call(() => personalService.post(body))) as PersonalContact | undefined;
    // Here the server may answer nothing when it has saved.
    requireTaken(answer);
    // Without an ID the plan would have nobody to refer to, so it stays as it is.
    if (!answer?.ID) return;
    // The entered fields supply the name and mobile number if the answer holds little more than
    // the ID; what the server does send wins.
    const selectedContact = contactOption({ ...person, ...answer });
    // The park goes along so that plan and contact agree; if none was chosen, the plan keeps its
    // own.
    void put(interviewadd.input({ selectedContact, ...(selectedPark && { selectedPark }) }));
  },
});
