import { StyleSheet, View } from "react-native";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { links } from "../../platform/links";
import { Btn, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import type { WebcamRecord } from "../offlineWebcams";

const TOOLBAR = "#1b1e23";

const nameOf = ({ name_ru, name_en, name_th }: WebcamRecord): string =>
  ({ en: name_en, th: name_th, ru: name_ru })[lang()] || name_ru;

async function watch({ stream_url }: WebcamRecord): Promise<void> {
  await links.openPage(stream_url, TOOLBAR).catch(() => links.open(stream_url).catch(() => {}));
}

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

const styles = StyleSheet.create({
  panel: { flexDirection: "row", alignItems: "center", gap: SP.s3, padding: SP.s3, borderRadius: R.md },
  texts: { flex: 1 },
  live: { flexDirection: "row", alignItems: "center", gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
