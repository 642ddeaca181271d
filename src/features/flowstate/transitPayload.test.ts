/*
 * Checks that two ways of putting a route's answers into a form give the same result: withChanges
 * after withoutAsked, and withAnswers directly.
 */
import { expect, test } from 'vitest';
import type { FlowForm, FlowRoute } from '@/api/flowstate/records';
import { withChanges } from '@/forms/savedForm';
import { withAnswers, withoutAsked } from './transitPayload';

test('who is chosen for a route once more is sent, though a colleague has chosen somebody else meanwhile', () => {
  const form = (person: string, id: string, note: string) =>
    ({
      Controls: [
        { ControlCode: 'person', HiddenID: 'personID', Value: person },
        { ControlCode: 'personID', Value: id },
        { ControlCode: 'note', Value: note },
      ],
    }) as FlowForm;
  // Only person is asked for, but askedCodes adds its HiddenID. So the ID goes back from 9 to 5
  // together with the name, while the note keeps its newer text.
  const route = { Permissions: [{ ControlCode: 'person', IsEditable: true }] } as FlowRoute;
  const before = form('吴海峰', '5', '漏水');
  const now = form('许文博', '9', '漏水，请尽快');
  const sent = form('吴海峰', '5', '漏水，请尽快');
  expect(withChanges(now, before, withoutAsked(before, before, route))).toEqual(sent);
  expect(withAnswers(now, before, route)).toEqual(sent);
});
