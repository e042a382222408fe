// Why the app does not know where the phone is, with the button that mends it.
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { appState } from "../../platform/appState";
import { Btn, Txt, usePress } from "../../ui/kit";
import { FS } from "../../ui/theme";
import * as geoTrouble from "./geoTrouble";
import { Pill } from "./Pill";

/**
 * The keys are the kinds of trouble that geoTrouble reports, and the banner looks its texts up by
 * them without a fallback. A new kind needs an entry here.
 */
const TEXTS = {
  denied: { title: "loc_denied_t", button: "loc_denied_btn" },
  off: { title: "loc_off_t", button: "loc_off_btn" },
} as const;

const CHECK_MS = 10_000;

export function GeoBanner() {
  const geo = useSource(geoTrouble);
  const [isSeeking, setSeeking] = useState(false);
  const { isBusy, run } = usePress();
  const { trouble } = geo;

  // Checks at once, then every ten seconds, and again when the app comes to the front, as after a
  // visit to the phone's settings. Both the timer and the listener end with the banner.
  useEffect(() => {
    void geoTrouble.refresh();
    // The switch in the phone's shade tells nobody.
    const timer = setInterval(geoTrouble.refresh, CHECK_MS);
    const end = appState.onChange((state) => {
      if (state === "active") void geoTrouble.refresh();
    });
    return () => {
      clearInterval(timer);
      end();
    };
  }, []);
  // The search is followed only while there is no trouble. The cleanup also resets the flag, or an
  // old "seeking" would show for a moment once the trouble is over.
  useEffect(() => {
    if (trouble) return;
    const end = geoTrouble.followSearch(setSeeking);
    return () => {
      end();
      setSeeking(false);
    };
  }, [trouble]);

  // Trouble comes before seeking: the seeking pill, which has no button, shows only when nothing
  // needs mending.
  if (!trouble) {
    if (!isSeeking) return null;
    return (
      <Pill icon="nav" testID="geo-banner-seek">
        <Title text={t("loc_seek_t")} />
      </Pill>
    );
  }
  const { title, button } = TEXTS[trouble];
  // Asks again right after mending, so the banner need not wait up to ten seconds for the next
  // check. The button stays disabled while this runs.
  const help = () =>
    run(async () => {
      await geoTrouble.mend(geo);
      await geoTrouble.refresh();
      return null;
    });
  return (
    <Pill icon="alert" isUrgent testID="geo-banner">
      <Title text={t(title)} />
      <Btn variant="primary" title={t(button)} disabled={isBusy} onPress={help} testID="geo-banner-btn" />
    </Pill>
  );
}

const Title = ({ text }: { text: string }) => (
  <Txt size={FS.md} weight="700" style={styles.title}>
    {text}
  </Txt>
);

const styles = StyleSheet.create({ title: { flex: 1 } });
