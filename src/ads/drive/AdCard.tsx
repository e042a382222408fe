// The card on which an ad shows: small above the driving panel, or large once the driver wants to know more. It
// stands in the room between what lies at the top and at the foot of the map, so that it never covers the next turn.
import { type ReactNode, useEffect, useState } from "react";
import { ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Btn, IconBtn, StatusLine, Txt, usePress } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, TAP, usePalette } from "../../ui/theme";
import { AdBadge } from "../../ui/widgets/AdBadge";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import type { DriveAd } from "../api";
import { demoAds } from "../data/demoAds";
import { AdMenu, type MenuPage } from "./AdMenu";
import { bundle } from "./bundle";
import { act } from "./cardActions";
import { ctaLabel } from "./cardTexts";
import { closeCard, dismiss, type ShownAd, shownAd } from "./driveAds";

/**
 * After so long without an open menu or a running action, the small card closes itself.
 */
const SMALL_MS = 10_000;
/**
 * The large card has more to read and so gets twice the time.
 */
const BIG_MS = 20_000;
const BUTTONS_MAX = 4;
/**
 * Windows lower than this, in points, get a smaller picture on the small card.
 */
const LOW = 800;

/** How much is taken of the screen, in points. */
interface Room {
  /**
   * Taken at the top of the map; the card keeps below it.
   */
  above: number;
  /**
   * Taken at the foot; the small card stands right above it.
   */
  below: number;
  /** The driver has something open over the map: both do not fit on a small phone. */
  isTaken: boolean;
  /** Told how high the small card stands, and 0 once it is gone. */
  onHeight: (height: number) => void;
}

/**
 * The key is the moment of showing, not the campaign, so an ad that is shown a second time also
 * starts small, with a closed menu and its full time.
 */
export function AdCard(room: Room) {
  const shown = useSource(shownAd);
  // What was said, and the open menu, belong to one ad.
  return shown && <ShownCard key={shown.atMs} shown={shown} {...room} />;
}

/**
 * Holds the state of one showing: small or large, which menu page is open, and what the last press
 * said. It closes itself by a timer, and reports its height so that the caller can make room for
 * it.
 */
function ShownCard({ shown, above, below, isTaken, onHeight }: Room & { shown: ShownAd }) {
  const c = usePalette();
  const { ad } = shown;
  const [isBig, setBig] = useState(false);
  const [page, setPage] = useState<MenuPage | null>(null);
  const press = usePress();
  const nav = useNav();
  // An open menu or a running action stops the clock, so the card does not vanish under the
  // driver's finger.
  const isHeld = page !== null || press.isBusy;
  // Each change of these two starts the full time anew: a card enlarged after 8 seconds stays 20
  // more, and one whose menu is closed while it is small gets 10 again.
  useEffect(() => {
    if (isHeld) return;
    const timer = setTimeout(closeCard, isBig ? BIG_MS : SMALL_MS);
    return () => clearTimeout(timer);
  }, [isHeld, isBig]);

  // Gives the room back when the card goes. The cleanup also runs when onHeight changes, so the
  // caller should pass the same function from render to render, or the height is reset to 0 in
  // between.
  useEffect(() => () => onHeight(0), [onHeight]);
  // Drawing nothing does not unmount this component, so the cleanup above does not run then and
  // the height has to be taken back here.
  useEffect(() => {
    if (isTaken) onHeight(0);
  }, [isTaken, onHeight]);
  // Its time runs on: it comes back only to who has closed the other soon.
  if (isTaken) return null;

  // Over a picture the corner buttons get a border to stand out. The menu takes the picture's
  // place, so they are plain while it is open.
  const hasPicture = Boolean(ad.img) && page === null;
  // Only the small card reports its height, with the gap beneath it added. The large one lies over
  // a dimmed map, where nothing has to move aside, and reports 0.
  const card = (
    <View
      onLayout={({ nativeEvent }) => onHeight(isBig ? 0 : Math.round(nativeEvent.layout.height) + SP.s2)}
      style={[styles.card, { backgroundColor: c.card, borderColor: edgeOf(c) }]}
      testID={isBig ? "ad-card-big" : "ad-card"}
    >
      {page === null ? (
        <Content ad={ad} isBig={isBig}>
          <StatusLine {...press.said} {...(!isBig && { numberOfLines: 2 })} testID="ad-said" />
          <View style={styles.buttons}>
            {(ad.cta ?? []).slice(0, BUTTONS_MAX).map((cta, n) =>
              isBig && cta.a === "more" ? null : (
                <Btn
                  key={n}
                  variant={n === (ad.cta?.length ?? 0) - 1 ? "primary" : "soft"}
                  title={ctaLabel(cta)}
                  disabled={press.isBusy}
                  onPress={() => {
                    // Enlarges the card at once, without waiting for act, which runs for this
                    // button as well.
                    if (cta.a === "more") setBig(true);
                    void press.run(async () => {
                      // A null means that there is nothing to say; any other text appears in the
                      // status line of the card.
                      const text = await act(shown, cta, nav);
                      return text === null ? null : { text, tone: "accent" };
                    });
                  }}
                  testID={`ad-${cta.a}`}
                />
              ),
            )}
            {!ad.cta?.length && <Btn title={t("close")} onPress={dismiss} testID="ad-close-btn" />}
          </View>
        </Content>
      ) : (
        <AdMenu ad={ad} page={page} onPage={setPage} />
      )}
      {ad.c && (
        <IconBtn
          icon="more"
          label={t("sf_menu")}
          aria-expanded={page !== null}
          look={hasPicture ? "bordered" : "plain"}
          onPress={() => setPage(page === null ? "main" : null)}
          testID="ad-menu"
          style={[styles.corner, { left: SP.s2 }]}
        />
      )}
      <IconBtn
        icon="x"
        label={t("close")}
        look={hasPicture ? "bordered" : "plain"}
        onPress={dismiss}
        testID="ad-close"
        style={[styles.corner, { right: SP.s2 }]}
      />
    </View>
  );
  // The taken parts become padding, so the card's greatest height of 100% is that of the free room
  // between them.
  const room = { paddingTop: above + SP.s2, paddingBottom: below + SP.s2 };
  // Around the small card, touches pass through to the map. The large one dims the map and keeps
  // them.
  return <View style={[styles.room, room, isBig && styles.dimmed]}>{card}</View>;
}

