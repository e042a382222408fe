// What happens in the destination field: what was typed, what was found for it, and what becomes of a choice.
// The screen only draws it.

import { getTier } from "../../account/tier";
import { createDemo } from "../../ads/data/ownerDemo";
import { createLatest } from "../../core/asking/latest";
import * as netState from "../../core/asking/netState";
import { mark } from "../../core/featureMarks";
import { ANY_AGE_MS, findHere } from "../../core/here/here";
import { type LatLon, metresBetween } from "../../core/here/position";
import { lang } from "../../core/language";
import { record } from "../../core/navlog/record";
import { createPassingText } from "../../core/screens/passingText";
import { derive } from "../../core/state/derive";
import { createState, setFields } from "../../core/state/state";
import { people } from "../../core/who/account";
import { nearCats } from "../../drive/categories";
import { isOnTrip } from "../../drive/trip/running";
import { type NearbyPoint, nearby } from "../../guide/api";
import { type TextKey, t } from "../../i18n/engine";
import { leadTo } from "../../map/leadTo";
import { type FoundPlace, mapsLinkTarget } from "../../nav/api";
import { clearDest } from "../../nav/route/destination";
import { findPlace, suggest } from "../../nav/route/search";
import {
  cancelPick,
  getPickMode,
  keepAs,
  onPickChange,
  pickMode,
  type SavedPlace,
} from "../../nav/saved/homework";
import { gmapsFromClipboard, gmapsUrlIn } from "../../sharing/links";

interface Search {
  /** The field is being written in, and its lists may show. */
  isOpen: boolean;
  text: string;
  /** What was found for the text, or for what it was a moment ago. */
  rows: readonly FoundPlace[];
  /** Why nothing was: there is no such place, or nobody answered. */
  missed: "none" | "net" | null;
  isBusy: boolean;
  near: readonly (NearbyPoint & { name: string })[];
  /** Where the phone is; null while it cannot tell. */
  here: LatLon | null;
  isMakingAd: boolean;
}

const CLOSED = { isOpen: false, text: "", rows: [], missed: null, isBusy: false } as const;
const ABSENT: Search = { ...CLOSED, near: [], here: null, isMakingAd: false };
const state = createState(ABSENT);
export const { read, onChange } = state;
const change = (part: Partial<Search>): void => setFields(state, part);

const LOOK_UP_AFTER_MS = 350;
const LOOK_UP_CHARS = 2;
const NEAR_SHOWN = 5;
const HINT_MS = 2200;
/** What was near there is not near here. */
const ELSEWHERE_M = 3000;

const latest = createLatest();
let timer: ReturnType<typeof setTimeout> | undefined;
/** The search was counted already since the field was last closed. */
let isCounted = false;

/** What was begun before no longer counts. Gives whether this still does. */
function begin(): () => boolean {
  clearTimeout(timer);
  return latest.begin();
}

/** What came of a choice, below the field. */
export const hint = createPassingText(HINT_MS);
const say = (key: TextKey): void => hint.show(t(key));

async function locate(): Promise<LatLon | null> {
  const position = await findHere("DestSearch.pos", ANY_AGE_MS);
  const here = position && { lat: position.lat, lon: position.lon };
  const { here: before, near } = read();
  const isElsewhere = here && before && metresBetween(here, before) > ELSEWHERE_M;
  change({ here, near: isElsewhere ? [] : near });
  return here;
}

async function findNear(): Promise<void> {
  const { here } = read();
  if (!here) return;
  const cats = (await nearCats()).join(",");
  const reply = await nearby({ ...here, lang: lang(), cats, tier: await getTier() });
  const near = reply.items?.map((item) => ({ ...item, name: item.name || item.label || "" })) ?? [];
  if (near.length > 0) change({ near: near.slice(0, NEAR_SHOWN) });
}

const TYPING_MS = 30_000;
const typing = createState(false);
/** Somebody writes in the field, or did so a moment ago: a trip that began by itself would take it away. */
export const isTyping = typing.read;
let stillTyping: ReturnType<typeof setTimeout> | undefined;

function noteTyping(isSo: boolean): void {
  clearTimeout(stillTyping);
  if (isSo) stillTyping = setTimeout(noteTyping, TYPING_MS, false);
  typing.set(isSo);
}

/** The user turns to the field. */
export function open(): void {
  if (read().isOpen) return;
  change({ isOpen: true });
  noteTyping(true);
  void locate().then(findNear);
}

