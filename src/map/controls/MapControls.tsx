// Everything that lies on the map itself, and how it shares the room: what comes later lies above what comes before.
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { colorOf } from "../../nav/reports/reportKinds";
import { pickMode } from "../../nav/saved/homework";
import { Icon } from "../../ui/icons/Icon";
import { Tap, useBack } from "../../ui/kit";
import { edgeOf, LIFT, type Palette, R, SP, usePalette } from "../../ui/theme";
import { follow, recenterHere, toggleFollow } from "../camera/following";
import { ChipsRow } from "../chips/ChipsRow";
import { resetChips } from "../chips/chipSearch";
import { FoundPlaces } from "../chips/FoundPlaces";
import { PickCentre } from "../homework/PickCentre";
import { isOccupied } from "../isOccupied";
import { CHIPS_ROOM, freeOf, type MapLayout, ROW } from "../mapLayout";
import { HighlightDialog } from "../panel/HighlightDialog";
import { PointPanel } from "../panel/PointPanel";
import { chipCategory } from "../points/wanted";
import { closeReport, openReport } from "../reports/openReport";
import { ReportBox } from "../reports/ReportBox";
import { ReportFan } from "../reports/ReportFan";
import { VariantsRow } from "../route/VariantsRow";
import { StopCard } from "../stops/StopCard";
import { StopPanel } from "../stops/StopPanel";
import { dismissOffer, stopOffer } from "../stops/stopOffer";
import { canStop, closeStops, stopSearch, toggleStopPanel } from "../stops/stopSearch";
import { closePointPanel, tappedPoint } from "../tappedPoint";
import { fold, toggle, unfolded } from "../unfolded";
import { CompassNeedle } from "./CompassNeedle";
import { LayersPanel } from "./LayersPanel";
import { PillButton } from "./PillButton";
import { ROUND, RoundButton } from "./RoundButton";
import { ThemeRow, type Themes } from "./ThemeRow";
import { PastTripBar, SayLine } from "./TopNotices";

interface MapControlsProps extends Themes {
  running: boolean;
  /** The lists of the search lie over the map's top. */
  isSearching: boolean;
  /** Of the screen; 0 until it is known. */
  height: number;
  /**
   * `padT` is the room taken at the top and `stackH` the height of what is stacked at the bottom;
   * almost every position below is counted from one of the two.
   */
  layout: MapLayout;
  hasVariants: boolean;
  /** The colours of what lies on the map. */
  ofMap: Palette;
  /** Something opened that needs the room of the pulled-up driving panel. */
  onOpen?: (() => void) | undefined;
}

/** Kept free under what covers the map's top, for the lines that come up there. */
const TOP_ROOM = 104;
/**
 * One button and the gap above it: the distance from one place in the right column to the next.
 */
const STEP = ROUND + SP.s2;

/**
 * Reads what is open from the shared sources and works out from it who is drawn and how high. The
 * heights go in a circle: a list reports its height, that lifts the column of buttons, and buttons
 * that no longer fit are left out. Nothing but the list's height is kept here as state.
 */
