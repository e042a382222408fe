// Questions that a conversation asks: which place to send, and what to do with a message.
import { findHere } from "../../core/here/here";
import { t } from "../../i18n/engine";
import type { ThreadOpen } from "../../navigation/handoff";
import { type DialogButton, showDialog } from "../../ui/kit/showDialog";
import { deleteMsg, type Message, type Point, report } from "./api";

const KNOWN_MAX_MS = 30_000;

/**
 * Null passes through unchanged. The point has no `poi`, so a bubble without a name shows the
 * general label.
 */
async function whereIAm(): Promise<Point | null> {
  const at = await findHere("DmThread.pos", KNOWN_MAX_MS, "high");
  return at && { lat: at.lat, lon: at.lon };
}

/** `onPoint` gets null where the phone does not know its place. */
export function askForPoint(thread: ThreadOpen, onPoint: (point: Point | null) => void): void {
  const { placeLat: lat, placeLon: lon, placeName, title } = thread;
  const here: DialogButton = {
    text: t("dm_point_here"),
    // onPoint is called later here, once the position is found or given up, whereas the known
    // place below calls it at once.
    onPress: () => void whereIAm().then(onPoint),
  };
  // Tests the type and not truthiness, so 0 counts as a coordinate while null and undefined leave
  // the second choice out of the dialog.
  const isPlaceKnown = typeof lat === "number" && typeof lon === "number";
  const place: DialogButton[] = isPlaceKnown
    ? [{ text: t("dm_point_place"), onPress: () => onPoint({ lat, lon, poi: placeName || title }) }]
    : [];
  showDialog(t("dm_point"), "", [here, ...place, { text: t("cancel"), style: "cancel" }]);
}

/** Offers to take back an own message, or to report another one. */
export function askAbout({ id, mine }: Message, onDeleted: () => void): void {
  if (mine) {
    showDialog(t("dm_delete"), "", [
      { text: t("cancel"), style: "cancel" },
      {
        text: t("dm_delete"),
        style: "destructive",
        // Calls back once the reply is there, without looking at it. DmThread passes the
        // conversation's load, so the list then shows what the server holds.
        onPress: () => void deleteMsg(id).then(onDeleted),
      },
    ]);
    return;
  }
  showDialog(t("dm_report_title"), "", [
    { text: t("dm_reason_spam"), onPress: () => void report(id, "spam") },
    { text: t("dm_reason_abuse"), onPress: () => void report(id, "abuse") },
    { text: t("dm_reason_other"), onPress: () => void report(id, "other") },
    { text: t("cancel"), style: "cancel" },
  ]);
}

/**
 * onHide runs only after the confirmation. In DmThread it also drops the messages not sent yet and
 * closes the sheet.
 */
export const askToHide = (onHide: () => void): void =>
  showDialog(t("dm_hide"), t("dm_hide_confirm"), [
    { text: t("cancel"), style: "cancel" },
    { text: t("dm_hide"), style: "destructive", onPress: onHide },
  ]);
