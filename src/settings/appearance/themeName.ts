import { pickLang } from "../../i18n/engine";
import { CUSTOM_TITLE, parseCustom, themeByKey } from "../../ui/theme";

/** What users know the app's colours by: the name of a theme, or that of colours of their own. */
export const themeName = (key: string | null): string =>
  pickLang(parseCustom(key) ? CUSTOM_TITLE : themeByKey(key).title);
