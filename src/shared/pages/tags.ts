import { tagService } from '../services';

export interface TagOptions {
  /** Tag classes, joined with ",". */
  codes: string;
  /** The field of a tag that becomes its `value`. */
  valueAttr?: string;
  /** May change the lists in place before they are stored. */
  callback?: (tags: Record<string, any[]>) => void;
}

interface TagPage {
  inputData(data: Record<string, unknown>): void;
}

/** Stores the tags of several classes in the page's model, each list under its class, ready for pickers. */
export async function loadTags(
  page: TagPage,
  { codes, valueAttr = 'TagValue', callback }: TagOptions,
): Promise<void> {
  const answer: Record<string, any[]> = await tagService.getTagMutiple({ tagClass: codes });
  const tags: Record<string, any[]> = {};
  for (const [code, list] of Object.entries(answer)) {
    tags[code] = list.map(tag => ({ ...tag, label: tag.TagName, value: tag[valueAttr] }));
  }
  callback?.(tags);
  page.inputData(tags);
}
