import { ScrollView, StyleSheet } from "react-native";
import { mark } from "../../core/featureMarks";
import { pickLang } from "../../i18n/engine";
import { Tap } from "../../ui/kit";
import { LIFT, R, SP, THEMES, usePalette } from "../../ui/theme";
import { setPalette } from "../../ui/theme/look";
import { Preview } from "../../ui/widgets/Preview";
import { fold } from "../unfolded";
import { BESIDE_BUTTONS } from "./RoundButton";

export interface Themes {
  /** The key of the app's colours. */
  palette: string;
  dark: boolean;
  /** Told after another one was chosen. */
  onThemeChanged?: (() => void) | undefined;
}

export function ThemeRow({ bottom, palette, dark, onThemeChanged }: Themes & { bottom: number }) {
  const c = usePalette();
  const choose = async (key: string) => {
    fold();
    mark("theme");
    await setPalette(key);
    onThemeChanged?.();
  };
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, { bottom, backgroundColor: c.card, borderColor: c.line }]}
      contentContainerStyle={styles.themes}
      testID="theme-row"
    >
      {THEMES.map(({ key, title }) => (
        <Tap key={key} onPress={() => void choose(key)} style={styles.theme} testID={`theme-${key}`}>
          <Preview compact themeKey={key} dark={dark} label={pickLang(title)} active={key === palette} />
        </Tap>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: {
    position: "absolute",
    maxWidth: "100%",
    right: BESIDE_BUTTONS,
    height: 108,
    flexGrow: 0,
    borderWidth: 1,
    borderRadius: R.lg,
    boxShadow: LIFT.button,
  },
  themes: { alignItems: "center", gap: SP.s2, paddingHorizontal: SP.s3 },
  theme: { width: 48 },
});
