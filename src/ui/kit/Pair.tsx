import { Children, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { SP } from "../theme";

interface PairProps {
  children?: ReactNode;
  /** Where they do not fit side by side, the last comes first: a question's way out stands at its foot. */
  endsFirst?: boolean;
}

/** Two buttons side by side, equally wide, or below each other when one is too long; give them `block`. */
export function Pair({ children, endsFirst }: PairProps) {
  return (
    <View style={[styles.pair, endsFirst && styles.endsFirst]}>
      {Children.map(children, (child) => child && <View style={styles.half}>{child}</View>)}
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: "row", flexWrap: "wrap", rowGap: SP.s2, marginHorizontal: -SP.s1 },
  endsFirst: { flexWrap: "wrap-reverse" },
  // The space between them is part of each, so that they are alike and wrap only when one is too long.
  half: { flexGrow: 1, minWidth: "50%", maxWidth: "100%", paddingHorizontal: SP.s1 },
});
