/*
 * Gives `RowsInSight` the list's props and a native scroll view's settings: pulling to refresh,
 * and taps that reach rows while the keyboard is open.
 */
import type { ScrollViewProps } from "react-native";
import type { LongListProps } from "./LongList.types";
import { RowsInSight } from "./RowsInSight";
import { refreshControl } from "./refreshControl";

export function LongList<Item>(props: LongListProps<Item>) {
  const scrollView: ScrollViewProps = {
    testID: props.testID,
    keyboardShouldPersistTaps: "handled",
    refreshControl: refreshControl(props),
  };
  return <RowsInSight {...props} scrollView={scrollView} />;
}
