// The shape of every text of the app: one row per key with its languages side by side, and the
// language blocks that the lookup reads, made from those rows.

/** A native language's texts are complete; Armenian and Azerbaijani may be missing and then show Russian. */
export type TextRow = Readonly<{ ru: string; en: string; th: string; hy?: string; az?: string }>;
export type TextRows = Readonly<Record<string, TextRow>>;

export type Block = Readonly<Record<string, string>>;
type Column = keyof TextRow;

/**
 * One language of the rows as a flat block. A run of the app reads two or three languages, so a
 * block is made when it is first asked for.
 */
export function column(rows: TextRows, code: Column): () => Block {
  let block: Record<string, string> | undefined;
  return () => {
    if (!block) {
      block = {};
      for (const key in rows) {
        const text = rows[key]?.[code];
        if (text !== undefined) block[key] = text;
      }
    }
    return block;
  };
}
