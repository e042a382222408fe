/*
 * Shows the place that was handed over and starts the way to it. Without a place it draws nothing.
 */
import { t } from "../i18n/engine";
import { leadTo } from "../map/leadTo";
import { placeHandoff } from "../navigation/handoff";
import { useHandoff } from "../navigation/ScreenSheet";
import { Btn, Card, Txt } from "../ui/kit";
import { FS } from "../ui/theme";

/** A place that a link, a code or the map led to: its name and the way there. */
export function PlaceBrief({ onDone }: { onDone: () => void }) {
  const place = useHandoff(placeHandoff);
  if (!place) return null;
  const { lat, lon, poiId, name } = place;
  const lead = () => {
    // Closes first; the place was already read into constants, so closing cannot take it away from
    // the call below.
    onDone();
    // A missing name goes on as null, not as the general word shown on the card.
    const to = { lat, lon, name: name ?? null, ...(poiId && { poiId }) };
    return leadTo(to, "place_screen", "PlaceBrief.lead.pos");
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
