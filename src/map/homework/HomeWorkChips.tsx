/*
 * Draws one chip for home and one for work from the `homework` source and decides what touching
 * them does. A touch goes to `leadTo` when the place is known, and to `startPick` when it is not.
 * A long touch opens a dialog from which the place can be chosen again or cleared.
 */
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import {
  clear,
  type HomeOrWork,
  homeLabel,
  homework,
  type SavedPlace,
  startPick,
  workLabel,
} from "../../nav/saved/homework";
import { showDialog } from "../../ui/kit";
import { MapChip } from "../chips/MapChip";
import { leadTo } from "../leadTo";

async function go(place: SavedPlace): Promise<void> {
  mark("goal");
  await leadTo(place, "chip", "HomeWorkChips.tap.pos");
}

function askWhat(kind: HomeOrWork, place: SavedPlace | null): void {
  // The reset button is spread in only when there is a place, so a chip without one offers just
  // the change and cancel, under an empty message.
  showDialog(t(`hw_${kind}`), place?.name ?? "", [
    { text: t("hw_change"), onPress: () => startPick(kind) },
    ...(place
      ? [{ text: t("hw_reset"), style: "destructive" as const, onPress: () => void clear(kind) }]
      : []),
    { text: t("cancel"), style: "cancel" },
  ]);
}

/** One touch leads there; the first one asks where it is. */
export function HomeWorkChips() {
  const { home, work } = useSource(homework);
  const chip = (kind: HomeOrWork, place: SavedPlace | null, label: string) => (
    <MapChip
      icon={kind === "home" ? "home" : "briefcase"}
      label={label}
      onPress={() => (place ? void go(place) : startPick(kind))}
      onLongPress={() => askWhat(kind, place)}
      testID={`chip-${kind}`}
    />
  );
  return (
    <>
      {chip("home", home, homeLabel(home))}
      {chip("work", work, workLabel(work))}
    </>
  );
}
