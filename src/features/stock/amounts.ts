import type { GoodsLine } from '@/api/stock/records';
import { productOf, sumOf } from '@/forms/values';
import { readAmount } from '@/shared/money';

/** What a line costs, to the fen: 3 × 19.9 is 59.7. */
export const lineTotal = ({ Price, PurchaseNum }: Partial<GoodsLine>): number =>
  Math.round(productOf([Price, PurchaseNum, 100])) / 100;

/** What a stored line costs. Where the server keeps no totals, they follow from the prices. */
export const storedTotal = (line: Partial<GoodsLine>): number =>
  readAmount(line.TotalPrice) || lineTotal(line);

/** What the lines cost together. */
export const totalOf = (lines: readonly Partial<GoodsLine>[]): number => sumOf(lines.map(lineTotal));
