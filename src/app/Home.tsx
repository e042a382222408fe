// The main screen: the map, what lies on it, and above both the sheets, the toasts and the menu.
import { useEffect, useReducer, useState } from "react";
import { StatusBar, StyleSheet, View } from "react-native";
import { onLangChange } from "../core/language";
import { useSource } from "../core/useSource";
import { MapScreen } from "../map/MapScreen";
import { useNav } from "../navigation/NavContext";
import { useInsets } from "../platform/insets";
import * as later from "./later";
import * as appearance from "./root/appearance";
import * as drive from "./root/drive";
import * as layout from "./root/layout";
import { refreshAfterChange } from "./root/refreshAfterChange";
import { useBackOnMap } from "./root/useBackOnMap";
import { replayWelcome } from "./root/welcome";
import { SheetHost } from "./SheetHost";

export function Home() {
  // Every text is looked up when it is drawn: another language builds all screens anew, and those open stay open.
  const [languageSeq, rebuild] = useReducer((seq: number) => seq + 1, 0);
  useEffect(() => onLangChange(rebuild), []);
  const { open } = useNav();
  useEffect(() => {
    const ends = [later.demoAds.start(), later.demoAds.onOpen(() => open("addemo")), later.push.start(open)];
    return () => {
      for (const end of ends) end();
    };
  }, [open]);
  useBackOnMap();

  return (
    <View key={languageSeq} style={styles.fill}>
      <MapBeneath />
      <SheetHost onChanged={refreshAfterChange} onShowIntro={replayWelcome} />
    </View>
  );
}

function MapBeneath() {
  const { dark, palette, c } = useSource(appearance);
  const { padTop, bottomHeight, handleHeight } = useSource(layout);
  const running = useSource(drive, (its) => its.running);
  const [isMapDark, setMapDark] = useState(true);
  const { stack, drawerOpen } = useNav();
  const { bottom } = useInsets();
  const isCovered = stack.length > 0 || drawerOpen;
  return (
    <>
      <StatusBar barStyle={(isCovered ? dark : isMapDark) ? "light-content" : "dark-content"} />
      <MapScreen
        running={running}
        c={c}
        dark={dark}
        palette={palette}
        padTop={padTop}
        padBottom={bottomHeight + (running ? layout.hudHeightOf(handleHeight, bottom) : 0)}
        onDarkMap={setMapDark}
      />
    </>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
