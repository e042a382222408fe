/*
 * Loads one listing by the id handed over at opening and shows its photos, price, facts and
 * description. Each successful load also passes the fresh essentials on to the lists. The
 * listing's own flag then decides whether the seller's actions or the buyer's are drawn. Loading
 * repeats while the card is open, so a listing can change or vanish under the reader, and the two
 * kinds of failure are handled apart.
 */
import { useState } from "react";
import { failed } from "../../core/asking/server";
import { metresBetween } from "../../core/here/position";
import { createLoader } from "../../core/screens/loaded";
import { signedIn } from "../../core/who/account";
import { dayText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { listingHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Card, PhotoPager, Row, ScreenState, Txt, useLoaded } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { card, type Listing, photoSource } from "../api";
import { catOf, useCategories } from "../categories";
import * as changes from "../changes";
import { here } from "../here";
import { noteListing } from "../lists";
import { errText, priceText, statusLabel } from "../terms";
import { BuyerActions } from "./BuyerActions";
import { detailsOf } from "./details";
import { OwnerActions } from "./OwnerActions";

/** Who comes back from writing to the seller sees what became of it. */
const LOOK_AGAIN_MS = 30_000;

/** One listing, as buyers see it or as its seller does. */
export function MarketCard() {
  // Opened with nothing handed over, the card says that the listing was not found and asks the
  // server nothing.
  const opened = useHandoff(listingHandoff);
  return opened ? <Opened id={opened.id} /> : <ScreenState text={t("mk_err_not_found")} />;
}

const createListing = (id: string) =>
  createLoader<Listing>({
    async ask() {
      // Whether the user is signed in is read at every asking, so a reload after signing in asks
      // as that user.
      const reply = await card(id, signedIn.read());
      if (failed(reply)) return reply;
      const { title, price, cur, price_type, status, photos, expires_at } = reply.item;
      // Only the first photo's id goes along as the picture; a listing without photos passes
      // undefined.
      noteListing(id, { title, price, cur, price_type, status, photo: photos[0]?.id, expires_at });
      return reply.item;
    },
  });

function Opened({ id }: { id: string }) {
  // The function form makes the loader once for this component. A new loader at each drawing would
  // lose what was loaded and start over.
  const [listing] = useState(() => createListing(id));
  const { value, error } = useLoaded(listing, { changes, everyMs: LOOK_AGAIN_MS });
  // What was shown stays while there is no network; what is gone does not.
  if (value && error?.error !== "not_found") return <Shown listing={value} />;
  // No value and no error means the first answer is still awaited.
  if (!error) return <ScreenState busy />;
  // Asking again cannot bring back a listing that is gone, so retry is offered for other errors
  // alone.
  const canRetry = error.error !== "not_found";
  return (
    <ScreenState
      icon="tag"
      text={errText(error)}
      onRetry={canRetry ? () => void listing.load() : undefined}
      testID="listing-error"
    />
  );
}

function distanceText({ lat, lon }: Listing): string {
  const at = here();
  // Compared with undefined, not tested for truth, because 0 is a valid coordinate. The empty text
  // is dropped where the line is joined.
  if (!at || lat === undefined || lon === undefined) return "";
  // Metres become kilometres with one decimal: 1234 m gives 12.34, rounded to 12, shown as 1.2.
  return t("mk_dist", { n: Math.round(metresBetween(at, { lat, lon }) / 100) / 10 });
}

function Shown({ listing }: { listing: Listing }) {
  const nav = useNav();
  const category = catOf(useCategories(), listing.cat);
  const { title, descr, photos, status = "", own, published_at } = listing;
  // The parts of one line, joined after the empty ones are dropped. A seller is always told the
  // status; others are told it only when the listing is not live.
  const about = [
    own || status !== "live" ? statusLabel(status) : "",
    category?.name,
    distanceText(listing),
    dayText(published_at),
  ];
  // Worked out before drawing so that an empty result leaves out the whole card, not just its
  // rows.
  const details = detailsOf(listing, category);
  return (
    <>
      {photos.length > 0 && (
        <PhotoPager
          photos={photos.map(({ id, w, h }, index) => ({
            key: id,
            ...photoSource(id),
            w: w ?? null,
            h: h ?? null,
            label: `${title} ${index + 1}`,
          }))}
          testID="listing-photos"
        />
      )}
      {photos.length > 1 && (
        <Txt size={FS.sm} dim center>
          {t("mk_photos_n", { n: photos.length })}
        </Txt>
      )}
      <Card testID="listing-head">
        <Txt size={FS.xl} weight="800">
          {priceText(listing)}
        </Txt>
        <Txt size={FS.lg} role="heading">
          {title}
        </Txt>
        <Txt size={FS.sm} dim>
          {about.filter(Boolean).join(" · ")}
        </Txt>
      </Card>
      {own && <OwnerActions item={listing} onRemoved={nav.close} />}
      {details.length > 0 && (
        <Card testID="listing-details">
          {details.map(({ key, label, value }) => (
            <Row key={key} k={label} v={value} />
          ))}
        </Card>
      )}
      {descr ? (
        <Card>
          <Txt selectable>{descr}</Txt>
        </Card>
      ) : null}
      <Txt size={FS.sm} dim>
        {t(own ? "mk_place_own" : "mk_place_public")}
      </Txt>
      {!own && <BuyerActions listing={listing} />}
    </>
  );
}
