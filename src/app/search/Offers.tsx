// What lies below the open field: the short ways while nothing is typed, then what was found.

import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { isOwnerAccount } from "../../ads/data/owner";
import { haversine } from "../../core/here/geo";
import type { LatLon } from "../../core/here/position";
import { useSource } from "../../core/screens/useSource";
import { emojiOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { fmtKm } from "../../i18n/numberTexts";
import * as homework from "../../nav/saved/homework";
import { gmapsUrlIn } from "../../sharing/links";
import { IconBtn, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, usePalette } from "../../ui/theme";
import { markedName } from "./markedName";
import { OfferRow } from "./OfferRow";
import * as search from "./search";

/**
 * Chooses the blocks by separate tests, so link rows can stand above hits. While home or work is
 * being picked, the shortcuts are gone and an empty result is passed over in silence, but a
 * network failure is still told.
 */
export function Offers() {
  const text = useSource(search, (its) => its.text);
  const mode = useSource(homework.pickMode);
  // "net" and "none" are the two values that lead to a message here; with anything else the last
  // block stays away.
  const missed = useSource(search, (its) => its.missed);
  // Just whether there are rows; `Found` reads the rows themselves.
  const hasRows = useSource(search, (its) => its.rows.length > 0);
  // The link may stand in the middle of other text. Spaces before it still count as the start, so
  // "  link" passes `isAtStart` while "see link" does not.
  const link = gmapsUrlIn(text);
  // Spaces alone count as nothing typed, so the shortcuts stay until a real character comes.
  const isBlank = text.trim() === "";
  return (
    <>
      {link && <LinkRows link={link} isAtStart={text.trimStart().startsWith(link)} />}
      {isBlank && mode === null && <Shortcuts />}
      {hasRows && <Found />}
      {(missed === "net" || (missed === "none" && mode === null)) && (
        <OfferList>
          <Txt size={FS.sm} dim style={styles.note} aria-live="polite" testID="dest-missed">
            {t(missed === "net" ? "net_err" : "dest_empty")}
          </Txt>
        </OfferList>
      )}
    </>
  );
}

/**
 * Each list has this limit for itself and scrolls beyond it, so two lists below each other can
 * take twice as much.
 */
const MOST_HEIGHT = 268;

/**
 * The outer view carries colour, border and height limit, the scroller inside just moves the rows.
 * With "handled", a touch on a row counts at once while the keyboard is up; otherwise the first
 * touch would merely put the keyboard away.
 */
function OfferList({ children, testID }: { children: ReactNode; testID?: string }) {
  const c = usePalette();
  return (
    // With a ground of its own the scroller would tear a hole into the map of a browser without a graphics card.
    <View style={[styles.list, { backgroundColor: c.card, borderColor: edgeOf(c) }]}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content} testID={testID}>
        {children}
      </ScrollView>
    </View>
  );
}

/**
 * The route row is offered during a pick too. The second row needs three things together: no pick
 * going on, a link at the start of the text, and an owner account. The rows are locked separately,
 * the first by `isBusy`, the second by `isMakingAd`, which also changes its title. `goByLink` is
 * handed the link, `makeAd` gets nothing.
 */
function LinkRows({ link, isAtStart }: { link: string; isAtStart: boolean }) {
  const mode = useSource(homework.pickMode);
  const isBusy = useSource(search, (its) => its.isBusy);
  const isMakingAd = useSource(search, (its) => its.isMakingAd);
  return (
    <OfferList>
      <OfferRow
        icon="route"
        title={t("gmaps_route")}
        isLoud
        disabled={isBusy}
        onPress={() => void search.goByLink(link)}
        testID="dest-gmaps-go"
      />
      {mode === null && isAtStart && isOwnerAccount() && (
        <OfferRow
          icon="sparkles"
          title={t(isMakingAd ? "ad_demo_busy" : "ad_demo_gmaps")}
          isLoud
          disabled={isMakingAd}
          onPress={() => void search.makeAd()}
          testID="dest-demo"
        />
      )}
    </OfferList>
  );
}

/**
 * Recents are keyed by their coordinates, which relies on no two of them sharing the same spot.
 * The row that clears them appears only when there are some, and the caption for nearby places
 * likewise. Of these rows `isBusy` locks just the paste row; a saved place can be chosen
 * meanwhile.
 */
