/*
 * Shows the entries of the trace log and offers buttons that write to it or empty it. The buttons
 * touch only the log; the list comes back through useSource, so no copy of the entries is kept
 * here.
 */
import { View } from "react-native";
import { useSource } from "../../../core/screens/useSource";
import * as traceLog from "../../../core/trouble/traceLog";
import { Btn, Txt } from "../../../ui/kit";
import { FS, type Palette } from "../../../ui/theme";
import { Section, Wrap } from "./parts";

export function Trace({ c }: { c: Palette }) {
  // The module itself is the source, so traceLog has to export what useSource reads besides its
  // own functions.
  const entries = useSource(traceLog);
  return (
    <Section title="Trace log" c={c}>
      <Wrap>
        <Btn title="Note" onPress={() => traceLog.note("diagnostics: a note")} c={c} />
        <Btn title="Repeat" onPress={() => traceLog.beat("diagnostics", "it came again")} c={c} />
        <Btn title="Clear" variant="ghost" onPress={traceLog.clear} c={c} />
      </Wrap>
      <View testID="trace">
        {entries.length === 0 && (
          <Txt c={c} size={FS.sm} dim>
            Nothing noted yet
          </Txt>
        )}
        {entries.map((entry) => (
          <Txt key={entry.i} c={c} size={FS.sm} dim>
            {traceLog.line(entry)}
          </Txt>
        ))}
      </View>
    </Section>
  );
}
