/*
 * Shows a camera in a sheet and has the server bind the first venue code it sees to the partner.
 * The scanner is mounted only while the sheet is open, so the camera stops with it and each
 * opening starts with a clean `hasSeen`. A seen text goes through `venueIn` to `partnerBind`; a
 * dialog tells the outcome, and the sheet closes whether it worked or not.
 */
import { useRef, useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { UNNAMED } from "../../core/asking/transport";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { QrCamera } from "../../platform/QrCamera";
import { Sheet, Txt, useIsSheetOpen } from "../../ui/kit";
import { showDialog } from "../../ui/kit/showDialog";
import { R, SP, usePalette, withAlpha } from "../../ui/theme";
import { partnerBind } from "../api";
import { venueIn } from "./venueIn";

/**
 * After a success `onBound` is called first and then `onClose`; after a failure only `onClose`.
 */
interface VenueScannerProps {
  open: boolean;
  onClose: () => void;
  onBound: () => void;
}

/** The camera over the whole screen, until it sees the code of a venue. */
export function VenueScanner({ open, onClose, onBound }: VenueScannerProps) {
  const c = usePalette();
  // Only the background, text and lines are fixed for the dark sheet; the other colours stay those
  // of the theme.
  const dark = { ...c, bg: "#000", ink: "#fff", line: "#000" };
  return (
    <Sheet fills open={open} c={dark} title={t("partner_scan")} onClose={onClose}>
      <WhileOpen onClose={onClose} onBound={onBound} />
    </Sheet>
  );
}

type ScannerProps = Omit<VenueScannerProps, "open">;

/** A closed sheet keeps its content as it is, and with it the camera. */
const WhileOpen = (props: ScannerProps) => useIsSheetOpen() && <Scanner {...props} />;

/** Anything else that the server says stands there in its own words. */
const errText = errorTexts(
  {
    already_bound: "partner_err_taken",
    login_required: "sf_err_login",
    net: "partner_err_net",
    [UNNAMED]: "sf_err_other",
  },
  ({ error }) => error,
);

function Scanner({ onClose, onBound }: ScannerProps) {
  const [isBinding, setBinding] = useState(false);
  // The camera tells the same code again and again, also before the screen was drawn anew.
  const hasSeen = useRef(false);
  // The mark is set before anything is awaited and never taken back, so repeated calls during the
  // request end at once. A code without a venue uses up the opening as well: to scan another, the
  // sheet has to be opened again.
  async function take(text: string): Promise<void> {
    if (hasSeen.current) return;
    hasSeen.current = true;
    const id = venueIn(text);
    if (!id) showDialog(t("partner_err"), t("partner_err_code"));
    else {
      setBinding(true);
      const reply = await partnerBind(id);
      if (failed(reply)) showDialog(t("partner_err"), errText(reply));
      else {
        // A venue that was the partner's already comes as a success, not as an error: only the
        // wording differs, and `onBound` still runs.
        const isOld = reply.msg === "already_yours";
        showDialog(t("partner_done"), t(isOld ? "partner_yours" : "partner_bound"));
        onBound();
      }
    }
    onClose();
  }
  // The frame is only drawn over the picture; the camera fills the whole area and is not told of
  // it.
  return (
    <View style={styles.area}>
      <QrCamera onCode={(text) => void take(text)} style={StyleSheet.absoluteFill} />
      <View style={styles.frame} />
      {isBinding && (
        <View aria-live="polite" style={[StyleSheet.absoluteFill, styles.busy]}>
          <ActivityIndicator color="#fff" size="large" />
          <Txt color="#fff">{t("partner_binding")}</Txt>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, alignItems: "center", justifyContent: "center" },
  frame: { width: 250, height: 250, borderWidth: 3, borderRadius: R.lg, borderColor: "#fff" },
  busy: {
    alignItems: "center",
    justifyContent: "center",
    gap: SP.s3,
    backgroundColor: withAlpha("#000000", 0.7),
  },
});
