/*
 * Lists the vacancies of the business with buttons to edit and delete them, and holds the one
 * editor sheet that serves both new and existing ones. The list is read from the shared vacancies
 * source, so the card keeps no copy of its own. Results of saving and deleting go to the profile's
 * status line; the editor shows its own save errors.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Btn, Card, FirstOf, Heading, IconBtn, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import type { Vacancy } from "../api";
import { deleteVacancy, isClosed, vacancies } from "../data/vacancies";
import { tell } from "./status";
import { VacancyEditorSheet, vacancyErrText } from "./VacancyEditorSheet";
import { VacancyFacts } from "./VacancyFacts";

const FIRST = 20;

/** The vacancies that the business has, and the way to write one. */
export function VacancyCard() {
  const c = usePalette();
  // Missing until loaded. The note that there are none waits for a real empty list, whereas
  // FirstOf is simply given no rows.
  const { value } = useSource(vacancies);
  // The vacancy and the open flag are kept apart: closing changes the flag alone, so the sheet
  // does not turn from "edit" to "new" while it goes away.
  const [edited, setEdited] = useState<{ vacancy: Vacancy | null; isOpen: boolean }>({
    vacancy: null,
    isOpen: false,
  });
  // Null opens an empty form for a new vacancy.
  const edit = (vacancy: Vacancy | null) => setEdited({ vacancy, isOpen: true });

  async function remove({ id }: Vacancy): Promise<void> {
    // Deleting goes by id, so a vacancy that has none is left as it is and no request is made.
    if (id === undefined) return;
    // What comes back is the refusal, so an empty result means that the vacancy was deleted.
    const refusal = await deleteVacancy(id);
    if (refusal) tell(vacancyErrText(refusal), "danger");
    else tell(t("vac_deleted"));
  }
  return (
    <Card testID="biz-vacancies">
      <Heading icon="briefcase" title={t("vac_heading")} />
      {value?.length === 0 && <Txt dim>{t("vac_none")}</Txt>}
      <FirstOf
        items={value ?? []}
        first={FIRST}
        keyOf={({ id, title }) => String(id ?? title)}
        draw={(vacancy) => (
          <View style={[styles.one, { backgroundColor: c.card2 }]}>
            <View style={styles.head}>
              <View style={styles.name}>
                <Txt weight="800">{vacancy.title}</Txt>
                {vacancy.category ? (
                  <Txt size={FS.sm} color={c.accent}>
                    {vacancy.category}
                  </Txt>
                ) : null}
              </View>
              <IconBtn icon="edit" label={t("vac_edit")} onPress={() => edit(vacancy)} />
              <IconBtn
                icon="trash"
                label={t("vac_delete")}
                color={c.danger}
                onPress={() => void remove(vacancy)}
              />
            </View>
            <VacancyFacts vacancy={vacancy} status={t(isClosed(vacancy) ? "vac_closed" : "vac_active")} />
          </View>
        )}
      />
      <Btn block icon="plus" title={t("places_add_btn")} onPress={() => edit(null)} testID="vac-add" />
      <VacancyEditorSheet
        open={edited.isOpen}
        vacancy={edited.vacancy}
        onClose={() => setEdited((now) => ({ ...now, isOpen: false }))}
        onSaved={() => tell(t("vac_saved"))}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  one: { gap: SP.s2, padding: SP.s3, borderRadius: R.sm },
  head: { flexDirection: "row", alignItems: "flex-start", gap: SP.s1 },
  name: { flex: 1, gap: 2 },
});
