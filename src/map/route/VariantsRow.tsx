// The ways to the destination, to choose from before the trip begins.
import { ScrollView, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { fmtDur, fmtKm } from "../../i18n/numberTexts";
import { selectVariant } from "../../nav/route/planning";
import { routeState } from "../../nav/routeState";
import { Icon } from "../../ui/icons/Icon";
import { Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, TAP, usePalette } from "../../ui/theme";
import { hasTolls, variantLabel } from "./routeTexts";

/**
 * Holds no choice of its own: a tap calls `selectVariant`, and a chip looks chosen once the line
 * in `routeState` carries its tag. The two therefore cannot disagree.
 */
export function VariantsRow({ bottom }: { bottom: number }) {
  const c = usePalette();
  const variants = useSource(routeState, ({ variants }) => variants);
  // Without a line this is undefined, and no chip is marked.
  const chosen = useSource(routeState, ({ line }) => line?.tag);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.row, { bottom }]}
      contentContainerStyle={styles.content}
      testID="route-variants"
    >
      {variants.map((variant) => {
        // The tag is both the key of the chip and what is compared, so two variants with the same
        // tag would both look chosen. The label and the toll sign are given the whole list as
        // well, because they depend on what else is offered: the same way can be the fast one in
        // one list and a numbered one in another.
        const isChosen = variant.tag === chosen;
        const ink = isChosen ? c.accentInk : c.ink;
        return (
          <Tap
            key={variant.tag}
            onPress={() => selectVariant(variant.tag)}
            aria-selected={isChosen}
            testID={`route-variant-${variant.tag}`}
            style={[
              styles.chip,
              { backgroundColor: isChosen ? c.accent : c.card, borderColor: isChosen ? c.accent : edgeOf(c) },
            ]}
          >
            <View style={styles.label}>
              <Txt c={c} size={FS.sm} weight="800" color={ink}>
                {variantLabel(variant, variants)}
              </Txt>
              {hasTolls(variant, variants) && (
                <View role="img" aria-label={t("route_toll_hint")}>
                  <Icon name="wallet" color={ink} size={14} />
                </View>
              )}
            </View>
            <Txt c={c} size={FS.cap} weight="600" color={isChosen ? c.accentInk : c.muted}>
              {`${fmtKm(variant.km)} · ${fmtDur(variant.min)}`}
            </Txt>
          </Tap>
        );
      })}
    </ScrollView>
  );
}

/**
 * The chip's height is a minimum, 52 or `TAP` if that is more, so larger writing can stretch it.
 */
const styles = StyleSheet.create({
  row: { position: "absolute", left: 0, right: 0, flexGrow: 0 },
  content: { paddingHorizontal: SP.s3, gap: SP.s2 },
  chip: {
    minHeight: Math.max(TAP, 52),
    justifyContent: "center",
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
    boxShadow: LIFT.chip,
  },
  label: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
});
