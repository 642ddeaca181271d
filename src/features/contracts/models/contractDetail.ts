/*
 * Loads one contract and derives from the single answer what its page shows: the charges worth
 * listing, the subjects to narrow them to, the prices of sold rooms and whether the subjects
 * differ in settlement mode. Files, project and parks are loaded by separate actions into fields
 * of their own. When the contract names a park, loading it also sets off the request for the
 * park's settings. These are remembered outside the state, per park, until sign-out or
 * `cleanConfig`.
 */
import {
  type BusinessConfig,
  type ContractDetail,
  type ContractReceivable,
  type ContractSubject,
  ContractType,
} from '@/api/contracts/records';
import { contractService } from '@/api/contracts/services';
import type { ReceivableItem } from '@/api/fees/records';
import { type AttachFile, attachService } from '@/api/files/services';
import type { RentalProject } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import type { Park } from '@/api/shared/records';
import { catalogueService } from '@/api/shared/services';
import { onSignOut } from '@/framework/application';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { distinctBy, rowsWith } from '@/framework/utils/lists';
import { readAmount } from '@/shared/money';
import { attachRoomFullNames, roomWithArea } from '../roomNames';
import { ContractNamespace } from './namespaces';

/** The price of one room that is sold. */
export interface SaleContractUnit {
  /**
   * The subject and the price may be missing: a room without a matching price still gets an entry,
   * and a room not found among the occupied ones gets an empty name.
   */
  subject?: ContractSubject['Subject'];
  contractReceivable?: ContractReceivable;
  roomFullName: string;
}

interface SubjectOption {
  label: string;
  value: Id;
}

/**
 * Its value is also the initial `projectType`, so the filter starts out with everything shown.
 */
const allSubjects: SubjectOption = { label: '全部', value: ContractType.ALL };

export interface ContractDetailState {
  detail?: ContractDetail;
  /** What is owed and has been paid, and the subjects that it can be narrowed to. */
  receivablesDataArr?: ReceivableItem[];
  dataList?: SubjectOption[];
  /**
   * The value of the chosen option: a subject's code, or ContractType.ALL for no narrowing.
   */
  projectType: Id;
  saleContratUnitArr?: SaleContractUnit[];
  /** Its subjects are paid in different ways. */
  isMultySettlementMode?: boolean;
  files?: AttachFile[];
  project?: RentalProject;
  parks?: Park[];
  businessConfig?: BusinessConfig;
  /** The tab that is open. */
  tab?: string;
}

/** What comes to nothing isn't listed, and neither are single charges of a contract without regular ones. */
function receivablesOf({ Receivables = [], OneReceivables = [], OtherReceivables = [] }: ContractDetail) {
  // Only the regular charges are tested here; single and other ones alone give an empty list.
  if (!Receivables.length) return [];
  // The order is regular, single, other. An amount may be a text, and "0.00" would pass as truthy,
  // so it is read as a number first: "0.00" is dropped and "12.50" stays.
  return rowsWith('Receivable', [...Receivables, ...OneReceivables, ...OtherReceivables]).filter(
    ({ Receivable }) => readAmount(Receivable.ActualReceivable),
  );
}

/**
 * Works on the rows already filtered, so a subject whose charges all come to nothing isn't
 * offered. Each code appears once, after the option for everything.
 */
function subjectsOf(rows: ReceivableItem[]): SubjectOption[] {
  const receivables = rows.map(({ Receivable }) => Receivable);
  const subjects = distinctBy(receivables, 'SubjectCode');
  return [
    allSubjects,
    ...subjects.map(({ SubjectCode, SubjectName }) => ({ value: SubjectCode, label: SubjectName })),
  ];
}

