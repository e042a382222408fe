// What fills the screen: the welcome flow when it is due, else the map with everything that lies on it. The
// root draws when one takes the other's place; what changes while driving is heard further down.
import { useDeferredValue, useEffect } from "react";
import { ActivityIndicator, Image, StatusBar, StyleSheet, View } from "react-native";
import knob from "../../assets/ui/trip-knob.webp";
import * as me from "../account/me";
import { refresh as refreshTill } from "../ads/till/access";
import { caught } from "../core/navlog/record";
import { useSource } from "../core/screens/useSource";
import { until } from "../core/state/until";
import { note } from "../core/trouble/traceLog";
import { followProfile } from "../drive/voice/spokenName";
import { useNav } from "../navigation/NavContext";
import { appState } from "../platform/appState";
import { fonts } from "../platform/fonts";
import { keepAwake } from "../platform/keepAwake";
import { links } from "../platform/links";
import { sharedText } from "../platform/sharedText";
import { WelcomeScreen } from "../settings/welcome/WelcomeScreen";
import { DialogHost, Guard } from "../ui/kit";
import { PaletteContext } from "../ui/theme";
import { useFonts } from "../ui/useFonts";
import { Home } from "./Home";
import { openLink, openSharedText, openWhatLaunched } from "./openLink";
import * as appearance from "./root/appearance";
import { startByMotion } from "./root/autoStart";
import * as drive from "./root/drive";
import * as firstMap from "./root/firstMap";
import { findMissingRoads } from "./root/missingRoad";
import { isReady, startUp } from "./root/startUp";
import * as welcome from "./root/welcome";
import * as selfUpdate from "./update/selfUpdate";

/** Before the map is there, and behind the welcome, nobody would see what is said of a link or a code. */
const mapIsSeen = (): Promise<void> =>
  until(() => isReady.read() && welcome.read()?.isOn === false, isReady, welcome);
const onMap = (area: string, step: () => Promise<void>): void =>
  void mapIsSeen().then(step).catch(caught(area));

export function Root() {
  const { c, dark } = useSource(appearance);
  const { open } = useNav();

  useEffect(() => {
    const ends = [
      keepAwake(),
      appearance.followSun(),
      me.follow(),
      followProfile(),
      drive.followAccount(),
      findMissingRoads(),
      appState.onChange((state) => {
        note(state === "active" ? "приложение на экране" : `приложение ушло в фон (${state})`);
        if (state !== "active") return;
        drive.returned();
        void refreshTill();
        void selfUpdate.check({ skipInterval: true });
      }),
      links.onUrl((url) => onMap("root.openLink", () => openLink(url, "link", open))),
      sharedText.onText((text) => onMap("root.sharedText", () => openSharedText(text, open))),
    ];
    void until(() => firstMap.read() || welcome.read()?.isOn === true, firstMap, welcome).then(
      fonts.addEmoji,
    );
    void startUp()
      .then(mapIsSeen)
      .then(() => openWhatLaunched(open))
      .then(() => selfUpdate.check())
      .catch(caught("root.startUp"));
    return () => {
      for (const end of ends) end();
    };
  }, [open]);

  return (
    <PaletteContext value={c}>
      <View style={[styles.fill, { backgroundColor: c.bg }]}>
        <StatusBar barStyle={dark ? "light-content" : "dark-content"} />
        {/* Decoded while the app starts: the knob must not come up without its face. */}
        <Image source={knob} fadeDuration={0} aria-hidden style={styles.unseen} />
        <Guard>
          <Filling />
        </Guard>
        <DialogHost c={c} />
      </View>
    </PaletteContext>
  );
}

function Filling() {
  const flow = useSource(welcome);
  // Built in small steps: the map is loading meanwhile.
  const ready = useDeferredValue(useSource(isReady));
  const { accent } = useSource(appearance, (look) => look.c);
  const hasFonts = useFonts();
  useEffect(() => (ready ? startByMotion() : undefined), [ready]);

  if (!flow) return null;
  if (flow.isOn) return hasFonts ? <WelcomeScreen {...flow} onDone={welcome.endWelcome} /> : null;
  return ready ? <Home hasFonts={hasFonts} /> : <ActivityIndicator color={accent} style={styles.fill} />;
}

const styles = StyleSheet.create({
  fill: { flex: 1, justifyContent: "center" },
  // A phone decodes no picture without a size.
  unseen: { position: "absolute", width: 116, height: 116, opacity: 0, pointerEvents: "none" },
});