function Shortcuts() {
  const { home, work, recents } = useSource(homework.homework);
  // Their `dist` is shown as it comes, unlike the distance of a hit, which `Found` works out
  // itself.
  const near = useSource(search, (its) => its.near);
  const isBusy = useSource(search, (its) => its.isBusy);
  return (
    <OfferList testID="dest-shortcuts">
      <OfferRow
        icon="map-pin"
        title={t("gmaps_paste")}
        disabled={isBusy}
        onPress={() => void search.paste()}
        testID="dest-paste-gmaps"
      />
      <Fixed which="home" place={home} title={homework.homeLabel(home)} />
      <Fixed which="work" place={work} title={homework.workLabel(work)} />
      {recents.map((place, index) => (
        <OfferRow
          key={`${place.lat},${place.lon}`}
          icon="route"
          title={place.name || t("dest_generic")}
          onPress={() => void search.pick(place)}
          testID={`dest-recent-${index}`}
        />
      ))}
      {recents.length > 0 && (
        <OfferRow
          icon="trash"
          title={t("dest_clear_recents")}
          onPress={() => void homework.clearRecents()}
          testID="dest-clear-recents"
        />
      )}
      {near.length > 0 && <Caption text={t("dest_near_title")} />}
      {near.map((point, index) => (
        <OfferRow
          key={index}
          emoji={point.emoji || "📍"}
          title={point.name}
          end={point.dist}
          onPress={() => void search.pick(point)}
          testID={`dest-near-${index}`}
        />
      ))}
    </OfferList>
  );
}

interface FixedProps {
  /**
   * Serves as the pick mode to start and as part of the test IDs.
   */
  which: "home" | "work";
  /**
   * Null as long as none is saved; that turns the touch from going there into picking one, and
   * hides the edit button.
   */
  place: homework.SavedPlace | null;
  /**
   * Made by the caller from the place; the place's own name goes into the note below it.
   */
  title: string;
}

/** Home or work; without a place a touch asks for one. */
function Fixed({ which, place, title }: FixedProps) {
  const c = usePalette();
  // Shared by the empty row and the edit button. It sets the pick mode, and with that `Offers`
  // takes the shortcuts away, this row included.
  const choose = () => homework.startPick(which);
  return (
    <OfferRow
      icon={which === "home" ? "home" : "briefcase"}
      title={title}
      note={place?.name}
      onPress={place ? () => void search.pick(place) : choose}
      testID={`dest-${which}`}
    >
      {place && (
        <IconBtn
          icon="edit"
          label={t("hw_change")}
          size={18}
          color={c.muted}
          onPress={choose}
          testID={`dest-${which}-edit`}
        />
      )}
    </OfferRow>
  );
}

const Caption = ({ text }: { text: string }) => (
  <Txt size={FS.cap} weight="700" dim style={styles.caption}>
    {text}
  </Txt>
);

/**
 * Exactly 25 km still counts as near. The limit affects the caption alone: hits farther away are
 * listed all the same.
 */
const NEAR_KM = 25;

/**
 * Shows the hits in the order in which `search` holds them, without sorting by distance. When the
 * phone's position is unknown, the caption and the distances are left out and the rows stay.
 */
function Found() {
  const c = usePalette();
  const rows = useSource(search, (its) => its.rows);
  const text = useSource(search, (its) => its.text);
  const here = useSource(search, (its) => its.here);
  // `haversine` gives metres, so 3200 becomes 3.2. Null means that there is no position to measure
  // from, which is not the same as 0 km.
  const kmTo = ({ lat, lon }: LatLon) => (here ? haversine(here.lat, here.lon, lat, lon) / 1000 : null);
  // An unknown distance is taken as infinite and so never counts as near. Hits at 3, 25 and 40 km
  // give 2, and the caption names 2 within 25 km; with a count of 0 the other text is chosen.
  const nearCount = rows.filter((row) => (kmTo(row) ?? Number.POSITIVE_INFINITY) <= NEAR_KM).length;
  return (
    <OfferList testID="dest-hits">
      {here && (
        <Caption
          text={t(nearCount > 0 ? "dest_near_count" : "dest_none_near", { km: NEAR_KM, n: nearCount })}
        />
      )}
      {rows.map((row, index) => {
        // Tested against null further down, not for truth, so that a hit at 0 km keeps its
        // distance.
        const km = kmTo(row);
        // With "blue " in the field, "Blue Pier" is split into "", "Blue" and " Pier", and the
        // middle part is written bold. A hit whose name does not contain the text comes back whole
        // in `before`, with nothing marked.
        const [before, match, after] = markedName(row.name || t("dest_generic"), text);
        return (
          <OfferRow
            key={index}
            icon="map"
            emoji={row.cat && emojiOf(row.cat)}
            title={
              <>
                {before}
                <Txt size={FS.base} weight="800" color={c.accent}>
                  {match}
                </Txt>
                {after}
              </>
            }
            end={km === null ? undefined : fmtKm(km)}
            onPress={() => void search.pick(row)}
            testID={`dest-hit-${index}`}
          />
        );
      })}
    </OfferList>
  );
}

/**
 * The hidden overflow clips rows at the rounded corners as they scroll past.
 */
const styles = StyleSheet.create({
  list: {
    maxHeight: MOST_HEIGHT,
    overflow: "hidden",
    borderWidth: 1,
    borderRadius: R.lg,
    boxShadow: LIFT.card,
  },
  content: { paddingVertical: SP.s1 },
  note: { paddingVertical: SP.s2, paddingHorizontal: SP.s4 },
  caption: { paddingTop: SP.s2, paddingBottom: SP.s1, paddingHorizontal: SP.s4 },
});
