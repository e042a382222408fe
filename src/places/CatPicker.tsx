// The one way to choose a place's category: a field with the choice, and a sheet with all there are.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../core/screens/useSource";
import { bySection, categoryList, emojiOf, labelOf, type PoiCategory } from "../drive/categories";
import { t } from "../i18n/engine";
import { Icon } from "../ui/icons/Icon";
import { ChoiceRow, Heading, MenuCard, Sheet, Tap, Txt } from "../ui/kit";
import { FS, type Palette, R, SP, TAP, usePalette } from "../ui/theme";

/**
 * Offered in this order as the first section, whatever the server's list holds.
 */
const BUSINESS_CATS = ["coworking", "business_center", "office", "conference_hall", "business"];
/** Until the server's list was there once. */
const FALLBACK_CATS = [...BUSINESS_CATS, "beach", "waterfall", "viewpoint", "attraction"];

/**
 * The field and the sheet's choices share these. The owner keeps the value: a choice is only
 * reported, and the field changes once the new value is passed in.
 */
interface CatPickerProps {
  /** The key of a category, or "" for none. */
  value?: string | null;
  /**
   * Receives "" when no category was chosen and `customKey` for the user's own words.
   */
  onChange: (key: string) => void;
  title: string;
  /** Offers no category as the first choice. */
  allowNone?: boolean;
  /** Stands for a category in the user's own words, the last choice. */
  customKey?: string;
  /**
   * Colours to use in place of the usual palette, handed down to the field, the sheet and its
   * rows.
   */
  c?: Palette;
  /**
   * Also the beginning of each row's id: "cat-picker" gives "cat-picker-beach", and
   * "cat-picker-none" for no category.
   */
  testID?: string;
}

/**
 * Builds the sheet's sections as pairs of a title and its keys, with the business ones in front.
 */
function sectionsOf(
  categories: readonly PoiCategory[],
): readonly (readonly [title: string, keys: string[]])[] {
  const business = t("cat_tab_business");
  if (categories.length === 0) return [[business, FALLBACK_CATS]];
  // Without this filter a key such as "office" would be offered twice, once above and once in the
  // server's own section.
  const others = bySection(categories.filter(({ key }) => !BUSINESS_CATS.includes(key)));
  return [
    [business, BUSINESS_CATS],
    ...[...others].map(([title, its]) => [title, its.map(({ key }) => key)] as const),
  ];
}

export function CatPicker({
  value,
  onChange,
  title,
  allowNone = false,
  customKey,
  c: own,
  testID = "cat-picker",
}: CatPickerProps) {
  const c = usePalette(own);
  // A label may arrive later than the field.
  useSource(categoryList);
  const [isOpen, setOpen] = useState(false);
  // The first test matters when neither is given: undefined equals undefined, and an empty field
  // would pass for a custom one.
  const isCustom = Boolean(value) && value === customKey;
  // Empty for no choice and for the user's own words, and then no sign is drawn.
  const emoji = value && !isCustom ? emojiOf(value) : "";
  return (
    <>
      <Tap
        onPress={() => setOpen(true)}
        aria-expanded={isOpen}
        testID={testID}
        style={[styles.field, { backgroundColor: c.card2, borderColor: c.line }]}
      >
        {emoji !== "" && <Emoji sign={emoji} />}
        <Txt c={c} size={FS.md} color={value ? c.ink : c.hint} numberOfLines={1} style={styles.label}>
          {isCustom ? t("places_cat_custom") : value ? labelOf(value) : t("cat_pick_ph")}
        </Txt>
        <Icon name="chevron-down" color={c.muted} size={18} />
      </Tap>
      <Sheet open={isOpen} title={title} onClose={() => setOpen(false)} c={c}>
        <Choices
          c={c}
          value={value}
          allowNone={allowNone}
          customKey={customKey}
          testID={testID}
          onChange={(key) => {
            // Closes first, so the sheet is on its way out whatever the owner does with the key.
            setOpen(false);
            onChange(key);
          }}
        />
      </Sheet>
    </>
  );
}

type ChoicesProps = Omit<CatPickerProps, "title">;

function Choices({ value, onChange, allowNone, customKey, c, testID }: ChoicesProps) {
  // Read through the source, so an open sheet goes from the fallback to the full list as soon as
  // that arrives.
  const categories = useSource(categoryList);
  // A plain function, not a component: the rows it returns carry their own key. An empty emoji
  // leaves the sign out.
  const row = (key: string, label: string, emoji: string, isLast: boolean) => (
    <ChoiceRow
      key={key}
      c={c}
      title={label}
      on={key === value}
      onPress={() => onChange(key)}
      last={isLast}
      testID={`${testID}-${key || "none"}`}
    >
      {emoji !== "" && <Emoji sign={emoji} />}
    </ChoiceRow>
  );
  // No category and the user's own words each stand in a card of one row, which is therefore also
  // its last. In the sections between them the last row is found by its index, so 4 is the last of
  // five.
  return (
    <View role="radiogroup" style={styles.sections}>
      {allowNone && <MenuCard c={c}>{row("", t("cat_pick_none"), "", true)}</MenuCard>}
      {sectionsOf(categories).map(([section, keys]) => (
        <View key={section} style={styles.section}>
          {section !== "" && <Heading c={c} title={section} />}
          <MenuCard c={c}>
            {keys.map((key, index) => row(key, labelOf(key), emojiOf(key), index === keys.length - 1))}
          </MenuCard>
        </View>
      ))}
      {customKey && <MenuCard c={c}>{row(customKey, t("places_cat_custom"), "✏️", true)}</MenuCard>}
    </View>
  );
}

/**
 * Hidden from screen readers, because the label beside it already names the category.
 */
const Emoji = ({ sign }: { sign: string }) => (
  <Txt size={FS.lg} aria-hidden>
    {sign}
  </Txt>
);

/**
 * The label takes the width that is left, which keeps the arrow at the end of the field.
 */
const styles = StyleSheet.create({
  field: {
    minHeight: TAP,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
  },
  label: { flex: 1 },
  sections: { gap: SP.s4 },
  section: { gap: SP.s2 },
});
