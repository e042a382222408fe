// The categories by their sections, each with its switches, and one line that switches them all.
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../core/screens/useSource";
import { type TextKey, t } from "../i18n/engine";
import { device } from "../platform/device";
import { Card, Check, Heading, Txt } from "../ui/kit";
import { SP, TAP, usePalette } from "../ui/theme";
import {
  bySection,
  type CategorySwitches,
  categoryList,
  changeSwitches,
  type Switches,
  switches,
} from "./categories";

type Which = keyof CategorySwitches;

/** A switch that each category has, named where there are several. */
export interface Column {
  /**
   * Also serves as the React key and the end of the test id, so a column may stand only once in
   * `columns`.
   */
  column: Which;
  /**
   * Without it the box has no text beside it, takes the `bare` style, and its name is that of the
   * row alone.
   */
  labelKey?: TextKey;
}

/**
 * Takes the change first and the switches later; the result is a new object with the same keys,
 * and `now` itself stays untouched.
 */
const forAll = (how: (one: CategorySwitches) => CategorySwitches) => (now: Switches) =>
  Object.fromEntries(Object.entries(now).map(([key, one]) => [key, how(one)]));

/**
 * Inverts what is stored by the time the change runs, not what the row was drawn with: two quick
 * touches on an off switch give on, then off.
 */
const flip = (key: string, column: Which) =>
  changeSwitches((now) => {
    // Undefined when the list no longer holds the key, for instance after a change of language;
    // the switches then go back as they came, and no partial entry is made.
    const one = now[key];
    return one ? { ...now, [key]: { ...one, [column]: !one[column] } } : now;
  });

/** All on, unless they all are already. */
const flipAll = (column: Which) =>
  changeSwitches((now) => {
    // With `fuel` on and `cave` off, `every` gives false, so both end on; at the next press it
    // gives true and both go off. The other columns of each category keep their values.
    const on = !Object.values(now).every((one) => one[column]);
    return forAll((one) => ({ ...one, [column]: on }))(now);
  });

/** `columns` stay the same ones. */
export function CategoryTable({ columns }: { columns: readonly Column[] }) {
  // Listening to this source starts the loading of the list; until it arrives the list is empty
  // and only the line for all is drawn.
  const categories = useSource(categoryList);
  const now = useSource(switches);
  // Each row gets its switches as three booleans, not as `now[key]`: the switches are built anew
  // after a change, and `memo` would take a new object for a changed prop and draw every row. For
  // the same reason `columns` has to be the same array each time.
  return (
    <>
      <Card style={styles.rows}>
        <SelectAll columns={columns} now={now} />
      </Card>
      {[...bySection(categories)].map(([section, its]) => (
        <View key={section} style={styles.section}>
          {section !== "" && <Heading title={section} />}
          <Card style={styles.rows}>
            {its.map(({ key, label, emoji }, index) => (
              <CategoryRow
                key={key}
                columns={columns}
                id={key}
                label={label}
                emoji={emoji}
                v={now[key]?.v ?? false}
                n={now[key]?.n ?? false}
                m={now[key]?.m ?? false}
                isLast={index === its.length - 1}
              />
            ))}
          </Card>
        </View>
      ))}
    </>
  );
}

/**
 * Tells several boxes of one row apart: the category's label, a colon, then the column's label.
 */
const nameOf = (what: string, labelKey: TextKey | undefined): string =>
  labelKey ? `${what}: ${t(labelKey)}` : what;

function SelectAll({ columns, now }: { columns: readonly Column[]; now: Switches }) {
  const all = Object.values(now);
  return (
    <View style={styles.row}>
      <Txt weight="700" style={styles.label}>
        {t("select_all")}
      </Txt>
      <View style={styles.switches}>
        {columns.map(({ column, labelKey }) => {
          // Of three categories, none on shows the box empty, one or two show it mixed, three show
          // it ticked. The test for `count > 0` keeps an empty list, where 0 equals 0, from
          // showing as ticked.
          const count = all.filter((one) => one[column]).length;
          return (
            <View key={column} style={!labelKey && styles.bare}>
              <Check
                label={labelKey && t(labelKey)}
                name={nameOf(t("select_all"), labelKey)}
                value={count > 0 && count === all.length}
                mixed={count > 0 && count < all.length}
                onChange={() => void flipAll(column)}
                testID={`all-${column}`}
              />
            </View>
          );
        })}
      </View>
    </View>
  );
}

/**
 * The switches come as flat props; the row gathers them again as `on` and picks one by
 * `on[column]`.
 */
interface CategoryRowProps extends CategorySwitches {
  columns: readonly Column[];
  id: string;
  label: string;
  emoji: string;
  isLast: boolean;
}

/** Dozens of them stand on the screen: a touch draws only the one that it changes. */
const CategoryRow = memo(function CategoryRow({
  columns,
  id,
  label,
  emoji,
  isLast,
  ...on
}: CategoryRowProps) {
  const c = usePalette();
  return (
    <View
      style={[styles.row, !isLast && { borderBottomWidth: StyleSheet.hairlineWidth, borderColor: c.line }]}
    >
      {emoji !== "" && <Txt style={styles.emoji}>{emoji}</Txt>}
      <Txt style={styles.label}>{label}</Txt>
      <View style={styles.switches}>
        {columns.map(({ column, labelKey }) => (
          <View key={column} style={!labelKey && styles.bare}>
            <Check
              label={labelKey && t(labelKey)}
              name={nameOf(label, labelKey)}
              value={on[column]}
              onChange={() => void flip(id, column)}
              testID={`cat-${id}-${column}`}
            />
          </View>
        ))}
      </View>
    </View>
  );
});

/**
 * The label's base width is worked out once, when this module loads: at a font scale of 1.5 it is
 * 92 * 1.5 = 138, which makes the switches wrap sooner.
 */
const styles = StyleSheet.create({
  section: { gap: SP.s2 },
  rows: { paddingVertical: 0, gap: 0 },
  // Where the phone writes large, the switches go below the name.
  row: {
    minHeight: TAP,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    columnGap: SP.s3,
    paddingVertical: SP.s1,
  },
  // Its letters are wider than the face's own.
  emoji: { minWidth: 22, marginRight: -SP.s1 },
  label: { flexGrow: 1, flexShrink: 1, flexBasis: 92 * device.window().fontScale },
  switches: { flexDirection: "row", gap: SP.s3, marginLeft: "auto" },
  // The box, not the room for the finger around it, stands at the edge.
  bare: { marginRight: -SP.s3 },
});
