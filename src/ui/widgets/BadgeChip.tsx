import { uiLang } from "../../core/language";
import { textIn } from "../../i18n/engine";
import { Tag } from "../kit/Tag";
import { usePalette } from "../theme";

interface BadgeChipProps {
  /** What the server writes, such as "open_daily". One without a text is shown as it is. */
  code: string;
  /** Somebody may come for it. */
  on?: boolean;
}

/** What a place or a business has been marked with. */
export function BadgeChip({ code, on = code === "open_vacancies" }: BadgeChipProps) {
  const c = usePalette();
  return <Tag label={textIn(uiLang(), `badge_${code}`) ?? code} color={on ? c.accent : undefined} />;
}
