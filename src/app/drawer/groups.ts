// What the side menu offers, in groups.
import { INQ_ENABLED } from "../../core/config";
import type { TextKey } from "../../i18n/engine";
import { MENU, type MenuSection } from "../../navigation/menu";
import type { ScreenId } from "../../navigation/screens";

/** "intro" plays the welcome again in place of opening a screen. */
export type EntryId = ScreenId | "intro";
/**
 * The id is widened so that "intro", which is no screen, can have a title and an icon too.
 */
export interface DrawerEntry extends Omit<MenuSection, "id"> {
  id: EntryId;
}

export interface DrawerGroup {
  /**
   * Part of test ids and of the mark for an opened fold; "work" also decides where the recruiter's
   * tile goes.
   */
  key: string;
  titleKey: TextKey | null;
  /** "fold": a list that its title opens. */
  kind: "tiles" | "list" | "fold";
  /**
   * In the order in which they are shown.
   */
  ids: readonly EntryId[];
  /** For whoever runs the app. */
  ownerOnly?: boolean;
}

export const DRAWER: readonly DrawerGroup[] = [
  {
    key: "mine",
    titleKey: "drw_grp_mine",
    kind: "tiles",
    ids: ["dm", "feed", "favlist", "tripsbox", "resumebox", "businessbox", "adcab", "partnerbox"],
  },
  {
    key: "around",
    titleKey: "drw_grp_around",
    kind: "tiles",
    ids: ["catalog", "webcams", "events", "market", "coupons"],
  },
  { key: "work", titleKey: "drw_grp_work", kind: "tiles", ids: ["vacancies", "specialists", "businesses"] },
  { key: "voice", titleKey: null, kind: "list", ids: ["voice", "mapcfg", "offline"] },
  { key: "points", titleKey: "drw_grp_points", kind: "tiles", ids: ["standingbox", "invite"] },
  { key: "app", titleKey: null, kind: "list", ids: ["config", "privacybox"] },
  {
    key: "help",
    titleKey: "drawer_grp_help",
    kind: "fold",
    ids: ["whatsnew", "feedback", "intro", "sources"],
  },
  { key: "owner", titleKey: null, kind: "list", ids: ["analytics"], ownerOnly: true },
];

/**
 * Looked through after MENU, so for an id in both, the title and icon of MENU would win.
 */
const OWN: readonly DrawerEntry[] = [
  { id: "config", titleKey: "drw_app", icon: "settings" },
  { id: "intro", titleKey: "drw_intro", icon: "play" },
];

/** Left out of this build. */
export const hidden = (id: EntryId): boolean => id === "dm" && !INQ_ENABLED;

const sectionOf = (id: EntryId): DrawerEntry | undefined =>
  [...MENU, ...OWN].find((section) => section.id === id);

/**
 * An id that is hidden, or found in neither list, drops out without an error, as flatMap adds
 * nothing for an empty array. With "dm" hidden, the 8 ids of "mine" give 7 entries, provided that
 * the others are found.
 */
export const sectionsOf = ({ ids }: DrawerGroup): readonly DrawerEntry[] =>
  ids.flatMap((id) => (hidden(id) ? [] : (sectionOf(id) ?? [])));
