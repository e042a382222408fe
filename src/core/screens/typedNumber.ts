const THOUSANDS = /^[1-9]\d{0,2}(,\d{3})+$/;
const DECIMAL = /^\d+([.,]\d{1,2})?$/;

/**
 * A sum or another number as people type it: "1,200", "15 000" and "12,5" are 1200, 15000 and 12.5. Null for
 * what cannot be read with certainty, an empty text too: that is refused, never guessed.
 */
export function typedNumber(text: string): number | null {
  const bare = text.replace(/\s/g, "");
  if (THOUSANDS.test(bare)) return safe(bare.replaceAll(",", ""));
  return DECIMAL.test(bare) ? safe(bare.replace(",", ".")) : null;
}

function safe(digits: string): number | null {
  const value = Number(digits);
  return value <= Number.MAX_SAFE_INTEGER ? value : null;
}
