import { currentUser } from '@/api/account/currentUser';
import type { TagItem } from '@/api/shared/records';
import { tagService } from '@/api/shared/services';
import { load } from '@/framework/load';
import { standardEffects } from '@/framework/models';
import type { FieldValue } from './formFields';

export interface TagOptions {
  /** Tag classes, joined with ",". */
  codes: string;
  /** Asks for those of the user's unit. */
  ofUnit?: boolean;
  /** The field of a tag that becomes its `value`. */
  valueAttr?: keyof TagItem & string;
  /** May change the lists in place before they are stored. */
  callback?: (tags: Record<string, TagOption[]>) => void;
}

/** A tag as pickers offer it. */
export type TagOption = TagItem & { label: string; value: FieldValue };

/** Every model can load tags: each list stands under its class, ready for pickers. */
export const getTags = load(
  ({ data }: { data: TagOptions }) => data.codes.split(','),
  async ({ data: { codes, ofUnit, valueAttr = 'TagValue', callback } }) => {
    const unitID = ofUnit ? currentUser.unitID : undefined;
    const answer = (await tagService.getTagMutiple({ tagClass: codes, unitID })) ?? {};
    const tags: Record<string, TagOption[]> = {};
    for (const code of codes.split(',')) {
      // The server may leave out a class without tags.
      tags[code] = (answer[code] ?? []).map(tag => ({ ...tag, label: tag.TagName, value: tag[valueAttr] }));
    }
    callback?.(tags);
    return tags;
  },
);

standardEffects.getTags = getTags;
