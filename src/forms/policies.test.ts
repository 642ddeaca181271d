/*
 * Pins down how one and the same form behaves under six policies. A table pairs a function that
 * reads one fact from an opened form with six expected results, and a single test body opens a
 * form for each pairing. Some of these functions write to the form or change a permission before
 * they read, so they depend on getting a form to themselves. The tests after the table build small
 * forms with a control or template of their own, and again compare one result per policy.
 */
import { expect, test } from 'vitest';
import { ActionType, EventType, type StateRecord } from '@/api/flowstate/records';
import { sampleRecord, sampleVariables } from '../../dev/gallery/sampleForm';
import { smallForm } from '../../tests/smallForm';
import { enter } from './change';
import { faultsOf } from './checks';
import { departmentsPicked, onRadioClick, toggled, usersPicked } from './choices';
import type { OpenForm, Patch } from './OpenForm';
import { openForm } from './open';
import {
  type FormPolicy,
  packageFill,
  preview,
  projectDetail,
  projectFill,
  stateDetail,
  stateFill,
} from './policies';
import { attachCategories } from './send';
import { isTextShown, viewOf } from './shown';
import { requestOf, triggersOn } from './triggers';
import { cardsOf } from './view/cards';

/**
 * Expected arrays are matched to this list by position alone, so a policy that is inserted or
 * moved shifts the meaning of every array below. The first two share the rules of `stateApi` and
 * the other four those of `projectApi`, hence the many rows that split two to four.
 */
const policies: FormPolicy[] = [stateFill, stateDetail, projectFill, projectDetail, packageFill, preview];

/**
 * The second user has no UserID on purpose: policies that send UserID fall back to ID for him,
 * which gives "501,12", while the others give "11,12".
 */
const users = [
  { ID: 11, UserID: 501, RealName: '吴海峰', UserName: 'wuhaifeng', Name: '吴海峰' },
  { ID: 12, RealName: '周敏', UserName: 'zhoumin', Name: '周敏' },
];
/**
 * Two are needed to tell `departments: 'first'`, which keeps "21", from `'all'`, which keeps
 * "21,22".
 */
const depts = [
  { ID: 21, DeptName: '工程部' },
  { ID: 22, DeptName: '保洁部' },
];
const option = { label: '空调', value: '空调', id: 31, tagValue: 'kt' };

/**
 * Looks at the first patch only, and throws if the list is empty.
 */
const hidValue = ([patch]: Patch[]) => patch.HidValue;
const fails = (form: OpenForm, code: string) => faultsOf(form).some(fault => fault.code === code);
/**
 * Gives the category a text and a different ID, so that the answer tells which of the two the
 * policy's `filter` picks: "9" for HidValue, the text for Value. For a trial, `forTrial` drops
 * triggers other than certain CLICK ones, so `trigger` can be undefined and the result with it.
 */
const askedFor = (form: OpenForm) => {
  form.write({ code: 'category', Value: '租户报修', HidValue: '9' });
  const [trigger] = form.control('part')!.TriggerEvent!;
  const request = trigger && requestOf(form, 'part', trigger);
  return request && 'params' in request && request.params.Category;
};

function showsReadOpinion(form: OpenForm) {
  form.permission('opinion')!.IsEditable = false;
  return viewOf(form, 'opinion').isShown;
}

function showsPictures(form: OpenForm) {
  form.write({ code: 'category', Value: '租户报修' });
  return viewOf(form, 'photos').isShown;
}

/**
 * The amount goes in as the text "80" but the total is expected as the number 80, and `toEqual`
 * tells these apart. Under `preview` nothing is worked out and the total stays empty.
 */
function totalOf(form: OpenForm) {
  enter(form, [{ code: 'labour', Value: '80' }]);
  return form.control('total')?.Value;
}

/** One column a policy, in the order above. */
const rows: [what: string, read: (form: OpenForm) => unknown, expected: unknown[]][] = [
  [
    'a tap without CLICK triggers runs those of LOAD',
    form => triggersOn(form, 'number', 'tap').length,
    [1, 1, 0, 0, 0, 0],
  ],
  [
    'a field with a LOAD trigger can be typed into',
    form => viewOf(form, 'part').isTypable,
    [false, true, false, true, false, true],
  ],
  [
    'the condition on the total hides the explanation',
    form => viewOf(form, 'reason').isShown,
    [false, false, true, true, true, true],
  ],
  [
    'fields without permission can be changed',
    form => viewOf(form, 'total').isEditable,
    [false, false, false, false, false, true],
  ],
  [
    'a source is asked with the ID or the text',
    askedFor,
    ['9', '9', ...Array(3).fill('租户报修'), undefined],
  ],
  [
    'IDs of users',
    form => hidValue(usersPicked(form, 'contact', users)),
    ['11,12', '11,12', ...Array(4).fill('501,12')],
  ],
  [
    'IDs of departments',
    form => hidValue(departmentsPicked(form, 'department', depts)),
    ['21', '21', ...Array(4).fill('21,22')],
  ],
  [
    'IDs of several choices',
    form => hidValue(toggled(form, 'facilities', option, true)),
    ['31', '31', ...Array(4).fill('')],
  ],
  ['the ID of one choice', form => hidValue(onRadioClick(form, 'category', option)), Array(6).fill('31')],
  [
    'categories of two fields of region 4',
    form => [...attachCategories(form).values()].join(),
    ['4,8', '4,8', ...Array(4).fill('4,4')],
  ],
  [
    'a field that fails in a group counts although it can only be read',
    form => fails(form, 'number'),
    [true, false, false, false, false, false],
  ],
  ['an opinion that can only be read is shown', showsReadOpinion, [false, true, false, true, false, true]],
  ['opinions are checked', form => fails(form, 'opinion'), [true, false, true, false, true, false]],
  ['fields of the body are checked', form => fails(form, 'content'), [...Array(5).fill(true), false]],
  ['pictures have fields', showsPictures, [true, true, false, false, false, false]],
  [
    'a field with a rule is marked',
    form => viewOf(form, 'content').isRequired,
    [...Array(5).fill(true), false],
  ],
  ['totals follow', totalOf, [...Array(5).fill(80), '']],
];

