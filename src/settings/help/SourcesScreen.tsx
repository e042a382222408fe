// Thanks to those whose data the app shows, each with its licence and the page that tells more.
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { links } from "../../platform/links";
import { Icon } from "../../ui/icons/Icon";
import { Card, Tap, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

/**
 * Shown in this order. The name also serves as the React key, so no two entries may share one.
 * Names and licences are shown as they stand here, without passing through `t`.
 */
const SOURCES = [
  {
    name: "© OpenStreetMap contributors",
    licence: "ODbL 1.0",
    page: "https://www.openstreetmap.org/copyright",
  },
  {
    name: "Overture Maps Foundation",
    licence: "CDLA Permissive 2.0, ODbL 1.0",
    page: "https://docs.overturemaps.org/attribution/",
  },
  {
    name: "Foursquare OS Places",
    licence: "Apache License 2.0",
    page: "https://opensource.foursquare.com/os-places/",
  },
  {
    name: "© MapTiler",
    licence: "www.maptiler.com/copyright",
    page: "https://www.maptiler.com/copyright/",
  },
  { name: "© OpenTopoMap", licence: "CC BY-SA 3.0", page: "https://opentopomap.org/about" },
  { name: "© TomTom", licence: "Traffic", page: "https://www.tomtom.com/" },
] as const;

/** Without a browser that takes the address nothing happens. */
const open = (page: string): void => void links.open(page).catch(() => {});

/**
 * Each source is a row that can be touched anywhere to open its page through `open`. The last row
 * holds a translated credit that leads to no page, so it is a plain view with neither the link
 * role nor the icon.
 */
export function SourcesScreen() {
  const c = usePalette();
  return (
    <>
      <Card>
        <Txt>{t("sources_intro")}</Txt>
      </Card>
      <Card style={styles.rows}>
        {SOURCES.map(({ name, licence, page }) => (
          <Tap key={name} role="link" onPress={() => open(page)} style={styles.row}>
            <View style={styles.texts}>
              <Txt>{name}</Txt>
              <Txt size={FS.cap} dim>
                {licence}
              </Txt>
            </View>
            <Icon name="external-link" color={c.muted} size={18} />
          </Tap>
        ))}
        <View style={styles.row}>
          <Txt size={FS.cap} dim style={styles.texts}>
            {t("medal_credit")}
          </Txt>
        </View>
      </Card>
    </>
  );
}

/**
 * The rows bring their own padding, so two neighbours stand twice `SP.s2` apart though the gap is
 * 0. `texts` takes the width that the icon leaves, which lines the icons up at the right edge.
 */
const styles = StyleSheet.create({
  rows: { paddingVertical: SP.s2, gap: 0 },
  row: { flexDirection: "row", alignItems: "center", gap: SP.s3, paddingVertical: SP.s2 },
  texts: { flex: 1 },
});
