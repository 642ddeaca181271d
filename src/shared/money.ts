/** Some come as texts. */
type Amount = number | string | null | undefined;

/** What is missing or no number counts as nothing. */
export const readAmount = (amount: unknown): number => Number(amount) || 0;

/** Above this, amounts are written in units of it. */
const scale = 10_000;
const isScaled = (amount: Amount): boolean => readAmount(amount) > scale;

/** An amount with its thousands set apart: 12,345.00; without `twoDecimals` with the decimals that it has. */
export function formatAmount(amount: Amount, twoDecimals = true, absolute = false): string {
  const value = absolute ? Math.abs(readAmount(amount)) : readAmount(amount);
  const text = twoDecimals ? value.toFixed(2) : String(value);
  // A rest just below zero is nothing.
  const [whole, ...decimals] = (Number(text) ? text : text.replace('-', '')).split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...decimals].join('.');
}

/** The amount in the unit that `moneyScaleUnit` gives for it. */
export const formatAmountScaled = (amount: Amount, twoDecimals?: boolean, absolute?: boolean): string =>
  formatAmount(isScaled(amount) ? readAmount(amount) / scale : amount, twoDecimals, absolute);

export const moneyScaleUnit = (amount: Amount): string => (isScaled(amount) ? '万元' : '元');

/** 26.24 万元 */
export const scaledAmount = (amount: Amount): string =>
  `${formatAmountScaled(amount)} ${moneyScaleUnit(amount)}`;

/** For `Figures`: 应收(万元) 118.08. */
export const amountFigure = (name: string, amount: Amount) => ({
  label: `${name}(${moneyScaleUnit(amount)})`,
  value: formatAmountScaled(amount),
});
