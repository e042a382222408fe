/*
 * Shows the picture components side by side with prepared inputs: avatars, photo strips, a full
 * pager and theme previews. The images are drawn on the spot by samplePicture, apart from the
 * "/missing.png" address among the avatars, so nothing here waits for a server. The editable photo
 * strip keeps its own state in Photos, while the rest is fixed markup. The isDark flag comes down
 * from the caller and matters just to the previews, which set the current scheme beside its
 * opposite.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { Card, Heading, IconBtn, PhotoPager, PhotoStrip, type StripPhoto } from "../../../ui/kit";
import { R, SP, THEMES, usePalette } from "../../../ui/theme";
import { Avatar } from "../../../ui/widgets/Avatar";
import { Preview } from "../../../ui/widgets/Preview";
import { samplePicture } from "./samplePicture";

export function PicturesPart({ isDark }: { isDark: boolean }) {
  return (
    <>
      <People />
      <Photos />
      <PhotoPager
        photos={SIZES.map(([w, h], index) => ({ key: String(index), uri: samplePicture(index, w, h), w, h }))}
      />
      <Previews isDark={isDark} />
    </>
  );
}

/**
 * Width and height pairs for the pager, in the order of its pages. The last pair has no size: zero
 * is passed on as it is, since the defaults of samplePicture step in for undefined alone, so that
 * page has a picture drawn with width and height 0.
 */
const SIZES = [
  [1600, 1200],
  [900, 1600],
  [0, 0],
] as const;

const People = () => (
  <Card>
    <View style={styles.line}>
      <Avatar url={samplePicture(3)} name="Anna" size={64} />
      <Avatar name="марина" size={64} />
      <Avatar name="สมชาย" />
      <Avatar url="/missing.png" name="Pim" look="accent" size={44} />
      <Avatar look="tinted" size={44} />
      <Avatar name="Li" size={22} />
      <IconBtn icon="camera" label="Photo" look="bordered" />
    </View>
  </Card>
);

/**
 * The upper strip is fixed; the lower one is rebuilt on each render from two pieces of state, the
 * key of the cover and the keys already removed.
 */
function Photos() {
  const c = usePalette();
  const [cover, setCover] = useState("0");
  const [gone, setGone] = useState<readonly string[]>([]);
  const photos = ["0", "1", "2", "3"].filter((key) => !gone.includes(key));
  // Key "2" stands in the busy state and key "3" in the failed one whatever is pressed, so both
  // stay on view until removed. The badge and the on flag follow the cover, which starts as "0".
  const edited = photos.map<StripPhoto>((key) => ({
    key,
    uri: samplePicture(Number(key)),
    badge: key === cover ? t("mk_ph_main") : undefined,
    state: key === "2" ? "busy" : key === "3" ? { failed: t("mk_ph_retry") } : undefined,
    on: key === cover,
    label: `${t("mk_photos")} ${key}`,
    onPress: () => setCover(key),
    // Removal only records the key; the filter above drops it at the next render. The samples
    // themselves stay untouched, so mounting the part anew brings back the four photos.
    onRemove: () => setGone([...gone, key]),
    removeLabel: t("mk_ph_del"),
  }));
  return (
    <Card>
      <Heading title={t("ph_title")} />
      <PhotoStrip
        photos={[4, 5, 6, 7].map((index) => ({
          key: String(index),
          uri: samplePicture(index),
          badge: index === 5 ? t("ph_pending") : undefined,
        }))}
      />
      <PhotoStrip photos={edited} width={96} height={96} testID="edited">
        <IconBtn icon="camera" label={t("mk_ph_add")} style={[styles.add, { borderColor: c.muted }]} />
      </PhotoStrip>
    </Card>
  );
}

/**
 * The pair on top passes dark as active too, so the dark preview is the marked one in either
 * scheme and isDark merely decides which comes first. In the row below, mapDark is the reverse of
 * dark, and the second theme is marked.
 */
function Previews({ isDark }: { isDark: boolean }) {
  return (
    <>
      <View style={styles.pair}>
        {[isDark, !isDark].map((dark) => (
          <View key={String(dark)} style={styles.half}>
            <Preview
              themeKey="indigo"
              dark={dark}
              label={t(dark ? "theme_dark" : "theme_light")}
              active={dark}
            />
          </View>
        ))}
      </View>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.thumbs}>
        {THEMES.map(({ key, title }, index) => (
          <View key={key} style={styles.thumb}>
            <Preview
              compact
              themeKey={key}
              dark={isDark}
              mapDark={!isDark}
              label={title.ru}
              active={index === 1}
            />
          </View>
        ))}
      </ScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: SP.s3 },
  add: { width: 96, height: 96, borderWidth: 1, borderStyle: "dashed", borderRadius: R.sm },
  pair: { flexDirection: "row", gap: SP.s3, paddingTop: SP.s2 },
  half: { flex: 1 },
  thumbs: { gap: SP.s3, padding: SP.s2 },
  thumb: { width: 48 },
});
