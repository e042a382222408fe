/*
 * Draws one campaign as a card and offers what can be done with it in its present state. Two
 * readings of the campaign steer it: statusOf says where it stands for its owner, airOf what
 * drivers get of it meanwhile. Buttons pass their touches to the shared actions store, and the
 * card reads back from there whether it is busy, armed for deletion or has something to say.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, Card, StatusLine, Tag, Txt } from "../../ui/kit";
import { FS, type Palette, SP, usePalette } from "../../ui/theme";
import { actions } from "./actions";
import type { Campaign } from "./api";
import { airOf, type DisplayStatus, openEdit, openReport, statusOf } from "./campaigns";

/**
 * The Record type makes a new DisplayStatus fail to compile until it has a colour here.
 */
const COLOURS: Readonly<Record<DisplayStatus, keyof Palette>> = {
  live: "good",
  rejected: "danger",
  pending: "accent",
  draft: "muted",
  paused: "muted",
  done: "muted",
};

/**
 * Without an amount the text is empty and the card leaves the line out. Whatever is not priced per
 * "redeem" is worded as a total.
 */
function priceText({ price_amount: n, price_cur: cur = "", price_per }: Campaign): string {
  if (n === undefined) return "";
  return t(price_per === "redeem" ? "adc_price_redeem" : "adc_price_total", { n, cur });
}

/** One campaign in the list, with what can be done about it now. */
export function CampaignCard({ campaign }: { campaign: Campaign }) {
  const c = usePalette();
  const { id, name, kind, radius_m, shown = 0, clicks = 0, review_note } = campaign;
  const status = statusOf(campaign);
  // The two can differ: a campaign with status "open", review "pending" and 120 shown has the
  // status "pending" but is "live" on air, so it shows both the review hint and a pause button.
  const air = airOf(campaign);
  const price = priceText(campaign);
  // The store holds one message for the whole list, so other cards get null. A failure is shown
  // while the campaign still has the status noted with it: if pausing failed at "live" and a
  // reload brings "paused", the message goes.
  const said = useSource(actions, (all) => (all.said?.id === id ? all.said : null));
  // Only the reply was lost.
  const isOver = said?.tone === "danger" && said.status !== status;
  return (
    <Card testID={`campaign-${id}`}>
      <View style={styles.head}>
        <Txt size={FS.md} weight="800" numberOfLines={2} style={styles.name}>
          {name}
        </Txt>
        <Tag outline label={t(`adc_st_${status}`)} color={c[COLOURS[status]]} testID="campaign-status" />
      </View>
      <Txt size={FS.sm}>
        {t(kind === "coupon" ? "adc_kind_coupon" : "adc_kind_place")} ·{" "}
        {t("adc_radius_m", { n: radius_m ?? 0 })}
      </Txt>
      {(air || status === "done") && <Txt size={FS.sm}>{t("adc_shown_clicks", { s: shown, k: clicks })}</Txt>}
      {status === "rejected" && review_note ? (
        <Txt size={FS.sm} color={c.danger}>
          {t("adc_rejected_why", { why: review_note })}
        </Txt>
      ) : null}
      {status === "pending" && (
        <Txt size={FS.sm} dim>
          {t("adc_pending_hint")}
        </Txt>
      )}
      {price ? (
        <Txt size={FS.sm} dim>
          {price}
        </Txt>
      ) : null}
      <Buttons id={id} status={status} air={air} />
      <StatusLine {...(!isOver && said)} testID="campaign-said" />
    </Card>
  );
}

interface ButtonsProps {
  id: string;
  status: DisplayStatus;
  air: ReturnType<typeof airOf>;
}

function Buttons({ id, status, air }: ButtonsProps) {
  const nav = useNav();
  // Disables the buttons that change this campaign; the report stays open to touch. In act itself
  // a second action is turned down while one is running, whichever campaign it is for.
  const isBusy = useSource(actions, ({ busyId }) => busyId === id);
  // One id is armed at a time, so touching delete on another card disarms this one.
  const isArmed = useSource(actions, ({ armedId }) => armedId === id);
  const act = (action: Parameters<typeof actions.act>[1]) => () => void actions.act(id, action);
  // A draft has edit, submit and delete. A rejected campaign that drivers still see has edit,
  // submit, pause, report and delete. One that is done keeps the report alone.
  return (
    <>
      <View style={styles.buttons}>
        {status !== "done" && (
          <Btn
            title={t("adc_edit")}
            disabled={isBusy}
            onPress={() => openEdit(nav, id)}
            testID="campaign-edit"
          />
        )}
        {(status === "draft" || status === "rejected") && (
          <Btn
            variant="primary"
            title={t("adc_submit")}
            disabled={isBusy}
            onPress={act("submit")}
            testID="campaign-submit"
          />
        )}
        {air === "live" && (
          <Btn
            icon="stop"
            title={t("adc_pause")}
            disabled={isBusy}
            onPress={act("pause")}
            testID="campaign-pause"
          />
        )}
        {air === "paused" && (
          <Btn
            icon="play"
            title={t("adc_resume")}
            disabled={isBusy}
            onPress={act("resume")}
            testID="campaign-resume"
          />
        )}
        {(air || status === "done") && (
          <Btn
            icon="chart"
            title={t("adc_report")}
            onPress={() => openReport(nav, id)}
            testID="campaign-report"
          />
        )}
        {status !== "done" && (
          <Btn
            variant="danger"
            icon="trash"
            title={t(isArmed ? "adc_delete_sure" : "adc_delete")}
            disabled={isBusy}
            onPress={() => actions.delete(id)}
            testID="campaign-delete"
          />
        )}
      </View>
      {isArmed && (
        <Txt size={FS.sm} dim>
          {t(air ? "adc_delete_live_hint" : "adc_delete_hint")}
        </Txt>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "flex-start", gap: SP.s2 },
  name: { flex: 1 },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2, paddingTop: SP.s1 },
});
