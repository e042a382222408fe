// The values fixed when the build is made, and the names under which the app keeps things.
import { build } from "../platform/build";

/** Paths that begin with "/" are appended as they stand. */
export const API_BASE = build.apiBase || "https://api.trovik.example";
export const LINE_CHANNEL_ID = build.lineChannelId;
export const LOCATION_TASK = "trovik-location";

/** Local promotions are offered to everybody, not to owner accounts alone. */
export const SHOW_PROMO = false;
/** The map's styles and glyphs come from the app's own server. */
export const OWN_MAP = true;
/** Direct messages are on. */
export const INQ_ENABLED = true;

/** Logical names of what is kept in the key-value store. */
export const KEYS = {
  pushPreview: "qv_push_preview",
  deviceId: "qv_did",
  lang: "qv_lang",
  gender: "qv_gender",
  ticket: "qv_ticket",
  ticketKind: "qv_ticket_kind",
  /** A prefix: with a ticket kind behind it, "1" once the guest's data was linked to such an account. */
  linkedPrefix: "qv_linked_",
  onboarded: "qv_onboarded",
  journal: "qv_journal",
  features: "qv_features",
  tripId: "qv_trip_id",
  tripKm: "qv_trip_km",
  tripStart: "qv_trip_start",
  trip: "qv_trip",
  autostart: "qv_autostart",
  mode: "qv_mode",
  workflow: "qv_workflow",
  cats: "qv_cats",
  saidStories: "qv_said_stories",
  poiBuffer: "qv_poi_buffer",
  placeCache: "qv_place_cache",
  favsCache: "qv_favs_cache",
  camMode: "qv_cam_mode",
  spdWarn: "qv_spd_warn",
  briefSeen: "qv_brief_seen",
  voice: "qv_voice",
  vehicle: "qv_vehicle",
  vehiclePicks: "qv_vehicle_picks",
  mapStyle: "qv_mapstyle",
  mapScheme: "qv_mapscheme",
  mapFollow: "qv_mapfollow",
  traffic: "qv_traffic",
  latin: "qv_latin",
  readable: "qv_readable",
  pitch3d: "qv_pitch3d",
  toiletsLayer: "qv_toilets",
  autozoom: "qv_autozoom",
  routePref: "qv_routepref",
  repHazardsOnly: "qv_rep_hazards_only",
  homework: "qv_homework",
  presets: "qv_presets",
  presetActive: "qv_preset",
  theme: "qv_theme",
  palette: "qv_palette",
  paletteCustom: "qv_palette_custom",
  surface: "qv_surface",
  splash: "qv_splash",
  onbDone: "qv_onb",
  stories: "qv_stories",
  storiesSeen: "qv_stories_seen",
  storiesEnabled: "qv_stories_enabled",
  splashPinned: "qv_splash_pin",
  storiesPinned: "qv_stories_pin",
  tier: "qv_tier",
  owner: "qv_owner",
  creatorMode: "qv_creator_mode",
  subAccount: "qv_sub_account",
  ads: "qv_ads",
  adState: "qv_adst",
  adBundle: "qv_adb",
  badges: "qv_badges",
  netUsage: "qv_netusage",
  micOk: "qv_mic_ok",
  cpnMine: "qv_cpn_mine",
  cashier: "qv_cashier",
  dmOutbox: "qv_dm_outbox",
  sugOff: "qv_sug_off",
  sugHidden: "qv_sug_hidden",
} as const;

/** The user's display name in each speech language. */
export const NAME_KEYS = ["qv_name_ru", "qv_name_en", "qv_name_th"] as const;

/** The key of the display name for a speech language; Russian for every other one. */
export function nameKey(lang?: string | null): (typeof NAME_KEYS)[number] {
  if (lang === "en") return "qv_name_en";
  return lang === "th" ? "qv_name_th" : "qv_name_ru";
}
