/*
 * Stands between a list of businesses and the sheets over it. Each opening fetches the public
 * record of the pressed row, while the detail sheet already shows what the row itself says. From
 * there control goes to the application sheet or, by way of a handoff, to the map.
 */
import { useEffect, useState } from "react";
import { failed } from "../../core/asking/server";
import { placeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import type { CatalogItem } from "../../places/api";
import type { BusinessSheetProps } from "../../places/catalog/CatalogScreen";
import { type PublicBusiness, publicBusinessGet, type Vacancy } from "../api";
import { useOpening } from "../requests/useOpening";
import { VacancyApplySheet } from "../requests/VacancyApplySheet";
import { BusinessDetailSheet } from "./BusinessDetailSheet";

/**
 * Without a slug the id serves, less its prefix: "biz:12" gives "12".
 */
const slugOf = ({ slug, id }: CatalogItem): string => slug || id.replace(/^biz:/, "");

/** The business that was pressed in a list, over that list, and the way to apply there. */
export function BusinessCard({ row: pressed, onClose }: BusinessSheetProps) {
  const { open } = useNav();
  const { isOpen, value: row, count } = useOpening(pressed);
  /** What the server said at which opening. */
  const [answer, setAnswer] = useState<{ count: number; record: PublicBusiness | null } | null>(null);
  const [vacancy, setVacancy] = useState<Vacancy | null>(null);
  useEffect(() => {
    if (!row) return;
    // A reply that comes after another row or opening took over, or after unmounting, is dropped.
    let isWanted = true;
    void publicBusinessGet(slugOf(row)).then((reply) => {
      if (isWanted) setAnswer({ count, record: failed(reply) ? null : (reply.business ?? null) });
    });
    return () => {
      isWanted = false;
    };
  }, [row, count]);
  // An answer counts only for its own opening: one from opening 1 leaves opening 2 loading. A
  // failed request is an answer too, with a null record, so the spinner stops.
  const isAnswered = answer?.count === count;
  return (
    <>
      <BusinessDetailSheet
        open={isOpen}
        placeItem={row}
        details={isAnswered ? answer.record : null}
        loading={!isAnswered}
        onClose={onClose}
        onApplyVacancy={(wanted) => {
          // The vacancy is held here and not in the detail sheet, so it outlives the closing of
          // that sheet.
          onClose();
          setVacancy(wanted);
        }}
        onShowOnMap={(at, name) => {
          onClose();
          placeHandoff.set({ ...at, name, cat: "business" });
          open("place");
        }}
      />
      <VacancyApplySheet vacancy={vacancy} onClose={() => setVacancy(null)} />
    </>
  );
}
