/*
 * Lets the seller choose a category, or merely names it when no onChange is given, as MarketSell
 * does for a listing that already exists.
 */
import { t } from "../../i18n/engine";
import { Card, Chips, Heading, Txt } from "../../ui/kit";
import type { MarketCategory } from "../api";
import { catOf } from "../categories";

interface CategoryCardProps {
  categories: readonly MarketCategory[];
  value: string;
  /** Missing where it stays as it is. */
  onChange: ((key: string) => void) | undefined;
}

export function CategoryCard({ categories, value, onChange }: CategoryCardProps) {
  // A key that is no longer among the categories is shown as it stands, so the card is not left
  // blank.
  return (
    <Card>
      <Heading title={`${t("mk_cat")} *`} />
      {onChange ? (
        <Chips
          items={categories.map(({ key, name }) => ({ key, label: name }))}
          value={value}
          onChange={onChange}
          testID="sell-cat"
        />
      ) : (
        <Txt>{catOf(categories, value)?.name ?? value}</Txt>
      )}
    </Card>
  );
}
