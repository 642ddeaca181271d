/*
 * Sends new work orders and gathers the contact details of the member who is signed in. The two
 * methods don't depend on each other, but both go by the park stored in the browser: one writes it
 * into the order, the other picks the member's company with it. The contact details are returned
 * to the caller and also kept in the state.
 */
import { authorizationService } from '@/api/account/services';
import { memberService } from '@/api/shared/services';
import { type Order, ServiceCenterNamespace } from '@/api/workorder/records';
import { serviceCenterOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';

/** How a member can be reached, and the company that he is certified for in this park. */
export interface ContactMsg {
  contactMobile?: string;
  contactName?: string;
  contactEmail?: string;
  companyName?: string;
  companyID?: string | number;
}

/**
 * Read anew at each call, so a change of park counts from the next call on.
 */
const parkID = () => localStorage.getItem('ParkID');

export const common = defineModel<{ contactMsg?: ContactMsg }>(ServiceCenterNamespace.common)({
  /** With `addData` the order goes as it is given. */
  submitWorkOrder: (
    { data, addData }: { data: Partial<Order>; addData?: boolean },
    { call },
  ): Promise<Pick<Order, 'ID' | 'FlowStateID'>> => {
    const defaults = {
      ServiceMode: '线上服务',
      ServiceModeValue: 1,
      IsCharge: 0,
      Status: 0,
      Sources: '网上接入',
      SourcesValue: '2',
      ParkID: parkID(),
    };
    // Given fields win over the defaults: a `Status` of 3 replaces the 0. With `addData` not even
    // the park is filled in.
    return call(serviceCenterOrderService.post, { Order: addData ? data : { ...defaults, ...data } });
  },

  getContactMsg: async (_, { call, put, getState }): Promise<ContactMsg | undefined> => {
    const { ID } = await call(authorizationService.getCurrentUser);
    // Without an ID no member can be looked up, so the answer is what an earlier call has stored,
    // or undefined.
    if (!ID) return getState().get('contactMsg');
    const { Account, Certify = [] } = await call(memberService.get, ID);
    // Compared as numbers because the stored park is text: '12' matches 12. The first valid
    // certificate for the park wins; without one, both company fields become empty strings.
    const company = Certify.find(({ IsValid, ParkID }) => IsValid && Number(ParkID) === Number(parkID()));
    const contactMsg: ContactMsg = {
      contactMobile: Account.Mobile,
      contactName: Account.RealName,
      contactEmail: Account.Email,
      companyName: company?.CompanyName ?? '',
      companyID: company?.CompanyID ?? '',
    };
    put(common.input({ contactMsg }));
    return contactMsg;
  },
});
