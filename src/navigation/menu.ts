// Title and icon of the screens that a menu can lead to; sheets take their titles from here, too.
import type { TextKey } from "../i18n/engine";
import type { IconName } from "../ui/icons/Icon";
import type { ScreenId } from "./screens";

/**
 * An entry holds references, not finished output: the screen's id, a text key and an icon name.
 * All three are checked by their types, so a misspelt one fails at compile time.
 */
export interface MenuSection {
  id: ScreenId;
  /**
   * A key rather than the text itself, because the table is built once when the module loads;
   * whoever shows it has to look the words up then, in the language of that moment.
   */
  titleKey: TextKey;
  /**
   * Need not be unique: "briefcase", for one, stands for three of the entries below.
   */
  icon: IconName;
}

/**
 * Each id occurs once, so a search by id has at most one hit. The type does not demand that, nor
 * an entry for each screen: "place" and "dmthread" have none, so a lookup must cope with finding
 * nothing.
 */
export const MENU: readonly MenuSection[] = [
  { id: "voice", titleKey: "drw_voice", icon: "mic" },
  { id: "settings", titleKey: "btn_listen_settings", icon: "ear" },
  { id: "presets", titleKey: "presets_title", icon: "volume" },
  { id: "workflow", titleKey: "btn_workflow", icon: "route" },
  { id: "mapcfg", titleKey: "btn_mapcfg", icon: "map" },
  { id: "offline", titleKey: "off_title", icon: "arrow-down" },
  { id: "analytics", titleKey: "btn_analytics", icon: "chart" },
  { id: "favlist", titleKey: "btn_favorites_list", icon: "star" },
  { id: "catalog", titleKey: "catalog_title", icon: "camera" },
  { id: "partnerbox", titleKey: "drw_partner", icon: "briefcase" },
  { id: "webcams", titleKey: "drw_webcams", icon: "camera" },
  { id: "coupons", titleKey: "cpn_title", icon: "ticket" },
  { id: "dm", titleKey: "dm_title", icon: "message" },
  { id: "feed", titleKey: "sf_title", icon: "globe" },
  { id: "market", titleKey: "mk_title", icon: "tag" },
  { id: "profilebox", titleKey: "profile_title", icon: "user" },
  { id: "invite", titleKey: "invite_title", icon: "gift" },
  { id: "standingbox", titleKey: "btn_standing", icon: "sparkles" },
  { id: "tripsbox", titleKey: "btn_trips", icon: "car" },
  { id: "businesses", titleKey: "menu_businesses", icon: "building" },
  { id: "vacancies", titleKey: "menu_vacancies", icon: "briefcase" },
  { id: "events", titleKey: "ev_title", icon: "calendar" },
  { id: "specialists", titleKey: "menu_specialists", icon: "users" },
  { id: "businessbox", titleKey: "btn_business", icon: "briefcase" },
  { id: "adcab", titleKey: "adc_title", icon: "chart" },
  { id: "resumebox", titleKey: "btn_resume", icon: "file" },
  { id: "privacybox", titleKey: "drw_privacy", icon: "shield" },
  { id: "feedback", titleKey: "btn_feedback", icon: "message" },
  { id: "whatsnew", titleKey: "btn_whatsnew", icon: "gift" },
  { id: "sources", titleKey: "btn_sources", icon: "info" },
];
