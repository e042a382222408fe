// Whether the app can find the phone, and the button that mends it.
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { appState } from "../../platform/appState";
import { links } from "../../platform/links";
import { location } from "../../platform/location";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Txt, tapHaptic, useIsSheetOpen } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

interface GeoState {
  /** "off": the app may look, but the phone does not find itself. */
  state: "ok" | "off" | "denied";
  canAskAgain: boolean;
}

const FINE: GeoState = { state: "ok", canAskAgain: true };

/** Asks the user nothing. */
async function checkGeoState(): Promise<GeoState> {
  try {
    const { status, canAskAgain } = await location.foreground.get();
    if (status !== "granted") return { state: "denied", canAskAgain };
    return { state: (await location.servicesOn()) ? "ok" : "off", canAskAgain: true };
  } catch {
    return FINE;
  }
}

/** Whether the way that the system offers inside the app has led there. */
async function mend({ state, canAskAgain }: GeoState): Promise<boolean> {
  try {
    if (state === "off") {
      await location.askServicesOn();
      return true;
    }
    return state === "denied" && canAskAgain && (await location.foreground.request()).granted;
  } catch {
    return false;
  }
}

const LINES = { ok: "cfg_geo_ok", off: "cfg_geo_off", denied: "cfg_geo_denied" } as const;

export function LocationCard() {
  const c = usePalette();
  const isOpen = useIsSheetOpen();
  const [geo, setGeo] = useState(FINE);
  const check = async () => setGeo(await checkGeoState());
  // The system's settings may have changed it behind the app's back.
  useEffect(() => {
    if (!isOpen) return;
    const look = () => void checkGeoState().then(setGeo);
    look();
    return appState.onChange((state) => state === "active" && look());
  }, [isOpen]);

  const isFine = geo.state === "ok";
  const color = isFine ? c.accent : c.danger;
  const press = async () => {
    tapHaptic();
    if (await mend(geo)) await check();
    else await links.openAppSettings();
  };
  return (
    <Card testID="location-access">
      <View style={styles.row}>
        <Icon name="map" color={color} size={24} />
        <View style={styles.texts}>
          <Txt weight="700">{t("cfg_geo_title")}</Txt>
          <Txt size={FS.sm} color={color} aria-live="polite">
            {t(LINES[geo.state])}
          </Txt>
        </View>
        <View style={styles.end}>
          <Btn
            variant={isFine ? "ghost" : "primary"}
            title={t(isFine ? "cfg_geo_btn_manage" : "cfg_geo_btn_fix")}
            onPress={() => void press()}
            testID="location-mend"
          />
        </View>
      </View>
      <Txt size={FS.cap} dim>
        {t("cfg_geo_hint")}
      </Txt>
    </Card>
  );
}

const styles = StyleSheet.create({
  // On a narrow screen the button takes a line of its own.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: SP.s3 },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
  end: { marginLeft: "auto" },
});
