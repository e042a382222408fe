import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { FS, type Palette, SP } from "../theme";
import { Txt } from "./Txt";

interface LabelledProps {
  /** Above what it names. */
  caption?: string;
  /** Below it, dimmed. */
  note?: string;
  children?: ReactNode;
  c?: Palette;
}

/** A control with its caption: a field, a choice. */
export function Labelled({ caption, note, children, c }: LabelledProps) {
  return (
    <View style={styles.group}>
      {caption ? (
        <Txt c={c} size={FS.sm} weight="600">
          {caption}
        </Txt>
      ) : null}
      {children}
      {note ? (
        <Txt c={c} size={FS.cap} dim>
          {note}
        </Txt>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ group: { gap: 6, paddingTop: SP.s1 } });
