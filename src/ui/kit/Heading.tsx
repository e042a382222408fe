import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { FS, type Palette, SP, usePalette } from "../theme";
import { Txt } from "./Txt";

interface HeadingProps {
  title: string;
  icon?: IconName;
  /** At the end of the line: a number, a link. */
  children?: ReactNode;
  c?: Palette;
}

/** Heads a section of a screen or a card. */
export function Heading({ title, icon, children, c: own }: HeadingProps) {
  const c = usePalette(own);
  return (
    <View style={styles.line}>
      {icon && <Icon name={icon} color={c.accent} size={20} />}
      <Txt c={c} size={FS.md} weight="800" role="heading" style={styles.title}>
        {title}
      </Txt>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  title: { flex: 1 },
});
