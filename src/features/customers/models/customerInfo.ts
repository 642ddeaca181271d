import { type CustomerRecord, type EquityDetails, CustomerNamespace as Name } from '@/api/customers/records';
import { enterpriseCustomerService as service } from '@/api/customers/services';
import { type AttachFile, attachService } from '@/api/files/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { rowsWith } from '@/framework/utils/lists';
import { idNameOf, type RecordKind } from '../recordPaths';

type Query = Record<string, unknown>;

export interface InfoState {
  /** The record on show: the one that was tapped in its list. */
  currentData?: CustomerRecord;
  files?: AttachFile[];
  shareholderDetail?: EquityDetails;
}

interface InfoSource {
  /** The entry of the state that holds the list. */
  key: string;
  /** The effect that loads it. */
  effect: string;
  ask: (query: never) => Promise<CustomerRecord[]>;
  /** Where a row holds the record that it is about. */
  record?: string;
}

const sources = {
  [Name.contactsList]: {
    key: 'contactListData',
    effect: 'getContactInfoList',
    ask: service.getLinkmanAll,
  },
  [Name.mainMemberList]: {
    key: 'mainMemberData',
    effect: 'getMainMemberList',
    ask: service.getLinkmanAll,
  },
  [Name.shareholderList]: {
    key: 'shareholderData',
    effect: 'getEquityByCustomerID',
    ask: service.GetEquityByCustomerID,
    record: 'CompanyEquity',
  },
  [Name.productService]: {
    key: 'productServiceData',
    effect: 'getproductServiceList',
    ask: async (query: { ID: Id }) => (await service.getProductByCustomerID(query))?.Products ?? [],
  },
  [Name.cilentData]: {
    key: 'cilentData',
    effect: 'getcilentDataList',
    ask: service.getCustomerMajorByCustomerID,
  },
  [Name.landData]: { key: 'landInfoData', effect: 'getLandInfo', ask: service.getLandUseByCustomerID },
  [Name.certifiateData]: {
    key: 'certifiateData',
    effect: 'getcertifiateData',
    ask: service.getListByCustomerID,
  },
  [Name.bankingInfoData]: {
    key: 'bankingInfoData',
    effect: 'getBankingInfoData',
    ask: service.getFinancinginfo,
  },
  [Name.tradeMarkData]: {
    key: 'tradeMarkData',
    effect: 'getTradeMarkData',
    ask: service.getTrademarkByCustomerID,
  },
  [Name.patentData]: {
    key: 'patentData',
    effect: 'getPatentData',
    ask: service.getPatentByCustomerID,
  },
  [Name.copyrightData]: {
    key: 'copyrightData',
    effect: 'getCopyrightData',
    ask: service.getCopyRightByCustomerID,
  },
  [Name.writData]: {
    key: 'writData',
    effect: 'getwritDataList',
    ask: service.getJudgmentDocByCustomerID,
  },
  [Name.lawsuitData]: {
    key: 'lawsuitData',
    effect: 'getlawsuitDataList',
    ask: service.getBreakPromiseByCustomerID,
  },
  [Name.contractBillData]: {
    key: 'contractBillData',
    effect: 'getcontractBillDataList',
    ask: service.getRentContractByCustomerID,
    record: 'Contract',
  },
  [Name.billData]: {
    key: 'billData',
    effect: 'getbillDataList',
    ask: service.getBillByCustomerID,
    record: 'Bill',
  },
  [Name.invoiceData]: {
    key: 'invoiceData',
    effect: 'getinvoiceDataList',
    ask: service.getInvoiceByCustomerID,
    record: 'Invoice',
  },
} satisfies Partial<Record<Name, InfoSource>>;

export type InfoNamespace = keyof typeof sources;

export function idOf(namespace: InfoNamespace, row: CustomerRecord): Id | undefined {
  const { record = '' }: InfoSource = sources[namespace];
  return (row[record] as CustomerRecord | undefined)?.ID ?? row.ID;
}

interface FilesQuery {
  data: Query;
  /** The record that they belong to, and its list. */
  id?: Id;
  listdata?: Query;
}

/** A list about a customer, and the record of it that is on show. */
function infoModel(namespace: InfoNamespace) {
  const { key, effect, ask, record }: InfoSource = sources[namespace];
  const getRows = async (query?: Query) => {
    const rows = await ask(query as never);
    return record ? rowsWith(record, rows) : rows;
  };
  const getList = load(key, ({ data }: { data: Query }) => getRows(data));
  const isWith = (id: unknown) => (record: CustomerRecord) => Number(idOf(namespace, record)) === Number(id);
  return defineModel<InfoState>(namespace)({
    [effect]: getList,
    initPage: getList,
    /** Whoever opens a record by its address finds it in the list that `listdata` asks for. */
    initPagedetail: load(
      'currentData',
      async ({ data, listdata }: { data: Query; listdata?: Query }, { getState }) => {
        const isWanted = isWith(data[idNameOf(namespace as RecordKind)]);
        const held = getState().get('currentData');
        if (held && isWanted(held)) return held;
        return (await getRows(listdata)).find(isWanted);
      },
    ),
    /** Without a `customType`, the category of the files is the record's place in the list. */
    getFiles: load('files', async ({ data, id, listdata }: FilesQuery) => {
      if (data.customType || !listdata) return attachService.getAll(data);
      const place = (await getRows(listdata)).findIndex(isWith(id)) + 1;
      return place ? attachService.getAll({ ...data, customType: place }) : [];
    }),
    /** A shareholder's record says more than his row in the list. */
    getEquityDetailsVM: load('shareholderDetail', ({ data }: { data: { ID: Id } }) =>
      service.getEquityDetailsVM(data),
    ),
  });
}

/** Each list of the dashboard has a model of its own, under the name that its pages use. */
export const infoModels = Object.fromEntries(
  (Object.keys(sources) as InfoNamespace[]).map(namespace => [namespace, infoModel(namespace)]),
) as Record<InfoNamespace, ReturnType<typeof infoModel>>;

export const listKeyOf = (namespace: InfoNamespace): string => sources[namespace].key;

interface PickedRecord {
  list?: readonly CustomerRecord[];
  /** The model that shows the record. */
  map: InfoNamespace;
  id: Id;
  /** What its files are bound to. */
  filedata?: Query;
  callback?: (record?: CustomerRecord) => void;
}

/** Shows a record of a list that somebody holds already, and its files. No page needs it yet. */
export const commonData = defineModel(Name.commonData)({
  initPagedetail: ({ list = [], map, id, filedata, callback }: PickedRecord, { put }) => {
    if (!list.length) return;
    const currentData = list.find(({ ID }) => Number(ID) === Number(id));
    void put({ type: `${map}/input`, data: { currentData, files: undefined } });
    if (filedata) void put(infoModels[map].getFiles(filedata));
    callback?.(currentData);
  },
});
