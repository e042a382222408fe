// The app's colours: each choice is seen at once, in the two pictures at the top and on the screen itself.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, ChoiceRow, Heading, Seg, Txt } from "../../ui/kit";
import {
  CUSTOM_SEED,
  type CustomPalette,
  customKey,
  DEFAULT_THEME,
  FS,
  fitCustom,
  parseCustom,
  ROUTE_SEED,
  SP,
  type Surface,
  setSurface,
  THEMES,
  usePalette,
} from "../../ui/theme";
import {
  customChoice,
  paletteChoice,
  setCustom,
  setPalette,
  setSurfacePref,
  surfaceChoice,
} from "../../ui/theme/look";
import { Preview } from "../../ui/widgets/Preview";
import { Dots } from "./Dots";
import { ShiftNote } from "./ShiftNote";
import { Swatches } from "./Swatches";
import { text } from "./texts";
import { themeName } from "./themeName";

interface AppearanceScreenProps {
  /** The app is dark now. */
  dark: boolean;
  /** The whole app has other colours. */
  onChanged: () => void;
}

type Part = "a" | "r";

export function AppearanceScreen({ dark, onChanged }: AppearanceScreenProps) {
  const c = usePalette();
  const key = useSource(paletteChoice);
  // Null while a ready-made theme is on; otherwise the key itself holds the user's own colours.
  // `chosen !== null` is thus the test for which of the two kinds the app shows.
  const chosen = parseCustom(key);
  // The user's own colours are kept apart from the key, so picking a theme does not lose them. The
  // seed stands in when nothing kept can be parsed.
  const lastCustom = parseCustom(useSource(customChoice)) ?? CUSTOM_SEED;
  const custom = chosen ?? lastCustom;

  const apply = (next: string) => {
    mark("theme");
    // The app is told after `setPalette` has resolved, not at the press.
    void setPalette(next).then(onChanged);
  };
  // Keeps the colours twice: by themselves, to be found again after a theme was chosen, and as the
  // key that the app now shows.
  const applyCustom = (next: CustomPalette) => {
    void setCustom(next);
    apply(customKey(next));
  };

  return (
    <>
      <View style={styles.pictures}>
        {[dark, !dark].map((isDark) => (
          <View key={String(isDark)} style={styles.picture}>
            <Preview themeKey={key} dark={isDark} label={t(isDark ? "theme_dark" : "theme_light")} />
          </View>
        ))}
      </View>
      <SurfaceCard onChanged={onChanged} />
      <Card style={styles.rows}>
        <View style={styles.rowsHead}>
          <Heading title={text("presets")} />
        </View>
        <View role="radiogroup">
          {THEMES.map((theme, index) => {
            // The dots show the theme as it looks in the present mode; the other mode is seen in
            // the second picture above.
            const { accent, route } = dark ? theme.night : theme.day;
            return (
              <ChoiceRow
                key={theme.key}
                title={themeName(theme.key)}
                on={theme.key === key}
                onPress={() => apply(theme.key)}
                last={index === THEMES.length - 1}
                testID={`theme-${theme.key}`}
              >
                <Dots a={accent} r={route} ring={c.line} />
              </ChoiceRow>
            );
          })}
        </View>
      </Card>
      <CustomCard custom={custom} isChosen={chosen !== null} onChange={applyCustom} />
      <Btn
        block
        variant="ghost"
        title={text("reset", themeName(DEFAULT_THEME))}
        onPress={() => apply(DEFAULT_THEME)}
        testID="theme-reset"
      />
    </>
  );
}

/** What the light theme is drawn on. */
function SurfaceCard({ onChanged }: { onChanged: () => void }) {
  const choose = (surface: Surface) => {
    // At once: palettes are made for it from now on.
    setSurface(surface);
    mark("theme");
    // `setSurface` has run by now, so whatever the app draws anew in answer to `onChanged` already
    // has the new background.
    void setSurfacePref(surface).then(onChanged);
  };
  return (
    <Card>
      <Heading title={text("surface")} />
      <Seg
        items={[
          { key: "white", label: text("sWhite") },
          { key: "classic", label: text("sClassic") },
        ]}
        value={useSource(surfaceChoice)}
        onChange={choose}
        testID="surface"
      />
    </Card>
  );
}

interface CustomCardProps {
  custom: CustomPalette;
  /** It is what the app shows, not a theme. */
  isChosen: boolean;
  onChange: (custom: CustomPalette) => void;
}

/**
 * Edits the user's own colours: `a` for the buttons and `r` for the route, where a null `r` means
 * one colour for both. It holds no palette itself: each change goes up through `onChange` and
 * comes back as `custom`. While a theme is on, no count and no swatch is marked.
 */
function CustomCard({ custom, isChosen, onChange }: CustomCardProps) {
  const c = usePalette();
  const { a, r } = custom;
  // Who returns to two colours finds the route as it was.
  const [lastRoute, setLastRoute] = useState(r ?? ROUTE_SEED);
  // Setting state while rendering is allowed here because the condition is false on the next pass.
  // A null `r` is skipped, which is what keeps the last route through a spell with one colour.
  if (r && r !== lastRoute) setLastRoute(r);
  const [part, setPart] = useState<Part>("a");
  // Kept colours may have a route while a theme is on, so `r` alone would not tell what is shown.
  const hasTwo = isChosen && r !== null;
  // `part` can still be "r" after a change to one colour, when its switch is hidden. Without
  // `hasTwo` a tap would then paint a route that nobody sees.
  const paintsRoute = hasTwo && part === "r";
  // Fits the button colour alone, so both notes below speak of the buttons and not of the route.
  const fit = fitCustom(a);

  // With buttons A and route R, "one" gives `{ a: A, r: null }` while `lastRoute` stays R, and a
  // later "two" gives `{ a: A, r: R }` again.
  const chooseCount = (count: "one" | "two") => {
    // Two colours begin with the buttons, whichever part was painted last time.
    if (count === "two") setPart("a");
    onChange({ a, r: count === "two" ? (r ?? lastRoute) : null });
  };
  // Changes one part and leaves the other as it is. A colour tapped while a theme is on starts a
  // palette of one colour, even if the kept one had a route; that route remains in `lastRoute` for
  // "two".
  const paint = (colour: string) =>
    onChange(paintsRoute ? { a, r: colour } : { a: colour, r: isChosen ? r : null });

  return (
    <Card>
      <Heading title={text("custom")}>{isChosen && <Icon name="check" color={c.accent} size={22} />}</Heading>
      <Seg
        items={[
          { key: "one", label: text("one") },
          { key: "two", label: text("two") },
        ]}
        value={isChosen ? (hasTwo ? "two" : "one") : null}
        onChange={chooseCount}
        testID="custom"
      />
      <Txt size={FS.sm} dim>
        {text(hasTwo ? "twoHint" : "oneHint")}
      </Txt>
      {hasTwo && (
        <Seg
          items={[
            { key: "a", label: text("tButtons") },
            { key: "r", label: text("tRoute") },
          ]}
          value={part}
          onChange={setPart}
          testID="paint"
        />
      )}
      <Swatches chosen={isChosen ? (paintsRoute ? r : a) : null} onChoose={paint} />
      {isChosen && fit.nightShifted && <ShiftNote from={a} to={fit.night} text={text("shiftNight")} />}
      {isChosen && fit.dayShifted && <ShiftNote from={a} to={fit.day} text={text("shiftDay")} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  pictures: { flexDirection: "row", gap: SP.s3 },
  picture: { flex: 1 },
  rows: { paddingBottom: 0, gap: 0, overflow: "hidden" },
  rowsHead: { paddingBottom: SP.s1 },
});
