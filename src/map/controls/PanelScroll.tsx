/*
 * Scrolls a panel's content and shows a fading foot with an arrow while a noticeable part still
 * lies below. The view's height, the content's height and the scrolled distance arrive in separate
 * events; each is merged into one shared record, from which the hint is worked out anew.
 */
import { type ReactNode, useRef, useState } from "react";
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon } from "../../ui/icons/Icon";
import { usePalette } from "../../ui/theme";

/** Less than this below the edge is only air. */
const WORTH_IT = 12;
/** So high the last lines fade into the panel. */
const FADE = 24;

interface PanelScrollProps {
  contentContainerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** What scrolls in a panel over the map. At its foot one sees that there is more. */
export function PanelScroll({ contentContainerStyle, children }: PanelScrollProps) {
  const c = usePalette();
  const [hasMore, setMore] = useState(false);
  // Kept in a ref because a new measure alone needs no render; only a change of `hasMore` does.
  const sizes = useRef({ height: 0, content: 0, scrolled: 0 });
  const measure = (part: Partial<typeof sizes.current>) => {
    // `Object.assign` changes the record in place and returns it, so the two parts not passed keep
    // their last values.
    const { height, content, scrolled } = Object.assign(sizes.current, part);
    // With a height of 300 and content of 330, 30 are left and the hint shows. After scrolling 20
    // only 10 are left, less than `WORTH_IT`, and it goes. Before the first layout the height is 0
    // and nothing is shown.
    setMore(height > 0 && content - height - scrolled > WORTH_IT);
  };
  return (
    <View style={styles.body}>
      <ScrollView
        style={styles.body}
        contentContainerStyle={contentContainerStyle}
        onLayout={({ nativeEvent }) => measure({ height: nativeEvent.layout.height })}
        onContentSizeChange={(_, content) => measure({ content })}
        onScroll={({ nativeEvent }) => measure({ scrolled: nativeEvent.contentOffset.y })}
        scrollEventThrottle={100}
      >
        {children}
      </ScrollView>
      {hasMore && (
        <View
          style={[styles.more, { boxShadow: `inset 0px -${FADE}px ${FADE / 2}px -${FADE / 3}px ${c.card}` }]}
        >
          <Icon name="chevron-down" color={c.ink} size={20} />
        </View>
      )}
    </View>
  );
}

/**
 * Shrinking lets the scroller give way to the panel's `maxHeight`; without it long content would
 * be cut off instead of scrolling. The hint lets touches through to the rows under it.
 */
const styles = StyleSheet.create({
  body: { flexShrink: 1 },
  more: {
    position: "absolute",
    left: 0,
    right: 0,
    bottom: 0,
    height: 2 * FADE,
    alignItems: "center",
    justifyContent: "flex-end",
    pointerEvents: "none",
  },
});