/**
 * The inside of the card while no menu is open. Small and large share the same parts and differ in
 * the picture's height, the size of the headline and the number of text lines; the buttons come in
 * as children.
 */
function Content({ ad, isBig, children }: { ad: DriveAd; isBig: boolean; children: ReactNode }) {
  const c = usePalette();
  // Looked up in the live list by campaign, so the demo mark at the foot goes away if the ad
  // leaves that list while the card stands.
  const isDemo = useSource(demoAds, (all) => all.some((one) => one.c === ad.c));
  // On a low screen the car must still show above the card.
  const isLow = useWindowDimensions().height < LOW;
  // A large card has 160 on any screen; a small one has 56 in a window 700 high and 88 in one of
  // 800 or more.
  const height = isBig ? 160 : isLow ? 56 : 88;
  const headline = ad.title || ad.adv;
  // Keeps the advertiser from standing there twice. With a title, the advertiser goes in the small
  // line; without one it has become the headline, and the small line falls back to sub.
  const from = ad.adv && ad.adv !== headline ? ad.adv : ad.sub;
  const body = (
    <>
      <View style={[styles.row, !ad.img && styles.betweenCorners]}>
        {bundle()?.mark !== false && <AdBadge />}
        {from && (
          <Txt size={FS.cap} dim numberOfLines={1} style={styles.short}>
            {from}
          </Txt>
        )}
        {ad.cpn && (
          <View style={styles.coupon}>
            <Icon name="ticket" color={c.accent} size={16} />
            <Txt size={FS.cap} weight="700" color={c.accent} numberOfLines={1} style={styles.short}>
              {ad.cpn.vt}
            </Txt>
          </View>
        )}
      </View>
      {headline && (
        <Txt size={isBig ? FS.lg : FS.md} weight="700" numberOfLines={2} testID="ad-title">
          {headline}
        </Txt>
      )}
      {ad.text && (
        <Txt size={FS.sm} numberOfLines={isBig ? 8 : 3}>
          {ad.text}
        </Txt>
      )}
      {children}
      {isDemo && (
        <Txt size={FS.cap} dim center>
          {t("ad_demo_mark")}
        </Txt>
      )}
    </>
  );
  // Only the large card scrolls: its text may run to 8 lines, which with picture and buttons can
  // be more than the room holds.
  return (
    <>
      {ad.img && <ResilientImage uri={ad.img} resizeMode="cover" style={[styles.picture, { height }]} />}
      {isBig ? (
        <ScrollView contentContainerStyle={styles.content}>{body}</ScrollView>
      ) : (
        <View style={styles.content}>{body}</View>
      )}
    </>
  );
}

/**
 * The room covers the whole map and places the card by its padding: at the foot when small, in the
 * middle when dimmed.
 */
const styles = StyleSheet.create({
  room: {
    ...StyleSheet.absoluteFill,
    justifyContent: "flex-end",
    paddingHorizontal: SP.s3,
    pointerEvents: "box-none",
  },
  dimmed: { justifyContent: "center", backgroundColor: "rgba(0, 0, 0, 0.55)", pointerEvents: "auto" },
  card: {
    maxHeight: "100%",
    gap: SP.s2,
    padding: SP.s3,
    borderWidth: 1,
    borderRadius: R.lg,
    boxShadow: LIFT.card,
  },
  corner: { position: "absolute", top: SP.s2 },
  // Where there is little room, the picture gives way.
  picture: { width: "100%", flexShrink: 1, borderRadius: R.sm },
  content: { gap: SP.s2 },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: SP.s2 },
  betweenCorners: { minHeight: TAP - SP.s2, marginHorizontal: TAP },
  short: { flexShrink: 1 },
  coupon: { flexShrink: 1, flexDirection: "row", alignItems: "center", gap: 4 },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
