// The map that lies under everything else. It draws itself anew for its layout and its look alone: what lies
// on it reaches the map view from the features' own state, and so do the positions.
import { memo, type RefObject, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { adsOnMap } from "../ads/data/demoAds";
import { start as startStats } from "../ads/data/highlightStats";
import { sync as syncHighlights } from "../ads/data/highlights";
import { useSource } from "../core/screens/useSource";
import { derive } from "../core/state/derive";
import * as account from "../core/who/account";
import { onShow } from "../drive/trip/tripBus";
import { guideState } from "../guide/guideState";
import { t } from "../i18n/engine";
import { routeState } from "../nav/routeState";
import { useInsets } from "../platform/insets";
import { MapView } from "../platform/MapView";
import type { Region } from "../platform/MapView.types";
import { useIsSheetSeen } from "../ui/kit";
import { dialogs } from "../ui/kit/showDialog";
import { DEFAULT_THEME, type Palette, PaletteContext, paletteFor, SP } from "../ui/theme";
import { follow, followEnded } from "./camera/following";
import { showRoute } from "./camera/framing";
import * as camera from "./camera/mapCamera";
import { resetChips } from "./chips/chipSearch";
import { turnCompass } from "./controls/compass";
import { MapControls } from "./controls/MapControls";
import { isClear } from "./inSight";
import * as occupied from "./isOccupied";
import { lastInset } from "./lastInset";
import * as blink from "./layers/blink";
import * as consequences from "./layers/consequences";
import { turnOffs } from "./layers/features";
import { mapData, userLayers } from "./layers/mapData";
import { FAV_PIN, HEADING_ICON, MAP_ICONS, REPORT_ICONS } from "./mapIcons";
import { mapLayout } from "./mapLayout";
import { type Hud, heldDown, tapped } from "./onTouch";
import { closePastTrip, showPastTrip } from "./pastTrip";
import { DemoAdMark } from "./points/DemoAdMark";
import * as frames from "./points/frames";
import { TurnOffPill } from "./route/TurnOffPill";
import * as favourites from "./saved/favourites";
import * as stopOffer from "./stops/stopOffer";
import * as stopSearch from "./stops/stopSearch";
import { nightBg } from "./style/mapStyles";
import * as shown from "./style/shownStyle";
import { closePointPanel } from "./tappedPoint";
import { setMapView } from "./theMap";
import { fold } from "./unfolded";
import * as user from "./userPosition";

export interface MapScreenProps {
  /** A trip runs. */
  running: boolean;
  /** The lists of the search lie over the map's top. */
  isSearching?: boolean;
  /** A screen lies over all of it. */
  isCovered?: boolean;
  /** For the controls; what lies on the map follows the map's own day and night. */
  c: Palette;
  dark: boolean;
  /** False when the user was just asked for the location. */
  asksLocation?: boolean;
  /** False until the root knows how much it covers: what stands on the map would jump. */
  isLaidOut?: boolean;
  /** How much the root covers at the top and at the foot. */
  padTop?: number;
  padBottom?: number;
  /** Told whether the map is dark, at the start and after each change. */
  onDarkMap?: (isDark: boolean) => void;
  /** Told when there is something on it to look at. */
  onShown?: () => void;
  /** The step of the driving panel; above 0 it is pulled up, and a touch on the map lowers it. */
  hudPos?: number;
  onCollapseHud?: () => void;
  /** The key of the app's colours. */
  palette?: string;
  /** Told after the user chose other colours on the map. */
  onThemeChanged?: () => void;
}

const IMAGES = {
  ...MAP_ICONS,
  ...Object.fromEntries(Object.entries(REPORT_ICONS).map(([kind, icon]) => [`rep_${kind}`, icon])),
  "qv-heading": HEADING_ICON,
  "fav-pin": FAV_PIN,
};
const ATTRIBUTION = { bottom: SP.s1, left: SP.s2 };
const heading = derive([guideState], (guide) => guide.heading);

function moved(region: Region): void {
  if (region.byUser) closePointPanel();
  turnCompass(region.bearing);
  camera.regionChanged(region);
  frames.frameMoved(region);
}

/** Leaves nothing open over the map, so that a drive begins with a clear view, and somebody else with their own. */
function clear(): void {
  resetChips();
  closePointPanel();
  fold();
}

export const MapScreen = memo(function MapScreen(props: MapScreenProps) {
  const {
    running,
    c,
    dark,
    isLaidOut = true,
    padTop = 0,
    padBottom = 0,
    onDarkMap,
    palette = DEFAULT_THEME,
  } = props;
  const { top: safeTop, bottom: safeBottom } = useInsets();
  const [size, setSize] = useState({ width: 0, height: 0 });
  const hasDest = useSource(routeState, ({ dest }) => dest !== null);
  const hasVariants = useSource(routeState, ({ variants }) => variants.length > 1) && !running;
  const layout = useMemo(
    () => mapLayout({ height: size.height, safeTop, safeBottom, padTop, padBottom, hasDest, hasVariants }),
    [size.height, safeTop, safeBottom, padTop, padBottom, hasDest, hasVariants],
  );

  const startsWith = useRef(props);
  useEffect(() => {
    const { dark, asksLocation } = startsWith.current;
    const ends = [
      camera.start(),
      shown.start(dark),
      user.start(asksLocation),
      stopSearch.start(),
      stopOffer.start(),
      occupied.start(),
      onShow((tripId) => void showPastTrip(tripId)),
      account.onChange(closePastTrip),
      account.people.onChange(clear),
    ];
    return () => {
      for (const end of ends) end();
      clear();
    };
  }, []);

  useEffect(() => {
    if (running) clear();
    // The trip's summary comes over whatever is unfolded, and the choice of reports would go on listening.
    else fold();
  }, [running]);

  const hud = useRef<Hud>({ isRaised: false, collapse() {} });
  hud.current = { isRaised: (props.hudPos ?? 0) > 0, collapse: () => props.onCollapseHud?.() };

  const style = useSource(shown.shownStyle);
  const pitch = shown.pitchNow(style);
  const { padT, stackH } = layout;
  const isMeasured = isLaidOut && size.height > 0;
  const inset = isMeasured ? layout.inset : lastInset.peek();
  useEffect(() => {
    if (isMeasured && !running && !hasDest) void lastInset.write(inset);
  }, [isMeasured, running, hasDest, inset]);
  const { width, height } = size;
  const { autoZoom, isDark } = style;
  useEffect(() => {
    camera.setScene({ running, width, height, padT, stackH, inset, pitch, autoZoom });
  }, [running, width, height, padT, stackH, inset, pitch, autoZoom]);
  useEffect(() => onDarkMap?.(isDark), [onDarkMap, isDark]);
  const hasQuestion = useSource(dialogs, (all) => all.length > 0);
  const isSeen = useIsSheetSeen() && !props.isSearching && !hasQuestion;
  useEffect(() => isClear.set(isSeen), [isSeen]);

  const ofMap = paletteFor(palette, isDark);
  const background = isDark ? nightBg() : ofMap.bg;
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    setSize((old) => (old.width === width && old.height === height ? old : { width, height }));
  }, []);

  return (
    <View style={[styles.screen, { backgroundColor: background }]} onLayout={onLayout}>
      {style.ground && (
        <Ground
          ground={style.ground}
          background={background}
          isDark={isDark}
          c={ofMap}
          appColours={c}
          pitch={pitch}
          inset={inset}
          hud={hud}
          isCovered={props.isCovered ?? false}
          onShown={props.onShown}
        />
      )}
      {/* A drag from here pulls the menu out: the map must neither move along nor lose the car over it. */}
      <View collapsable={false} style={styles.edge} />
      {isLaidOut && (
        <PaletteContext value={c}>
          <MapControls
            running={running}
            isSearching={props.isSearching ?? false}
            height={height}
            layout={layout}
            hasVariants={hasVariants}
            ofMap={ofMap}
            palette={palette}
            dark={dark}
            onThemeChanged={props.onThemeChanged}
            onOpen={props.onCollapseHud}
          />
        </PaletteContext>
      )}
    </View>
  );
});

