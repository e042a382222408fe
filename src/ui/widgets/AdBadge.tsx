/*
 * Draws a small rounded label with the translated advertising mark, in the caller's colours or
 * else those of its place on the screen.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Txt } from "../kit/Txt";
import { type Palette, R, SP, usePalette } from "../theme";

/** Marks what is advertising. */
export function AdBadge({ c: own, testID = "ad-badge" }: { c?: Palette; testID?: string }) {
  const c = usePalette(own);
  return (
    <View style={[styles.badge, { backgroundColor: c.card2 }]}>
      <Txt c={c} size={11} weight="700" dim testID={testID}>
        {t("ad_mark")}
      </Txt>
    </View>
  );
}

/**
 * `flex-start` keeps the badge as wide as its text where a column would stretch it.
 */
const styles = StyleSheet.create({
  badge: { alignSelf: "flex-start", paddingHorizontal: SP.s2, paddingVertical: 2, borderRadius: R.sm },
});
