import { beforeEach, expect, test, vi } from 'vitest';
import { CustomerNamespace as Name } from '@/api/customers/records';
import { enterpriseCustomerService } from '@/api/customers/services';
import { attachService } from '@/api/files/services';
import { store } from '@/framework/application';
import { commonData, infoModels } from './customerInfo';

const ask = vi.spyOn(enterpriseCustomerService, 'httpGet');
vi.spyOn(attachService, 'getAll').mockResolvedValue([]);
const state = (name: Name) => store.getState()[name];

beforeEach(() => {
  ask.mockReset();
  for (const model of Object.values(infoModels)) void store.dispatch(model.init());
});

test('a record that was tapped needs no list; one that was opened by its address is found in it', async () => {
  const patents = infoModels[Name.patentData];
  const held = { ID: 7, PatentName: '监测方法' };
  void store.dispatch({ type: `${patents.namespace}/input`, data: { currentData: held } });
  await store.dispatch(patents.initPagedetail({ patentID: '7' }, { listdata: { ID: 501 } }));
  expect([state(Name.patentData).get('currentData'), ask.mock.calls.length]).toEqual([held, 0]);

  ask.mockResolvedValue([held, { ID: 8 }]);
  await store.dispatch(patents.initPagedetail({ patentID: '8' }, { listdata: { ID: 501 } }));
  expect(state(Name.patentData).get('currentData')).toEqual({ ID: 8 });
});

test.each([
  [Name.invoiceData, 'invoiceID', { Invoice: { ID: 12 } }],
  [Name.billData, 'billID', { Bill: { ID: 12 } }],
  [Name.billData, 'billID', { ID: 12, Bill: {} }],
] as const)('a record of %s is found where it holds its ID', async (name, key, row) => {
  ask.mockResolvedValue([{ ID: 1, Invoice: { ID: 1 }, Bill: { ID: 1 } }, row]);
  await store.dispatch(infoModels[name].initPagedetail({ [key]: '12' }, { listdata: {} }));
  expect(state(name).get('currentData')).toEqual(row);
});

test('a product has its own files, also when nobody has said its place in the list', async () => {
  const files = vi.spyOn(attachService, 'getAll');
  ask.mockResolvedValue({ Products: [{ ID: 31 }, { ID: 32 }] });
  const open = async (id: number) => {
    files.mockClear();
    const data = { BindTableName: 'TQCompanyProduct', BindTableID: 501 };
    await store.dispatch(infoModels[Name.productService].getFiles(data, { id, listdata: { ID: 501 } }));
    return files.mock.calls.flat();
  };
  expect(await open(32)).toMatchObject([{ BindTableID: 501, customType: 2 }]);
  expect(await open(33)).toEqual([]);
});

test('a list that is held elsewhere shows its record in the model that is named', async () => {
  const shown = vi.fn();
  const list = [{ ID: 3 }, { ID: 12, CaseName: '合同纠纷' }];
  await store.dispatch(
    commonData.initPagedetail(undefined, { list, map: Name.writData, id: '12', callback: shown }),
  );
  expect(state(Name.writData).get('currentData')).toBe(list[1]);
  expect(shown).toHaveBeenCalledWith(list[1]);
});
