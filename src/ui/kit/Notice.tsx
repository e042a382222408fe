/*
 * Draws a bordered box whose border, background and icon all take their colour from one tone, with
 * a line of text and then whatever its owner puts below.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { FS, mix, type Palette, R, SP, usePalette } from "../theme";
import { Txt } from "./Txt";

interface NoticeProps {
  /**
   * Without it, or when it is empty, the whole line is left out and the icon with it; the children
   * are still drawn.
   */
  text?: string;
  icon?: IconName;
  /**
   * Each name is also a key of the palette, read as `c[tone]`, so a new tone needs a colour of the
   * same name there.
   */
  tone?: "accent" | "good" | "danger";
  /** Under the text, such as a button. */
  children?: ReactNode;
  c?: Palette;
  testID?: string;
}

/** A box tinted with its colour, for what the user should not overlook. */
export function Notice({ text, icon, tone = "accent", children, c: own, testID }: NoticeProps) {
  const c = usePalette(own);
  return (
    <View
      style={[styles.box, { backgroundColor: mix(c[tone], c.card, 0.13), borderColor: c[tone] }]}
      testID={testID}
    >
      {text ? (
        <View style={styles.line}>
          {icon && <Icon name={icon} color={c[tone]} size={20} />}
          <Txt c={c} size={FS.sm} weight="500" style={styles.text}>
            {text}
          </Txt>
        </View>
      ) : null}
      {children}
    </View>
  );
}

/**
 * `flex: 1` gives the text the width left beside the icon, so that it wraps there.
 */
const styles = StyleSheet.create({
  box: { gap: SP.s2, padding: SP.s3, borderWidth: 1, borderRadius: R.md },
  line: { flexDirection: "row", gap: SP.s2 },
  text: { flex: 1 },
});