/** The prices of the rooms, as they stand in what is to be paid first. */
function saleUnitsOf(detail: ContractDetail): SaleContractUnit[] {
  const { Contract, Subjects = [], Receivables, ContractReceivables = [], RoomOccupys = [] } = detail;
  if (Contract.ContractType !== ContractType.SALESCONTRACT) return [];
  // The ID of the first receivable picks the prices: if it is 8, only entries with ReceivableID 8
  // are considered.
  const current = Receivables?.[0]?.Receivable.ID;
  const prices = ContractReceivables.filter(({ ReceivableID }) => ReceivableID === current);
  // Gives one entry for each room of each subject, taken from the subject's first period; a
  // subject without periods or rooms adds none.
  return Subjects.flatMap(({ Subject, Periods }) =>
    (Periods?.[0]?.Rooms ?? []).map(({ RoomID }) => {
      const room = RoomOccupys.find(occupied => occupied.RoomID === RoomID);
      return {
        subject: Subject,
        contractReceivable: prices.find(price => price.RoomID === RoomID),
        roomFullName: room ? roomWithArea(room) : '',
      };
    }),
  );
}

/**
 * Collects the distinct modes: subjects with modes 1, 1 and 2 give a set of size 2, which counts
 * as several. Entries without a Subject are passed over.
 */
const settlementModes = ({ Subjects = [] }: ContractDetail) =>
  new Set(Subjects.flatMap(({ Subject }) => (Subject ? [Subject.SettlementMode] : [])));

export const getAllParks = load('parks', () =>
  catalogueService.getAllParks({ BindTableName: 'TQContract', Authorized: true }),
);

/**
 * Lives as long as the module, not the page, so reopening a contract of the same park needs no new
 * request. Emptying it at sign-out keeps one account's settings from reaching the next.
 */
const configs = new Map<string, BusinessConfig>();
onSignOut(() => configs.clear());

export const contractDetail = defineModel<ContractDetailState>(ContractNamespace.contractDetail, {
  projectType: ContractType.ALL,
})({
  getContractDetail: load(
    ['detail', 'receivablesDataArr', 'dataList', 'saleContratUnitArr', 'isMultySettlementMode'],
    async ({ data }: { data: Id }, { put }) => {
      const answer = await contractService.get(data);
      // Rows without a Receivable are taken out first, since the helpers below read its fields
      // without a check.
      const detail = { ...answer, Receivables: rowsWith('Receivable', answer.Receivables) };
      // The result isn't used, so the full names reach the page only by being written into the
      // periods of `detail` itself.
      attachRoomFullNames(detail.Subjects, detail.RoomOccupys);
      const { ParkID } = detail.Contract;
      // Not awaited: the contract is shown without waiting for the settings, and the page has to
      // cope with `businessConfig` arriving later.
      if (ParkID) void put(contractDetail.getBusinessConfig(ParkID));
      const receivablesDataArr = receivablesOf(detail);
      return {
        detail,
        receivablesDataArr,
        dataList: subjectsOf(receivablesDataArr),
        saleContratUnitArr: saleUnitsOf(detail),
        isMultySettlementMode: settlementModes(detail).size > 1,
      };
    },
  ),

  getFiles: load('files', ({ data: BindTableID }: { data: Id }) =>
    attachService.getAll({ BindTableName: 'TQContract', BindTableID, customType: '0,10,20' }),
  ),

  getRentalProjectByContractID: load('project', ({ data: contractID }: { data: Id }) =>
    rentalProjectService.getRentalProjectByContractID({ contractID }),
  ),

  getAllParks,

  getBusinessConfig: load('businessConfig', async ({ data }: { data: Id }) => {
    // As a text, 7 and '7' share one entry in the map.
    const ParkID = String(data);
    // An empty answer is stored as {}, so a park without settings isn't asked about again. A
    // request that fails throws before anything is stored, and the next call tries anew.
    const config = configs.get(ParkID) ?? (await contractService.getBusinessConfig({ ParkID })) ?? {};
    configs.set(ParkID, config);
    return config;
  }),

  /** No page uses this. */
  cleanConfig: (_: {}, { put }): void => {
    // Both places must be emptied: with the state alone cleared, the next call would put the old
    // settings back from the map without asking the server.
    configs.clear();
    void put(contractDetail.delete(undefined, { key: 'businessConfig' }));
  },
});
