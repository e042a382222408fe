import type { ReactElement, ReactNode, Ref } from "react";
import type { ViewStyle } from "react-native";
import type { RefreshProps } from "./refresh.types";

export interface LongListHandle {
  scrollTo(place: { y: number; animated: boolean }): void;
  scrollToEnd(how: { animated: boolean }): void;
}

/**
 * A list of any length, of which only what is in sight is there. Rows may differ in height. A row is its
 * item's own: another item never gets its state, and it begins anew when it comes back into sight.
 */
export interface LongListProps<Item> extends RefreshProps {
  ref?: Ref<LongListHandle>;
  items: readonly Item[];
  /** Each item has its own. */
  keyOf(item: Item): string;
  /** Another function than before draws the rows in sight anew. */
  renderItem(item: Item, index: number): ReactNode;
  /** In place of rows where there are no items. */
  empty?: ReactElement | null;
  /** Above the first row and below the last; they scroll with them. */
  header?: ReactElement | null;
  footer?: ReactElement | null;
  /** Opens at its last row and stays there when others come, as long as the user is there. */
  startsAtEnd?: boolean;
  /** The last rows come into sight: more can be loaded. */
  onNearEnd?: () => void;
  /** The first rows come into sight: earlier ones can be put before them, and those in sight stay in place. */
  onNearStart?: () => void;
  contentStyle?: ViewStyle;
  testID?: string;
}
