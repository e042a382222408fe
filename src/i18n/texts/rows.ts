// The shape of every text of the app: one row per key with its languages side by side.

/** A native language's texts are complete; Armenian and Azerbaijani may be missing and then show Russian. */
export type TextRow = Readonly<{ ru: string; en: string; th: string; hy?: string; az?: string }>;
export type TextRows = Readonly<Record<string, TextRow>>;

/** In a function, because a table runs when it is first named: the start needs few of them. */
export type TextTable = () => TextRows;

/** Texts of the extra languages alone stand in rows without the native ones. */
export type PartRows = Readonly<Record<string, Partial<TextRow>>>;
