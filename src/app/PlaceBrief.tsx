import { t } from "../i18n/engine";
import { setDest } from "../nav/route/destination";
import { placeHandoff } from "../navigation/handoff";
import { useHandoff } from "../navigation/ScreenSheet";
import { location } from "../platform/location";
import { Btn, Card, Txt } from "../ui/kit";
import { FS } from "../ui/theme";

/** A place that a link, a code or the map led to: its name and the way there. */
export function PlaceBrief({ onDone }: { onDone: () => void }) {
  const place = useHandoff(placeHandoff);
  if (!place) return null;
  const { lat, lon, poiId, name } = place;
  const lead = async () => {
    onDone();
    const from = await location.lastKnown().catch(() => null);
    await setDest({ lat, lon, name: name ?? null, ...(poiId && { poiId }) }, from, "place_screen");
  };
  return (
    <Card>
      <Txt size={FS.lg} weight="800" testID="place-name">
        {name || t("dest_generic")}
      </Txt>
      <Btn
        title={t("tap_lead_here")}
        icon="nav"
        variant="primary"
        lg
        block
        onPress={lead}
        testID="place-lead"
      />
    </Card>
  );
}
