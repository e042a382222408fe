/*
 * Draws the strip a place's card shows for its camera: a live mark, the name, the attribution when
 * there is one, and a button. It keeps no state and loads nothing, since the record it is given
 * holds all it needs. The same record goes to `nameOf` for the title and to `watch` when the
 * button is pressed, and nothing here waits for what `watch` gives back.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Btn, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import type { WebcamRecord } from "../data/offlineWebcams";
import { nameOf, watch } from "../watchWebcam";

/** The place as it looks now. */
export function WebcamPanel({ webcam }: { webcam: WebcamRecord }) {
  const c = usePalette();
  return (
    <View style={[styles.panel, { backgroundColor: c.card2 }]} testID="place-webcam">
      <View style={styles.texts}>
        <View style={styles.live}>
          <View style={[styles.dot, { backgroundColor: c.danger }]} />
          <Txt size={FS.cap} weight="800" color={c.danger}>
            {t("badge_live_cam").toUpperCase()}
          </Txt>
        </View>
        <Txt weight="700" numberOfLines={2}>
          {nameOf(webcam)}
        </Txt>
        {webcam.attribution ? (
          <Txt size={FS.cap} dim numberOfLines={1}>
            {webcam.attribution}
          </Txt>
        ) : null}
      </View>
      <View>
        <Btn title={t("webcam_watch")} icon="play" onPress={() => void watch(webcam)} />
      </View>
    </View>
  );
}

/**
 * The radius of `dot` is half its side, 4 of 8, which makes it round; change the two together.
 */
const styles = StyleSheet.create({
  panel: { flexDirection: "row", alignItems: "center", gap: SP.s3, padding: SP.s3, borderRadius: R.md },
  texts: { flex: 1 },
  live: { flexDirection: "row", alignItems: "center", gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
