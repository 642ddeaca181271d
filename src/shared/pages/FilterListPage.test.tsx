/*
 * Follows an amount typed into the filter drawer of a small list page up to the request that
 * carries it. A text that is no number is refused with a toast, stays in its field and asks for
 * nothing; closing the drawer by its mask drops it; an amount with a thousands separator goes out
 * without it.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';
import { toast } from '@/framework/toast';
import { mount, popupsGone, tap, write } from '../../../tests/mount';
import { type FilterEntry, FilterListPage } from './FilterListPage';

interface BillsState extends ListState {
  least?: string;
  most?: string;
}

const ask = vi.fn(async () => wholeList());
const list = pagedList<unknown, BillsState>(ask, ['least', 'most']);
const bills = defineModel<BillsState>('bills')({ getList: list.load }, list.reducers);

class BillsPage extends FilterListPage<BillsState> {
  static override namespace = bills.namespace;
  override getFilters = (): FilterEntry<keyof BillsState>[] => [
    { type: 'amounts', title: '金额', from: 'least', to: 'most' },
  ];
  override renderItemsContent = () => null;
}
const Page = connectPage(BillsPage);

test('nothing is looked for by an amount that is none', async () => {
  const fail = vi.spyOn(toast, 'fail');
  await mount(<Page />);
  await tap('筛选');
  // Looked up anew at each call, so it also finds the input of a drawer that was closed and opened
  // again.
  const least = () => document.querySelector<HTMLInputElement>('[aria-label=金额从]')!;
  // Forgets earlier requests, so that the refusal is judged by its own calls.
  ask.mockClear();
  await write(least(), '7,50');
  await tap('确定');
  expect(fail.mock.lastCall?.[0]).toBe('金额格式不正确');
  expect(least().value).toBe('7,50');
  expect(ask).not.toHaveBeenCalled();
  // Whoever leaves the drawer without an answer takes nothing of it along.
  await act(async () => document.querySelector<HTMLElement>('.popup-mask')!.click());
  await popupsGone();
  await tap('筛选');
  expect(least().value).toBe('');
  await write(least(), '1,200');
  await tap('确定');
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ least: '1200' }));
});
