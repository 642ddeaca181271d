import { ActionType, EventType, type TriggerEvent } from '@/api/flowstate/records';
import { appendRows } from '@/framework/pagedList';
import { toast } from '@/framework/toast';
import { failureText } from '@/framework/toastError';
import { quiet } from '@/framework/utils/quiet';
import { settle } from './change';
import { chosenRows, getEventDataSoure } from './choices';
import type { FormHost, ListPage } from './FormHost';
import { balances } from './leave';
import { findBy } from './lookups';
import type { OpenForm } from './OpenForm';
import { notePagedSource } from './paged';
import { type ListRequest, requestOf } from './triggers';

/** A list as far as people have scrolled. */
export interface LoadedList extends ListPage {
  page: number;
}

const asked = new WeakMap<OpenForm, Map<string, Promise<LoadedList>>>();

function answersTo(form: OpenForm): Map<string, Promise<LoadedList>> {
  const answers = asked.get(form) ?? new Map<string, Promise<LoadedList>>();
  asked.set(form, answers);
  return answers;
}

/** A list from its beginning. Fields that need the same one share the answer; a failed request is forgotten. */
export function listOf(form: OpenForm, host: FormHost, request: ListRequest): Promise<LoadedList> {
  const answers = answersTo(form);
  const name = JSON.stringify(request);
  const answer = answers.get(name) ?? host.ask(request, 1).then(first => ({ ...first, page: 1 }));
  answers.set(name, answer);
  answer.catch(() => answers.delete(name));
  return answer;
}

