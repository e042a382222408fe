import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Btn, Card, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

interface PresetCardProps {
  title: string;
  hint?: string;
  /** What it says of the categories. */
  summary: string;
  /** It is in force. */
  isActive?: boolean;
  /** Missing where it cannot be switched on. */
  onApply?: () => void;
  children?: ReactNode;
  testID: string;
}

/** One set of settings with its switch. */
export function PresetCard({ title, hint, summary, isActive, onApply, children, testID }: PresetCardProps) {
  const c = usePalette();
  const hasTexts = Boolean(hint || summary);
  const apply = onApply && (
    <Btn variant="primary" title={t("preset_apply")} onPress={onApply} testID={`${testID}-apply`} />
  );
  return (
    <Card style={isActive && { borderColor: c.accent }} testID={testID}>
      <View style={styles.line}>
        <Txt size={FS.md} weight="700" numberOfLines={2} style={styles.wide}>
          {title}
        </Txt>
        {isActive && (
          <Txt size={FS.sm} weight="700" color={c.accent}>
            {t("preset_active")}
          </Txt>
        )}
        {!hasTexts && apply}
      </View>
      {hasTexts && (
        <View style={styles.line}>
          <View style={styles.wide}>
            {hint ? <Txt size={FS.sm}>{hint}</Txt> : null}
            {summary ? (
              <Txt size={FS.cap} dim>
                {summary}
              </Txt>
            ) : null}
          </View>
          {apply}
        </View>
      )}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  // In a browser a long word would push what stands beside it out of the card.
  wide: { flex: 1, minWidth: 0, gap: SP.s1 },
});
