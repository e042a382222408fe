/*
 * Lets somebody pick the level of a card from one segment per entry in LEVELS, and reports the
 * choice to the caller, who holds the level.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Seg, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { LEVELS, type Level } from "../data/fields";

interface VisRowProps {
  level: Level;
  onChange: (level: Level) => void;
  testID?: string;
}

/** Who sees what a card holds. */
export function VisRow({ level, onChange, testID }: VisRowProps) {
  const c = usePalette();
  // Segments are keyed by text while levels are numbers, so level 2 goes in as "2" and is found
  // again by comparing the same text. A key that matches no level gives 0, the most private one.
  return (
    <View style={styles.all}>
      <View style={styles.caption}>
        <Icon name="lock" color={c.muted} size={14} />
        <Txt size={FS.sm} dim>
          {t("prof_vis_label")}
        </Txt>
      </View>
      <Seg
        items={LEVELS.map((one) => ({ key: `${one}`, label: t(`prof_vis_${one}`) }))}
        value={`${level}`}
        onChange={(key) => onChange(LEVELS.find((one) => `${one}` === key) ?? 0)}
        testID={testID}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: SP.s2 },
  caption: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
});
