/*
 * Loads the catalogues of forms for the user's unit, narrowed by a search key. What the service
 * answers goes through the filter before it reaches the list, so the state holds neither hidden
 * forms nor empty catalogues.
 */
import { currentUser } from '@/api/account/currentUser';
import { ApprovalNamespace, type FlowCatalogueEntry } from '@/api/approvals/records';
import { workFlowIndexService } from '@/api/approvals/services';
import { config } from '@/framework/config';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';

/** Some forms of one installation are not for this client. */
const hiddenFlowIDs = [
  1226740655456267, 1227968613449825, 1228100314595550, 1228100935352353, 1349710736523341,
];

/** A catalogue without forms says nothing. */
export function filterCatalogueFlows(catalogues: FlowCatalogueEntry[]): FlowCatalogueEntry[] {
  // The built-in IDs stand in only where the setting is undefined; an empty list in the settings
  // hides nothing.
  const { catalogueHostKeyword, hiddenCatalogueFlowIDs = hiddenFlowIDs } = config.client;
  // Both the keyword and the server's address must be set, or nothing is hidden.
  const isHere = !!catalogueHostKeyword && !!config.server.url?.includes(catalogueHostKeyword);
  // A `Set` compares without conversion: an ID given as text would not match a numeric one.
  const hidden = new Set<number>(isHere ? hiddenCatalogueFlowIDs : []);
  return catalogues
    .map(({ Catalogue, Flows }) => ({ Catalogue, Flows: Flows?.filter(({ ID }) => !hidden.has(ID)) }))
    .filter(({ Flows }) => Flows?.length);
}

const list = pagedList<FlowCatalogueEntry>(
  async ({ Key = '' }) => {
    // The unit is read anew at each load.
    const query = { UnitID: currentUser.unitID, Key };
    return wholeList(filterCatalogueFlows(await workFlowIndexService.getCataloguesWithFlow(query)));
  },
  ['Key'],
  { record: 'Catalogue' },
);

/** The forms that the user can fill in. */
export const approvalCatalogue = defineModel<ListState<FlowCatalogueEntry>>(
  ApprovalNamespace.approvalCatalogue,
)({ getCataloguesWithFlow: list.load }, list.reducers);
