/**
 * Names the fee models are defined under; each needs its own.
 */
export enum BillNamespace {
  billList = 'billList',
  billQuery = 'billQuery',
  accountDetail = 'accountDetail',
  oweDetail = 'oweDetail',
}
