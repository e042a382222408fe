/*
 * Draws the ad from the form it is handed and keeps no state, so the card is up to date whenever
 * its parent renders with a newer form.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { Card, Txt } from "../../../ui/kit";
import { FS, R, SP, usePalette } from "../../../ui/theme";
import { AdBadge } from "../../../ui/widgets/AdBadge";
import { ResilientImage } from "../../../ui/widgets/ResilientImage";
import { ctaLabel } from "../../drive/cardTexts";
import { type CampaignForm, chosen } from "../form";

/** The card that drivers will see. Its buttons do nothing. */
export function AdPreview({ form }: { form: CampaignForm }) {
  const c = usePalette();
  const { kind, title, sub, body, imgUri, cta } = form;
  // A coupon puts accept before the chosen actions, so accept sits at index 0 and takes the accent
  // colour; for a place that goes to the first chosen action. The actions are React keys below, so
  // the list must not hold one twice.
  const buttons = [...(kind === "coupon" ? (["accept"] as const) : []), ...chosen(cta)];
  // An empty title falls back to the placeholder text, while an empty sub or body leaves no line
  // behind.
  return (
    <Card style={{ borderColor: c.accent }} testID="wizard-preview">
      <AdBadge />
      {imgUri && <ResilientImage uri={imgUri} style={styles.picture} />}
      <Txt size={FS.lg} weight="800">
        {title || t("adc_ph_title")}
      </Txt>
      {sub ? <Txt dim>{sub}</Txt> : null}
      {body ? <Txt>{body}</Txt> : null}
      <View style={styles.buttons}>
        {buttons.map((action, index) => (
          <View key={action} style={[styles.button, { backgroundColor: index === 0 ? c.accent : c.card2 }]}>
            <Txt size={FS.sm} weight="700" color={index === 0 ? c.accentInk : c.ink}>
              {ctaLabel({ a: action })}
            </Txt>
          </View>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  picture: { width: "100%", height: 140, borderRadius: R.sm },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  button: { paddingHorizontal: SP.s3, paddingVertical: SP.s2, borderRadius: R.sm },
});
