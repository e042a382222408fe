/*
 * Draws one campaign's figures over a chosen number of days. The campaign's id comes through a
 * handoff slot that openReport fills before it opens the screen, and the campaign itself is looked
 * up in the list already loaded. The chosen period goes to stats, and the reply is laid out as
 * totals, taps by button and a table of days. METRICS ties these together, since its names are
 * both keys of the reply and ends of text keys.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { createLoader } from "../../core/screens/loaded";
import { type TextKey, t } from "../../i18n/engine";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Card, Heading, Row, ScreenState, Seg, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type Campaign, type CampaignStats, errText, type Figure, stats } from "./api";
import { campaignBy, reportHandoff } from "./campaigns";

const PERIODS = ["7", "30", "90"] as const;
type Period = (typeof PERIODS)[number];

/**
 * The order counts: the first four of a kind are also the columns by day, so "save", "arrive" and
 * "redeem" appear in the totals alone.
 */
const METRICS = {
  place: ["view", "play", "click", "via", "save"],
  coupon: ["view", "play", "click", "accept", "arrive", "redeem"],
} as const;

/**
 * Keyed by plain strings, since the names come from the server and may include one that is not
 * here. In a Map such a name finds nothing, even "constructor".
 */
const TAPS = new Map<string, TextKey>([
  ["via", "adc_cta_via"],
  ["save", "adc_cta_save"],
  ["more", "adc_cta_more"],
  ["call", "adc_cta_call"],
  ["url", "adc_cta_url"],
  ["promo", "adc_cta_promo"],
  ["accept", "adc_cta_accept"],
  ["route", "adc_cta_route"],
]);

/**
 * A missing figure reads "0", while a hidden one such as "<5" stays as it came.
 */
const shown = (figure: Figure | undefined): string => String(figure ?? 0);

/** What became of a campaign: in all, by button and by day. */
export function AdCabinetReport() {
  const id = useHandoff(reportHandoff);
  // Looked up once, on the first render, so a later reload of the list does not change the
  // campaign under an open report.
  const [campaign] = useState(() => campaignBy(id));
  const [period, setPeriod] = useState<Period>("30");
  if (!campaign) return null;
  return (
    <>
      <Txt size={FS.lg} weight="800">
        {campaign.name}
      </Txt>
      <Seg
        items={PERIODS.map((key) => ({ key, label: t("adc_days_n", { n: key }) }))}
        value={period}
        onChange={setPeriod}
        testID="report-period"
      />
      <Figures key={period} campaign={campaign} period={period} />
    </>
  );
}

function Figures({ campaign, period }: { campaign: Campaign; period: Period }) {
  // The loader keeps the period it was made with. A new period works because the parent uses it as
  // key, which mounts this component afresh with a new loader.
  const [loader] = useState(() => createLoader({ ask: () => stats(campaign.id, Number(period)) }));
  const { value, error } = useLoaded(loader);
  if (!value)
    return error ? (
      <ScreenState text={errText(error)} onRetry={() => void loader.load()} testID="report-error" />
    ) : (
      <ScreenState busy />
    );
  const kind = campaign.kind ?? "place";
  const taps = Object.entries(value.taps);
  return (
    <>
      <Card testID="report-totals">
        <Heading title={t("adc_rep_totals")} />
        {METRICS[kind].map((metric) => (
          <Row key={metric} k={t(`adc_m_${metric}`)} v={shown(value.totals[metric])} />
        ))}
        {kind === "coupon" && <Row k={t("adc_m_checks")} v={checksText(value)} />}
      </Card>
      {taps.length > 0 && (
        <Card testID="report-taps">
          <Heading title={t("adc_rep_taps")} />
          {taps.map(([action, figure]) => {
            // An action without a text of its own is shown under the server's name for it.
            const label = TAPS.get(action);
            return <Row key={action} k={label ? t(label) : action} v={shown(figure)} />;
          })}
        </Card>
      )}
      <Days metrics={METRICS[kind].slice(0, 4)} days={value.days} />
      <Txt size={FS.sm} dim>
        {t("adc_rep_privacy")}
      </Txt>
    </>
  );
}

/**
 * A sum of 1290 with "THB" gives "1290 THB"; without a currency, trim takes the space off the end.
 */
function checksText({ checks }: CampaignStats): string {
  return checks?.sum === undefined ? t("adc_checks_few") : `${checks.sum} ${checks.cur ?? ""}`.trim();
}

/** "07.03" of 2026-03-07. */
const dayText = (date: string): string => `${date.slice(8, 10)}.${date.slice(5, 7)}`;

interface DaysProps {
  metrics: readonly (typeof METRICS)["place" | "coupon"][number][];
  days: CampaignStats["days"];
}

function Days({ metrics, days }: DaysProps) {
  // A longer heading gets more of the room, and the shortest enough for thousands: they fill a small phone.
  const columns = metrics.map((metric) => {
    // A label of 5 letters gets a flex of 6, one of 11 letters gets 11. Heading and rows share the
    // style, which keeps them in line.
    const label = t(`adc_m_${metric}`);
    return { metric, label, style: [styles.figure, { flex: Math.max(6, label.length) }] };
  });
  // Days are drawn in the reverse of the order they came in; toReversed copies, so the loaded
  // value stays as it is.
  return (
    <Card testID="report-days">
      <Heading title={t("adc_rep_by_day")} />
      {days.length === 0 ? (
        <Txt dim>{t("adc_rep_empty")}</Txt>
      ) : (
        <>
          <View style={styles.row}>
            <Txt size={FS.cap} dim style={styles.day}>
              {t("adc_rep_day")}
            </Txt>
            {columns.map(({ metric, label, style }) => (
              <Txt key={metric} size={FS.cap} dim fit={0.7} style={style}>
                {label}
              </Txt>
            ))}
          </View>
          {days.toReversed().map((day) => (
            <View key={shown(day["d"])} style={styles.row}>
              <Txt size={FS.sm} style={styles.day}>
                {dayText(shown(day["d"]))}
              </Txt>
              {columns.map(({ metric, style }) => (
                <Txt key={metric} size={FS.sm} weight="600" numberOfLines={1} style={style}>
                  {shown(day[metric])}
                </Txt>
              ))}
            </View>
          ))}
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
  day: { width: 64 },
  figure: { textAlign: "right" },
});
