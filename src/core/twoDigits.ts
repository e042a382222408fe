/** As clocks and dates write a number: 05. */
export const twoDigits = (n: number): string => String(n).padStart(2, "0");
