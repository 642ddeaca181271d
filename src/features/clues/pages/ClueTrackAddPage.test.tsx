/*
 * Opens the follow-up form from an address that has a clue ID but an empty name, writes the text,
 * saves, and expects the service to receive that ID and text.
 */
import { expect, test, vi } from 'vitest';
import { clueTraceService } from '@/api/clues/services';
import { tagService } from '@/api/shared/services';
import { mount, tap, write } from '../../../../tests/mount';
import { Page as ClueTrackAddPage } from './ClueTrackAddPage';

test('a clue without a name can be followed up', async () => {
  const methods = [{ ID: 1, TagName: '电话', TagValue: '1' }];
  vi.spyOn(tagService, 'httpGet').mockResolvedValue({ 'MERCHANTS/genzfs': methods });
  const post = vi.spyOn(clueTraceService, 'quickAddTrack').mockResolvedValue(true);
  // Without `isShortcut` the name is only shown, so its emptiness must not stop the save.
  const route: any = { match: { params: {} }, location: { search: '?clueID=5&clueFullName=' } };
  const { find } = await mount(<ClueTrackAddPage {...route} />);
  await write(find('textarea')!, '已约复看');
  await tap('保存');
  await expect.poll(() => post.mock.lastCall?.[0]).toMatchObject({ ClueID: 5, Summary: '已约复看' });
});
