// Everything about the voice on the road: the sets of settings, who speaks, of what and in which order.
import { t } from "../../i18n/engine";
import { Fold } from "../../ui/kit";
import { PresetsScreen } from "../presets/PresetsScreen";
import { ListenScreen } from "./ListenScreen";
import { VoiceEngineCard } from "./VoiceEngineCard";
import { WorkflowScreen } from "./WorkflowScreen";

export function VoiceScreen() {
  return (
    <>
      <Fold title={t("presets_title")} startsOpen testID="voice-part-modes">
        <PresetsScreen />
      </Fold>
      <Fold title={t("drw_voice_engine")} startsOpen testID="voice-part-engine">
        <VoiceEngineCard />
      </Fold>
      <Fold title={t("btn_listen_settings")} testID="voice-part-what">
        <ListenScreen />
      </Fold>
      <Fold title={t("btn_workflow")} testID="voice-part-order">
        <WorkflowScreen />
      </Fold>
    </>
  );
}
