/*
 * Draws one row: the label takes all the free width, so the value stands at the right edge. `big`
 * enlarges and thickens both texts.
 */
import { StyleSheet, View } from "react-native";
import { Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

interface LineProps {
  k: string;
  v: string;
  /** What counts most. */
  big?: boolean;
  /** Nothing stands above it. */
  isFirst?: boolean;
}

/** One line of a receipt or of totals. */
export function Line({ k, v, big = false, isFirst = false }: LineProps) {
  const c = usePalette();
  const size = big ? FS.lg : FS.base;
  return (
    <View style={[styles.line, !isFirst && styles.ruled, { borderColor: c.line }]}>
      <Txt size={size} weight={big ? "800" : "400"} color={c.muted} style={styles.key}>
        {k}
      </Txt>
      <Txt size={size} weight={big ? "800" : "600"}>
        {v}
      </Txt>
    </View>
  );
}

/**
 * The border colour is set on every row, but only `ruled` gives the border a width, so a first row
 * shows no rule.
 */
const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  ruled: { paddingTop: SP.s2, borderTopWidth: StyleSheet.hairlineWidth },
  key: { flex: 1 },
});
