import { contractSubStatusOptions, MainContractType } from '@/api/contracts/records';
import type { FilterEntry } from '@/shared/pages/FilterListPage';

const { RENTCONTRACT, PROPERTYCONTRACT, SALESCONTRACT, VIRTUALCONTRACT } = MainContractType;

type Day = 'SignDate' | 'StartDate' | 'EndDate';

/** What the drawer holds beside the statuses. */
type ConditionName =
  'payMonthsChose' | 'startMoney' | 'endMoney' | 'MaxArea' | 'MinArea' | `${'min' | 'max'}${Day}`;

export type Conditions = Partial<Record<ConditionName, unknown>>;

/** What a condition is called in the state, and in the question to the server. */
type Sent = [name: ConditionName, sentAs: string][];

type Filter = FilterEntry<ConditionName | 'payMonths' | 'contractTabChose'>;

interface Condition {
  filter: Filter;
  sent: Sent;
  /** The catalogues whose drawer offers it; all unless they are named. */
  catalogues?: readonly MainContractType[];
}

const dates = (title: string, name: Day): Pick<Condition, 'filter' | 'sent'> => ({
  filter: { type: 'dates', title, from: `min${name}`, to: `max${name}` },
  sent: [
    [`min${name}`, `Min${name}`],
    [`max${name}`, `Max${name}`],
  ],
});

const conditions: Condition[] = [
  {
    filter: { title: '支付方式', attr: 'payMonthsChose', code: 'payMonths', several: true },
    sent: [['payMonthsChose', 'PayMonthList']],
    catalogues: [RENTCONTRACT, PROPERTYCONTRACT],
  },
  { ...dates('签订日期', 'SignDate'), catalogues: [SALESCONTRACT] },
  { ...dates('开始日期', 'StartDate'), catalogues: [RENTCONTRACT, PROPERTYCONTRACT, VIRTUALCONTRACT] },
  { ...dates('结束日期', 'EndDate'), catalogues: [RENTCONTRACT, PROPERTYCONTRACT, VIRTUALCONTRACT] },
  {
    filter: { type: 'amounts', title: '合同金额（元）', from: 'startMoney', to: 'endMoney' },
    sent: [
      ['startMoney', 'MinTotalAmount'],
      ['endMoney', 'MaxTotalAmount'],
    ],
  },
  {
    // The first field holds the smaller area, whatever it is called.
    filter: { type: 'amounts', title: '面积（㎡）', from: 'MaxArea', to: 'MinArea' },
    sent: [
      ['MaxArea', 'MinArea'],
      ['MinArea', 'MaxArea'],
    ],
    catalogues: [RENTCONTRACT, PROPERTYCONTRACT, SALESCONTRACT],
  },
];

const conditionsOf = (catalogue: MainContractType) =>
  conditions.filter(({ catalogues }) => !catalogues || catalogues.includes(catalogue));

const statusesOf = (catalogue: MainContractType) =>
  contractSubStatusOptions.filter(({ catalogues }) => catalogues.includes(catalogue));

/** The drawer of a catalogue. */
export const filtersOf = (catalogue: MainContractType): Filter[] => [
  { title: '合同状态', attr: 'contractTabChose', dataSource: statusesOf(catalogue), several: true },
  ...conditionsOf(catalogue).map(({ filter }) => filter),
];

/** The statuses that count: others may be ticked among contracts of another kind. */
export const tickedStatuses = (
  catalogue: MainContractType,
  chosen: readonly string[] | null = [],
): string[] =>
  statusesOf(catalogue)
    .map(({ value }) => value)
    .filter(value => chosen?.includes(value));

/** What the drawer of this catalogue asks for, by the server's names. */
export const sentConditions = (catalogue: MainContractType, state: Record<string, unknown>) =>
  Object.fromEntries(
    conditionsOf(catalogue)
      .flatMap(({ sent }) => sent)
      .map(([name, sentAs]) => [sentAs, state[name] || undefined]),
  );

export const conditionNames = [
  'contractTabChose',
  ...conditions.flatMap(({ sent }) => sent.map(([name]) => name)),
] as const;
