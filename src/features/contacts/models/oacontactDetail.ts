/*
 * Loads one colleague into contactDetail by the ID that the action carries. The user's unit goes
 * along as UnitID and is read anew for each request, not once when the module loads.
 */
import { currentUser } from '@/api/account/currentUser';
import { ContactNamespace, type InnerContact } from '@/api/contacts/records';
import { addressBookService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface OaContactDetailState {
  contactDetail?: InnerContact;
}

export const oacontactDetail = defineModel<OaContactDetailState>(ContactNamespace.oacontactDetail)({
  getContactDetail: load('contactDetail', ({ data }: { data: Id }) =>
    addressBookService.getContactDetail(data, { UnitID: currentUser.unitID }),
  ),
});
