/*
 * Draws the details of a vacancy for both the owner's list and the public preview, leaving out
 * whatever is empty. Only the owner's list passes a status, so the preview shows none.
 */
import { StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { Tag, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import type { Vacancy } from "../api";
import { salaryText } from "../data/vacancies";

interface VacancyFactsProps {
  vacancy: Vacancy;
  /** Stands first, where it matters. */
  status?: string;
}

/** What a vacancy offers and asks for, below its title. */
export function VacancyFacts({ vacancy, status }: VacancyFactsProps) {
  const c = usePalette();
  // The default lets a vacancy without skills be handled like one with an empty list.
  const { employmentType, schedule, description, skills = [] } = vacancy;
  // Worked out before the markup because it also decides whether the first row is drawn: without
  // status, employment type and salary there is no row, and so no empty gap.
  const salary = salaryText(vacancy);
  return (
    <>
      {(status || employmentType || salary) && (
        <View style={styles.line}>
          {status ? <Tag label={status} /> : null}
          {employmentType ? <Tag label={employmentType} color={c.accent} /> : null}
          {salary ? (
            <Txt size={FS.sm} weight="700">
              {salary}
            </Txt>
          ) : null}
        </View>
      )}
      {schedule ? (
        <Txt size={FS.sm} dim>
          {t("vac_schedule_is", { text: schedule })}
        </Txt>
      ) : null}
      {description ? (
        <Txt size={FS.sm} numberOfLines={2}>
          {description}
        </Txt>
      ) : null}
      {skills.length > 0 && (
        <View style={styles.line}>
          {[...new Set(skills)].map((skill) => (
            <Tag key={skill} label={skill} />
          ))}
        </View>
      )}
    </>
  );
}

/**
 * Wraps, so that long tags or many skills continue on a new line and do not run out of the card.
 */
const styles = StyleSheet.create({
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: SP.s2 },
});
