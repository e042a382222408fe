import { caught } from "../../core/navlog/record";
import { runningTrip } from "../../drive/trip/running";
import { t } from "../../i18n/engine";
import type { ReportKind } from "../../nav/reports/reportKinds";
import { send } from "../../nav/reports/roadReports";
import { showNotice } from "../noticeLine";
import { hereFor } from "../positionNow";
import { fold, unfolded } from "../unfolded";

/** Reports what is on the road, at the place that was chosen for it or where the user is. */
export async function sendReport(kind: ReportKind): Promise<void> {
  const open = unfolded.read();
  fold();
  try {
    const chosen = open?.what === "reports" ? open.at : null;
    const place = chosen ?? (await hereFor("MapScreen.sendReport"));
    if (!place) return showNotice(t("rep_no_location"));
    await send(kind, place.lat, place.lon, runningTrip.read());
  } catch (error) {
    caught("MapScreen.sendReport")(error);
  }
}