/** While the field is on the screen. Gives the function that ends it: a trip that starts leaves nothing of it. */
export function start(): () => void {
  const ends = [
    // Wherever somebody asks for home or work, the field offers to find it, until a place is chosen on the map.
    onPickChange((mode) => (mode ? open() : blur())),
    people.onChange(close),
    netState.onChange((net) => {
      if (net === "online" && read().missed === "net") lookUp(read().text);
    }),
  ];
  return () => {
    for (const end of ends) end();
    cancelPick();
    begin();
    noteTyping(false);
    state.set(ABSENT);
    hint.clear();
  };
}

/** The field is done with; what was looked for is dropped. */
function finish(): void {
  begin();
  noteTyping(false);
  isCounted = false;
  change(CLOSED);
}

/** The user turns away from the field, and from choosing home or work in it. */
export function close(): void {
  cancelPick();
  finish();
}

const isBlank = (text: string): boolean => text.trim() === "";

/** The field lost the finger's attention; what was written in it stays. */
export function blur(): void {
  if (isBlank(read().text)) finish();
}

export function type(text: string): void {
  noteTyping(true);
  lookUp(text);
}

function lookUp(text: string): void {
  const isNewest = begin();
  const wasBlank = isBlank(read().text);
  if (text.trim().length < LOOK_UP_CHARS || gmapsUrlIn(text)) {
    change({ text, rows: [], missed: null, isBusy: false });
    if (isBlank(text) && !wasBlank) void findNear();
    return;
  }
  change({ text });
  timer = setTimeout(async () => {
    change({ isBusy: true });
    const rows = await suggest(text, read().here);
    if (!isNewest()) return;
    const missed = rows ? (rows.length > 0 ? null : "none") : "net";
    change({ isBusy: false, rows: rows ?? [], missed });
    if (!isCounted) mark("search_query");
    isCounted = true;
    if (!rows?.length) mark("search_empty");
  }, LOOK_UP_AFTER_MS);
}

/** What was chosen becomes home, work or the destination. */
async function take(place: SavedPlace): Promise<void> {
  const mode = getPickMode();
  // The way is planned behind the closed field.
  finish();
  if (mode) {
    hint.show((await keepAs(mode, place)).text);
    return;
  }
  mark("goal");
  const here = await locate();
  if (here) {
    const km = Math.round(metresBetween(here, place) / 100) / 10;
    record("search_km", { km, name: place.name ?? "" }, here);
  }
  await leadTo(place, "search", "DestSearch.pos");
}

/** The user touched one of the places in the lists. */
export async function pick(place: SavedPlace): Promise<void> {
  await take(place);
  mark("search_pick");
}

/** The return key. */
export async function submit(): Promise<void> {
  const { text, here } = read();
  if (isBlank(text)) return;
  const link = gmapsUrlIn(text);
  if (link) return goByLink(link);
  const isNewest = begin();
  change({ isBusy: true });
  const { hit } = await findPlace(text, here);
  if (!isNewest()) return;
  change({ isBusy: false });
  if (hit) await take(hit);
  // The lookup for the lists, which it cut short, may find more or tell why there is nothing.
  else lookUp(text);
}

/** Goes to the place behind a map link. */
export async function goByLink(link: string): Promise<void> {
  const isNewest = begin();
  change({ isBusy: true, rows: [], missed: null });
  say("gmaps_busy");
  const { hit, err } = await mapsLinkTarget(link, lang());
  if (!isNewest()) return;
  change({ isBusy: false });
  hint.clear();
  if (hit) await take(hit);
  else say(err === "net" ? "net_err" : "gmaps_not_found");
}

export async function paste(): Promise<void> {
  const link = await gmapsFromClipboard();
  if (link) await goByLink(link);
  else say("gmaps_clip_none");
}

/** The cross takes away one thing at a time: the text, then the choice of home or work, then the destination. */
export function clear(): void {
  if (read().text) type("");
  else if (getPickMode()) close();
  else if (isOnTrip.read()) say("dest_hold_hint");
  else dropDest();
}

/** While a trip runs, only a long press drops its destination. */
export function clearHeld(): void {
  if (!read().text && !getPickMode() && isOnTrip.read()) dropDest();
}

function dropDest(): void {
  void clearDest();
  finish();
}

/** For owners of a business: an ad at the place behind the link in the field. */
export async function makeAd(): Promise<void> {
  change({ isMakingAd: true });
  say("ad_demo_busy");
  const { ok, msg } = await createDemo({ gmaps: read().text.trim() });
  change({ isMakingAd: false });
  hint.show(msg);
  if (ok) finish();
}

/** A list lies over the map: a touch on the map closes it. While home or work is chosen, the map offers places, too. */
export const coversMap = derive(
  [state, pickMode],
  ({ isOpen, rows }, mode) => isOpen && (mode === null || rows.length > 0),
);
