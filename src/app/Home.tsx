// The main screen: the map, what lies on it, and above both the sheets, the toasts and the menu.
import { memo, useCallback, useDeferredValue, useEffect, useReducer, useState } from "react";
import { StatusBar, StyleSheet, View } from "react-native";
import { confirmSignOut } from "../account/confirmSignOut";
import { onOpen } from "../ads/data/ownerDemo";
import * as demoAds from "../ads/demo/start";
import { AdCard } from "../ads/drive/AdCard";
import { onLangChange } from "../core/language";
import { useSource } from "../core/screens/useSource";
import { TripSummary } from "../drive/trip/TripSummary";
import { isFootTaken } from "../map/isOccupied";
import { MapScreen } from "../map/MapScreen";
import { useNav } from "../navigation/NavContext";
import * as messages from "../social/messages/unread";
import { BeneathSheets } from "../ui/kit";
import { showNote } from "../ui/kit/note";
import { DrawerEdge, useDrawerPlace } from "./drawer/DrawerEdge";
import { SideDrawer } from "./drawer/SideDrawer";
import { BottomArea } from "./home/BottomArea";
import { NoteOnTop } from "./home/Note";
import { DrivingPanel } from "./home/panel/DrivingPanel";
import { useHud } from "./home/panel/useHud";
import { Toasts } from "./home/Toasts";
import { TopOverlay } from "./home/TopOverlay";
import * as push from "./push/push";
import * as appearance from "./root/appearance";
import { loadAppearance } from "./root/appearance";
import * as drive from "./root/drive";
import * as firstMap from "./root/firstMap";
import * as layout from "./root/layout";
import { refreshAfterChange } from "./root/refreshAfterChange";
import { useBackOnMap } from "./root/useBackOnMap";
import * as welcome from "./root/welcome";
import { SheetHost } from "./SheetHost";
import { BesideSearch } from "./search/DestSearch";
import { coversMap } from "./search/search";

/**
 * Mounts the map on the first draw and keeps the followers below running for as long as it is
 * mounted itself. `isWritten` is false on that first draw even when the fonts are there already,
 * and turns true in a later one.
 */
export function Home({ hasFonts }: { hasFonts: boolean }) {
  // The map waits for nothing. What is written over it comes with its faces, and a little at a time: the map
  // loads meanwhile.
  const isWritten = useDeferredValue(hasFonts, false);
  // Every text is looked up when it is drawn: another language builds all screens anew, and those open stay open.
  const [languageSeq, rebuild] = useReducer((seq: number) => seq + 1, 0);
  // What `onLangChange` returns ends the listening on unmount. The new key rebuilds only what is
  // drawn below: `Home` itself stays mounted, so its effects are not started again.
  useEffect(() => onLangChange(rebuild), []);
  const { open, closeAll, closeDrawer, unmoved } = useNav();
  // Keeps its identity between draws while the three functions from the navigation keep theirs.
  const signOut = useCallback(
    () =>
      confirmSignOut({
        onFaces: () => open("subaccounts"),
        onDone() {
          closeAll();
          closeDrawer();
        },
      }),
    [open, closeAll, closeDrawer],
  );
  // Each start returns the function that ends it. A start added here must do so too, or the
  // clean-up would fail when it calls the list.
  useEffect(() => {
    const ends = [
      firstMap.start(),
      messages.follow(),
      demoAds.start(),
      onOpen(() => open("addemo")),
      push.start({ open, unmoved }),
    ];
    // Runs on unmount and also before the effect starts over, which happens when `open` or
    // `unmoved` changes identity.
    return () => {
      for (const end of ends) end();
    };
  }, [open, unmoved]);
  useBackOnMap();
  // The edge and the drawer get the same place, so both go by one position.
  const drawer = useDrawerPlace();

  return (
    <View key={languageSeq} style={styles.fill}>
      <DrawerEdge {...drawer}>
        <MainScreen isWritten={isWritten} />
        {isWritten && <SheetHost onChanged={refreshAfterChange} onShowIntro={welcome.replayWelcome} />}
        {isWritten && <Toasts />}
      </DrawerEdge>
      {isWritten && <SideDrawer {...drawer} onShowIntro={welcome.replayWelcome} onSignOut={signOut} />}
      {isWritten && <NoteOnTop />}
    </View>
  );
}

