// What the app costs to run, for those who pay for it: outside services, the app's own traffic, and what it
// has been doing.
import { StyleSheet } from "react-native";
import { KEYS } from "../../core/config";
import { peek } from "../../core/kept/storage";
import { createLoader } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { Card, Heading, ScreenState, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type UsageReport, usage } from "../api";
import { NetCard } from "./NetCard";
import { TraceCard } from "./TraceCard";
import { UsageRow } from "./UsageRow";

/**
 * The device id is looked up at each request, not when the module loads. If none is kept, the
 * request goes out with an empty one.
 */
const used = createLoader<UsageReport>({ ask: () => usage(peek(KEYS.deviceId) ?? "") });

export function AnalyticsScreen() {
  const { value: report, error } = useLoaded(used);
  // A failure takes over the screen only while there is no report. With a report at hand the cards
  // stay, whatever the error.
  if (!report && error) {
    return (
      <Card testID="usage-failed">
        <Txt dim>{t("an_load_fail")}</Txt>
      </Card>
    );
  }
  // Neither a report nor an error yet, so the answer is still awaited.
  if (!report) return <ScreenState busy text="" />;
  return (
    <>
      <Txt size={FS.sm} dim>
        {t("an_intro", { reset: report.reset || t("an_reset_default") })}
      </Txt>
      <UsageCard report={report} />
      <NetCard />
      <TraceCard />
      <ProvidersCard report={report} />
    </>
  );
}

function UsageCard({ report }: { report: UsageReport }) {
  const requests = t("an_unit_req");
  // Each row holds label, used, cap and unit, in the order in which they are unpacked below. A cap
  // in the report wins; the number here steps in only for null or undefined, so a reported cap of
  // 0 stays 0. The label is also the React key, so no two rows may read the same.
  const rows = [
    [t("an_row_say_all"), report.say_g, report.say_g_cap ?? 4000, requests],
    [t("an_row_say_you"), report.say_u, report.say_u_cap ?? 1000, requests],
    [t("an_row_gemini"), report.tts_gemini, report.tts_gemini_cap ?? 100, t("an_unit_synth")],
    [t("an_row_route_all"), report.route_g, report.route_g_cap ?? 1200, requests],
    [t("an_row_route_you"), report.route_u, report.route_u_cap ?? 50, requests],
  ] as const;
  return (
    <Card style={styles.usage}>
      {rows.map(([label, used, cap, unit]) => (
        <UsageRow key={label} label={label} used={used} cap={cap} unit={unit} />
      ))}
      <UsageRow
        label={t("an_row_mbx", { month: report.month })}
        used={report.mbx_m}
        cap={report.mbx_cap ?? 100_000}
        unit={t("an_unit_calls")}
        monthly
      />
    </Card>
  );
}

function ProvidersCard({ report }: { report: UsageReport }) {
  const gemini = t(report.gemini_dead ? "an_gem_dead" : "an_gem_ok");
  // A report without this count shows 0.
  const yandex = `${t("an_yandex_today")} ${report.tts_yandex ?? 0}`;
  // The notes are their own React keys, so their texts must differ.
  return (
    <Card>
      <Heading title={t("an_prov_head")} />
      {[`Gemini TTS: ${gemini}  ${yandex}`, t("an_note_yandex"), t("an_note_maptiler")].map((note) => (
        <Txt key={note} size={FS.sm} dim>
          {note}
        </Txt>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({ usage: { gap: SP.s4 } });
