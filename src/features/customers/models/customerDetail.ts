import {
  CustomerNamespace,
  type CustomerProfile,
  type PersonalCustomerProfile,
} from '@/api/customers/records';
import { customerService, enterpriseCustomerService } from '@/api/customers/services';
import { type AttachFile, attachService } from '@/api/files/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

interface OfCustomer {
  data: { ID: Id };
}

interface CountQuery {
  data: { customerID: Id };
}

export interface CustomerDetailState {
  detail?: CustomerProfile;
  /** The record of a team or a person. */
  personal?: PersonalCustomerProfile;
  /** The numbers of their contact persons, joined with ",". */
  mobile?: string;
  files?: AttachFile[];
  /** How much there is behind the entries of the dashboard, by their places in two lists. */
  basicStatisticsDetail?: number[];
  otherStatisticsDetail?: number[];
}

/** Each stay in a park names the customers that belong to it there. */
function withRelations(profile: CustomerProfile): CustomerProfile {
  const { CustomerRelations = [], Settleds } = profile;
  return {
    ...profile,
    Settleds: Settleds?.map(settled => ({
      ...settled,
      Relations: CustomerRelations.filter(
        ({ CustomerID, ParkID }) => CustomerID === settled.CustomerID && ParkID === settled.ParkID,
      ),
    })),
  };
}

export const customerDetail = defineModel<CustomerDetailState>(CustomerNamespace.customerDetail)({
  /** What stands on the dashboard goes out together: no part of it waits for another. */
  initPage: ({ data: { ID } }: OfCustomer, { put }) => {
    void put(customerDetail.getCustomerDetail({ ID }));
    void put(customerDetail.getCustomerBasicStatistics({ customerID: ID }));
    void put(customerDetail.getCustomerOtherStatistics({ customerID: ID }));
  },

  initPagedetail: ({ data }: OfCustomer, { put }) => put(customerDetail.getCustomerPersonalDetail(data)),

  getCustomerDetail: load('detail', async ({ data: { ID } }: OfCustomer, { put }) => {
    const profile = await enterpriseCustomerService.get(ID);
    if (!profile.Customer) return undefined;
    void put(customerDetail.getFiles({ ID: profile.Customer.ID }));
    return withRelations(profile);
  }),

  getCustomerPersonalDetail: load(['personal', 'mobile'], async ({ data: { ID } }: OfCustomer, { put }) => {
    const personal = await customerService.get(ID);
    if (!personal.Customer) return undefined;
    void put(customerDetail.getFiles({ ID: personal.Customer.ID }));
    return { personal, mobile: (personal.Personals ?? []).flatMap(({ Mobile }) => Mobile ?? []).join() };
  }),

  getCustomerBasicStatistics: load('basicStatisticsDetail', ({ data }: CountQuery) =>
    enterpriseCustomerService.getCustomerBasicStatistics(data),
  ),

  getCustomerOtherStatistics: load('otherStatisticsDetail', ({ data }: CountQuery) =>
    enterpriseCustomerService.getCustomerOtherStatistics(data),
  ),

  getFiles: load('files', ({ data: { ID } }: OfCustomer) =>
    attachService.getAll({ BindTableName: 'TQCustomer', BindTableID: ID, customType: '0,2' }),
  ),
});
