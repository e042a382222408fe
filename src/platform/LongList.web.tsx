/*
 * Wraps `RowsInSight` in `PullToRefresh`, which takes the refresh props itself, so the scroll view
 * gets just the test name, as `data-testid`. The frame fills the room its parent leaves.
 */
import { StyleSheet } from "react-native";
import { PullToRefresh } from "./browser/PullToRefresh";
import type { LongListProps } from "./LongList.types";
import { RowsInSight } from "./RowsInSight";

export function LongList<Item>(props: LongListProps<Item>) {
  const { onRefresh, refreshing, spinnerColor, spinnerBackground } = props;
  return (
    <PullToRefresh {...{ onRefresh, refreshing, spinnerColor, spinnerBackground }} style={styles.frame}>
      <RowsInSight {...props} scrollView={{ "data-testid": props.testID }} />
    </PullToRefresh>
  );
}

const styles = StyleSheet.create({ frame: { flex: 1 } });
