// The values fixed when the build is made, and the names under which the app keeps things.
import { build } from "../platform/build";

/** Paths that begin with "/" are appended as they stand. */
export const API_BASE = build.apiBase || "https://api.trovik.example";
/** A public service that answers `/v1/forecast`; without one nobody is warned of rain. */
export const FORECAST_BASE = build.forecastBase;
/** Ready-made pictures. People store their addresses, so they begin with "http". */
export const STOCK_BASE = build.stockBase || `${API_BASE}/stock`;
/** The page of who pays for the app's own clips. */
export const SPONSOR_SITE = build.sponsorSite;
export const LINE_CHANNEL_ID = build.lineChannelId;
export const LOCATION_TASK = "trovik-location";

/** Local promotions are offered to everybody, not to owner accounts alone. */
export const SHOW_PROMO = false;
/** The map's styles and glyphs come from the app's own server. */
export const OWN_MAP = true;
/** Direct messages are on. */
export const INQ_ENABLED = true;

/**
 * "shared": the other script context may change it meanwhile, so `storage.get` always asks the phone.
 * "atStart": `storage.warmUp` reads it, so that it is known at once afterwards.
 * "secret": it lets its reader act as the user, so it is encrypted before it reaches the phone's store.
 * "account": it belongs to whoever is signed in, and goes when somebody else takes over.
 * "signIn": it says who is signed in on this phone, and goes when nobody is any more. `account.ts` sees to both.
 * "waits": it names people of `senders.ts` whose sign-in is still needed.
 */
type Trait = "shared" | "atStart" | "secret" | "account" | "signIn" | "waits";

