import type { ContributionYear } from '@/api/customers/records';
import type { Bar } from '@/components/BarChart';
import { readAmount } from '@/shared/money';

/** "▲25%": against the size of the year before, so that a smaller loss is a rise. */
function changeText(value: number, before?: number): string {
  const change = before ? ((value - before) / Math.abs(before)) * 100 : 0;
  const percent = Number(change.toFixed(2));
  return `${percent > 0 ? '▲' : '▼'}${Math.abs(percent)}%`;
}

/** A bar for each year. A year without a figure has none, and the one after it counts as a first one. */
export function yearBars(years: readonly ContributionYear[], indicator: string): Bar[] {
  const figures = years.map(({ Econimic }) => {
    const figure = Econimic?.[indicator];
    return figure === undefined ? undefined : readAmount(figure);
  });
  return years.map(({ Year }, index) => {
    const value = figures[index];
    const note = value === undefined ? undefined : changeText(value, figures[index - 1]);
    return { label: String(Year), value, note };
  });
}
