// The short ways from the map to what changes often: voice, places, messages, points, coupons.
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import * as me from "../../account/me";
import { couponCount } from "../../ads/coupons/wallet";
import { promo } from "../../ads/data/owner";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import type { ScreenId } from "../../navigation/screens";
import { activePreset } from "../../settings/presets/presetStore";
import { unread } from "../../social/messages/unread";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { CountBadge, Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, usePalette } from "../../ui/theme";
import { pointsText } from "../root/eta";

/** With these sets chosen the user is out to see something. */
const CATALOG_PRESETS = ["city", "beach", "sights"];
/**
 * Takes one leading "b_" off before it compares: "b_city" becomes "city" and matches, and plain
 * "city" matches as it is. A "b_" further inside the id stays.
 */
const showsCatalog = (preset: string): boolean => CATALOG_PRESETS.includes(preset.replace(/^b_/, ""));

/**
 * Each chip has its own condition, and the early return names all of those that can bring one up.
 * A new kind of chip must be added to both places, or it stays hidden when it would be the only
 * one.
 */
export function HomeChips() {
  const c = usePalette();
  const preset = useSource(activePreset);
  const isSignedIn = useSource(signedIn);
  const unreadCount = useSource(unread);
  // Kept as the finished text, not the number: an empty text is what hides the chip. Without a
  // profile the points count as 0.
  const points = useSource(me, (profile) => pointsText(profile?.points_balance ?? 0));
  const coupons = useSource(couponCount);
  const hasPromo = useSource(promo);
  // An empty row would still keep its distance.
  if (!preset.name && !isSignedIn && !points && !hasPromo) return null;
  // The catalogue chip sits in one group with the preset chip, so the two stay side by side when
  // the row wraps. It depends on the preset's id, while the preset chip depends on its name;
  // without a name neither shows.
  return (
    <View style={styles.chips}>
      {preset.name !== "" && (
        <View style={styles.group}>
          <MapChip opens="voice" testID="preset-chip">
            <Txt size={FS.cap} weight="700" numberOfLines={1} style={styles.preset}>
              {preset.name}
            </Txt>
          </MapChip>
          {showsCatalog(preset.id) && (
            <MapChip opens="catalog" icon="camera" label={t("catalog_title")} testID="catalog-chip" />
          )}
        </View>
      )}
      {isSignedIn && (
        <MapChip opens="dm" icon="message" count={unreadCount} text={t("dm_title")} testID="dm-chip" />
      )}
      {points !== "" && (
        <MapChip
          opens="standingbox"
          icon="moneybag"
          color={c.accent}
          text={`${t("chip_points")} ${points}`}
          testID="wallet-chip"
        />
      )}
      {hasPromo && (
        <MapChip opens="coupons" icon="ticket" count={coupons} text={t("chip_coupons")} testID="cpn-chip" />
      )}
    </View>
  );
}

/**
 * A chip shows an icon, a text, children or a mix of them. With neither text nor children it
 * counts as bare and gets wider sides.
 */
interface MapChipProps {
  opens: ScreenId;
  icon?: IconName;
  text?: string;
  /**
   * For icon and text alike; without it both take the palette's ink. Children bring their own
   * colour.
   */
  color?: string;
  /** How many wait there. */
  count?: number;
  /** Where it has no text. */
  label?: string;
  /**
   * In place of text where the caller needs its own style, as the preset's name does with its
   * greatest width.
   */
  children?: ReactNode;
  testID: string;
}

/**
 * The whole chip is one touch target that opens a single screen. The label falls back to the
 * visible text, so only a chip with nothing but an icon has to bring one, as the catalogue chip
 * does. The badge's testID is derived from the chip's: "dm-chip" gives "dm-chip-badge".
 */
function MapChip({ opens, icon, text, color, count = 0, label, children, testID }: MapChipProps) {
  const c = usePalette();
  const { open } = useNav();
  const ink = color ?? c.ink;
  return (
    <Tap
      label={label ?? text}
      onPress={() => open(opens)}
      hitSlop={6}
      testID={testID}
      style={[
        styles.chip,
        !text && !children && styles.bare,
        { backgroundColor: c.card, borderColor: edgeOf(c) },
      ]}
    >
      {icon && <Icon name={icon} color={ink} size={16} />}
      {text && (
        <Txt size={FS.cap} weight="700" color={ink} numberOfLines={1}>
          {text}
        </Txt>
      )}
      {children}
      <CountBadge onCorner count={count} testID={`${testID}-badge`} />
    </Tap>
  );
}

/**
 * Box-none on the row leaves the gaps between chips to the map. In MapChip the bare style comes
 * after the chip style and so its padding of 11 replaces the 9. A preset's name is cut off at 108,
 * so a long one cannot push the others away.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2, pointerEvents: "box-none" },
  group: { flexDirection: "row", gap: SP.s2 },
  chip: {
    // As high as the map's own, which stand in the next row.
    minHeight: 38,
    flexDirection: "row",
    alignItems: "center",
    gap: 5,
    paddingHorizontal: 9,
    borderWidth: 1,
    borderRadius: R.pill,
    boxShadow: LIFT.chip,
  },
  bare: { paddingHorizontal: 11 },
  preset: { maxWidth: 108 },
});
