/*
 * Keeps the paged list of contracts, the tabs with their counts and the choices made in the
 * drawer. What is chosen passes through `contractQuery`, which joins the kind of contract, the
 * drawer's conditions under the server's names and the demands of the stage into one query. The
 * counts are fetched separately and matched to a fixed set of labels, which decides the order of
 * the tabs.
 */
import {
  type ContractListItem,
  ContractStage,
  type ContractStageCount,
  contractStageLabels,
  MainContractType,
} from '@/api/contracts/records';
import { contractService } from '@/api/contracts/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { rowsWith } from '@/framework/utils/lists';
import { type Conditions, conditionNames, sentConditions, tickedStatuses } from '../conditions';
import { ContractNamespace } from './namespaces';

/**
 * The conditions lie directly in the state under their own names, which is how `sentConditions`
 * looks them up.
 */
export interface ContractListState extends ListState<ContractListItem>, Conditions {
  catalogueId: MainContractType;
  /** Absent while no tab is chosen. */
  contractStageValue?: ContractStage;
  /** The tabs, with their counts. */
  contractCatalogue?: ContractStageCount[];
  /**
   * The drawer's condition for the way of payment refers to this field by name, as its `code`.
   */
  payMonths?: { label: string; value: number | string }[];
  /** The statuses ticked in the drawer. */
  contractTabChose?: string[] | null;
}

/** What a stage asks for. Ticked statuses take the place of the stage's own. */
function stageQuery(stage: ContractStage | undefined, statuses: string[]) {
  // Comes before the other branches because history is asked for by a flag and sends no Status.
  if (stage === ContractStage.History) return { isHistory: true, SubStatusList: statuses };
  if (stage === ContractStage.Due && statuses.length)
    return { IsExpireContracts: true, SubStatusList: statuses };
  // With nothing ticked, contracts about to end are narrowed to the running ones.
  if (stage === ContractStage.Due) return { IsExpireContracts: true, Status: ContractStage.Running };
  // `!stage` holds for no stage and also for signing, whose value is 0; both pass on the ticked
  // statuses. The running stage sends its Status alone.
  return { Status: stage, ...(!stage && { SubStatusList: statuses }) };
}

/**
 * `chosen` is everything in the query except page and search text. Conditions that the kind of
 * contract doesn't offer may still be set in it; they are left out here and needn't be cleared
 * when the kind changes.
 */
export function contractQuery({ PageIndex, Key, ...chosen }: PagedQuery): PagedQuery {
  const { catalogueId, contractStageValue, contractTabChose } = chosen as unknown as ContractListState;
  return {
    MainContractType: catalogueId,
    pageIndex: PageIndex,
    key: Key,
    ...sentConditions(catalogueId, chosen),
    ...stageQuery(contractStageValue, tickedStatuses(catalogueId, contractTabChose)),
  };
}

/**
 * `conditionNames` spans the conditions of all kinds, so one newly added to the conditions is
 * covered here without a change.
 */
const list = pagedList<ContractListItem, ContractListState>(
  query => contractService.getContractPage(contractQuery(query)),
  ['Key', 'catalogueId', 'contractStageValue', ...conditionNames],
  { record: 'Contract' },
);

/** Sales contracts have no end that could come near. */
const hasStage = (catalogue: MainContractType, label: string): boolean =>
  label !== contractStageLabels[0] || catalogue !== MainContractType.SALESCONTRACT;

/**
 * Starts with rental contracts that are about to end.
 */
export const contractList = defineModel<ContractListState>(ContractNamespace.contractList, {
  catalogueId: MainContractType.RENTCONTRACT,
  contractStageValue: ContractStage.Due,
})(
  {
    getList: list.load,

    /** The server's names of the stages only contain those of the tabs. */
    getStatisticsByCatalogue: load(
      'contractCatalogue',
      async ({ data: contractType }: { data: MainContractType }) => {
        const stages = await contractService.getStatisticsByCatalogue({ contractType });
        // Counts without a name have to go first, because `includes` below is called on the name.
        const counts = rowsWith('CatalogueName', stages);
        return contractStageLabels
          .filter(label => hasStage(contractType, label))
          .flatMap(label => {
            // The first name that contains the label wins, so "合同执行中" serves the tab "执行中".
            const stage = counts.find(({ CatalogueName }) => CatalogueName.includes(label));
            if (!stage) return [];
            // Keeps the server's ID but replaces the name with the label. A count of 99 stays as
            // it is; 100 becomes "99+".
            return { ...stage, CatalogueName: label, Count: Number(stage.Count) > 99 ? '99+' : stage.Count };
          });
      },
    ),

    /** The first stands for all. */
    getPayMonths: load('payMonths', async () =>
      (await contractService.getPayMonths({}))
        .slice(1)
        .map(({ Value, Description }) => ({ label: Description, value: Value })),
    ),
  },
  list.reducers,
);
