// Pictures for who has none of their own. The server's picture host names them by these numbers.
import { STOCK_BASE } from "../core/config";

const all = (kind: string, count: number): readonly string[] =>
  Array.from({ length: count }, (_, index) => `${STOCK_BASE}/${kind}-${index + 1}.jpg`);

export const PRESET_COVERS = all("cover", 5);
export const PRESET_AVATARS = all("avatar", 4);
/** Stands where a business has no banner. */
export const PLAIN_COVER = `${STOCK_BASE}/cover-1.jpg`;
