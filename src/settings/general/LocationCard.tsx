// Whether the app can find the phone, and the button that mends it.
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { findTrouble, GEO_FINE, type GeoState } from "../../core/here/geoTrouble";
import { t } from "../../i18n/engine";
import { appState } from "../../platform/appState";
import { links } from "../../platform/links";
import { location } from "../../platform/location";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Txt, tapHaptic, useIsSheetOpen } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

/** Whether the way that the system offers inside the app has led there. */
async function mend({ trouble, canAskAgain }: GeoState): Promise<boolean> {
  // True means that it is worth looking again; false sends `press` on to the app's page in the
  // system settings.
  try {
    if (trouble === "off") {
      await location.askServicesOn();
      return true;
    }
    // With no trouble at all this is false too, which is how the "manage" button comes to open the
    // settings. A denial that may not be asked about again also skips the request.
    return trouble === "denied" && canAskAgain && (await location.foreground.request()).granted;
  } catch {
    // A request that throws counts as a way that led nowhere, so the user still gets to the
    // settings.
    return false;
  }
}

const LINES = { off: "cfg_geo_off", denied: "cfg_geo_denied" } as const;

export function LocationCard() {
  const c = usePalette();
  const isOpen = useIsSheetOpen();
  const [geo, setGeo] = useState(GEO_FINE);
  // The system's settings may have changed it behind the app's back.
  useEffect(() => {
    // Nothing is looked up or listened to while the sheet is closed; opening it runs the effect
    // again.
    if (!isOpen) return;
    const look = () => void findTrouble().then(setGeo);
    look();
    // Coming back from the system settings makes the app active, and the card looks afresh. The
    // returned value is the effect's clean-up, which ends the listening.
    return appState.onChange((state) => state === "active" && look());
  }, [isOpen]);

  const isFine = geo.trouble === null;
  const color = isFine ? c.accent : c.danger;
  const press = async () => {
    tapHaptic();
    // The state is looked up again and not taken to be fine, since a second trouble may lie behind
    // the first: location switched on, but still denied to the app. After the settings page no
    // look is needed here, as the listener above sees the return.
    if (await mend(geo)) setGeo(await findTrouble());
    else await links.openAppSettings().catch(() => {});
  };
  return (
    <Card testID="location-access">
      <View style={styles.row}>
        <Icon name="map" color={color} size={24} />
        <View style={styles.texts}>
          <Txt weight="700">{t("cfg_geo_title")}</Txt>
          <Txt size={FS.sm} color={color} aria-live="polite">
            {t(geo.trouble ? LINES[geo.trouble] : "cfg_geo_ok")}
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
