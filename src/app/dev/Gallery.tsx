// Every piece of the kit in every state: ?page=gallery. A script can choose what it takes pictures of:
//
//   theme=amber|indigo|blue|teal|coral|custom:fdd835   dark=1   surface=classic   lang=ru|en|th|hy|az|es
//   part=pieces|screens|pictures|icons|sheets|lists|server|motion   fontScale=1.3   insets=32,24
import { type ReactNode, useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { setLang, uiLang } from "../../core/language";
import { NavProvider } from "../../navigation/NavContext";
import { useInsets } from "../../platform/insets";
import { startOption } from "../../platform/startOption";
import { BeneathSheets, Chip, ChipRow, DialogHost, IconBtn, Seg } from "../../ui/kit";
import { type Palette, paletteFor, SP, setSurface, THEMES } from "../../ui/theme";
import type { DevPageProps } from "./DevPages";
import { IconsPart } from "./gallery/IconsPart";
import { ListsPart } from "./gallery/ListsPart";
import { MotionPart } from "./gallery/MotionPart";
import { PicturesPart } from "./gallery/PicturesPart";
import { PiecesPart } from "./gallery/PiecesPart";
import { ScreenPart } from "./gallery/ScreenPart";
import { ServerPart } from "./gallery/ServerPart";
import { SheetsPart, StackedSheets } from "./gallery/SheetsPart";

/**
 * The keys do double duty: they are the values that the part= option accepts and the keys of the
 * tabs. Their order is the order of the tabs, so a new entry here is enough to give a part both
 * its tab and its start option.
 */
const PARTS = {
  pieces: { label: "Pieces", Part: PiecesPart },
  screens: { label: "Screens", Part: ScreenPart },
  pictures: { label: "Pictures", Part: PicturesPart },
  icons: { label: "Icons", Part: IconsPart },
  sheets: { label: "Sheets", Part: SheetsPart },
  lists: { label: "Lists", Part: ListsPart },
  server: { label: "Server", Part: ServerPart },
  motion: { label: "Motion", Part: MotionPart },
};
/**
 * The themes of the kit come first, then two custom ones that go to paletteFor as they stand. The
 * theme= option is not checked against this list: another string also reaches paletteFor, and then
 * no chip is lit.
 */
const THEME_KEYS = [...THEMES.map(({ key }) => key), "custom:fdd835", "custom:e91e63:00bfa5"];
const LANG_CODES = ["ru", "en", "th", "hy", "az", "es"] as const;

/**
 * Object.keys gives plain strings, so the cast brings back the exact key type that PARTS[part]
 * needs.
 */
const partNames = Object.keys(PARTS) as (keyof typeof PARTS)[];

export function Gallery({ isDark, onTurn, onClose }: DevPageProps) {
  const { top } = useInsets();
  const [theme, setTheme] = useState(startOption("theme") ?? "indigo");
  const [surface, setOwnSurface] = useState(startOption("surface") ?? "white");
  const [lang, setOwnLang] = useState<string>(startOption("lang") ?? uiLang());
  // The search narrows a free string to a known key. An absent or misspelt part= finds nothing and
  // opens "pieces".
  const [part, setPart] = useState(partNames.find((name) => name === startOption("part")) ?? "pieces");
  const [isReady, setReady] = useState(false);

  // The page stays blank until the first language is loaded. Nothing sets isReady back to false,
  // so a later change of language does not blank it again.
  useEffect(() => {
    // A start option or app language outside the list loads Russian. The lang state keeps the
    // unknown code, so in that case no language chip is lit.
    const code = LANG_CODES.find((each) => each === lang) ?? "ru";
    void setLang(code).then(() => setReady(true));
  }, [lang]);
  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // every render.
  if (!isReady) return null;

  // The surface is kept outside of React, so it is set during the render, before the palette is
  // made and before the children draw.
  setSurface(surface);
  const c: Palette = paletteFor(theme, isDark);
  const { Part } = PARTS[part];
  // Night is the one switch whose state lives with the caller, hence onTurn. The surface chip goes
  // between "classic" and "white": from any other start value the first press leads to "classic".
  const switches: ReactNode = (
    <>
      <View style={styles.head}>
        <IconBtn icon="arrow-left" label="All pages" onPress={onClose} c={c} />
        <View style={styles.fill}>
          <Seg
            c={c}
            items={partNames.map((key) => ({ key, label: PARTS[key].label }))}
            value={part}
            onChange={setPart}
            testID="part"
          />
        </View>
      </View>
      <ChipRow>
        {THEME_KEYS.map((key) => (
          <Chip key={key} c={c} label={key} on={key === theme} onPress={() => setTheme(key)} />
        ))}
      </ChipRow>
      <ChipRow>
        <Chip c={c} label="night" on={isDark} onPress={onTurn} testID="night" />
        <Chip
          c={c}
          label="classic surface"
          on={surface === "classic"}
          onPress={() => setOwnSurface(surface === "classic" ? "white" : "classic")}
        />
        {LANG_CODES.map((code) => (
          <Chip key={code} c={c} label={code} on={code === lang} onPress={() => setOwnLang(code)} />
        ))}
      </ChipRow>
    </>
  );
  // The language as key mounts everything below anew when it changes, so no piece keeps a text of
  // the old language. The choices survive because their state is held above that key; the scroll
  // position does not.
  return (
    <NavProvider>
      <View key={lang} style={styles.fill}>
        <BeneathSheets c={c}>
          <ScrollView
            style={{ backgroundColor: c.bg }}
            contentContainerStyle={[styles.page, { paddingTop: top + SP.s4 }]}
          >
            {switches}
            <Part c={c} isDark={isDark} />
          </ScrollView>
        </BeneathSheets>
        <StackedSheets c={c} />
        <DialogHost c={c} />
      </View>
    </NavProvider>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { flexDirection: "row", alignItems: "center", gap: SP.s1, marginLeft: -SP.s2 },
  page: { padding: SP.s4, gap: SP.s3 },
});
