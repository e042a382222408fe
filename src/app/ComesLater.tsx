/*
 * Draws a centred card with an icon, a title and a hint, and keeps no state of its own. The clock
 * also stands in when a caller passes `undefined` as the icon, so an optional icon can be handed
 * on unchecked.
 */
import { StyleSheet } from "react-native";
import { t } from "../i18n/engine";
import { Icon, type IconName } from "../ui/icons/Icon";
import { Card, Txt } from "../ui/kit";
import { FS, SP, usePalette } from "../ui/theme";

/** Stands for a screen that is not built yet, and says so. */
export function ComesLater({ icon = "clock" }: { icon?: IconName | undefined }) {
  const c = usePalette();
  return (
    <Card style={styles.card}>
      <Icon name={icon} color={c.accent} size={36} />
      <Txt size={FS.lg} weight="700" center>
        {t("comes_later")}
      </Txt>
      <Txt dim center>
        {t("comes_later_hint")}
      </Txt>
    </Card>
  );
}

const styles = StyleSheet.create({ card: { alignItems: "center", gap: SP.s3, paddingVertical: SP.s8 } });
