// The list of what was found, over the lower part of the map: for a category around, or along the route.
import type { ReactNode } from "react";
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { IconBtn, Link, Tap, Txt } from "../../ui/kit";
import { FS, R, SP, TAP, usePalette } from "../../ui/theme";
import { FloatingCard } from "./FloatingCard";
import { PanelScroll } from "./PanelScroll";

/** Where on the screen such a list stands; `onHeight` keeps the map's buttons clear of it. */
export interface ResultsPlace {
  bottom: number;
  maxHeight: number;
  /**
   * Called on each layout of the panel, so also when rows arrive and it grows.
   */
  onHeight: (height: number) => void;
}

interface ResultsPanelProps {
  place: ResultsPlace;
  title: string;
  /**
   * Only adds the waiting text to the head; rows that are already there stay visible.
   */
  isSearching: boolean;
  onClose: () => void;
  /** Before the rows. */
  choice?: ReactNode;
  children?: ReactNode;
  testID: string;
}

/**
 * The head stands outside the scroller, so the title and the closing button stay in reach however
 * long the list is. `choice` scrolls away together with the rows. The panel grows with its content
 * up to `maxHeight`, and from there on the rows scroll.
 */
export function ResultsPanel({
  place,
  title,
  isSearching,
  onClose,
  choice,
  children,
  testID,
}: ResultsPanelProps) {
  const { bottom, maxHeight, onHeight } = place;
  // Rounded, so that fractions of a point don't count as a new height: 243.6 and 244.2 both give
  // 244, and the buttons above stay where they are.
  const measure = ({ nativeEvent }: LayoutChangeEvent) => onHeight(Math.round(nativeEvent.layout.height));
  return (
    <FloatingCard bottom={bottom} onLayout={measure} style={[styles.panel, { maxHeight }]} testID={testID}>
      <View style={styles.head}>
        <Txt size={FS.md} weight="800" numberOfLines={2} style={styles.title}>
          {title}
        </Txt>
        {isSearching && (
          <Txt size={FS.sm} dim aria-live="polite">
            {t("chip_wait")}
          </Txt>
        )}
        <IconBtn icon="x" label={t("close")} onPress={onClose} testID={`${testID}-close`} />
      </View>
      <PanelScroll contentContainerStyle={styles.rows}>
        {choice}
        {children}
      </PanelScroll>
    </FloatingCard>
  );
}

/**
 * A line in place of rows. Being a polite live region, it is read out by screen readers when its
 * text changes, without cutting off what they are saying.
 */
export const ResultsNote = ({ text }: { text: string }) => (
  <Txt dim style={styles.note} aria-live="polite">
    {text}
  </Txt>
);

/** Why nobody knows what there is: the text that says so. */
export type SearchTrouble = "net_err" | "geo_err";

interface ResultsTroubleProps {
  trouble: SearchTrouble;
  onRetry: () => void;
  testID: string;
}

/**
 * The trouble is itself the key of its text, so a new kind needs a translation under the same
 * name. What a retry does is left to the caller.
 */
export const ResultsTrouble = ({ trouble, onRetry, testID }: ResultsTroubleProps) => (
  <>
    <ResultsNote text={t(trouble)} />
    <Link size={FS.base} title={t("dm_retry")} onPress={onRetry} testID={testID} />
  </>
);

interface ResultRowProps {
  emoji: string;
  name: string;
  /** What it costs to get there. */
  cost: string;
  onPress: () => void;
  testID?: string;
}

/**
 * Name and cost are cut to one line each, so a long name can't make its row higher than the
 * others.
 */
export function ResultRow({ emoji, name, cost, onPress, testID }: ResultRowProps) {
  const c = usePalette();
  return (
    <Tap onPress={onPress} style={styles.row} pressedStyle={{ backgroundColor: c.card2 }} testID={testID}>
      <Txt size={FS.lg}>{emoji}</Txt>
      <View style={styles.texts}>
        <Txt weight="700" numberOfLines={1}>
          {name}
        </Txt>
        <Txt size={FS.sm} dim numberOfLines={1}>
          {cost}
        </Txt>
      </View>
    </Tap>
  );
}

/**
 * The panel overrides the card's padding above, below and on the right, but keeps it on the left.
 * The row's negative left margin is undone by its own padding: the text stays in line with the
 * title while the pressed colour reaches further out.
 */
const styles = StyleSheet.create({
  panel: { gap: SP.s1, paddingVertical: SP.s1, paddingRight: SP.s1 },
  head: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  title: { flex: 1 },
  rows: { paddingBottom: SP.s1 },
  note: { paddingVertical: SP.s3 },
  row: {
    minHeight: Math.max(TAP, 56),
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s3,
    marginLeft: -SP.s2,
    paddingHorizontal: SP.s2,
    borderRadius: R.sm,
  },
  texts: { flex: 1 },
});
