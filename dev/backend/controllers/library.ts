/*
 * Lists the entries of the file library page by page, narrowed by search, folder and the user's
 * groups. An entry in a closed folder is left out, while a closed entry in an open place still
 * appears, with IsLook false.
 */
import { FileFlag, type FileManageItem } from '../../../src/api/files/records.ts';
import type { PagedResult } from '../../../src/framework/http/HttpService.ts';
import type { Call, Controllers } from '../backend.ts';
import type { LibraryEntry } from '../data/library.ts';
import type { Person } from '../data/people.ts';
import { asked, found, paged, requireFixed } from '../lists.ts';
import { answerOf } from './files.ts';

/**
 * An entry without a group is open to everybody.
 */
const isOpenTo = ({ group }: LibraryEntry, { GroupCodes }: Person) => !group || GroupCodes.includes(group);

/** Folders first, each with what the user may do with it. */
function list({ data, query, user }: Call): PagedResult<FileManageItem> {
  requireFixed(query, { UnitID: 1 });
  const isEverywhere = asked(query, 'IsIgnoreParentID') === 'true';
  const folderID = asked(query, 'ParentID');
  const entries = found(data.library, query, {
    search: { Key: ['Name'] },
    same: ['FileFlag'],
  }).filter(({ ParentID }) => {
    // Without a ParentID, or when it is to be ignored, entries of all levels come.
    if (folderID && !isEverywhere && String(ParentID) !== folderID) return false;
    // Only the direct parent is checked, not the folders above it. An entry whose parent isn't
    // found counts as lying at the top.
    const folder = data.library.find(({ ID }) => ID === ParentID);
    return !folder || isOpenTo(folder, user);
  });
  // Sorting comes before paging, or folders would lead only within each page. False becomes 0, so
  // entries flagged PaperFile go first, and the rest keep their order.
  const page = paged(
    entries.sort(
      (one, other) =>
        Number(one.FileFlag !== FileFlag.PaperFile) - Number(other.FileFlag !== FileFlag.PaperFile),
    ),
    query,
  );
  return {
    ...page,
    Items: page.Items.map(entry => {
      // Takes the group and the stored files out of the answer; the files go out as answerOf gives
      // them.
      const { files, group: _, ...shown } = entry;
      return {
        ...shown,
        IsControl: false,
        IsLook: isOpenTo(entry, user),
        Attachs: files.map(answerOf),
        AttachCount: files.length,
      };
    }),
  };
}

export const library: Controllers = { 'FileManage/Index': { 'GET Get': list } };
