import { buildTree, type TreeNode } from '@/framework/utils/lists';
import type { TagOption, TagOptions } from '@/shared/pages/tags';

/** A kind of goods, and the kinds below it. */
export type GoodsCategory = TreeNode<TagOption>;

export const categoryClass = 'WAREHOUSE/wuplb';

export interface CategoryState {
  [categoryClass]?: GoodsCategory[];
}

/** Loads the kinds of goods, the upper ones with those below them, and other tags of these classes. */
export const withCategories = (...classes: string[]): TagOptions => ({
  codes: [categoryClass, ...classes].join(),
  callback: tags => {
    tags[categoryClass] = buildTree(tags[categoryClass]);
  },
});
