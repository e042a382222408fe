/*
 * Draws the name and kind of a place, with the buttons for home, work and the star. It works
 * before the card has come, when only `place` is known, and again inside the full card. Home and
 * work share one press and one status line, while the star has its own. StarBtn reads the saved
 * spots itself, so it changes with them wherever they were changed.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { IconBtn, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { errText, type PlaceCard } from "../api";
import { removeSpot, savedSpots, saveSpot, spotAt, spotList } from "../data/savedSpots";
import type { ShownPlace } from "../data/shownPlace";
import { HomeOrWorkBtn } from "./HomeOrWorkBtn";

interface PlaceHeadProps {
  place: ShownPlace;
  card?: PlaceCard;
  /** Its card may bring the name in a moment. */
  isWaiting?: boolean;
}

/**
 * A no-break space keeps the heading one line high, so that the row below does not jump when the
 * name arrives.
 */
const NO_NAME_YET = "\u00a0";

/** What the place is called, what it is, and what it is to the user: home, work, saved. */
export function PlaceHead({ place, card, isWaiting }: PlaceHeadProps) {
  const { run, said } = usePress();
  // A slow server must not keep home and work from being chosen.
  const star = usePress();
  // The first one that is not empty wins: the type from the source, then the free text of the own
  // record, then the label of the category. With none of them the line stays empty but still fills
  // its space, which keeps the buttons at the right edge.
  const type = card?.src?.type || card?.place?.catFree || (place.cat && labelOf(place.cat));
  return (
    <View>
      <Txt size={FS.xl} weight="800" numberOfLines={4} role="heading" testID="place-name">
        {place.name || (isWaiting ? NO_NAME_YET : t(card ? "place_title_new" : "dest_map_point"))}
      </Txt>
      <View style={styles.line}>
        <Txt dim numberOfLines={2} style={styles.type}>
          {type}
        </Txt>
        <HomeOrWorkBtn kind="home" place={place} run={run} />
        <HomeOrWorkBtn kind="work" place={place} run={run} />
        <StarBtn place={place} run={star.run} isBusy={star.isBusy} />
      </View>
      <StatusLine {...said} testID="place-said" />
      <StatusLine {...star.said} />
    </View>
  );
}

interface StarBtnProps {
  place: ShownPlace;
  run: ReturnType<typeof usePress>["run"];
  isBusy: boolean;
}

function StarBtn({ place, run, isBusy }: StarBtnProps) {
  const c = usePalette();
  // The result is not used here; the star is drawn from savedSpots on the next line.
  useLoaded(spotList);
  // The spot is looked up by the place itself, so one that was saved from another screen also
  // lights the star.
  const spot = spotAt(useSource(savedSpots), place);
  // Whether it saves or removes depends on the spot of the render that was touched. Removing needs
  // the id of the saved spot, not that of the place.
  const toggle = async () => {
    const { lat, lon, name } = place;
    const refusal = await (spot
      ? removeSpot(spot.id)
      : saveSpot({ lat, lon, label: name ?? t("fav_default_label") }));
    // Without a refusal the empty value goes through as it is, and there is no message: the
    // changed star is the answer.
    return refusal && { text: errText(refusal), tone: "danger" as const };
  };
  return (
    <IconBtn
      // The second of two quick touches must not take it back.
      key={String(spot !== null)}
      icon="star"
      label={t(spot ? "fav_pin_remove" : "ad_demo_fav")}
      color={spot ? c.accent : c.muted}
      disabled={isBusy}
      onPress={() => void run(toggle)}
      testID="place-star"
    />
  );
}

/**
 * The negative margin moves the last button outwards by SP.s2, towards the edge of the card.
 */
const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", marginRight: -SP.s2 },
  type: { flex: 1, minWidth: 0 },
});
