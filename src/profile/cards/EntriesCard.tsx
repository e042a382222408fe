/*
 * Draws an editable list of workplaces or schools inside a CardFrame. The kind chooses a form and
 * its wording from KINDS, and the rows are worked out from the form's values on each render.
 * Adding, typing and deleting all go back through the frame's `edit`, and the frame's button saves
 * them.
 */
import { StyleSheet, View } from "react-native";
import { type TextKey, t } from "../../i18n/engine";
import { Btn, Field, IconBtn, Txt } from "../../ui/kit";
import { R, SP, usePalette } from "../../ui/theme";
import { asFields, type Entry, education, entriesOn, work } from "../data/fieldCards";
import { CardFrame } from "./CardFrame";

/**
 * `place`, `role` and `years` carry the same names as the parts of an Entry, so one loop can use a
 * part's name for both its value and its placeholder.
 */
interface Words {
  title: TextKey;
  place: TextKey;
  role: TextKey;
  years: TextKey;
  add: TextKey;
}
/**
 * Each key also serves as the CardFrame's `name`, so it has to exist among the card presses as
 * well. Both forms must share the type of `work`, since the rows are drawn by the same code.
 */
const KINDS = {
  work: {
    form: work,
    words: {
      title: "prof_section_work",
      place: "prof_work_company",
      role: "prof_work_position",
      years: "prof_work_years",
      add: "prof_work_add",
    },
  },
  education: {
    form: education,
    words: {
      title: "prof_section_edu",
      place: "prof_edu_school",
      role: "prof_edu_degree",
      years: "prof_edu_years",
      add: "prof_edu_add",
    },
  },
} as const satisfies Record<string, { form: typeof work; words: Words }>;

/** Where somebody has worked, or learnt. */
export function EntriesCard({ kind }: { kind: keyof typeof KINDS }) {
  const c = usePalette();
  const { form, words } = KINDS[kind];
  return (
    <CardFrame title={t(words.title)} name={kind} form={form}>
      {(values, edit) => {
        const entries = entriesOn(values);
        // Typing in a field passes the whole entry with one part replaced, so its other parts are
        // kept. Deleting does not go through here: it sets the entry's own `#id` key to null.
        const put = (entry: Entry) => edit(asFields([entry]));
        const add = () => {
          // The id is the clock's time, or one more than the highest id if that is larger. With an
          // entry 1000 and the clock still at 1000, the new one gets 1001, so two quick presses do
          // not collide. An id that is not a number gives NaN, which `|| 0` turns into 0;
          // otherwise Math.max would return NaN.
          const id = `${Math.max(Date.now(), ...entries.map((one) => Number(one.id) + 1 || 0))}`;
          put({ id, place: "", role: "", years: "" });
        };
        // Rows are keyed by id, so each field stays with its entry when an earlier one is deleted.
        // The visible number is only the position and moves up.
        return (
          <>
            {entries.map((entry, index) => (
              <View key={entry.id} style={[styles.entry, { backgroundColor: c.card2 }]}>
                <View style={styles.head}>
                  <Txt weight="700" style={styles.number}>{`#${index + 1}`}</Txt>
                  <IconBtn
                    icon="trash"
                    label={t("sf_delete")}
                    color={c.danger}
                    onPress={() => edit({ [`#${entry.id}`]: null })}
                  />
                </View>
                {(["place", "role", "years"] as const).map((part) => (
                  <Field
                    key={part}
                    placeholder={t(words[part])}
                    value={entry[part]}
                    onChange={(text) => put({ ...entry, [part]: text })}
                    style={{ backgroundColor: c.card }}
                    testID={`prof-${kind}-${part}-${index}`}
                  />
                ))}
              </View>
            ))}
            <Btn block variant="ghost" title={t(words.add)} onPress={add} testID={`prof-${kind}-add`} />
          </>
        );
      }}
    </CardFrame>
  );
}

const styles = StyleSheet.create({
  entry: { gap: SP.s2, padding: SP.s3, borderRadius: R.md },
  head: { flexDirection: "row", alignItems: "center" },
  number: { flex: 1 },
});
