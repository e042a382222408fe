/*
 * Shows two dots with an arrow between them, the colour as picked and the colour as drawn, and the
 * reason beside them. It compares nothing: the caller decides whether there was a shift and hands
 * over both colours and the finished text.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "../../ui/icons/Icon";
import { Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

/** Says that a colour is shown a little changed, and into which. */
export function ShiftNote({ from, to, text }: { from: string; to: string; text: string }) {
  const c = usePalette();
  return (
    <View style={styles.row}>
      <View style={[styles.dot, { backgroundColor: from }]} />
      <Icon name="chevron-right" color={c.muted} size={16} />
      <View style={[styles.dot, { backgroundColor: to }]} />
      <Txt size={FS.cap} dim style={styles.text}>
        {text}
      </Txt>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
  dot: { width: 16, height: 16, borderRadius: 8 },
  text: { flex: 1, marginLeft: SP.s1 },
});
