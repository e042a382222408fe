/** A phone starts without options; the browser reads them from the page's address. */
export const startOption = (_name: string): string | null => null;
export const keepStartOption = (_name: string, _value: string | null): void => {};
