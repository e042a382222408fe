import { pickLang } from "../../i18n/engine";
import { CUSTOM_TITLE, parseCustom, themeByKey } from "../../ui/theme";

/** What users know the app's colours by: the name of a theme, or that of colours of their own. */
export function themeName(key: string | null): string {
  const title = parseCustom(key) ? CUSTOM_TITLE : themeByKey(key).title;
  return pickLang(title) ?? title.ru;
}
