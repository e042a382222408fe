/*
 * Draws two discs of 22 that overlap by 6, 38 wide together, each with a ring to mark its edge;
 * screen readers skip them.
 */
import { StyleSheet, View } from "react-native";

/** The colours of a theme: its buttons, then its route. */
export function Dots({ a, r, ring }: { a: string; r: string; ring: string }) {
  return (
    <View aria-hidden style={styles.pair}>
      <View style={[styles.dot, { backgroundColor: a, borderColor: ring }]} />
      <View style={[styles.dot, styles.second, { backgroundColor: r, borderColor: ring }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: "row" },
  dot: { width: 22, height: 22, borderWidth: 1, borderRadius: 11 },
  second: { marginLeft: -6 },
});
