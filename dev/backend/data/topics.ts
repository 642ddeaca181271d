/*
 * Makes ratings for up to three finished orders of one submitter, taking the texts from the
 * order's form and the scores by turns.
 */
import type { TopicRecord } from '../../../src/api/workorder/records.ts';
import { type FlowState, nodeOf, type OrderData } from '../flow.ts';
import { valueOf } from './flows.ts';

/** What people have said about repairs that are done. */
export function topics(orders: OrderData[], states: Map<number, FlowState>): TopicRecord[] {
  // An order's state has to be in the map, or this throws. The test on the submitter's name also
  // ensures that there is one, which the mapping below relies on.
  const done = orders.filter(({ FlowStateID }) => {
    const state = states.get(FlowStateID)!;
    return nodeOf(state).name === '已完成' && state.submitter?.RealName === '周敏';
  });
  // The first three in the order given are rated 5, 4 and 5.
  return done.slice(0, 3).map(({ ID, InputTime, FlowStateID, ParkID }, index) => {
    const { form, plan, submitter } = states.get(FlowStateID)!;
    return {
      ID: 990_001 + index,
      Title: '师傅来得很快，修得仔细',
      RateScore: 5 - (index % 2),
      InputTime,
      Inputer: submitter!.RealName,
      InputerID: submitter!.ID,
      IsValid: true,
      IsEvaluate: true,
      IsAnonymous: false,
      BindTableName: 'TQWorkOrder',
      BindTableID: ID,
      BindTableValue: valueOf(form, plan.subject),
      ParkID: ParkID as number,
      Remarks: '响应及时',
      Source: 'APP',
    };
  });
}