export function MapControls(props: MapControlsProps) {
  const { running, isSearching, height, layout, hasVariants, ofMap, onOpen, ...themes } = props;
  const { padT, stackH } = layout;
  // Keeps the last height reported, even after the list is gone, so it may only be used together
  // with `showsList`.
  const [listHeight, setListHeight] = useState(0);
  const hasPoint = useSource(tappedPoint, (point) => point !== null);
  const hasChip = useSource(chipCategory, (cat) => cat !== null);
  const hasStops = useSource(stopSearch, (its) => its.isOpen);
  const open = useSource(unfolded, (its) => its?.what);
  const isAsking = useSource(stopOffer, (offer) => offer !== null);
  const hasReport = useSource(openReport, (report) => report !== null);
  // A tapped point hides the list without clearing the chip or the stop search here, so the list
  // can come back once the point is closed.
  const hasList = !hasPoint && (hasChip || hasStops);
  const hasOpened = useSource(isOccupied);
  // Runs when something comes to occupy the map, and again if `onOpen` is another function while
  // it is still occupied. The caller should therefore pass one that stays the same between
  // renders.
  useEffect(() => {
    if (hasOpened) onOpen?.();
  }, [hasOpened, onOpen]);
  const isPicking = useSource(pickMode, (mode) => mode !== null);
  // Starting to pick clears both kinds of list, as the picking centre is only drawn while no list
  // shows. Ending it brings neither back.
  useEffect(() => {
    if (!isPicking) return;
    resetChips();
    closeStops();
  }, [isPicking]);
  // A chip wins over the stop search here just as it does in the drawing below, so the back key
  // closes the list that is seen. If both are set, the first press clears the chip and the next
  // one closes the stops.
  useBackToClose(hasList, hasChip ? resetChips : closeStops);
  useBackToClose(hasPoint, closePointPanel);
  useBackToClose(open !== undefined, fold);
  useBackToClose(hasReport, closeReport);
  useBackToClose(isAsking, dismissOffer);
  // The kinds of reports need the height that a list takes.
  const showsList = hasList && open !== "reports";
  // Zero until the list has been measured, and zero again while the reports are unfolded, which
  // gives their fan the full height. A list 200 high lifts the buttons by 200 plus the gap.
  const lift = showsList && listHeight ? listHeight + SP.s2 : 0;

  const bottom = stackH + SP.s2;
  // Distance from the screen's bottom for a place in the right column: 0 is the report button, 1
  // following, 2 the layers, 3 the themes. The recentre pill shares the height of place 0 on the
  // left side.
  const slot = (place: number) => bottom + lift + place * STEP;
  // Both need the height, and the stops have categories of their own.
  const hasChipsRow = !running && !hasStops && !isAsking;
  // The row of chips counts here even while the search hides it, so the free room does not change
  // when a search begins or ends.
  const free = freeOf({ hasChipsRow, height, padT, stackH });
  // A button fits if its upper edge stays below the room kept at the top; with the height still
  // unknown, everything fits. Say the height is 700, `padT` 40, `stackH` 100 and the gap 8: the
  // limit is 700 - 144 = 556. Place 3 ends at 300 + 56 = 356 and is drawn. A list 220 high lifts
  // it by 228 to 584, so it goes, while place 2 ends at 520 and stays.
  const fits = (place: number, top = padT + TOP_ROOM) => height === 0 || slot(place) + ROUND <= height - top;
  /** Nothing lies there that is looked at: the places of a list, or the switches of the layers. */
  const isFree = !(showsList && hasChip) && open !== "layers";
  const list = { bottom, onHeight: setListHeight };
  // The report button stays beside a tapped point while the reports are unfolded, since it is then
  // the button that folds them. At the bottom, the variants take the uppermost `ROW` of the stack
  // and push the stop button one `ROW` further down.
  return (
    <>
      {hasChipsRow && !isSearching && open !== "reports" && <ChipsRow top={padT + SP.s2} />}
      {showsList &&
        (hasChip ? (
          <FoundPlaces place={{ ...list, maxHeight: free.placesList }} />
        ) : (
          <StopPanel place={{ ...list, maxHeight: free.list }} />
        ))}
      <PastTripBar top={padT + CHIPS_ROOM} />
      <PointPanel bottom={bottom} maxHeight={free.room} running={running} />
      <HighlightDialog />
      {!hasPoint && (
        <>
          {fits(1) && <FollowButton bottom={slot(1)} />}
          {fits(2) && <Unfolds what="layers" icon="layers" label={t("map_layers")} bottom={slot(2)} />}
          {fits(3) && <Unfolds what="themes" icon="palette" label={t("map_theme")} bottom={slot(3)} />}
          {isFree && !isAsking && fits(0, free.top) && <Recenter bottom={slot(0)} />}
        </>
      )}
      {open === "themes" && <ThemeRow {...themes} bottom={slot(3) - 26} />}
      {open === "reports" && <ReportFan top={padT + SP.s2} bottom={slot(1)} />}
      {(!hasPoint || open === "reports") && fits(0, free.top) && <ReportButton bottom={slot(0)} />}
      {!isAsking && <ReportBox bottom={slot(1)} />}
      <StopCard bottom={slot(0)} />
      {hasVariants && <VariantsRow bottom={stackH - ROW} />}
      <StopButton bottom={stackH - ROW * (hasVariants ? 2 : 1)} isOpen={hasStops} />
      {open === "layers" && <LayersPanel bottom={stackH} maxHeight={free.room} c={ofMap} />}
      {!showsList && <PickCentre top={padT + CHIPS_ROOM} />}
      <SayLine top={padT + TOP_ROOM} />
    </>
  );
}

