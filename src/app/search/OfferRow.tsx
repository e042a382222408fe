/*
 * Draws one line of a list: a touchable area holding a sign, a title, an optional note and an
 * optional text at its end, and beside that area whatever the caller passes as children. It keeps
 * no state of its own: the caller decides through the props what a touch does. Because the
 * children stand outside the touchable area, a button among them is not part of the row's touch,
 * and `disabled` does not reach it.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Tap, Txt } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";

interface OfferRowProps {
  /** The emoji wins. */
  icon?: IconName;
  /**
   * An empty string counts as none, like undefined, and the icon is drawn instead.
   */
  emoji?: string | undefined;
  /**
   * A node, not just a string, so that a caller can set part of the title in bold.
   */
  title: ReactNode;
  /** Below the title. */
  note?: string | null | undefined;
  /** At the end of the line: how far it is. */
  end?: string | undefined;
  /** Written in the accent colour. */
  isLoud?: boolean;
  /**
   * Halves the opacity as well as stopping the touch.
   */
  disabled?: boolean;
  onPress: () => void;
  /** Behind the row, with a touch of its own. */
  children?: ReactNode;
  testID: string;
}

/** One thing that the search offers. */
export function OfferRow({
  icon = "map-pin",
  emoji,
  title,
  note,
  end,
  isLoud = false,
  disabled = false,
  onPress,
  children,
  testID,
}: OfferRowProps) {
  const c = usePalette();
  return (
    <View style={styles.line}>
      <Tap
        onPress={onPress}
        disabled={disabled}
        testID={testID}
        style={[styles.row, disabled && styles.disabled]}
        pressedStyle={{ backgroundColor: c.card2 }}
      >
        <View style={styles.sign}>
          {emoji ? (
            <Txt fixed size={18} center>
              {emoji}
            </Txt>
          ) : (
            <Icon name={icon} color={isLoud ? c.accent : c.muted} size={20} />
          )}
        </View>
        <View style={styles.texts}>
          <Txt size={FS.base} color={isLoud ? c.accent : c.ink} numberOfLines={2}>
            {title}
          </Txt>
          {note ? (
            <Txt size={FS.sm} dim numberOfLines={1}>
              {note}
            </Txt>
          ) : null}
        </View>
        {end ? (
          <Txt size={FS.sm} dim>
            {end}
          </Txt>
        ) : null}
      </Tap>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center" },
  row: {
    flex: 1,
    minHeight: TAP + 4,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s3,
    paddingVertical: SP.s2,
    paddingHorizontal: SP.s4,
  },
  disabled: { opacity: 0.5 },
  sign: { width: 24, alignItems: "center" },
  texts: { flex: 1 },
});
