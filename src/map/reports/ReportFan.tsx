// The kinds of road reports to choose from, by finger or by voice.
import { type ComponentRef, useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { t } from "../../i18n/engine";
import { colorOf, labelOf, REP_TYPES } from "../../nav/reports/reportKinds";
import * as voiceReports from "../../nav/reports/voiceReports";
import { appState } from "../../platform/appState";
import { Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, TAP, usePalette } from "../../ui/theme";
import { BESIDE_BUTTONS, ROUND } from "../controls/RoundButton";
import { isClear, isInSight } from "../inSight";
import { fold } from "../unfolded";
import { sendReport } from "./sendReport";

/** With less height, the hint and all kinds are seen at once only when they move together. */
const ROOMY = 300;

const choose = (kind: Parameters<typeof sendReport>[0]): void => void sendReport(kind);

export function ReportFan({ top, bottom }: { top: number; bottom: number }) {
  const c = usePalette();
  const isTight = useWindowDimensions().height - top - bottom < ROOMY;
  const [hint, setHint] = useState(() => t("rep_voice_listen"));
  useEffect(() => {
    // The phone's own question for the microphone puts the app in the background, too.
    let hasAnswered = false;
    const foldUnseen = () => {
      if (hasAnswered ? isInSight() : isClear.read()) return;
      // In the background nothing is drawn, and so nothing else would end the listening.
      voiceReports.stop();
      fold();
    };
    void voiceReports.start(choose, setHint).then(() => {
      hasAnswered = true;
    });
    const ends = [isClear, appState].map((each) => each.onChange(foldUnseen));
    return () => {
      for (const end of ends) end();
      voiceReports.stop();
    };
  }, []);
  const list = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <>
      <View
        onStartShouldSetResponder={() => true}
        onResponderRelease={fold}
        style={StyleSheet.absoluteFill}
        testID="report-beside"
      />
      <ScrollView
        ref={list}
        onContentSizeChange={() => list.current?.scrollToEnd({ animated: false })}
        showsVerticalScrollIndicator={false}
        // Then it also takes the room of what lies beneath it at the foot, for no kind may be cut.
        style={[styles.fan, { top, bottom: isTight ? bottom - ROUND - SP.s2 : bottom }]}
        contentContainerStyle={[styles.kinds, isTight && styles.tight]}
        testID="report-fan"
      >
        <View
          style={[
            styles.hint,
            isTight && styles.lowHint,
            { backgroundColor: c.card, borderColor: edgeOf(c) },
          ]}
        >
          <Txt size={FS.sm} weight="600" center aria-live="polite" testID="report-hint">
            {hint}
          </Txt>
        </View>
        {REP_TYPES.map(({ k }) => (
          <Tap
            key={k}
            onPress={() => choose(k)}
            testID={`report-${k}`}
            style={[styles.kind, isTight && styles.lowKind, { backgroundColor: colorOf(k) }]}
          >
            {/* All kinds are seen at once, and no word is broken, however large the phone writes. */}
            <Txt
              fixed
              size={FS.base}
              weight="800"
              color="#ffffff"
              center
              numberOfLines={2}
              style={styles.label}
            >
              {labelOf(k)}
            </Txt>
          </Tap>
        ))}
      </ScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  fan: { position: "absolute", left: SP.s3, right: BESIDE_BUTTONS, pointerEvents: "box-none" },
  kinds: {
    flexGrow: 1,
    flexDirection: "row",
    flexWrap: "wrap",
    alignContent: "flex-end",
    gap: SP.s2,
    pointerEvents: "box-none",
  },
  tight: { rowGap: SP.s1 },
  hint: {
    width: "100%",
    paddingVertical: SP.s2,
    paddingHorizontal: SP.s4,
    borderWidth: 1,
    borderRadius: R.lg,
  },
  lowHint: { paddingVertical: SP.s1 },
  kind: {
    flexGrow: 1,
    flexBasis: "45%",
    minHeight: TAP + SP.s3,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: SP.s2,
    borderRadius: R.pill,
    boxShadow: LIFT.button,
  },
  lowKind: { minHeight: TAP + SP.s1 },
  label: { textTransform: "uppercase" },
});
