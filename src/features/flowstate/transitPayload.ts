import type {
  FlowForm,
  FlowRoute,
  FormControl,
  StateRecord,
  StateTransitPayload,
} from '@/api/flowstate/records';
import { formatToday } from '@/framework/utils/dates';
import { isRepair, isReportTime } from './repairForm';

/** The fields that a route asks for, and those that take the IDs behind its answers. */
function askedCodes({ Permissions = [] }: FlowRoute, { Controls }: FlowForm): Set<string | undefined> {
  const asked = Permissions.filter(({ IsEditable }) => IsEditable).map(({ ControlCode }) => ControlCode);
  const links = Controls.filter(({ ControlCode }) => asked.includes(ControlCode));
  return new Set([...asked, ...links.flatMap(({ HiddenID, ValueTo }) => [HiddenID, ValueTo])]);
}

/** The answers to the questions of a route, in a form that is being filled in. */
export function withAnswers(form: FlowForm, answers: FlowForm, route: FlowRoute): FlowForm {
  const asked = askedCodes(route, answers);
  const answerTo = ({ ControlCode: code }: FormControl) =>
    asked.has(code) ? answers.Controls.find(({ ControlCode }) => ControlCode === code) : undefined;
  return { ...form, Controls: form.Controls.map(control => answerTo(control) ?? control) };
}

/** A form without what a route asks for: each answer counts, even one that was given before. */
export function withoutAsked(
  { Controls, ...form }: Partial<FlowForm>,
  answers: FlowForm,
  route: FlowRoute,
): Partial<FlowForm> {
  const asked = askedCodes(route, answers);
  return { ...form, Controls: Controls?.filter(({ ControlCode }) => !asked.has(ControlCode)) };
}

/** A repair counts from the moment when it is reported. */
export function specialHandleBeforeSubmit(form: FlowForm, record: StateRecord): FlowForm {
  if (!isRepair(record) || record.CurrentNode?.NodeID !== 1) return form;
  const Value = formatToday('yyyy-MM-dd hh:mm:ss');
  return {
    ...form,
    Controls: form.Controls.map(control => (isReportTime(control) ? { ...control, Value } : control)),
  };
}

/** What leads a request along a route: with a filled form, or as it was saved. */
export const transitPayload = (
  record: StateRecord,
  { RouteID }: FlowRoute,
  form: FlowForm | string,
): StateTransitPayload => ({
  StateID: record.State.ID,
  RouteID,
  FormData: typeof form === 'string' ? form : JSON.stringify(specialHandleBeforeSubmit(form, record)),
  IsDefault: true,
  ViewAsCreator: true,
  Opinions: [],
  Numbers: [],
  IsFavorite: false,
});

/** What goes with a route; an order that has lost its flow has no form left. */
export const controlsOf = ({ FormData }: StateTransitPayload): FormControl[] =>
  FormData ? (JSON.parse(FormData) as FlowForm).Controls : [];

/** What people have filled in: the moment of a report comes by itself. */
export const contentOf = (payload: StateTransitPayload): unknown[] => [
  payload.RouteID,
  controlsOf(payload).filter(control => !isReportTime(control)),
];
