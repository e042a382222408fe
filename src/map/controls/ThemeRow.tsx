/*
 * Shows the themes as a sideways scrolling row of small previews beside the map's buttons and
 * applies the one that is tapped. The chosen key comes in from outside and is not kept here, so
 * the mark on the active preview moves only when the parent passes a new `palette`.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { mark } from "../../core/featureMarks";
import { pickLang } from "../../i18n/engine";
import { Tap } from "../../ui/kit";
import { edgeOf, LIFT, R, SP, THEMES, usePalette } from "../../ui/theme";
import { setPalette } from "../../ui/theme/look";
import { Preview } from "../../ui/widgets/Preview";
import { fold } from "../unfolded";
import { BESIDE_BUTTONS } from "./RoundButton";

export interface Themes {
  /** The key of the app's colours. */
  palette: string;
  /**
   * Passed on to the previews, so that they show each theme in the light or dark form.
   */
  dark: boolean;
  /** Told after another one was chosen. */
  onThemeChanged?: (() => void) | undefined;
}

export function ThemeRow({ bottom, palette, dark, onThemeChanged }: Themes & { bottom: number }) {
  const c = usePalette();
  // The row is folded at once and does not wait for the palette to be set. `onThemeChanged` comes
  // after the await, so it is not called if setting fails. Tapping the theme already in use goes
  // the same way.
  const choose = async (key: string) => {
    fold();
    mark("theme");
    await setPalette(key);
    onThemeChanged?.();
  };
  return (
    <View style={[styles.room, { bottom }]}>
      <View style={[styles.row, { backgroundColor: c.card, borderColor: edgeOf(c) }]} testID="theme-row">
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.themes}>
          {THEMES.map(({ key, title }) => (
            <Tap key={key} onPress={() => void choose(key)} style={styles.theme} testID={`theme-${key}`}>
              <Preview
                compact
                themeKey={key}
                dark={dark}
                label={pickLang(title) ?? title.ru}
                active={key === palette}
              />
            </Tap>
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

/**
 * `room` spans the whole free width, but with `box-none` it takes no touches itself, so the map
 * can still be moved beside a short row. Inside it the row keeps to the right and shrinks when the
 * themes need more than there is.
 */
const styles = StyleSheet.create({
  /** The row is as wide as its themes, and no wider than this. */
  room: {
    position: "absolute",
    left: SP.s2,
    right: BESIDE_BUTTONS,
    flexDirection: "row",
    justifyContent: "flex-end",
    pointerEvents: "box-none",
  },
  row: {
    height: 108,
    flexShrink: 1,
    overflow: "hidden",
    borderWidth: 1,
    borderRadius: R.lg,
    boxShadow: LIFT.button,
  },
  themes: { alignItems: "center", gap: SP.s2, paddingHorizontal: SP.s3 },
  theme: { width: 48 },
});
