// For those who bring businesses into the app: their own code, which a venue's owner scans, and the camera for the
// codes of venues.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { cameraRights } from "../../platform/cameraRights";
import { publicUrl } from "../../sharing/links";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Heading, ScreenState, Txt, useLoaded } from "../../ui/kit";
import { showDialog } from "../../ui/kit/showDialog";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { QrSvg } from "../../ui/widgets/QrSvg";
import { type PartnerStatus, partnerStatus } from "../api";
import { VenueScanner } from "./VenueScanner";

/**
 * Refusals that mean "this is no partner", as against a question that failed.
 */
const NO_PARTNER = ["not_partner", "login_required"];

const status = createLoader<PartnerStatus>({
  async ask() {
    const reply = await partnerStatus();
    // Turned into a value without a partner, so that the screen says "not authorized" and does not
    // offer a retry as for a network error.
    if (failed(reply) && NO_PARTNER.includes(reply.error)) return { partner: undefined, pois: [] };
    return reply;
  },
});

/**
 * Goes from the loaded status to one of four views: waiting, an error with a retry, no partner, or
 * the partner's own code with the list of venues. `VenueScanner` stays mounted in the last one and
 * opens by `isScanning`; a venue bound there loads the status again, which brings the list up to
 * date.
 */
export function PartnerScreen() {
  const c = usePalette();
  const { value, error } = useLoaded(status, { eachOpening: true });
  const [isScanning, setScanning] = useState(false);
  // The error counts only while there is no value; with one, the screen is drawn from it.
  if (!value) return error ? <ScreenState text={t("net_err")} onRetry={status.load} /> : <ScreenState busy />;
  const { partner, pois = [] } = value;
  if (!partner) return <ScreenState icon="briefcase" text={t("partner_not_authorized")} />;

  // The system is asked for the camera only if the right was not granted before. The scanner opens
  // with the right in hand; a refusal ends in a dialog, and the next press goes through the same
  // steps.
  async function scan(): Promise<void> {
    const { camera } = cameraRights;
    const right = await camera.get();
    if (right.granted || (await camera.request()).granted) setScanning(true);
    else showDialog(t("partner_err"), t("partner_no_camera"));
  }
  // Every role other than "ambassador", a missing one too, is shown as curator.
  const role = partner.role === "ambassador" ? "partner_role_ambassador" : "partner_role_curator";
  // The id is encoded for the link in the QR code: "a&b" becomes "a%26b" and so stays one
  // parameter.
  return (
    <>
      <Card style={styles.centred}>
        <Txt size={FS.lg} weight="800">
          {t("partner_title")}
        </Txt>
        <View style={styles.role}>
          <Icon name="user" color={c.accent} size={18} />
          <Txt weight="600" color={c.accent}>
            {t(role)}
          </Txt>
        </View>
        <View style={styles.code}>
          <QrSvg
            text={publicUrl(`/app?partner=${encodeURIComponent(partner.user_id ?? "")}`)}
            size={180}
            label={t("partner_qr_title")}
          />
        </View>
        <Txt weight="700">{t("partner_qr_title")}</Txt>
        <Txt size={FS.sm} dim center>
          {t("partner_qr_desc")}
        </Txt>
      </Card>
      <Btn
        block
        variant="primary"
        icon="plus"
        title={t("partner_add_poi")}
        onPress={() => void scan()}
        testID="partner-scan"
      />
      {pois.length > 0 && <Heading title={t("partner_places", { n: pois.length })} />}
      {pois.map(({ id }) => (
        <Card key={id} testID="partner-poi">
          <Txt>{id}</Txt>
        </Card>
      ))}
      <VenueScanner open={isScanning} onClose={() => setScanning(false)} onBound={status.load} />
    </>
  );
}

/**
 * The white behind the code is fixed and not taken from the palette: with the padding it gives the
 * code a light margin whatever the theme.
 */
const styles = StyleSheet.create({
  centred: { alignItems: "center" },
  role: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
  code: { padding: SP.s3, borderRadius: R.md, backgroundColor: "#fff" },
});
