// What comes up by itself over everything: a medal, another way of travelling.
import { useSource } from "../../core/screens/useSource";
import { AutoSwitchToast } from "../../drive/trip/AutoSwitchToast";
import { MedalToast } from "../../drive/trip/MedalToast";
import { ackAutoSwitchNotice, routeState } from "../../nav/routeState";
import { SP } from "../../ui/theme";
import * as drive from "../root/drive";
import { useHud } from "./panel/useHud";

/**
 * Both toasts stand at the same height, just above the panel, and either may show without the
 * other. Each key is made from what the toast tells, so a different medal or vehicle mounts a
 * fresh toast instead of changing the one on show.
 */
export function Toasts() {
  const medalKm = useSource(drive, (its) => its.medalKm);
  const notice = useSource(routeState, (route) => route.autoSwitchNotice);
  const bottom = useHud().height + SP.s2;
  return (
    <>
      {medalKm !== null && (
        <MedalToast key={`medal ${medalKm}`} km={medalKm} bottom={bottom} onDone={drive.closeMedal} />
      )}
      {notice && (
        <AutoSwitchToast key={notice.to} veh={notice.to} bottom={bottom} onDone={ackAutoSwitchNotice} />
      )}
    </>
  );
}