/** Everything that the app keeps in the key-value store: its name in the code, its key and its traits. */
const STORED = {
  pushPreview: ["qv_push_preview", "shared", "atStart"],
  /** "1" while the phone's token for messages belongs to somebody who signed out. */
  pushStale: ["qv_push_stale", "shared"],
  deviceId: ["qv_did", "shared", "atStart", "signIn"],
  lang: ["qv_lang", "shared", "atStart"],
  gender: ["qv_gender"],
  ticket: ["qv_ticket", "shared", "atStart", "secret", "signIn"],
  ticketKind: ["qv_ticket_kind", "shared", "atStart", "signIn"],
  /** A prefix: with a ticket kind behind it, "1" once the guest's data was linked to such an account. */
  linkedPrefix: ["qv_linked_", "signIn"],
  onboarded: ["qv_onboarded"],
  journal: ["qv_journal", "shared"],
  features: ["qv_features"],
  tripId: ["qv_trip_id", "shared", "atStart"],
  tripKm: ["qv_trip_km", "shared", "atStart"],
  tripStart: ["qv_trip_start", "shared", "atStart"],
  trip: ["qv_trip"],
  autostart: ["qv_autostart"],
  mode: ["qv_mode", "shared"],
  /** When the app last looked for a newer version, and the one that the user put off. */
  updateAt: ["qv_upd_at"],
  updateSeen: ["qv_upd_seen"],
  /** "1" once the clipboard was looked at for the code of an invitation. */
  clipChecked: ["qv_clip_ref_checked"],
  workflow: ["qv_workflow", "shared"],
  cats: ["qv_cats", "shared"],
  /** A prefix: with a content language behind it, the server's list of categories. */
  catListPrefix: ["qv_cats_reg_"],
  saidStories: ["qv_said_stories", "shared", "atStart"],
  poiBuffer: ["qv_poi_buffer"],
  toldPoints: ["qv_told_points", "shared"],
  placeCache: ["qv_place_cache", "account"],
  favsCache: ["qv_favs_cache", "account"],
  camMode: ["qv_cam_mode", "shared"],
  spdWarn: ["qv_spd_warn", "shared"],
  briefSeen: ["qv_brief_seen"],
  voice: ["qv_voice", "shared"],
  vehicle: ["qv_vehicle", "shared"],
  vehiclePicks: ["qv_vehicle_picks"],
  mapStyle: ["qv_mapstyle"],
  mapScheme: ["qv_mapscheme"],
  mapFollow: ["qv_mapfollow"],
  traffic: ["qv_traffic"],
  latin: ["qv_latin"],
  readable: ["qv_readable"],
  pitch3d: ["qv_pitch3d"],
  toiletsLayer: ["qv_toilets"],
  autozoom: ["qv_autozoom"],
  routePref: ["qv_routepref"],
  repHazardsOnly: ["qv_rep_hazards_only"],
  homework: ["qv_homework"],
  /** In km, or "all": so far around the user listings are shown. */
  marketRadius: ["qv_market_r_km", "atStart"],
  presets: ["qv_presets"],
  presetActive: ["qv_preset"],
  theme: ["qv_theme"],
  palette: ["qv_palette"],
  paletteCustom: ["qv_palette_custom"],
  surface: ["qv_surface"],
  splash: ["qv_splash"],
  onbDone: ["qv_onb"],
  stories: ["qv_stories"],
  storiesSeen: ["qv_stories_seen"],
  storiesEnabled: ["qv_stories_enabled"],
  splashPinned: ["qv_splash_pin"],
  storiesPinned: ["qv_stories_pin"],
  tier: ["qv_tier", "account"],
  owner: ["qv_owner", "atStart", "account"],
  creatorMode: ["qv_creator_mode", "atStart", "signIn"],
  subAccount: ["qv_sub_account", "atStart", "signIn"],
  ads: ["qv_ads"],
  /** How often and when each ad showed: both script contexts show them. */
  adState: ["qv_adst", "shared"],
  adBundle: ["qv_adb"],
  adHidden: ["qv_ad_hidden", "shared", "account"],
  adEvents: ["qv_ad_events"],
  /** Which of the sponsor's clips is next. */
  adSponsor: ["qv_ad_i", "shared"],
  badges: ["qv_badges", "account"],
  netUsage: ["qv_netusage", "shared"],
  micOk: ["qv_mic_ok"],
  cpnMine: ["qv_cpn_mine", "shared", "secret", "account"],
  cashier: ["qv_cashier", "account"],
  dmOutbox: ["qv_dm_outbox", "shared", "waits"],
  /** Who could see the last post that the user published. */
  postVis: ["qv_social_vis", "atStart", "account"],
  /** "1" once the user said whether search engines may find their page. */
  seoAsked: ["qv_social_seo_asked", "account"],
  sugOff: ["qv_sug_off", "atStart"],
  sugHidden: ["qv_sug_hidden", "account"],
  nameRu: ["qv_name_ru", "atStart", "account"],
  nameEn: ["qv_name_en", "atStart", "account"],
  nameTh: ["qv_name_th", "atStart", "account"],
  lastFix: ["qv_last_fix", "shared"],
  lastKnownCoord: ["qv_last_known_coord", "shared", "atStart"],
  /** Where on the screen the map showed the driver last. */
  mapInset: ["qv_map_inset", "atStart"],
  kmSynced: ["qv_km_synced", "shared"],
  tripMock: ["qv_trip_mock", "shared"],
  fixGap: ["qv_fix_gap", "shared"],
  routeBuffer: ["qv_rp_buf", "shared"],
  routeSeq: ["qv_rp_seq", "shared"],
  routeLast: ["qv_rp_last", "shared"],
  routeAt: ["qv_rp_at", "shared"],
  routePlan: ["qv_route_plan", "shared"],
  routeRev: ["qv_route_rev", "shared"],
  routeProgress: ["qv_route_prog", "shared"],
  taskAt: ["qv_task_at", "shared"],
  taskCount: ["qv_task_n", "shared"],
  fixAt: ["qv_fix_at", "shared"],
  /** When the screens last heard a position. */
  screensAt: ["qv_screens_at", "shared"],
  trace: ["qv_trace", "shared", "account"],
  highlightEvents: ["qv_hl_events"],
  demoSeen: ["qv_demo_seen", "shared"],
  idleSince: ["qv_idle_since", "shared"],
  /** Last reports of trips that the server does not have yet. */
  tripMileage: ["qv_trip_reports", "shared", "waits"],
  /** Who drove a trip that runs or waits. */
  tripDrivers: ["qv_trip_drivers", "shared", "waits"],
  /** What drivers told of the road, and the server has not heard yet. */
  roadReports: ["qv_road_reports", "shared", "waits"],
  /** Whether the reports of others still hold, as far as the server has not heard yet. */
  roadVotes: ["qv_road_votes", "shared", "waits"],
  /** Phones whose kilometres and spots of a guest still have to join the account of who signed in there. */
  joins: ["qv_joins", "shared", "waits"],
  /** Who did what still waits to be sent. */
  senders: ["qv_senders", "shared", "secret"],
  backgroundDisclosed: ["qv_bg_disclosed"],
  notificationsAsked: ["qv_notif_asked"],
  etaBase: ["qv_eta_base", "shared"],
  gpsQuality: ["qv_gps_q", "shared"],
  /** "1" from the start of a run until the app first leaves the foreground. */
  navlogAlive: ["qv_navlog_alive"],
  /** A prefix: with a script context behind it, its counts that go on. */
  navSumPrefix: ["qv_navsum_"],
  lastWifiSend: ["qv_last_wifi_ts"],
  lastCellularSend: ["qv_last_cell_ts", "shared"],
  medalLast: ["qv_medal_last", "account"],
  medalSound: ["qv_medal_snd"],
} as const satisfies Record<string, readonly [key: string, ...traits: Trait[]]>;

type Stored = typeof STORED;
export const KEYS = Object.fromEntries(Object.entries(STORED).map(([name, [key]]) => [name, key])) as {
  readonly [Name in keyof Stored]: Stored[Name][0];
};

export function keysWith(trait: Trait): ReadonlySet<string> {
  const rows: readonly (readonly [string, ...Trait[]])[] = Object.values(STORED);
  return new Set(rows.filter(([, ...traits]) => traits.includes(trait)).map(([key]) => key));
}

/** How people sign in to an account of their own. */
export const TICKET_KINDS = ["mail", "line", "google"] as const;

/** The user's display name in each speech language. */
export const NAME_KEYS = [KEYS.nameRu, KEYS.nameEn, KEYS.nameTh] as const;

/** The key of the display name for a speech language; Russian for every other one. */
export function nameKey(lang?: string | null): (typeof NAME_KEYS)[number] {
  if (lang === "en") return KEYS.nameEn;
  return lang === "th" ? KEYS.nameTh : KEYS.nameRu;
}
