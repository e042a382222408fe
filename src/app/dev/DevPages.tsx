// The pages for developers, which only the browser has. The address opens one at once:
// ?page=diagnostics.
import { type ComponentType, useEffect, useState } from "react";
import { ActivityIndicator, ScrollView, StyleSheet, useColorScheme, View } from "react-native";
import { fonts } from "../../platform/fonts";
import { useInsets } from "../../platform/insets";
// Puts its controls on the page.
import "../../platform/simulatedPhone";
import { keepStartOption, startOption } from "../../platform/startOption";
import type { IconName } from "../../ui/icons/Icon";
import { IconBtn, MenuItem, Txt } from "../../ui/kit";
import { FS, type Palette, paletteFor, SP } from "../../ui/theme";
import { useFonts } from "../../ui/useFonts";
import { startUp } from "../root/startUp";
import { Diagnostics } from "./Diagnostics";
import { Gallery } from "./Gallery";
import { MapPage } from "./MapPage";
import { TextsPage } from "./TextsPage";
import { TripsPage } from "./TripsPage";
import { VoicePage } from "./VoicePage";

export interface DevPageProps {
  c: Palette;
  /**
   * Goes with `c`: both come from the same state in `Pages`. A page needs it where a colour of the
   * palette is not enough, as for a picture drawn by day or by night.
   */
  isDark: boolean;
  /** From day to night and back. */
  onTurn: () => void;
  /** Back to the list of pages. */
  onClose: () => void;
}

/**
 * Title, note and icon make the row in the list; the title also heads the bar while the page is
 * open.
 */
interface DevPage {
  title: string;
  note: string;
  icon: IconName;
  page: ComponentType<DevPageProps>;
  /** Has the whole screen, without the bar. */
  isFullScreen?: boolean;
}

/**
 * Each key is what `?page=` in the address takes, so renaming one breaks addresses in use. The
 * order here is the order of the list.
 */
const PAGES: Readonly<Record<string, DevPage>> = {
  map: {
    title: "Map",
    note: "The bare map view with a car on it",
    icon: "map",
    page: MapPage,
    isFullScreen: true,
  },
  gallery: {
    title: "Gallery",
    note: "Every piece of the interface in every state",
    icon: "palette",
    page: Gallery,
    isFullScreen: true,
  },
  diagnostics: {
    title: "Diagnostics",
    note: "Identity, reports, network, storage",
    icon: "sliders",
    page: Diagnostics,
  },
  texts: {
    title: "Texts",
    note: "Every text, written and spoken",
    icon: "globe",
    page: TextsPage,
  },
  trips: {
    title: "Trips",
    note: "My trips, the summary and what floats over the map",
    icon: "route",
    page: TripsPage,
  },
  voice: { title: "Voice", note: "Everything the app can say and ring", icon: "volume", page: VoicePage },
};

/** The same start as the app's: without it nothing that lies on the phone is known. */
export function DevPages() {
  // Turns true once and never back; until then the pages are not mounted at all, so none of them
  // can read something before the start has put it there.
  const [isReady, setReady] = useState(false);
  const hasFonts = useFonts();
  useEffect(() => {
    fonts.addEmoji();
    // With `finally` the pages open even if the start fails, which is when diagnostics are wanted
    // most.
    void startUp().finally(() => setReady(true));
  }, []);
  return isReady && hasFonts ? <Pages /> : <ActivityIndicator style={styles.screen} />;
}

function Pages() {
  // The address counts only for the first drawing; afterwards this state leads and `choose` writes
  // it back. A name that `PAGES` lacks gives no page, and the list is shown.
  const [name, setName] = useState(startOption("page"));
  const isSystemDark = useColorScheme() === "dark";
  // Either the system's setting or `dark=1` makes the beginning dark. After that only `onTurn`
  // changes it: a later change of the system's setting is not followed.
  const [isDark, setDark] = useState(isSystemDark || startOption("dark") === "1");
  const { top, bottom } = useInsets();
  const c = paletteFor(null, isDark);
  const chosen = name ? PAGES[name] : undefined;
  // Null leads back to the list and empties the option, so that a reload stays with the list too.
  const choose = (next: string | null) => {
    setName(next);
    // Without the option a reload would open the app itself.
    keepStartOption("page", next ?? "");
  };
  const page: DevPageProps = {
    c,
    isDark,
    onTurn: () => setDark(!isDark),
    onClose: () => choose(null),
  };
  // Such a page gets neither the bar nor the padding for the insets, so it must keep clear of the
  // screen's edges and offer the way back through `onClose` by itself. The return stands below all
  // hooks, because their number must not change when a page is chosen.
  if (chosen?.isFullScreen) return <chosen.page {...page} />;
  // List and ordinary pages share this frame. The arrow is there only with a page open, since the
  // list has nothing to go back to, whereas day and night can be switched in both.
  return (
    <View style={[styles.screen, { backgroundColor: c.bg, paddingTop: top, paddingBottom: bottom }]}>
      <View style={[styles.bar, { borderColor: c.line }]}>
        {chosen && <IconBtn icon="arrow-left" label="All pages" onPress={page.onClose} c={c} />}
        <Txt c={c} size={FS.lg} weight="800" role="heading" style={styles.title}>
          {chosen?.title ?? "For developers"}
        </Txt>
        <IconBtn icon="palette" label="Day or night" onPress={page.onTurn} c={c} />
      </View>
      {chosen ? (
        <chosen.page {...page} />
      ) : (
        <ScrollView contentContainerStyle={styles.list}>
          {Object.entries(PAGES).map(([id, { title, note, icon }], index, { length }) => (
            <MenuItem
              key={id}
              icon={icon}
              title={title}
              note={note}
              onPress={() => choose(id)}
              last={index === length - 1}
              c={c}
            />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

/**
 * `screen` also stretches the waiting indicator, which puts it in the middle.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  bar: {
    minHeight: 56,
    flexDirection: "row",
    alignItems: "center",
    paddingHorizontal: SP.s2,
    borderBottomWidth: 1,
  },
  title: { flex: 1, paddingHorizontal: SP.s2 },
  list: { paddingHorizontal: SP.s4 },
});