/** What lies on the map is asked for once there is a map. Gives the function that ends it. */
function fill(): () => void {
  const ends = [frames.start(), favourites.start(), blink.start(), consequences.start()];
  showRoute();
  void syncHighlights();
  startStats();
  return () => {
    for (const end of ends) end();
  };
}

interface GroundProps {
  ground: NonNullable<shown.ShownStyle["ground"]>;
  background: string;
  isDark: boolean;
  c: Palette;
  appColours: Palette;
  pitch: number;
  inset: { top?: number; bottom?: number };
  hud: RefObject<Hud>;
  isCovered: boolean;
  onShown: (() => void) | undefined;
}

function Ground({
  ground,
  background,
  isDark,
  c,
  appColours,
  pitch,
  inset,
  hud,
  isCovered,
  onShown,
}: GroundProps) {
  const hasTraffic = useSource(shown.shownStyle, (its) => its.hasTraffic);
  const follows = useSource(follow);
  const [isOpen, setOpen] = useState(false);
  useEffect(() => (isOpen ? fill() : undefined), [isOpen]);
  const open = useCallback(() => {
    setOpen(true);
    onShown?.();
  }, [onShown]);

  const data = useMemo(() => mapData(c, isDark, hasTraffic), [c, isDark, hasTraffic]);
  const itsUser = useMemo(
    () => ({ position: user.userPosition, headingDeg: heading, layers: userLayers(appColours) }),
    [appColours],
  );
  const pills = useSource(turnOffs);
  const ads = useSource(adsOnMap);
  const markers = useMemo(
    () => [
      ...pills.map((turnOff) => ({
        id: `alt-${turnOff.tag}`,
        at: [turnOff.lon, turnOff.lat] as const,
        view: <TurnOffPill turnOff={turnOff} c={appColours} />,
      })),
      ...ads.map((ad) => ({
        id: `demo-${ad.c}`,
        at: [ad.lon, ad.lat] as const,
        view: <DemoAdMark ad={ad} c={appColours} />,
      })),
    ],
    [pills, ads, appColours],
  );
  const [initialView] = useState(() => ({ ...camera.initialView(), pitch }));
  return (
    <MapView
      ref={setMapView}
      mapStyle={ground}
      background={background}
      initialView={initialView}
      user={itsUser}
      follow={follows}
      isCovered={isCovered}
      contentInset={inset}
      attribution={ATTRIBUTION}
      label={t("map_hint_native")}
      images={IMAGES}
      data={data}
      markers={markers}
      onStyleLoaded={open}
      onStyleFailed={shown.fetchAnew}
      onRegionChanged={moved}
      onFollowEnded={followEnded}
      onPress={(touch) => void tapped(touch, hud.current)}
      onLongPress={(touch) => void heldDown(touch, hud.current)}
    />
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, overflow: "hidden" },
  edge: { position: "absolute", top: 0, bottom: 0, left: 0, width: 24 },
});
