import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useInsets } from "../../platform/insets";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";

interface SlideProps {
  icon: IconName;
  heading?: string;
  text?: string;
  /** At its foot. */
  children: ReactNode;
}

/** A full screen with one thing to say. */
export function Slide({ icon, heading, text, children }: SlideProps) {
  const c = usePalette();
  const { top, bottom } = useInsets();
  return (
    <View style={[styles.screen, { paddingTop: top, paddingBottom: bottom + SP.s4 }]}>
      <View style={styles.middle}>
        <View style={[styles.tile, { backgroundColor: c.card, borderColor: c.line }]}>
          <Icon name={icon} color={c.accent} size={52} />
        </View>
        {heading ? (
          <Txt size={FS.xxl} weight="800" center role="heading" numberOfLines={4}>
            {heading}
          </Txt>
        ) : null}
        {text ? (
          <Txt size={FS.md} dim center numberOfLines={10} style={styles.text}>
            {text}
          </Txt>
        ) : null}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, gap: SP.s3, paddingHorizontal: SP.s4 },
  middle: { flex: 1, alignItems: "center", justifyContent: "center", gap: SP.s4, paddingHorizontal: SP.s4 },
  tile: {
    width: 120,
    height: 120,
    alignItems: "center",
    justifyContent: "center",
    marginBottom: SP.s2,
    borderWidth: 1,
    borderRadius: R.lg,
  },
  text: { maxWidth: 360 },
});