/** Not drawn anew for the sheets that come and go over it. */
const MainScreen = memo(function MainScreen({ isWritten }: { isWritten: boolean }) {
  const running = useSource(drive, (its) => its.running);
  return (
    <BeneathSheets>
      <MapBeneath />
      {isWritten && (
        <>
          <BesideSearch />
          <AdOnMap />
          <TopOverlay />
          <BottomArea />
          {running && <DrivingPanel />}
          <EndOfTrip />
        </>
      )}
    </BeneathSheets>
  );
});

/**
 * The height of the ad goes from the card into the layout, and from there into the lower padding
 * of the map. Outside the component it stays the same function at every draw.
 */
const layAd = (adHeight: number): void => layout.lay({ adHeight });

function AdOnMap() {
  const padTop = useSource(layout, (its) => its.padTop);
  const bottomHeight = useSource(layout, (its) => its.bottomHeight);
  const hud = useHud();
  const running = useSource(drive, (its) => its.running);
  const isTaken = useSource(isFootTaken);
  // The card stands above the bottom area and, on a drive, above the panel too: with 120 and 200
  // that makes 320, and 120 when no drive runs.
  const below = bottomHeight + (running ? hud.height : 0);
  return <AdCard above={padTop} below={below} isTaken={isTaken} onHeight={layAd} />;
}

/**
 * Reads the summary here, so that its coming and going redraws this part and not the whole
 * `MainScreen`.
 */
const EndOfTrip = () => (
  <TripSummary sum={useSource(drive, (its) => its.summary)} onClose={drive.closeSummary} onNote={showNote} />
);

const collapseHud = (): void => layout.lay({ hudPos: 0 });

/**
 * Gathers what the map must know from the layout, the drive, the search and the navigation, so
 * that their changes need not redraw its neighbours. It is drawn before the texts are, so the
 * heights may still be zero; `isLaidOut` turns true only when both the top and the bottom have
 * one.
 */
function MapBeneath() {
  const { dark, palette, c } = useSource(appearance);
  const padTop = useSource(layout, (its) => its.padTop);
  const bottomHeight = useSource(layout, (its) => its.bottomHeight);
  const adHeight = useSource(layout, (its) => its.adHeight);
  const hudPos = useSource(layout, (its) => its.hudPos);
  const hud = useHud();
  // The panel counts only on a drive. With a bottom area of 120, an ad of 80 and a panel of 200
  // the lower padding is 400 then and 200 otherwise, and `hudPos` is handed on as 0 when no drive
  // runs.
  const running = useSource(drive, (its) => its.running);
  const isSearching = useSource(coversMap);
  // While `welcome` holds nothing this is undefined, and `asksLocation` is then true.
  const hasAsked = useSource(welcome, (its) => its?.hasAsked);
  // A dark map is assumed until the map reports its own shade.
  const [isMapDark, setMapDark] = useState(true);
  const { stack, drawerOpen } = useNav();
  // For the status bar an open drawer covers the map as well, and the theme of the app decides its
  // colour; otherwise the shade of the map does. `MapScreen` is told of the sheets alone.
  const isCovered = stack.length > 0 || drawerOpen;
  return (
    <>
      <StatusBar barStyle={(isCovered ? dark : isMapDark) ? "light-content" : "dark-content"} />
      <MapScreen
        running={running}
        isSearching={isSearching}
        isCovered={stack.length > 0}
        c={c}
        dark={dark}
        asksLocation={!hasAsked}
        palette={palette}
        isLaidOut={padTop > 0 && bottomHeight > 0}
        padTop={padTop}
        padBottom={bottomHeight + adHeight + (running ? hud.height : 0)}
        hudPos={running ? hudPos : 0}
        onCollapseHud={collapseHud}
        onThemeChanged={loadAppearance}
        onDarkMap={setMapDark}
        onShown={firstMap.came}
      />
    </>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
