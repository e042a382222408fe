// What lies on the map's upper edge: where to go, what is wrong with the phone, and on the road the next turn.
import { type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { useInsets } from "../../platform/insets";
import { SP } from "../../ui/theme";
import * as drive from "../root/drive";
import * as layout from "../root/layout";
import { DestSearch } from "../search/DestSearch";
import { coversMap } from "../search/search";
import { GeoBanner } from "./GeoBanner";
import { HomeChips } from "./HomeChips";
import { MenuButton } from "./MenuButton";
import { NetBanner } from "./NetBanner";
import { TurnCard } from "./panel/TurnCard";

/**
 * What the search offers comes and goes over a map that stays where it is. The map keeps twice the usual distance:
 * its row of chips would stand apart from the one above it.
 */
const measure = ({ nativeEvent }: LayoutChangeEvent): void => {
  if (!coversMap.read()) layout.lay({ padTop: Math.max(1, Math.round(nativeEvent.layout.height) - SP.s2) });
};

export function TopOverlay() {
  const running = useSource(drive, (its) => its.running);
  const isSearching = useSource(coversMap);
  return (
    <View onLayout={measure} style={[styles.column, { paddingTop: useInsets().top + SP.s2 }]}>
      {running ? <TurnCard /> : <DestSearch menu={<MenuButton />} />}
      <GeoBanner />
      <NetBanner />
      {!running && !isSearching && <HomeChips />}
    </View>
  );
}

const styles = StyleSheet.create({
  column: {
    position: "absolute",
    top: 0,
    left: 0,
    right: 0,
    gap: SP.s2,
    paddingHorizontal: SP.s3,
    pointerEvents: "box-none",
  },
});
