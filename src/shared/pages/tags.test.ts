/*
 * Checks `getTags` through a dispatch to the store, with the tag service stubbed to answer one of
 * the two classes asked for.
 */
import { expect, test, vi } from 'vitest';
import { tagService } from '@/api/shared/services';
import { store } from '@/framework/application';
import { defineModel } from '@/framework/defineModel';
import { getTags, type TagOptions } from './tags';

// The callback walks `tags.categories`, so it would throw if the class without tags had no empty
// list. `types` still takes its `value` from `TagValue`.
test('a class that has no tags takes no other class with it', async () => {
  const { namespace } = defineModel('tagged')({ getTags });
  const fault = { ID: 7, TagName: '门锁故障', TagValue: 'lock' };
  vi.spyOn(tagService, 'getTagMutiple').mockResolvedValue({ types: [fault] } as any);
  const callback: TagOptions['callback'] = tags => {
    for (const tag of tags.categories) tag.value = tag.ID;
  };
  const type = `${namespace}/getTags`;
  expect(await store.dispatch({ type, data: { codes: 'categories,types', callback } })).toEqual({
    categories: [],
    types: [{ ...fault, label: '门锁故障', value: 'lock' }],
  });
});
