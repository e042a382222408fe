import { ActivityIndicator, StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Icon, type IconName } from "../icons/Icon";
import { type Palette, SP, usePalette } from "../theme";
import { Btn } from "./Btn";
import { Txt } from "./Txt";

interface ScreenStateProps {
  /** A spinner: something is loading. */
  busy?: boolean;
  icon?: IconName;
  text?: string;
  /** Offers to try again. */
  onRetry?: () => void;
  /** The way on, such as to the sign-in. */
  action?: string;
  onAction?: () => void;
  c?: Palette;
  testID?: string;
}

/** What a screen, or a part of it, shows in place of its content: loading, nothing there, failed, sign in first. */
export function ScreenState({
  busy,
  icon,
  text = busy ? t("loading") : "",
  onRetry,
  action,
  onAction,
  c: own,
  testID,
}: ScreenStateProps) {
  const c = usePalette(own);
  return (
    <View aria-live="polite" aria-busy={busy} style={styles.state} testID={testID}>
      {busy && <ActivityIndicator aria-label={text} color={c.accent} size="large" />}
      {icon && <Icon name={icon} color={c.muted} size={36} />}
      {text ? (
        <Txt c={c} dim center style={styles.text}>
          {text}
        </Txt>
      ) : null}
      {/* A button keeps to the start of what holds it. */}
      <View>
        {onRetry && <Btn c={c} title={t("dm_retry")} onPress={onRetry} />}
        {action && <Btn c={c} variant="primary" title={action} onPress={onAction} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  state: { alignSelf: "center", alignItems: "center", gap: SP.s3, paddingVertical: SP.s8 },
  text: { maxWidth: 320 },
});