/** A list with its next page. */
export async function longerList(
  form: OpenForm,
  host: FormHost,
  request: ListRequest,
  held: LoadedList,
): Promise<LoadedList> {
  const page = held.page + 1;
  const { rows, hasMore } = await host.ask(request, page);
  // What such a list calls `ID` may be that of another record, which several rows share.
  const longer = { rows: appendRows(held.rows, rows, row => JSON.stringify(row)), hasMore, page };
  answersTo(form).set(JSON.stringify(request), Promise.resolve(longer));
  return longer;
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** Gives a control the options of its list. What it already has is never replaced. */
export async function fillOptions(
  form: OpenForm,
  host: FormHost,
  code: string,
  trigger: TriggerEvent,
): Promise<void> {
  const request = requestOf(form, code, trigger);
  if (!request || 'missing' in request) return;
  const { rows } = await listOf(form, host, request);
  // Values that the list depends on have changed since it was asked for, so it is asked for again.
  if (!isSame(request, requestOf(form, code, trigger))) return fillOptions(form, host, code, trigger);
  form.write({ code, Datas: getEventDataSoure(trigger, rows), SourceData: rows });
}

/** Gives a control the next options of its list, if there are any. */
export async function fillMore(
  form: OpenForm,
  host: FormHost,
  code: string,
  trigger: TriggerEvent,
): Promise<void> {
  const request = requestOf(form, code, trigger);
  if (!request || 'missing' in request) return;
  const held = await listOf(form, host, request);
  if (!held.hasMore) return;
  await longerList(form, host, request, held);
  await fillOptions(form, host, code, trigger);
}

/** What a form has chosen beforehand: the IDs of rows, or records. */
function wantedBy({ SelectedValue }: TriggerEvent): unknown[] {
  try {
    return [JSON.parse(SelectedValue || '[]')].flat().filter(Boolean);
  } catch {
    return [];
  }
}

/** A row that is gone would be looked for through the whole list. */
const lastPage = 20;

/** Chooses what the form names beforehand. A record need not be on a page that is there, and an ID may be on any. */
async function preselect(form: OpenForm, host: FormHost, code: string, trigger: TriggerEvent): Promise<void> {
  const wanted = wantedBy(trigger);
  const request = requestOf(form, code, trigger);
  if (!wanted.length || !request || 'missing' in request) return;
  const { BindField = '' } = trigger;
  const isOpen = () =>
    form.isNew && !form.control(code)?.Value && isSame(request, requestOf(form, code, trigger));
  const foundIn = ({ rows }: LoadedList) =>
    wanted.flatMap(entry => {
      const record = typeof entry === 'object' && entry ? (entry as Record<string, unknown>) : undefined;
      const found = findBy(rows as object[], BindField, record ? record[BindField] : entry);
      return found ?? (form.control(code)?.IsloadCustomPage && record ? record : []);
    });
  let list = await listOf(form, host, request);
  while (isOpen() && list.hasMore && list.page < lastPage && foundIn(list).length < wanted.length) {
    list = await longerList(form, host, request, list);
  }
  const chosen = isOpen() ? foundIn(list) : [];
  if (chosen.length) settle(form, chosenRows(form, code, getEventDataSoure(trigger, chosen)));
}

/** What a control has from the start: its options, and what is chosen of them. */
async function fill(form: OpenForm, host: FormHost, code: string, trigger: TriggerEvent): Promise<void> {
  await fillOptions(form, host, code, trigger);
  await preselect(form, host, code, trigger);
}

type NumberSource = Pick<FormHost, 'drawNumber'>;

const drawing = new WeakMap<OpenForm, Map<string, Promise<void>>>();

/** Draws the serial number of a control that has none, or only the one that is taken. Each request uses up a number. */
export function drawNumber(
  form: OpenForm,
  host: NumberSource,
  code: string,
  trigger: TriggerEvent,
  taken?: unknown,
): Promise<void> {
  const underWay = drawing.get(form) ?? new Map<string, Promise<void>>();
  drawing.set(form, underWay);
  const hasNumber = () => ![undefined, null, '', taken].includes(form.control(code)?.Value);
  if (!form.policy.drawsNumbers || hasNumber()) return Promise.resolve();
  const draw = async () => {
    try {
      const Value = await host.drawNumber?.(trigger, code);
      if (!Value || hasNumber()) return;
      const others = form.numbers.filter(({ ControlCode }) => ControlCode !== code);
      form.numbers = [...others, { ControlCode: code, Key: trigger.ActionArgs ?? '', Value }];
      settle(form, [{ code, Value }]);
    } catch (failure) {
      toast.fail(`编号没有取到：${failureText(failure)}`);
    } finally {
      underWay.delete(code);
    }
  };
  const drawn = underWay.get(code) ?? draw();
  underWay.set(code, drawn);
  return drawn;
}

const isNumber = ({ EventType: type, ActionType: action }: TriggerEvent) =>
  type === EventType.LOAD && action === ActionType.NUM;

/** Draws the serial numbers that a form gives itself, as far as they are missing. A failure has been told by the end. */
function drawNumbers(form: OpenForm, host: NumberSource): Promise<unknown> {
  const drawn = form.form.Controls.flatMap(({ ControlCode: code, TriggerEvent, Value }) => {
    const trigger = !Value && !form.isColumn(code) && TriggerEvent?.find(isNumber);
    return trigger ? drawNumber(form, host, code, trigger) : [];
  });
  return Promise.all(drawn);
}

/** Before a form goes out. Nobody can fill in a serial number: it is waited for, and one that has failed drawn once more. */
export async function awaitNumbers(form: OpenForm, host: NumberSource): Promise<void> {
  await Promise.all(drawing.get(form)?.values() ?? []);
  await drawNumbers(form, host);
}

/** Replaces all serial numbers of a form, once the server has said that one of them is in use. */
export async function redrawNumbers(form: OpenForm, host: NumberSource): Promise<void> {
  const drawn = form.form.Controls.map(({ ControlCode: code, TriggerEvent, Value }) => {
    const trigger = TriggerEvent?.find(({ ActionType: action }) => action === ActionType.NUM);
    return trigger && !form.isColumn(code) && drawNumber(form, host, code, trigger, Value);
  });
  await Promise.all(drawn);
}

const loadTriggers = (form: OpenForm) =>
  form.form.Controls.flatMap(({ ControlCode: code, TriggerEvent = [] }) =>
    TriggerEvent.filter(({ EventType: type }) => type === EventType.LOAD).map(trigger => ({ code, trigger })),
  );

/** The balance of a leave is that of whoever takes it, not of those who correct his days. */
function keepsList(form: OpenForm, code: string): boolean {
  if (form.policy.renews || !balances.includes(code)) return false;
  // Other clients save the options without their rows.
  const { Datas, SourceData } = form.control(code)!;
  return !!SourceData || !!Datas?.length;
}

/** Starts what a form loads by itself: options and serial numbers. Nothing waits for them. */
export function runLoadTriggers(form: OpenForm, host: FormHost): void {
  for (const { code, trigger } of loadTriggers(form)) {
    notePagedSource(form, code, trigger);
    if (!keepsList(form, code)) void quiet(fill(form, host, code, trigger));
  }
  void drawNumbers(form, host);
}

/** Asks again for what did not come at first: it must not hold up the form for good. */
export function loadMissing(form: OpenForm, host: FormHost): void {
  for (const { code, trigger } of loadTriggers(form)) {
    if (!form.control(code)?.SourceData && !keepsList(form, code))
      void quiet(fill(form, host, code, trigger));
  }
  void drawNumbers(form, host);
}
