/*
 * Shows the found listings as a scrolling list of two-tile lines under the search head. The shared
 * list found supplies the items, the error, pulling to refresh and the loading of more; linesOf
 * only regroups its items for drawing. Lines and tiles are kept from needless redrawing by
 * memoising both the grouping and the drawn line.
 */
import { memo, useMemo } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { List, ListMore, ScreenState, useLoaded, usePulled } from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { ListingItem } from "../api";
import { ListingTile } from "../ListingTile";
import { found, searchChanges } from "../lists";
import { errText } from "../terms";
import { MarketHead } from "./MarketHead";

/** Two tiles on a line of the list. */
interface Line {
  key: string;
  left: ListingItem;
  /**
   * Undefined only in the last line of an odd number of listings.
   */
  right: ListingItem | undefined;
}

const keyOf = ({ key }: Line): string => key;
const drawLine = ({ left, right }: Line) => <TileLine left={left} right={right} />;
/**
 * Made once outside the component, so useLoaded is given the same object at every drawing.
 */
const TIMES = { eachOpening: true, changes: searchChanges };

/**
 * Pairs neighbours in their order: a, b, c become a line "0" with a and b, and a line "2" with c
 * alone. Keys are places, not listing ids, so adding listings at the end leaves the earlier keys
 * as they were.
 */
function linesOf(items: readonly ListingItem[]): readonly Line[] {
  const lines: Line[] = [];
  for (const [index, left] of items.entries())
    if (index % 2 === 0) lines.push({ key: String(index), left, right: items[index + 1] });
  return lines;
}

/** What people sell and rent out, near the user or all over the country. It fills its sheet. */
export function MarketScreen() {
  // Items decide first what an empty list shows: loaded but without listings says so, an error
  // without items offers a retry, and neither means still loading.
  const { items, error } = useLoaded(found, TIMES);
  const pulled = usePulled(found);
  const lines = useMemo(() => linesOf(items ?? []), [items]);
  return (
    <List
      items={lines}
      keyOf={keyOf}
      renderItem={drawLine}
      gap={SP.s2}
      header={<MarketHead />}
      footer={items?.length ? <ListMore list={found} testID="market-more" /> : null}
      empty={
        items ? (
          <ScreenState icon="tag" text={t("mk_empty")} testID="market-empty" />
        ) : error ? (
          <ScreenState text={errText(error)} onRetry={() => void found.load()} testID="market-error" />
        ) : (
          <ScreenState busy />
        )
      }
      {...pulled}
      testID="market-list"
    />
  );
}

/**
 * linesOf builds new line objects whenever items changes, so the lines are compared by their two
 * listings instead. A line is redrawn when either is another object. Without a right tile, an
 * empty half takes its room.
 */
const TileLine = memo(
  function TileLine({ left, right }: Omit<Line, "key">) {
    return (
      <View style={styles.line}>
        <ListingTile grid item={left} />
        {right ? <ListingTile grid item={right} /> : <View style={styles.half} />}
      </View>
    );
  },
  (before, next) => before.left === next.left && before.right === next.right,
);

const styles = StyleSheet.create({
  line: { flexDirection: "row", gap: SP.s2 },
  half: { flex: 1 },
});
