import { KEYS } from "../../core/config";
import { setFlag } from "../../core/stored";
import { useFlag } from "../../core/useStored";
import { t } from "../../i18n/engine";
import { Card, ToggleRow } from "../../ui/kit";

/** Whether a trip begins by itself when the user drives off. */
export function AutostartCard() {
  return (
    <Card>
      <ToggleRow
        title={t("autostart_row")}
        note={t("autostart_hint")}
        value={useFlag(KEYS.autostart, true)}
        onChange={(on) => void setFlag(KEYS.autostart, on)}
        testID="autostart"
      />
    </Card>
  );
}
