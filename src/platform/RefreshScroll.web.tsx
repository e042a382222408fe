/*
 * Wraps the scroll view in PullToRefresh, which needs it as first child. The caller's style goes
 * to that frame, and the scroll view fills it.
 */
import { ScrollView, StyleSheet } from "react-native";
import { PullToRefresh } from "./browser/PullToRefresh";
import type { RefreshScrollProps } from "./RefreshScroll.types";

export function RefreshScroll({
  onRefresh,
  refreshing,
  spinnerColor,
  spinnerBackground,
  style,
  ...props
}: RefreshScrollProps) {
  return (
    <PullToRefresh {...{ onRefresh, refreshing, spinnerColor, spinnerBackground, style }}>
      <ScrollView {...props} style={styles.scroller} />
    </PullToRefresh>
  );
}

const styles = StyleSheet.create({ scroller: { flex: 1 } });
