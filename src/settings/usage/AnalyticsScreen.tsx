// What the app costs to run, for those who pay for it: outside services, the app's own traffic, and what it
// has been doing.
import { StyleSheet } from "react-native";
import { KEYS } from "../../core/config";
import { peek } from "../../core/storage";
import { t } from "../../i18n/engine";
import { Card, Heading, ScreenState, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type UsageReport, usage } from "../api";
import { useLoadedOnce } from "../useLoadedOnce";
import { NetCard } from "./NetCard";
import { TraceCard } from "./TraceCard";
import { UsageRow } from "./UsageRow";

export function AnalyticsScreen() {
  const { value: report, hasFailed } = useLoadedOnce(() => usage(peek(KEYS.deviceId) ?? ""));
  if (hasFailed) {
    return (
      <Card testID="usage-failed">
        <Txt dim>{t("an_load_fail")}</Txt>
      </Card>
    );
  }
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
  return (
    <Card style={styles.usage}>
      <UsageRow
        label={t("an_row_say_all")}
        used={report.say_g}
        cap={report.say_g_cap ?? 4000}
        unit={requests}
      />
      <UsageRow
        label={t("an_row_say_you")}
        used={report.say_u}
        cap={report.say_u_cap ?? 1000}
        unit={requests}
      />
      <UsageRow
        label={t("an_row_gemini")}
        used={report.tts_gemini}
        cap={report.tts_gemini_cap ?? 100}
        unit={t("an_unit_synth")}
      />
      <UsageRow
        label={t("an_row_route_all")}
        used={report.route_g}
        cap={report.route_g_cap ?? 1200}
        unit={requests}
      />
      <UsageRow
        label={t("an_row_route_you")}
        used={report.route_u}
        cap={report.route_u_cap ?? 50}
        unit={requests}
      />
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
  const yandex = `${t("an_yandex_today")} ${report.tts_yandex ?? 0}`;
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
