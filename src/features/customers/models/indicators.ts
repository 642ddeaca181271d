/*
 * Holds four models of a customer's figures by year: finance, salaries, staff composition and
 * contributions. Each has a single loader, registered both as initPage and under its own name, so
 * the first load and a later one for another year run the same code. A loader takes its request
 * under `data` and writes to the state field named in its load call. The staff loader is the one
 * that reshapes its answer.
 */
import {
  type ContributionYear,
  CustomerNamespace,
  type CustomerRecord,
  type FinanceIndicators,
  HrCompositionType,
} from '@/api/customers/records';
import { enterpriseCustomerService } from '@/api/customers/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { readAmount } from '@/shared/money';

export interface YearState {
  /** The year that is asked for; the present one until another is chosen. */
  yearMonth?: number;
}

export interface FinanceState extends YearState {
  financeInfoDataData?: FinanceIndicators;
}

/**
 * The fallback puts an empty object in the state, so a loaded year without figures is still a
 * truthy value.
 */
const getfinanceInfoData = load('financeInfoDataData', async ({ data }: { data: object }) => {
  // Nothing is known of some years.
  return (await enterpriseCustomerService.getFinanceinfo(data)) ?? {};
});

export const financeInfoData = defineModel<FinanceState>(CustomerNamespace.financeInfoData)({
  initPage: getfinanceInfoData,
  getfinanceInfoData,
});

export interface JobSalaryState extends YearState {
  jobSalaryData?: CustomerRecord[];
}

const getJobSalaryData = load('jobSalaryData', ({ data }: { data: object }) =>
  enterpriseCustomerService.getJobSalaryinfo(data),
);

export const jobSalaryData = defineModel<JobSalaryState>(CustomerNamespace.jobSalaryData)({
  initPage: getJobSalaryData,
  getJobSalaryData,
});

/**
 * The order of the names carries meaning: the place of a name is the place of its figure in the
 * answer's ChildData. Moving or inserting a name would put figures under the wrong group without
 * any error.
 */
const compositions: Partial<Record<number, readonly string[]>> = {
  [HrCompositionType.RECODEOFFORMALSCHOOLING]: ['高中及以下', '专科', '本科', '研究生以上'],
  [HrCompositionType.ACADEMICTITLE]: ['初级', '中级', '高级'],
  [HrCompositionType.POLITICALSTATUS]: ['群众', '积极分子', '共青团员', '民族党派', '中共党员'],
  [HrCompositionType.OTHER]: ['管理人员', '研发人员', '归国留学人员'],
};

export interface HrShare {
  name: string;
  value: number;
}

export interface HrBasicState extends YearState {
  /** How many of the staff belong to each group; no groups for an unknown composition. */
  hrBasicData?: HrShare[];
}

interface HrQuery {
  data: { Index: number | string; [more: string]: unknown };
}

const getHrBasicDataData = load('hrBasicData', async ({ data }: HrQuery): Promise<HrShare[]> => {
  const answer = await enterpriseCustomerService.getJobSalaryinfoOther(data);
  // Index may arrive as a string, so '2' and 2 find the same entry. An index outside the table
  // gives an empty list, although the request has been made by then.
  const groups = compositions[Number(data.Index)] ?? [];
  // The names decide the length of the result, not the answer. With three names and ChildData
  // values 4 and 7, the third group is still listed, with what readAmount makes of undefined.
  return groups.map((name, place) => ({ name, value: readAmount(answer?.ChildData?.[place]?.Value) }));
});

export const hrBasicData = defineModel<HrBasicState>(CustomerNamespace.hrBasicData)({
  initPage: getHrBasicDataData,
  getHrBasicDataData,
});

export interface EconomicsState extends YearState {
  economicsInfoData?: ContributionYear[];
}

const getEconomicsInfoData = load('economicsInfoData', ({ data }: { data: object }) =>
  enterpriseCustomerService.getContributionsStatistics(data),
);

export const economicsData = defineModel<EconomicsState>(CustomerNamespace.economicsData)({
  initPage: getEconomicsInfoData,
  getEconomicsInfoData,
});
