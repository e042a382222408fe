// How much the guide tells by itself: on arrival, or all along the way.
import { StyleSheet, View } from "react-native";
import { useSource } from "../../../core/screens/useSource";
import type { GuideMode } from "../../../guide/guideMode";
import { t } from "../../../i18n/engine";
import { Tap, Txt } from "../../../ui/kit";
import { edgeOf, FS, R, SP, TAP, usePalette } from "../../../ui/theme";
import * as voiceControls from "../../root/voiceControls";

/**
 * The buttons do not know of each other. Each compares the shared mode with its own, so a change
 * of mode made elsewhere moves the mark as well.
 */
export const ModeButtons = () => (
  <View role="radiogroup" style={styles.row}>
    <ModeBtn mode="guide" main={t("mode_guide")} sub={t("mode_guide_sub")} />
    <ModeBtn mode="companion" main={t("mode_companion")} sub={t("mode_companion_sub")} />
  </View>
);

function ModeBtn({ mode, main, sub }: { mode: GuideMode; main: string; sub: string }) {
  const c = usePalette();
  // The mark follows the stored mode and not the press: a press only asks for the change, and the
  // button lights up when voiceControls gives the new mode.
  const on = useSource(voiceControls, (its) => its.mode === mode);
  // Goes with the fill below: one ink for the accent colour, another for the transparent button.
  const ink = on ? c.accentInk : c.muted;
  return (
    <Tap
      role="radio"
      aria-checked={on}
      onPress={() => void voiceControls.setGuideMode(mode)}
      testID={`mode-${mode}`}
      style={[
        styles.button,
        { borderColor: on ? c.accent : edgeOf(c), backgroundColor: on ? c.accent : "transparent" },
      ]}
    >
      <Txt size={FS.sm} weight="700" color={ink} center>
        {main}
      </Txt>
      <Txt size={11} weight="500" color={ink} center style={styles.sub}>
        {sub}
      </Txt>
    </Tap>
  );
}

/**
 * The border is there in both states, only its colour changes, so choosing a mode does not shift
 * the text.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 6 },
  button: {
    flex: 1,
    minHeight: TAP,
    alignItems: "center",
    justifyContent: "center",
    paddingVertical: SP.s1,
    paddingHorizontal: SP.s2,
    borderWidth: 1,
    borderRadius: R.sm,
  },
  sub: { opacity: 0.72 },
});
