// Day and night for the app and for the map: both at once in four pictures, the map's alone, and both by the sun.
import { StyleSheet, View } from "react-native";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Card, Labelled, Seg, Tap, ToggleRow, Txt, tapHaptic } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { setTheme, type ThemeChoice, themeChoice } from "../../ui/theme/look";
import { Preview } from "../../ui/widgets/Preview";
import { mapChoices } from "../style/mapChoices";
import { effectiveScheme, SCHEMES, type Scheme, schemeLabel, setScheme } from "../style/mapStyles";

/**
 * In the order of the pictures. No pair holds "auto", so a press on a picture replaces a choice
 * that follows the sun with a fixed one.
 */
const PAIRS = [
  { theme: "dark", scheme: "night" },
  { theme: "dark", scheme: "day" },
  { theme: "light", scheme: "day" },
  { theme: "light", scheme: "night" },
] as const;

export interface DayNightCardProps {
  /** The key of the app's colours. */
  palette: string;
  /** The app is dark now. */
  dark: boolean;
  /** Theme or scheme is another one. */
  onChanged: () => void;
}

/**
 * The pictures show what is in effect, by `dark` and `mapDark`; the segments and the switch show
 * what was chosen. With both choices on "auto", the switch is on and one picture is marked as
 * well.
 */
export function DayNightCard({ palette, dark, onChanged }: DayNightCardProps) {
  const theme = useSource(themeChoice);
  const scheme = useSource(mapChoices, (its) => its.scheme);
  const mapDark = effectiveScheme(scheme) === "night";

  // Waits for both settings, so that `onChanged` runs once for the pair and not between the two,
  // when only one has changed.
  const choose = async (nextTheme: ThemeChoice, nextScheme: Scheme) => {
    await Promise.all([setTheme(nextTheme), setScheme(nextScheme)]);
    onChanged();
  };
  const choosePair = (pair: (typeof PAIRS)[number]) => {
    // Two things change.
    tapHaptic();
    // Both are marked, even when the picture differs from the present state in only one of them.
    mark("theme");
    mark("map_scheme");
    void choose(pair.theme, pair.scheme);
  };
  // The theme keeps its choice here. If both were on "auto", a fixed scheme for the map also turns
  // the switch below off, as that needs both.
  const chooseScheme = (next: Scheme) => {
    mark("map_scheme");
    void setScheme(next).then(onChanged);
  };
  // Off does not bring back what was chosen before the switch went on: it gives the dark app with
  // the day map, the second of the pictures.
  const followSun = (on: boolean) => {
    mark("theme_auto_both");
    void (on ? choose("auto", "auto") : choose("dark", "day"));
  };
  return (
    <Card>
      <Txt size={FS.sm} dim>
        {t("drw_map_daynight")}
      </Txt>
      <View role="radiogroup" style={styles.pairs}>
        {PAIRS.map((pair) => {
          const isDark = pair.theme === "dark";
          const isNight = pair.scheme === "night";
          // Two yes-or-no values make four combinations and PAIRS has each of them once, so
          // exactly one picture is marked at a time.
          const isActive = isDark === dark && isNight === mapDark;
          return (
            <Tap
              key={`${pair.theme}-${pair.scheme}`}
              role="radio"
              aria-checked={isActive}
              onPress={() => choosePair(pair)}
              style={styles.pair}
              testID={`pair-${pair.theme}-${pair.scheme}`}
            >
              <Preview
                compact
                themeKey={palette}
                dark={isDark}
                mapDark={isNight}
                label={`${t(isDark ? "theme_dark" : "theme_light")} · ${schemeLabel(pair.scheme)}`}
                active={isActive}
              />
            </Tap>
          );
        })}
      </View>
      <Labelled caption={t("map_scheme_title")} note={t("map_scheme_hint")}>
        <Seg
          items={SCHEMES.map((key) => ({ key, label: schemeLabel(key) }))}
          value={scheme}
          onChange={chooseScheme}
          testID="map-scheme"
        />
      </Labelled>
      <ToggleRow
        title={t("theme_auto_both")}
        note={t("theme_auto_both_hint")}
        value={theme === "auto" && scheme === "auto"}
        onChange={followSun}
        testID="auto-both"
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  pairs: { flexDirection: "row", gap: SP.s3 },
  pair: { flex: 1 },
});
