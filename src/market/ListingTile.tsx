/*
 * Draws one listing as a card to touch: its cover, the price, the title and a line of small facts.
 * `grid` switches between a row with the picture at the side and a tile with the picture on top.
 * The status is worked out once and then goes to one of two places: onto the picture as a badge in
 * a grid, or to the front of the facts in a row.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { dayText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { useNav } from "../navigation/NavContext";
import { textScale } from "../platform/textScale";
import { Icon } from "../ui/icons/Icon";
import { Tap, Txt } from "../ui/kit";
import { FS, R, SP, usePalette, withAlpha } from "../ui/theme";
import { ResilientImage } from "../ui/widgets/ResilientImage";
import { type ListingItem, photoSource } from "./api";
import { openListing } from "./open";
import { priceText, statusLabel } from "./terms";

/**
 * `memo` compares these by identity, so a changed listing has to come as a new `item`; one that
 * was altered in place does not make the tile draw again.
 */
interface ListingTileProps {
  item: ListingItem;
  /** A reserved one shows its status anyhow. */
  showStatus?: boolean;
  /** A large picture with the texts below it, for two on a line. */
  grid?: boolean;
}

/**
 * Leaves out what is empty, so that no separator hangs loose: "", "3 km" and "today" give "3 km ·
 * today".
 */
const line = (...parts: readonly (string | undefined)[]): string => parts.filter(Boolean).join(" · ");

/** A listing among others; a touch opens it. */
export const ListingTile = memo(function ListingTile({
  item,
  showStatus = false,
  grid = false,
}: ListingTileProps) {
  const c = usePalette();
  const nav = useNav();
  const { id, title, photo, status = "", dist_km, published_at } = item;
  // A live listing gives no text unless `showStatus` is set, and then neither the badge nor the
  // first fact appears.
  const told = showStatus || status === "reserved" ? statusLabel(status) : "";
  // Compared with undefined, not tested for truth: a listing at a distance of 0 still tells it.
  const about = [dist_km === undefined ? "" : t("mk_dist", { n: dist_km }), dayText(published_at)];
  // The picture fills its box absolutely and so lends it no size; both styles have to set width
  // and height themselves.
  const coverStyle = grid ? styles.large : styles.small;
  return (
    <Tap
      onPress={() => openListing(nav, item)}
      testID={`listing-${id}`}
      style={[grid ? styles.tile : styles.row, { backgroundColor: c.card, borderColor: c.line }]}
    >
      <View style={[coverStyle, { backgroundColor: c.card2 }]}>
        <ResilientImage
          {...(photo && photoSource(photo))}
          style={StyleSheet.absoluteFill}
          fallbackComponent={
            <View style={styles.noCover}>
              <Icon name="tag" color={c.muted} size={32} />
            </View>
          }
        />
        {grid && told ? (
          <View style={styles.badge}>
            <Txt size={FS.cap} weight="700" color="#fff" numberOfLines={1}>
              {told}
            </Txt>
          </View>
        ) : null}
      </View>
      <View style={styles.texts}>
        <Price text={priceText(item)} />
        <Txt size={FS.sm} numberOfLines={2} style={grid && TWO_LINES}>
          {title}
        </Txt>
        <Txt size={FS.cap} dim numberOfLines={1}>
          {line(...(grid ? about : [told, ...about]))}
        </Txt>
      </View>
    </Tap>
  );
});

/**
 * "from 1,500 ฿" has exactly 12 characters and is written without measuring; "12.5 LAK ·
 * Negotiable" has 21 and may shrink to fit.
 */
const SHORT_CHARS = 12;

/** To make a text fit it has to be measured, which few prices need. */
const Price = ({ text }: { text: string }) => (
  <Txt weight="800" numberOfLines={1} {...(text.length > SHORT_CHARS && { fit: 0.65 })}>
    {text}
  </Txt>
);

/** Titles of one and of two lines leave tiles equally high. */
const TWO_LINES = { minHeight: 2 * Math.round(FS.sm * 1.35 * textScale) };

/**
 * `overflow` cuts the picture to the rounded corners. `flexShrink` on the texts lets a long title
 * wrap beside the picture in a row and not run out of the card.
 */
const styles = StyleSheet.create({
  tile: { flex: 1, borderWidth: 1, borderRadius: R.md, overflow: "hidden" },
  row: { flexDirection: "row", borderWidth: 1, borderRadius: R.md, overflow: "hidden" },
  large: { width: "100%", aspectRatio: 1 },
  small: { width: 88, minHeight: 88 },
  noCover: { flex: 1, alignItems: "center", justifyContent: "center" },
  badge: {
    position: "absolute",
    top: SP.s2,
    left: SP.s2,
    maxWidth: "85%",
    paddingHorizontal: SP.s2,
    paddingVertical: 2,
    borderRadius: R.pill,
    backgroundColor: withAlpha("#000000", 0.6),
  },
  texts: { flexShrink: 1, flexGrow: 1, gap: 2, padding: SP.s2 },
});
