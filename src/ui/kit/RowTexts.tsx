import { StyleSheet, View } from "react-native";
import { FS, type Palette } from "../theme";
import { Txt } from "./Txt";

interface RowTextsProps {
  title: string;
  note?: string;
  size?: number;
  weight?: string;
  /** How many lines the note may take; as many as it needs by default. */
  noteLines?: number;
  c: Palette;
}

/** The title of a row with its note below, in all the width that icons and switches leave. */
export function RowTexts({ title, note, size = FS.md, weight = "600", noteLines, c }: RowTextsProps) {
  return (
    <View style={styles.texts}>
      <Txt c={c} size={size} weight={weight}>
        {title}
      </Txt>
      {note ? (
        <Txt c={c} size={FS.sm} dim numberOfLines={noteLines}>
          {note}
        </Txt>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ texts: { flex: 1 } });
