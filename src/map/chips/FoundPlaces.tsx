/*
 * Draws the state of `chipSearch` as a panel and hands each touch back to it: choose a place, try
 * again, look farther or close. It keeps no state of its own, and is there as long as a category
 * is chosen.
 */
import { useEffect } from "react";
import * as netState from "../../core/asking/netState";
import { useSource } from "../../core/screens/useSource";
import { labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { Link } from "../../ui/kit";
import { FS } from "../../ui/theme";
import {
  ResultRow,
  ResultsNote,
  ResultsPanel,
  type ResultsPlace,
  ResultsTrouble,
} from "../controls/ResultsPanel";
import { chipCategory } from "../points/wanted";
import { chipSearch, chooseFound, lookAgain, lookFarther, MOST_MINS, resetChips } from "./chipSearch";

/** The nearest places of the chosen category. */
export function FoundPlaces({ place }: { place: ResultsPlace }) {
  const cat = useSource(chipCategory);
  const { mins, isWaiting, found, trouble } = useSource(chipSearch);
  // Back online, a search that failed is repeated; `lookAgain` ignores the call if there was no
  // trouble. The effect returns what `onChange` gives, which ends the listening.
  useEffect(() => netState.onChange((state) => state === "online" && lookAgain()), []);
  // Below the hooks, which have to run in the same order at every render.
  if (!cat) return null;
  // `found` is null without an answer and empty when nothing is near, so only the latter says so.
  // During a farther search the old rows stay. Its link leads from 15 to 30 to 60 minutes and then
  // goes.
  return (
    <ResultsPanel
      place={place}
      title={t("chip_head", { cat: labelOf(cat), n: mins })}
      isSearching={isWaiting}
      onClose={resetChips}
      testID="found"
    >
      {trouble && <ResultsTrouble trouble={trouble} onRetry={lookAgain} testID="found-retry" />}
      {found?.length === 0 && !isWaiting && <ResultsNote text={t("chip_none", { n: mins })} />}
      {found?.map((item, row) => (
        <ResultRow
          key={row}
          emoji={item.emoji ?? ""}
          name={item.name || item.label || labelOf(cat)}
          cost={[t("chip_min", { n: item.mins ?? 0 }), item.dist].filter(Boolean).join(" · ")}
          onPress={() => chooseFound(item)}
          testID={`found-${row}`}
        />
      ))}
      {found && mins < MOST_MINS && (
        <Link size={FS.base} title={t("chip_farther")} onPress={lookFarther} testID="found-farther" />
      )}
    </ResultsPanel>
  );
}