test.each(rows)('%s', (_, read, expected) => {
  // The record is asked for anew for each policy because `openForm` replaces `Flow.Form` on the
  // record it is given; a shared one would carry the changes of one policy into the next.
  expect(policies.map(policy => read(openForm(sampleRecord(), sampleVariables(), policy)))).toEqual(expected);
});

/**
 * While the number is missing, it can be typed where `drawsNumbers` is false: both detail policies
 * and `preview`. Once it is there, `preview` alone still allows it.
 */
const [missing, there, always] = [
  [false, true, false, true, false, true],
  [false, false, false, false, false, true],
  Array(6).fill(true),
];
// The two arrays at the end of a row are gathered into `expected`: first for the empty value, then
// for the filled one. CHANGE is in no policy's `untypable`, so its row is true throughout.
test.each([
  ['a tap draws', EventType.CLICK, missing, there],
  ['a form gives itself', EventType.LOAD, missing, there],
  ['people type', EventType.CHANGE, always, always],
])('who types a number that %s, while it is missing and later', (_, event, ...expected) => {
  const TriggerEvent = [{ EventType: event, ActionType: ActionType.NUM, ActionArgs: 'GD' }];
  const typable = (Value: string) =>
    policies.map(
      policy => viewOf(smallForm({ number: { TriggerEvent, Value } }, { policy }), 'number').isTypable,
    );
  expect(['', 'GD01'].map(typable)).toEqual(expected);
});

test('an opinion that is given elsewhere is not drawn for having a title of its own', () => {
  const cards = policies.map(policy => {
    const form = smallForm(
      { opinion: { StorageRegion: 2 } },
      {
        policy,
        // With a text as its pattern, `replace` changes the first "<div" only. The title has to be
        // in the template before the form is opened, since `openForm` reads the items from it
        // then.
        change: ({ Flow }) => {
          Flow.Template = Flow.Template.replace('<div', '<div title="部门意见"');
        },
      },
    );
    return cardsOf(form).length;
  });
  // The zeros belong to the two detail policies, which show only fields of the body; a title
  // doesn't bring the opinion back.
  expect(cards).toEqual([1, 0, 1, 0, 1, 1]);
});

test('a title with nothing below it shows where a request is decided on', () => {
  const titles = policies.map(policy => {
    const change = ({ Flow }: StateRecord) => {
      // Replaces the whole template, so that the title is its only item and any card can come from
      // it alone.
      Flow.Template = '<div data-type="span" title="以下由财务填写"></div>';
    };
    return cardsOf(smallForm({}, { policy, change })).length;
  });
  // Of the six, only `projectDetail` sets `showsTitles`.
  expect(titles).toEqual([0, 0, 0, 1, 0, 0]);
});

test('a text for some answers stands beside these only', () => {
  const shown = policies.map(policy => {
    const form = smallForm(
      { kind: {} },
      {
        policy,
        change: ({ Flow }) => {
          // Appended after the field, the text becomes the second item, which is why it is read as
          // `items[1]` below.
          Flow.Template += '<div data-type="text" showid="kind" showvalue="电梯">请先停梯</div>';
        },
      },
    );
    // A function, not a value, because the same form is asked twice: before and after the answer
    // is entered.
    const read = () => isTextShown(form, form.items[1]);
    const before = read();
    enter(form, [{ code: 'kind', Value: '电梯' }]);
    return [before, read()];
  });
  // Pairs of before and after. This `always` hides the one of six entries that the typing test
  // uses.
  const [withAnswer, never, always] = [
    [false, true],
    [false, false],
    [true, true],
  ];
  // `stateDetail` has `hidesTexts`, so the answer makes no difference there; `preview` shows the
  // text even without an answer.
  expect(shown).toEqual([withAnswer, never, withAnswer, withAnswer, withAnswer, always]);
});
