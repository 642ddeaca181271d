/*
 * Answers the catalogue request with nothing, with a catalogue that lacks a flow and with a flow
 * that lacks a catalogue, and expects the same rejection with a readable message each time.
 */
import { expect, test, vi } from 'vitest';
import { workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { wrokorderCreate } from './wrokorderCreate';

test.each([undefined, { Catalog: { ID: 5, CatalogName: '建议反馈' } }, { FlowID: 111 }])(
  'a catalogue without a flow is told, and not waited for: %j',
  async answer => {
    vi.spyOn(workOrderService, 'httpGet').mockResolvedValue(answer);
    await expect(store.dispatch(wrokorderCreate.getCatalogDTO('yjfk'))).rejects.toEqual({
      errmsg: '流程信息不存在，请联系管理员',
    });
  },
);
