/*
 * Draws a card in the accent colour with an eye icon, the caller's text and a button below them.
 * It keeps no state: a press only calls `onExit`, so whoever shows the card has to end the
 * preview.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Icon } from "../icons/Icon";
import { Btn } from "../kit/Btn";
import { Card } from "../kit/Card";
import { Txt } from "../kit/Txt";
import { SP, tint, usePalette } from "../theme";

interface PreviewFootProps {
  text: string;
  onExit: () => void;
  testID: string;
}

/** Says that the page above is what others see, and leads back to the fields. */
export function PreviewFoot({ text, onExit, testID }: PreviewFootProps) {
  const c = usePalette();
  return (
    <Card style={{ backgroundColor: tint(c.accent), borderColor: c.accent }}>
      <View style={styles.line}>
        <Icon name="eye" color={c.accent} size={20} />
        <Txt style={styles.text}>{text}</Txt>
      </View>
      <Btn block variant="primary" title={t("prof_exit_preview")} onPress={onExit} testID={testID} />
    </Card>
  );
}

/**
 * Colours follow the palette and are set while drawing; only the fixed layout stands here.
 */
const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  text: { flex: 1 },
});
