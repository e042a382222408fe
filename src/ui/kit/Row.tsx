import { StyleSheet, View } from "react-native";
import { FS, type Palette, SP } from "../theme";
import { Txt } from "./Txt";

/** A key and its value on one line. */
export function Row({ k, v, c }: { k?: string; v?: string; c?: Palette }) {
  return (
    <View style={styles.row}>
      <Txt c={c} size={FS.sm} dim style={styles.key}>
        {k}
      </Txt>
      <Txt c={c} size={FS.sm} weight="700" numberOfLines={1} style={styles.value}>
        {v}
      </Txt>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: SP.s3 },
  // The value gives way, but a long key may not push it out of sight.
  key: { flexShrink: 0, maxWidth: "70%" },
  value: { flexShrink: 1 },
});
