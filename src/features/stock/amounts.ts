import type { GoodsLine } from '@/api/stock/records';
import { productOf, sumOf } from '@/forms/values';

/** What a line costs, to the fen: 3 × 19.9 is 59.7. */
export const lineTotal = ({ Price, PurchaseNum }: Partial<GoodsLine>): number =>
  Math.round(productOf([Price, PurchaseNum, 100])) / 100;

/** What the lines cost together. */
export const totalOf = (lines: readonly Partial<GoodsLine>[]): number => sumOf(lines.map(lineTotal));
