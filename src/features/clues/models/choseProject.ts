/*
 * Supplies a searchable, paged list of customers to a chooser. The model adds nothing of its own:
 * loading and reducers both come from `pagedList`, and `Key`, the search text, is the one state
 * field that its request uses.
 */
import { ClueNamespace } from '@/api/clues/records';
import type { CompanyCustomer } from '@/api/customers/records';
import { companyService } from '@/api/customers/services';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import type { ChooserState } from '@/shared/choosers/Chooser';

/**
 * The service takes `pageIndex` and `key` in lower case but `PageSize` as it is, hence the
 * renaming of just two of them.
 */
const list = pagedList<CompanyCustomer>(
  ({ PageIndex: pageIndex, PageSize, Key: key }) =>
    companyService.getCustomerPage({ pageIndex, PageSize, key, CustomerSubStatus: 1 }),
  ['Key'],
  { record: 'TQCustomer' },
);

/** The customers that a contact person can be linked to. */
export const choseProject = defineModel<ChooserState<CompanyCustomer>>(ClueNamespace.choseProject)(
  { getList: list.load },
  list.reducers,
);
