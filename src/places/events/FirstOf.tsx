import { Fragment, type ReactNode, useState } from "react";
import { t } from "../../i18n/engine";
import { Link } from "../../ui/kit";

interface FirstOfProps<Item> {
  items: readonly Item[];
  /** How many stand there until all are asked for. */
  first: number;
  keyOf: (item: Item) => string;
  draw: (item: Item) => ReactNode;
}

/** For a list within a card, which would push away what stands below it. */
export function FirstOf<Item>({ items, first, keyOf, draw }: FirstOfProps<Item>) {
  const [showsAll, setShowsAll] = useState(false);
  return (
    <>
      {(showsAll ? items : items.slice(0, first)).map((item) => (
        <Fragment key={keyOf(item)}>{draw(item)}</Fragment>
      ))}
      {items.length > first && !showsAll && (
        <Link title={t("catalog_more")} onPress={() => setShowsAll(true)} />
      )}
    </>
  );
}
