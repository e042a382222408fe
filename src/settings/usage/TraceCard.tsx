/*
 * Draws the start of the shared trace log and a button that clears it. The log is loaded once, on
 * mounting, and read through a subscription; when it is empty, a text stands in the button's
 * place.
 */
import { useEffect } from "react";
import { useSource } from "../../core/screens/useSource";
import * as traceLog from "../../core/trouble/traceLog";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";

/**
 * Taken from the front, so the log has to keep its newest entries first.
 */
const SHOWN = 24;

/** The newest notes of what the app did. */
export function TraceCard() {
  const entries = useSource(traceLog);
  useEffect(() => void traceLog.load(), []);
  return (
    <Card testID="trace">
      <Heading title={t("trace_head")} />
      {entries.slice(0, SHOWN).map((entry) => (
        <Txt key={entry.i} size={FS.sm} dim numberOfLines={2}>
          {traceLog.line(entry)}
        </Txt>
      ))}
      {entries.length > 0 ? (
        <Btn title={t("trace_clear")} onPress={() => void traceLog.clear()} testID="trace-clear" />
      ) : (
        <Txt size={FS.sm} dim>
          {t("trace_empty")}
        </Txt>
      )}
    </Card>
  );
}
