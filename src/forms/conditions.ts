/*
 * Decides whether a trigger's condition holds for what a form contains now, and lists the controls
 * that the answer depends on. evalCondition compares the condition itself, then folds its
 * sub-conditions into that result. A comparison picks its comparator by the data type of the left
 * control, passes both sides on as texts and leaves it to the comparator to convert them. One that
 * can't be made counts as false and is told in a toast; which texts have been told is state of the
 * module, shared by all callers.
 */
import {
  ConditionLogical,
  ConditionOperator,
  DataType,
  type FlowVariable,
  type FormControl,
  OperationType,
  type TriggerCondition,
  type TriggerEvent,
} from '@/api/flowstate/records';
import { toast } from '@/framework/toast';
import { parseFormDate } from './values';

const { And, Or } = ConditionLogical;
const { GreaterThan, GreaterThanOrEqual, LessThan, LessThanOrEqual, Equal, NotEqual, Contains, NotContains } =
  ConditionOperator;

export const conditionOperators = [
  { value: GreaterThan, text: '大于', code: 'GreaterThan' },
  { value: GreaterThanOrEqual, text: '大于等于', code: 'GreaterThanOrEqual' },
  { value: LessThan, text: '小于', code: 'LessThan' },
  { value: LessThanOrEqual, text: '小于等于', code: 'LessThanOrEqual' },
  { value: Equal, text: '等于', code: 'Equal' },
  { value: NotEqual, text: '不等于', code: 'NotEqual' },
  { value: Contains, text: '包含', code: 'Contains' },
  { value: NotContains, text: '不包含', code: 'NotContains' },
];

/**
 * An operator that is left out can't be used with this kind of value; compareCondition turns the
 * gap into a message.
 */
type Compare<V> = Partial<Record<ConditionOperator, (left: V, right: V) => boolean>>;

const texts: Compare<string> = {
  [Equal]: (left, right) => left === right,
  [NotEqual]: (left, right) => left !== right,
  [Contains]: (left, right) => left.includes(right),
  [NotContains]: (left, right) => !left.includes(right),
};

const numbers: Compare<number> = {
  [Equal]: (left, right) => left === right,
  [NotEqual]: (left, right) => left !== right,
  [GreaterThan]: (left, right) => left > right,
  [GreaterThanOrEqual]: (left, right) => left >= right,
  [LessThan]: (left, right) => left < right,
  [LessThanOrEqual]: (left, right) => left <= right,
};

/**
 * NaN stands for a text that is no date. With it NotEqual holds and every other comparison fails,
 * even between two such texts.
 */
const instant = (text: string) => parseFormDate(text)?.getTime() ?? Number.NaN;

/** How two texts of a kind of value are compared. */
const through =
  <V>(read: (text: string) => V, compare: Compare<V>) =>
  (operator: ConditionOperator) => {
    const holds = compare[operator];
    return holds && ((left: string, right: string) => holds(read(left), read(right)));
  };

const asText = through(String, texts);
const asNumber = through(Number, numbers);
const asInstant = through(instant, numbers);

const kinds: Partial<Record<DataType, typeof asText>> = {
  [DataType.String]: asText,
  [DataType.Number]: asNumber,
  [DataType.Date]: asInstant,
  [DataType.Time]: asInstant,
};

/** What a condition is decided by. */
export interface Facts {
  control: (code: string) => FormControl | undefined;
  variables?: readonly FlowVariable[];
}

/**
 * Lives as long as the module, so what was told for one form is not told again for another.
 */
const told = new Set<string>();

/** Whoever maintains the form has to hear of it, but not at each key that is pressed. */
function tellOnce(text: string): false {
  if (!told.has(text)) toast.info(text);
  told.add(text);
  return false;
}

function rightSide({ ValueText, OperationType: type }: TriggerCondition, facts: Facts): unknown {
  // ValueText is the name of the variable here, not the value to compare with.
  if (type === OperationType.Variable) return facts.variables?.find(({ Text }) => Text === ValueText)?.Value;
  if (type === OperationType.DataSource) return '';
  return typeof ValueText === 'object' && ValueText ? facts.control(ValueText.ControlCode)?.Value : ValueText;
}

export function compareCondition(condition: TriggerCondition, facts: Facts): boolean {
  const { ParameterID, ParameterText = '', ValueText, Operation } = condition;
  const control = facts.control(ParameterID);
  const kind = control && kinds[control.DataType];
  // Serves the message only: it names a control by ControlName, while rightSide reads the value by
  // ControlCode.
  const operand = typeof ValueText === 'object' && ValueText ? ValueText.ControlName : (ValueText ?? '');
  const start = `无法将控件${ParameterText}的值与${operand}`;
  if (!kind) return tellOnce(`${start}比较`);
  const holds = kind(Operation);
  const label = conditionOperators.find(({ value }) => value === Operation)?.text ?? Operation;
  if (!holds) return tellOnce(`${start}进行“${label}”比较`);
  return holds(String(control.Value ?? ''), String(rightSide(condition, facts) ?? ''));
}

/** The conditions join from left to right, and those that can't change the result any more are not looked at. */
export function evalCondition(condition: TriggerCondition, facts: Facts): boolean {
  // And binds no tighter than Or: "true Or x And false" gives false, since Or leaves true as it is
  // and And then brings false. A sub-condition with conditions of its own is worked out as a
  // whole, as if in brackets. One whose Logical is neither And nor Or changes nothing.
  return (condition.Conditions ?? []).reduce(
    (holds, next) =>
      (next.Logical === And && holds) || (next.Logical === Or && !holds) ? evalCondition(next, facts) : holds,
    compareCondition(condition, facts),
  );
}

export const triggerConditionHolds = ({ Condition }: TriggerEvent, facts: Facts): boolean =>
  !Condition || evalCondition(Condition, facts);

/** The controls that a condition looks at. */
export function codesIn({ ParameterID, ValueText, Conditions }: TriggerCondition): string[] {
  // A code may come twice, and conditions that evalCondition would skip count too, as another
  // value can bring them into play.
  const other = typeof ValueText === 'object' && ValueText ? [ValueText.ControlCode] : [];
  return [ParameterID, ...other, ...(Conditions ?? []).flatMap(codesIn)];
}
