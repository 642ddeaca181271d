/*
 * Holds the settlement of a surrendered contract, loaded by its ID into `detail`, together with
 * the list of parks and the open tab. The action for the parks is the same one that the contract's
 * own model uses.
 */
import type { SurrenderSettlement } from '@/api/contracts/records';
import { contractSurrenderService } from '@/api/contracts/services';
import type { Park } from '@/api/shared/records';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { getAllParks } from './contractDetail';
import { ContractNamespace } from './namespaces';

export interface ContractCloseDetailState {
  detail?: SurrenderSettlement;
  /**
   * The shared action stores its answer under 'parks', so this field has to keep that name.
   */
  parks?: Park[];
  /** The tab that is open. */
  tab?: string;
}

export const contractCloseDetail = defineModel<ContractCloseDetailState>(
  ContractNamespace.contractCloseDetail,
)({
  getCloseContractDetail: load('detail', ({ data }: { data: Id }) => contractSurrenderService.get(data)),

  /** No page uses this. */
  getAllParks,
});
