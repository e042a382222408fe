/*
 * Lists the byte counters of netusage, with a total and a button that resets them. The card keeps
 * no numbers itself: it subscribes to the module and asks it to load once, on mounting. Kinds
 * without traffic get no line, and when none has any, the total and the button are gone too.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import * as netusage from "../../core/asking/netusage";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";

/** What the app's own requests brought, by what they were for. */
export function NetCard() {
  const c = usePalette();
  const counters = useSource(netusage);
  // The void keeps the promise from being returned, as React takes what an effect returns for its
  // cleanup.
  useEffect(() => void netusage.load(), []);
  const used = netusage.CATS.filter((cat) => counters[cat] > 0);
  const total = used.reduce((bytes, cat) => bytes + counters[cat], 0);
  return (
    <Card testID="traffic">
      <Heading title={t("net_head")} />
      {used.map((cat) => (
        <View key={cat} style={styles.line}>
          <Txt size={FS.sm} dim>
            {t(`net_${cat}`)}
          </Txt>
          <Txt size={FS.sm}>{netusage.fmtBytes(counters[cat])}</Txt>
        </View>
      ))}
      {total > 0 && (
        <View style={styles.line}>
          <Txt weight="700">{t("net_total")}</Txt>
          <Txt weight="700" color={c.accent}>
            {netusage.fmtBytes(total)}
          </Txt>
        </View>
      )}
      <Txt size={FS.sm} dim>
        {t("net_note_app")}
      </Txt>
      {total > 0 && (
        <Btn title={t("net_reset")} onPress={() => void netusage.reset()} testID="traffic-reset" />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", justifyContent: "space-between", gap: SP.s3 },
});
