// What the buttons of an ad do.

import { failed } from "../../core/asking/server";
import { applyUtm, dialLink, webLink } from "../../core/contactLinks";
import { mark } from "../../core/featureMarks";
import type { LatLon } from "../../core/here/position";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { isFootTaken } from "../../map/isOccupied";
import { leadTo } from "../../map/leadTo";
import type { ScreenStack } from "../../navigation/screenStack";
import { saveSpot } from "../../places/data/savedSpots";
import { links } from "../../platform/links";
import { showNote } from "../../ui/kit/note";
import type { CallToAction } from "../api";
import { accept, select } from "../coupons/wallet";
import { log } from "./adStats";
import { ctaLabel } from "./cardTexts";
import { closeCard, type ShownAd, shownAd } from "./driveAds";

type Nav = Pick<ScreenStack, "open" | "unmoved">;

/** Where an ad leads: to the point that it speaks of in the guide's place, else to the advertiser. */
export function targetOf({ ad, about }: ShownAd): (LatLon & { name: string }) | null {
  const { lat, lon, title, adv } = ad;
  if (about) return { lat: about.lat, lon: about.lon, name: about.name || title || "" };
  // Compared with undefined, since 0 is a valid latitude or longitude. Without a target, act
  // neither leads anywhere nor saves a place.
  return lat === undefined || lon === undefined ? null : { lat, lon, name: title || adv || "" };
}

const placeOf = (target: LatLon | null) => ({ lat: target?.lat ?? null, lon: target?.lon ?? null });

export async function saveAt(place: LatLon & { name: string }): Promise<boolean> {
  // saveSpot gives something truthy when it did not work, so the answer is turned round: true
  // means saved, as act reads it.
  return !(await saveSpot({ lat: place.lat, lon: place.lon, label: place.name || t("fav_default_label") }));
}

export async function openSite(address: string): Promise<void> {
  const page = applyUtm(webLink(address));
  // If openPage rejects, the same address is tried with open; a second failure is swallowed and
  // does not reach act.
  if (page) await links.openPage(page).catch(() => links.open(page).catch(() => {}));
}

export async function call(phone: string): Promise<void> {
  const number = dialLink(phone);
  if (number) await links.open(number).catch(() => {});
}

async function takeCoupon(shown: ShownAd, nav: Nav): Promise<string | null> {
  // Taken before the wait, to tell afterwards whether the driver has moved to another screen
  // meanwhile.
  const isStill = nav.unmoved();
  const { c: campaignId = "", id: creativeId } = shown.ad;
  const reply = await accept({ campaignId, creativeId, ...placeOf(targetOf(shown)), lang: lang() });
  // Meanwhile the driver may have closed it, and looks at the road or at another ad.
  if (shownAd.read() !== shown) return null;
  // The card is still open here, so it can show this text and the driver can press again.
  if (failed(reply)) return t("cpn_err");
  mark("coupon_take");
  closeCard();
  // The coupon's screen opens by itself only if the driver is still where the button was pressed
  // and the foot of the map is free; otherwise a note says that it was accepted.
  if (isStill() && !isFootTaken.read()) {
    select(reply.claim);
    nav.open("couponqr");
  } else showNote(t("cpn_accepted"));
  return null;
}

/** Does what a button says; gives a text for the card to show. */
export async function act(shown: ShownAd, cta: CallToAction, nav: Nav): Promise<string | null> {
  const { ad } = shown;
  const { a, v = "" } = cta;
  log("click", ad, a);
  if (a === "via" || a === "route") log("via", ad);
  if (a === "save") log("save", ad);
  // Worked out from shown, which outlives the card: closeCard empties the state, not this object.
  const target = targetOf(shown);
  switch (a) {
    case "via":
    case "route":
      closeCard();
      if (target) await leadTo(target, "ad", "ads.lead");
      return null;
    case "save":
      closeCard();
      if (target) showNote(t((await saveAt(target)) ? "ad_demo_faved" : "fav_save_failed"));
      return null;
    case "call":
      await call(v);
      return null;
    case "url":
      await openSite(v || ad.url || "");
      return null;
    case "accept":
      return takeCoupon(shown, nav);
    case "promo":
      // The text goes back to the card, which stays open: label "Code" and value "TEN" give "Code:
      // TEN".
      return `${ctaLabel(cta)}: ${v}`;
    // An action without a case, such as "more", has been logged as a click by now and does nothing
    // else.
    default:
      return null;
  }
}
