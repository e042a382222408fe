import { LegendList, type LegendListRef } from "@legendapp/list/react-native";
import { useImperativeHandle, useRef } from "react";
import { StyleSheet, View } from "react-native";
import type { LongListProps } from "./LongList.types";

interface RowsInSightProps<Item> extends LongListProps<Item> {
  /** Further props of the platform's own scroll view. */
  scrollView: object;
}

/** What a long list is on the phone and in the browser alike. */
export function RowsInSight<Item>({
  ref,
  items,
  keyOf,
  renderItem,
  empty,
  header,
  footer,
  startsAtEnd = false,
  onNearEnd,
  onNearStart,
  contentStyle,
  scrollView,
}: RowsInSightProps<Item>) {
  const list = useRef<LegendListRef>(null);
  useImperativeHandle(
    ref,
    () => ({
      scrollTo: ({ y, animated }) => void list.current?.scrollToOffset({ offset: y, animated }),
      scrollToEnd: (how) => void list.current?.scrollToEnd(how),
    }),
    [],
  );
  return (
    <LegendList
      ref={list}
      data={items}
      keyExtractor={keyOf}
      renderItem={({ item, index }) => renderItem(item, index)}
      // For another function alone the rows would stay as they are.
      extraData={renderItem}
      ListEmptyComponent={empty}
      // A browser lays out what stands straight in the list's own frame otherwise than a phone.
      ListHeaderComponent={header && <View>{header}</View>}
      ListFooterComponent={footer}
      initialScrollAtEnd={startsAtEnd}
      alignItemsAtEnd={startsAtEnd}
      maintainScrollAtEnd={startsAtEnd}
      maintainVisibleContentPosition
      recycleItems={false}
      onEndReached={onNearEnd && (() => onNearEnd())}
      onStartReached={onNearStart && (() => onNearStart())}
      {...scrollView}
      style={styles.list}
      contentContainerStyle={contentStyle as object}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
