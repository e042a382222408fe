/*
 * Draws a demo ad as a small card with a badge, its title (or ad.adv if that is empty) and a line
 * that marks it as a demo, and passes the ad to openDemo on a tap.
 */
import { StyleSheet } from "react-native";
import type { DemoAd } from "../../ads/api";
import { openDemo } from "../../ads/data/ownerDemo";
import { t } from "../../i18n/engine";
import { Tap, Txt } from "../../ui/kit";
import { FS, LIFT, type Palette, R, SP } from "../../ui/theme";
import { AdBadge } from "../../ui/widgets/AdBadge";

/** An ad that a business tries out, on the map. */
export function DemoAdMark({ ad, c }: { ad: DemoAd; c: Palette }) {
  return (
    <Tap
      onPress={() => openDemo(ad)}
      testID={`demo-${ad.c}`}
      style={[styles.box, { backgroundColor: c.card, borderColor: c.accent }]}
    >
      <AdBadge c={c} />
      <Txt c={c} size={FS.cap} weight="700" numberOfLines={2}>
        {ad.title || ad.adv}
      </Txt>
      <Txt c={c} size={11} dim numberOfLines={1}>
        {t("ad_demo_mark")}
      </Txt>
    </Tap>
  );
}

/**
 * The fixed width makes a long title wrap, and numberOfLines cuts it after two lines.
 */
const styles = StyleSheet.create({
  box: { width: 156, gap: 2, padding: SP.s2, borderWidth: 1, borderRadius: R.md, boxShadow: LIFT.chip },
});
