// Two switches for each category: whether the voice speaks of it by itself, and whether it is listed nearby.
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/useSource";
import {
  categoryList,
  changeSwitches,
  defPref,
  list,
  type PoiCategory,
  type Switches,
  switches,
} from "../../drive/categories";
import { t } from "../../i18n/engine";
import { Btn, Card, Check, Heading, showDialog, Txt } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { stashCurrent } from "../presets/presetStore";

/** The map's switches are set among the map's own settings. */
const COLUMNS = [
  { column: "v", labelKey: "col_voice" },
  { column: "n", labelKey: "col_nearby" },
] as const;
type Column = (typeof COLUMNS)[number]["column"];

const forAll = (how: (one: Switches[string]) => Switches[string]) => (now: Switches) =>
  Object.fromEntries(Object.entries(now).map(([key, one]) => [key, how(one)]));

const flip = (key: string, column: Column) =>
  changeSwitches((now) => {
    const one = now[key];
    return one ? { ...now, [key]: { ...one, [column]: !one[column] } } : now;
  });

/** All on, unless they all are already. */
const flipAll = (column: Column) =>
  changeSwitches((now) => {
    const on = !Object.values(now).every((one) => one[column]);
    return forAll((one) => ({ ...one, [column]: on }))(now);
  });

async function reset(): Promise<void> {
  await stashCurrent();
  await changeSwitches(() => Object.fromEntries(list().map((category) => [category.key, defPref(category)])));
}

const askReset = () =>
  showDialog(t("cats_reset"), t("cats_reset_ask"), [
    { text: t("cancel"), style: "cancel" },
    { text: t("cats_reset"), style: "destructive", onPress: () => void reset() },
  ]);

/** In the order in which their first categories are listed. */
function bySection(categories: readonly PoiCategory[]): ReadonlyMap<string, readonly PoiCategory[]> {
  const sections = new Map<string, PoiCategory[]>();
  for (const category of categories) {
    const its = sections.get(category.sect);
    if (its) its.push(category);
    else sections.set(category.sect, [category]);
  }
  return sections;
}

export function CategorySwitches() {
  const categories = useSource(categoryList);
  const now = useSource(switches);
  return (
    <>
      <Card style={styles.rows}>
        <SelectAll now={now} />
      </Card>
      {[...bySection(categories)].map(([section, its]) => (
        <View key={section} style={styles.section}>
          {section !== "" && <Heading title={section} />}
          <Card style={styles.rows}>
            {its.map(({ key, label, emoji }, index) => (
              <CategoryRow
                key={key}
                id={key}
                label={label}
                emoji={emoji}
                v={now[key]?.v ?? false}
                n={now[key]?.n ?? false}
                isLast={index === its.length - 1}
              />
            ))}
          </Card>
        </View>
      ))}
      <Card>
        <Btn block variant="ghost" title={t("cats_reset")} onPress={askReset} testID="cats-reset" />
        <Txt size={FS.cap} dim>
          {t("cats_reset_hint")}
        </Txt>
      </Card>
    </>
  );
}

function SelectAll({ now }: { now: Switches }) {
  const all = Object.values(now);
  return (
    <View style={styles.row}>
      <Txt weight="700" style={styles.label}>
        {t("select_all")}
      </Txt>
      {COLUMNS.map(({ column, labelKey }) => {
        const count = all.filter((one) => one[column]).length;
        return (
          <Check
            key={column}
            label={t(labelKey)}
            name={`${t("select_all")}: ${t(labelKey)}`}
            value={count > 0 && count === all.length}
            mixed={count > 0 && count < all.length}
            onChange={() => void flipAll(column)}
            testID={`all-${column}`}
          />
        );
      })}
    </View>
  );
}

interface CategoryRowProps extends Record<Column, boolean> {
  id: string;
  label: string;
  emoji: string;
  isLast: boolean;
}

/** Dozens of them stand on the screen: a touch draws only the one that it changes. */
const CategoryRow = memo(function CategoryRow({ id, label, emoji, isLast, ...on }: CategoryRowProps) {
  const c = usePalette();
  return (
    <View
      style={[styles.row, !isLast && { borderBottomWidth: StyleSheet.hairlineWidth, borderColor: c.line }]}
    >
      {emoji !== "" && <Txt style={styles.emoji}>{emoji}</Txt>}
      <Txt style={styles.label}>{label}</Txt>
      {COLUMNS.map(({ column, labelKey }) => (
        <Check
          key={column}
          label={t(labelKey)}
          name={`${label}: ${t(labelKey)}`}
          value={on[column]}
          onChange={() => void flip(id, column)}
          testID={`cat-${id}-${column}`}
        />
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  section: { gap: SP.s2 },
  rows: { paddingVertical: 0, gap: 0 },
  row: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s3, paddingVertical: SP.s1 },
  // Its letters are wider than the face's own.
  emoji: { minWidth: 22, marginRight: -SP.s1 },
  label: { flex: 1 },
});