/** The back key puts away what lies open over the map, the latest first. */
function useBackToClose(isOpen: boolean, close: () => void): void {
  // Returning true marks the press as used, following React Native's convention for back handlers,
  // so it does not also leave the screen.
  useBack(isOpen, () => {
    close();
    return true;
  });
}

/**
 * The label tells the present state, while a press switches to the other one. The needle inside
 * turns by itself from its own source.
 */
function FollowButton({ bottom }: { bottom: number }) {
  const c = usePalette();
  const follows = useSource(follow);
  return (
    <RoundButton
      label={t(follows ? "map_follow_on" : "map_follow_off")}
      aria-selected={follows}
      bottom={bottom}
      onPress={toggleFollow}
      testID="map-follow"
    >
      <CompassNeedle accent={c.accent} muted={c.muted} />
    </RoundButton>
  );
}

interface UnfoldsProps {
  what: "layers" | "themes";
  icon: "layers" | "palette";
  label: string;
  bottom: number;
}

/**
 * Used for the layers and the themes. Both read the one `unfolded` value, which names a single
 * thing, so the two can't show as open together.
 */
function Unfolds({ what, icon, label, bottom }: UnfoldsProps) {
  const c = usePalette();
  const isOpen = useSource(unfolded, (its) => its?.what === what);
  return (
    <RoundButton
      label={label}
      aria-expanded={isOpen}
      bottom={bottom}
      onPress={() => toggle({ what })}
      testID={`map-${what}`}
    >
      <Icon name={icon} color={isOpen ? c.accent : c.ink} size={24} />
    </RoundButton>
  );
}

function Recenter({ bottom }: { bottom: number }) {
  const follows = useSource(follow);
  // While the map follows there is nothing to go back to. The source is read before this return
  // because hooks must run in the same order on each render.
  if (follows) return null;
  return (
    <PillButton
      icon="nav"
      title={t("recenter_here")}
      onPress={() => void recenterHere()}
      style={[styles.recenter, { bottom }]}
      testID="map-recenter"
    />
  );
}

/**
 * One button opens and closes. Closed, it has the colour of an accident report with a white sign;
 * open, it passes no colour, so `RoundButton` falls back to the card's colour and a muted cross
 * shows on it. `at: null` unfolds the reports without giving a place.
 */
function ReportButton({ bottom }: { bottom: number }) {
  const c = usePalette();
  const isOpen = useSource(unfolded, (its) => its?.what === "reports");
  return (
    <RoundButton
      label={t("rep_fab_title")}
      aria-expanded={isOpen}
      bottom={bottom}
      {...(!isOpen && { color: colorOf("accident") })}
      onPress={() => (isOpen ? fold() : toggle({ what: "reports", at: null }))}
      testID="map-report"
    >
      <Icon name={isOpen ? "x" : "alert"} color={isOpen ? c.muted : "#ffffff"} size={26} />
    </RoundButton>
  );
}

/**
 * Whether it is offered comes from `canStop`, and whether it looks pressed from the parent, which
 * already knows it for the list.
 */
function StopButton({ bottom, isOpen }: { bottom: number; isOpen: boolean }) {
  const c = usePalette();
  const isOffered = useSource(canStop);
  if (!isOffered) return null;
  return (
    <Tap
      label={t("stop_search")}
      aria-expanded={isOpen}
      onPress={toggleStopPanel}
      testID="map-stops"
      style={[
        styles.stops,
        { bottom, backgroundColor: isOpen ? c.accent : c.card, borderColor: isOpen ? c.accent : edgeOf(c) },
      ]}
    >
      <Icon name="rest" color={isOpen ? c.accentInk : c.ink} size={24} />
    </Tap>
  );
}

/**
 * Neither style has a `bottom`: it depends on the stack and the list, so it is added at each
 * render.
 */
const styles = StyleSheet.create({
  recenter: { position: "absolute", left: SP.s3 },
  stops: {
    position: "absolute",
    left: SP.s3,
    width: 52,
    height: 52,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    borderRadius: R.md,
    boxShadow: LIFT.button,
  },
});
