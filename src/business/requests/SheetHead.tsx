/*
 * Draws the top row of a sheet: a tinted square with an icon, a heading over a dim subtitle, and a
 * button that closes. It keeps no state of its own; the button only calls the `onClose` it is
 * given, so the owner decides what closing means. The texts take all the free width, which keeps
 * the button at the far edge.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { IconBtn, Txt } from "../../ui/kit";
import { FS, R, SP, tint, usePalette } from "../../ui/theme";

interface SheetHeadProps {
  icon: IconName;
  title: string;
  subtitle: string;
  onClose: () => void;
}

export function SheetHead({ icon, title, subtitle, onClose }: SheetHeadProps) {
  const c = usePalette();
  return (
    <View style={styles.head}>
      <View style={[styles.sign, { backgroundColor: tint(c.accent) }]}>
        <Icon name={icon} color={c.accent} size={22} />
      </View>
      <View style={styles.texts}>
        <Txt size={FS.lg} weight="800" role="heading">
          {title}
        </Txt>
        <Txt size={FS.sm} dim>
          {subtitle}
        </Txt>
      </View>
      <IconBtn icon="x" label={t("close")} onPress={onClose} testID="ask-close" />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center", gap: SP.s3, paddingHorizontal: SP.s5 },
  sign: { width: 44, height: 44, alignItems: "center", justifyContent: "center", borderRadius: R.sm },
  texts: { flex: 1, gap: 2 },
});
