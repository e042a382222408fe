// The shape of every text of the app: one row per key with its languages side by side, and the
// language blocks that the lookup reads, made from those rows.

/** A native language's texts are complete; Armenian and Azerbaijani may be missing and then show Russian. */
export type TextRow = Readonly<{ ru: string; en: string; th: string; hy?: string; az?: string }>;
export type TextRows = Readonly<Record<string, TextRow>>;

/** In a function, because a table runs when it is first named: the start needs few of them. */
export type TextTable = () => TextRows;

/** The texts of one language by key. */
export type Block = Readonly<Record<string, string>>;
type Column = keyof TextRow;
export type StringTable<Code extends string> = Readonly<Record<Code, Block>>;

/** Texts of the extra languages alone stand in rows without the native ones. */
export type PartRows = Readonly<Record<string, Partial<TextRow>>>;

function block(groups: readonly (() => PartRows)[], code: Column): Block {
  // Without a prototype, which would have something to say for the key "constructor".
  const texts: Record<string, string> = Object.create(null);
  for (const group of groups) {
    const rows = group();
    for (const key in rows) {
      const text = rows[key]?.[code];
      if (text !== undefined) texts[key] = text;
    }
  }
  return texts;
}

/** A run of the app reads two or three languages, so a block is made when it is first asked for. */
export function table<Code extends Column>(
  groups: readonly (() => PartRows)[],
  codes: readonly Code[],
): StringTable<Code> {
  const blocks = {} as Record<Code, Block>;
  for (const code of codes) {
    Object.defineProperty(blocks, code, {
      configurable: true,
      enumerable: true,
      get() {
        const value = block(groups, code);
        Object.defineProperty(blocks, code, { value, enumerable: true });
        return value;
      },
    });
  }
  return blocks;
}
