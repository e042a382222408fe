import { switches } from "../../core/kept/switches";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Card, ToggleRow } from "../../ui/kit";

/** Whether a trip begins by itself when the user drives off. */
export function AutostartCard() {
  return (
    <Card>
      <ToggleRow
        title={t("autostart_row")}
        note={t("autostart_hint")}
        value={useSource(switches.autostart.source)}
        onChange={(on) => void switches.autostart.write(on)}
        testID="autostart"
      />
    </Card>
  );
}
