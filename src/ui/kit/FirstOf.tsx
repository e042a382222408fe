import { Fragment, type ReactNode, useState } from "react";
import { t } from "../../i18n/engine";
import { Link } from "./Link";

interface FirstOfProps<Item> {
  items: readonly Item[];
  /** How many stand there until more are asked for. */
  first: number;
  keyOf: (item: Item) => string;
  draw: (item: Item) => ReactNode;
}

/** So many more come with each touch: all of a long list at once would hold up the phone. */
const MORE = 50;

/** For a list within a card, which would push away what stands below it. */
export function FirstOf<Item>({ items, first, keyOf, draw }: FirstOfProps<Item>) {
  const [count, setCount] = useState(first);
  return (
    <>
      {items.slice(0, count).map((item) => (
        <Fragment key={keyOf(item)}>{draw(item)}</Fragment>
      ))}
      {items.length > count && <Link title={t("catalog_more")} onPress={() => setCount(count + MORE)} />}
    </>
  );
}
