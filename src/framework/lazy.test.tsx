/*
 * Checks that a page opened straight by its address is not shown before the page below it. Both
 * page classes share the state of one model: the lower one fills `days` when it mounts, the upper
 * one needs it to render. Each comes through `lazyPage`, and the test lets the upper page's code
 * arrive first.
 */
import { act } from 'react';
import { expect, test } from 'vitest';
import { mount } from '../../tests/mount';
import { pending, settle } from '../../tests/pending';
import { connectPage } from './connectPage';
import { defineModel } from './defineModel';
import { history } from './history';
import { lazyPage } from './lazy';
import { PageBase } from './PageBase';
import { PageRoute } from './PageRoute';
import { Router } from './routing';

interface MonthState {
  days?: number;
}
const month = defineModel<MonthState>('month')({});

class MonthPage extends PageBase<MonthState> {
  static override namespace = month.namespace;
  static ownState = [];
  override componentDidMount(): void {
    void this.dispatch(month.input({ days: 31 }));
  }
}

class DayPage extends PageBase<MonthState> {
  static override namespace = month.namespace;
  override needs = ['days'] as const;
  override renderBody = () => `1 of ${this.getState('days')}`;
}

test('a page opened by its address works on the state of the one below, though its code comes first', async () => {
  const below = pending<{ Page: any }>();
  const Month = lazyPage(() => below.promise);
  const Day = lazyPage(async () => ({ Page: connectPage(DayPage) }));
  history.replace('/home/month/day');
  await mount(
    <Router>
      <PageRoute path="/home/month" component={Month}>
        {({ path }) => <PageRoute path={`${path}/day`} component={Day} />}
      </PageRoute>
    </Router>,
  );
  // The upper page's code is there by now, but `Lazy` still waits for the load of the one below.
  await act(settle);
  below.resolve({ Page: connectPage(MonthPage) });
  await act(settle);
  expect(document.querySelector('#root > :last-child main')?.textContent).toBe('1 of 31');
});
