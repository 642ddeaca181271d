import { CustomerNamespace as Name } from '@/api/customers/records';
import type { Id } from '@/framework/http/HttpService';

/** The address of a record about a customer, below that of its list, with the name of the record's ID. */
export const recordPaths = {
  [Name.shareholderList]: 'shareholderdetail/:shareholderdetailID',
  [Name.contactsList]: 'contactDetail/:contactID',
  [Name.mainMemberList]: 'memberDetail/:memberID',
  [Name.productService]: 'productsDetail/:productsID',
  [Name.cilentData]: 'clientDetail/:clientID',
  [Name.certifiateData]: 'certifiateDtail/:certifiateID',
  [Name.bankingInfoData]: 'bankingInfoDetail/:bankingInfoID',
  [Name.tradeMarkData]: 'tradeMarkDetail/:tradeMarkID',
  [Name.patentData]: 'patentDetail/:patentID',
  [Name.copyrightData]: 'copyrightDetail/:copyrightID',
  [Name.writData]: 'writDetail/:writID',
  [Name.billData]: 'billDetail/:billID',
  [Name.invoiceData]: 'invoiceDetail/:invoiceID',
} as const;

export type RecordKind = keyof typeof recordPaths;

export const recordPath = (kind: RecordKind, id?: Id): string => recordPaths[kind].replace(/:.*/, String(id));

/** What the ID of a record is called, in its address and for `initPagedetail`. */
export const idNameOf = (kind: RecordKind): string => recordPaths[kind].split(':')[1];
