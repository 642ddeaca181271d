import type { ReactNode } from 'react';
import { tagService } from '@/api/shared/services';
import { Failed } from '@/framework/frame/NoData';
import { toastError } from '@/framework/loading';
import { quiet } from '@/framework/utils/quiet';

export interface TagOptions {
  /** Tag classes, joined with ",". */
  codes: string;
  /** The field of a tag that becomes its `value`. */
  valueAttr?: string;
  /** May change the lists in place before they are stored. */
  callback?: (tags: Record<string, any[]>) => void;
}

/** A load of tags that is under way or has failed, as the page's model keeps it. */
interface TagLoad {
  options: TagOptions;
  isFailed?: boolean;
}

interface TagPage {
  inputData(data: any): void;
  getState(key: any): any;
}

const loadsOf = (page: TagPage): TagLoad[] => page.getState('tagLoads') ?? [];

async function load(page: TagPage, options: TagOptions): Promise<void> {
  const { codes, valueAttr = 'TagValue', callback } = options;
  const others = () => loadsOf(page).filter(other => other.options.codes !== codes);
  page.inputData({ tagLoads: [...others(), { options }] });
  try {
    const answer: Record<string, any[]> = await tagService.getTagMutiple({ tagClass: codes });
    const tags: Record<string, any[]> = {};
    for (const [code, list] of Object.entries(answer)) {
      tags[code] = list.map(tag => ({ ...tag, label: tag.TagName, value: tag[valueAttr] }));
    }
    callback?.(tags);
    page.inputData({ ...tags, tagLoads: others() });
  } catch (failure) {
    page.inputData({ tagLoads: [...others(), { options, isFailed: true }] });
    toastError(failure);
    throw failure;
  }
}

/**
 * Stores the tags of several classes in the page's model, each list under its class, ready for pickers.
 * The user learns of a failure in any case.
 */
export const loadTags = (page: TagPage, options: TagOptions): Promise<void> => quiet(load(page, options));

/** What stands in the place of options that haven't arrived: why, and a way to try again. Nothing when none are awaited. */
export function renderMissingTags(page: TagPage): ReactNode {
  const loads = loadsOf(page);
  const failed = loads.filter(({ isFailed }) => isFailed);
  if (failed.length) {
    const retry = () => {
      for (const { options } of failed) void loadTags(page, options);
    };
    return <Failed what="选项没有加载出来" retry={retry} />;
  }
  return loads.length ? <div className="no-data">加载中...</div> : undefined;
}
