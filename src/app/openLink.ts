// Opens what a link, a code or a shared text stands for.

import { faceOpen } from "../account/api";
import { fullNameOf, switchTo } from "../account/faces/faces";
import { failed, isAnswer, type Reply } from "../core/asking/server";
import { isSomewhere } from "../core/here/position";
import { lang } from "../core/language";
import { t } from "../i18n/engine";
import { geocode, mapsLinkTarget } from "../nav/api";
import {
  cashierInviteHandoff,
  type PlaceOpen,
  placeHandoff,
  recruiterInviteHandoff,
} from "../navigation/handoff";
import { SCREEN_IDS, type ScreenId } from "../navigation/screens";
import { links } from "../platform/links";
import { startOption } from "../platform/startOption";
import type { ShareOpenResponse } from "../sharing/api";
import { claimCode } from "../sharing/claimCode";
import {
  CLAIM_KEY,
  claimWord,
  codeFromClipboardOnce,
  type GeoLink,
  gmapsUrlIn,
  type ParsedLink,
  parse,
} from "../sharing/links";
import { findThread, openFound } from "../social/messages/openThread";
import { showNote } from "../ui/kit/note";
import { showDialog } from "../ui/kit/showDialog";

/** Puts a screen on the stack. */
type Open = (id: ScreenId) => void;

/** How a code reached the app. */
type LinkSource = "link" | "clip";

const CLAIM_NOTE_AFTER_MS = 3200;

const underWay = new Set<string>();

/** What nobody knows here opens nothing. */
export async function openLink(text: string, src: LinkSource, open: Open): Promise<void> {
  // Two quick touches bring a link twice, and an invitation counts only once.
  if (underWay.has(text)) return;
  underWay.add(text);
  await openParsed(parse(text), src, open).finally(() => underWay.delete(text));
}

async function openParsed(link: ParsedLink | null, src: LinkSource, open: Open): Promise<void> {
  switch (link?.type) {
    case "cashier_invite":
      cashierInviteHandoff.set(link.token);
      return open("cashierinvite");
    case "recruiter_invite":
      recruiterInviteHandoff.set(link.token);
      return open("recruiterinvite");
    case "face_open":
      return openFace(link.token, open);
    case "geo":
      return openGeo(link, open);
    case "code":
      return openCode(await claimCode(link.code, src), open);
  }
}

async function openFace(token: string, open: Open): Promise<void> {
  const face = await faceOpen(token);
  if (!face.ok || !face.sub_uid) return showNote(t("sub_link_err"));
  const { sub_uid, thread_id, handle } = face;
  const openConversation = async (): Promise<void> =>
    openFound({ open }, thread_id ? await findThread(String(thread_id)) : null);
  if (face.already) return openConversation();

  const name = fullNameOf(face) || (handle ? `@${handle}` : "");
  const switchFace = async (): Promise<void> => {
    const result = await switchTo(sub_uid);
    if (!result.ok) return showNote(t(result.error === "full" ? "phone_full" : "sub_err"));
    await openConversation();
  };
  showDialog(t("sub_link_title"), t("sub_link_q", { name }), [
    { text: t("sub_cancel"), style: "cancel" },
    { text: t("sub_link_go"), onPress: switchFace },
  ]);
}

/** Anybody can write a link, and the map cannot draw a name of any length. */
const shortened = (name: string | null | undefined): string | null =>
  /^.{0,120}/su.exec(name ?? "")?.[0] || null;

function openPlace(place: PlaceOpen, open: Open): void {
  placeHandoff.set({ ...place, name: shortened(place.name) });
  open("place");
}

/** Only the server can say that there is nothing. */
const notFound = (reply: { readonly error?: unknown }): string =>
  t(isAnswer(reply) ? "link_not_found" : "net_err");

async function openGeo({ lat, lon, label, q }: GeoLink, open: Open): Promise<void> {
  let place = { lat, lon, name: label ?? q };
  if (q && lat === 0 && lon === 0) {
    const reply = await geocode(q, lang());
    const found = reply.results?.[0];
    if (!found) return showNote(notFound(reply));
    place = { lat: found.lat, lon: found.lon, name: label ?? (found.name || q) };
  }
  openPlace(place, open);
}

function openCode(reply: Reply<ShareOpenResponse>, open: Open): void {
  if (failed(reply)) {
    showNote(notFound(reply));
    return;
  }
  const { id, lat, lon, name, cat, km } = reply.payload ?? {};
  const { kind } = reply;
  const isPlace = kind === "place" || kind === "dest";
  // Anybody can share one, and no map can show what is not on the earth.
  if (isPlace && lat !== undefined && lon !== undefined && isSomewhere(lat, lon))
    openPlace({ poiId: id ?? null, lat, lon, name: name ?? null, cat: cat ?? null }, open);
  if (kind === "trip" || kind === "medal") showNote(t(kind === "trip" ? "link_trip" : "link_medal", { km }));

  const word = claimWord(reply);
  if (kind === "invite") showNote(t(CLAIM_KEY[word]));
  // After the note on what the code itself stood for.
  else if (word === "ok") setTimeout(() => showNote(t("invite_ok")), CLAIM_NOTE_AFTER_MS);
}

/** The link that started the app, else the code that its user had copied before installing it. */
export async function openWhatLaunched(open: Open): Promise<void> {
  // Developers and tests name a screen in the address, or several, the lowest first.
  for (const name of startOption("screen")?.split(",") ?? []) {
    const id = SCREEN_IDS.find((known) => known === name);
    if (id) open(id);
  }
  const link = await links.launchUrl();
  if (link) return openLink(link, "link", open);
  const code = await codeFromClipboardOnce();
  if (code) await openLink(code, "clip", open);
}

/** Another app shared a text: a link to a place on a map may be in it. */
export async function openSharedText(text: string, open: Open): Promise<void> {
  const url = gmapsUrlIn(text);
  if (!url) return;
  showNote(t("gmaps_busy"));
  const { hit, err } = await mapsLinkTarget(url, lang());
  if (!hit) return showNote(t(err === "net" ? "net_err" : "gmaps_not_found"));
  openPlace(hit, open);
}
