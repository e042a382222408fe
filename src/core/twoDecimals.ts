/** Sums come as 12.299999999999999, the server's too. */
export const twoDecimals = (n: number): number => Math.round(n * 100) / 100;
