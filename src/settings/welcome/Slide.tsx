/*
 * Lays out a screen with an icon, a heading and a text in a scrolling middle, and the children
 * beneath. As the children are outside the scroll view, they stay in place however long the text
 * is. An empty heading or text is left out, together with its gap.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { device } from "../../platform/device";
import { useInsets } from "../../platform/insets";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";

/** Of the screen, in letters of the usual size: below it they need all the room. */
const ROOM_FOR_PICTURE = 480;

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
  // Large letters count like a small screen: a height of 800 at scale 2 makes 400, which is under
  // the limit, so the icon gives way to the words.
  const { height, fontScale } = device.window();
  return (
    <View style={[styles.screen, { paddingTop: top, paddingBottom: bottom + SP.s4 }]}>
      <ScrollView contentContainerStyle={styles.middle}>
        {height / fontScale >= ROOM_FOR_PICTURE && (
          <View style={[styles.tile, { backgroundColor: c.card, borderColor: c.line }]}>
            <Icon name={icon} color={c.accent} size={52} />
          </View>
        )}
        {heading ? (
          <Txt fixed size={FS.xxl} weight="800" center role="heading" numberOfLines={4}>
            {heading}
          </Txt>
        ) : null}
        {text ? (
          <Txt size={FS.md} dim center numberOfLines={10} style={styles.text}>
            {text}
          </Txt>
        ) : null}
      </ScrollView>
      {children}
    </View>
  );
}

/**
 * The middle uses flexGrow so that short content is centred in the free height, while long content
 * can outgrow it and scroll.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, gap: SP.s3, paddingHorizontal: SP.s4 },
  middle: {
    flexGrow: 1,
    alignItems: "center",
    justifyContent: "center",
    gap: SP.s4,
    paddingHorizontal: SP.s4,
  },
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
