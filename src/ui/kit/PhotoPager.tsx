import { useState } from "react";
import { ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { type Palette, R, usePalette } from "../theme";
import { ResilientImage } from "../widgets/ResilientImage";
import { SHEET_COLUMN_WIDTH, SHEET_PADDING } from "./sheetLayout";

interface PagerPhoto {
  key: string;
  uri: string;
  headers?: Record<string, string>;
  /** In pixels, where they are known. */
  w?: number | null;
  h?: number | null;
  label?: string;
}

interface PhotoPagerProps {
  photos: readonly PagerPhoto[];
  c?: Palette;
  testID?: string;
}

const LEAST_WIDTH = 200;

/** Large pictures of a sheet, one beside the other; each swipe brings the next, and the pager is as high as that. */
export function PhotoPager({ photos, c: own, testID }: PhotoPagerProps) {
  const c = usePalette(own);
  const window = useWindowDimensions();
  const width = Math.max(LEAST_WIDTH, Math.min(window.width, SHEET_COLUMN_WIDTH) - 2 * SHEET_PADDING);
  const [inFront, setInFront] = useState(0);
  const heights = photos.map(({ w, h }) => (w && h ? Math.min(1.25 * width, (width * h) / w) : 0.75 * width));
  return (
    <ScrollView
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={50}
      onScroll={({ nativeEvent }) => setInFront(Math.round(nativeEvent.contentOffset.x / width))}
      style={[styles.pager, { width, height: heights[inFront] ?? heights.at(-1) }]}
      testID={testID}
    >
      {photos.map(({ key, uri, headers, label }, index) => {
        const frame = { width, height: heights[index], backgroundColor: c.card2 };
        // Large pictures take much memory, and only the next one may be wanted at once.
        if (Math.abs(index - inFront) > 1) return <View key={key} style={frame} />;
        return <ResilientImage key={key} uri={uri} headers={headers} label={label} style={frame} />;
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ pager: { flexGrow: 0, borderRadius: R.md } });
