/*
 * Lets somebody search the vacancies that businesses offer and apply to one of them. What is typed
 * passes through a pause before it becomes the query, so the server is asked about the settled
 * words and not about each letter. The answer is then narrowed on the device by the same words,
 * and the rows come from that narrowed list. Pressing a row's button puts its vacancy into the
 * state that the apply sheet reads, and a successful application loads the list again.
 */
import { memo, useCallback, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { afterPause } from "../../core/screens/afterPause";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { createState, type State } from "../../core/state/state";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Field, Heading, List, ScreenState, Tag, Txt, useLoaded } from "../../ui/kit";
import { FS, R, SP, tint, usePalette } from "../../ui/theme";
import { publicVacanciesGet, type Vacancy } from "../api";
import { VacancyApplySheet } from "../requests/VacancyApplySheet";
import { Failed } from "./Failed";
import { matching } from "./matching";
import { payText } from "./pay";

/**
 * The field stops at this length, and the query is trimmed before it is sent, so the server gets
 * at most 100 characters.
 */
const QUERY_CHARS = 100;
/**
 * One shared empty list. While an error stands, the rows are this very array even if the words
 * change, so the list sees no new reference.
 */
const NONE: readonly Vacancy[] = [];
/**
 * The title stands in where there is no id. An id of 0 would be kept and give "0", because ??
 * passes over null and undefined alone.
 */
const keyOf = ({ id, title }: Vacancy): string => String(id ?? title);

/**
 * Builds the state of one search. The order matters: the query is derived from the typed text, and
 * the loader reads the query.
 */
function createSearch() {
  const typed = createState("");
  const query = afterPause(typed);
  const found = createLoader<readonly Vacancy[]>({
    async ask() {
      // Read at the moment of asking, so a retry or the reload after an application sends the
      // newest words.
      const reply = await publicVacanciesGet({ query: query.read().trim() });
      // A failure goes back whole, for the loader to keep as its error. A good reply without a
      // list becomes an empty one, which is truthy, so the screen says that there are no jobs and
      // doesn't stay busy.
      return failed(reply) ? reply : (reply.vacancies ?? []);
    },
  });
  return { typed, query, found };
}

/** Work that businesses offer. It fills its sheet. */
export function VacanciesScreen() {
  // The function is handed over uncalled, so React makes the state when the screen mounts and
  // keeps it through later draws.
  const [{ typed, query, found }] = useState(createSearch);
  const { value, error } = useLoaded(found, { eachOpening: true, changes: query });
  const words = useSource(query);
  // An error empties the rows even if an earlier answer is still held, which leaves the place to
  // the message with its retry.
  const rows = useMemo(() => (error ? NONE : matching(value ?? NONE, words)), [error, value, words]);
  const [wanted, setWanted] = useState<Vacancy | null>(null);
  // Kept the same between draws, as setWanted is, so that the memo of the rows can hold.
  const draw = useCallback((vacancy: Vacancy) => <VacancyRow vacancy={vacancy} onApply={setWanted} />, []);
  return (
    <>
      <List
        items={rows}
        keyOf={keyOf}
        renderItem={draw}
        header={<Search typed={typed} />}
        empty={
          error ? (
            <Failed text={t("job_load_err")} onRetry={() => void found.load()} />
          ) : value ? (
            <ScreenState icon="briefcase" text={t("job_none")} testID="jobs-none" />
          ) : (
            <ScreenState busy />
          )
        }
        testID="jobs-rows"
      />
      <VacancyApplySheet
        vacancy={wanted}
        onClose={() => setWanted(null)}
        onSuccess={() => void found.load()}
      />
    </>
  );
}

/** Apart, so that no typed letter draws the whole list. */
function Search({ typed }: { typed: State<string> }) {
  return (
    <Card style={styles.search}>
      <Heading title={t("job_find_title")} />
      <Field
        placeholder={t("job_find_ph")}
        value={useSource(typed)}
        onChange={typed.set}
        maxLength={QUERY_CHARS}
        testID="jobs-query"
      />
    </Card>
  );
}

interface VacancyRowProps {
  vacancy: Vacancy;
  onApply: (vacancy: Vacancy) => void;
}

/**
 * The memo works because filtering keeps the vacancy objects themselves: a row that stays in the
 * narrowed list gets the same props.
 */
const VacancyRow = memo(function VacancyRow({ vacancy, onApply }: VacancyRowProps) {
  const c = usePalette();
  // Somebody's own vacancy gets a tag in place of the button, so nobody applies to themselves from
  // here.
  const { id, title, city, description, isOwn } = vacancy;
  return (
    <Card testID={`job-${id}`}>
      <View style={styles.head}>
        <View style={[styles.sign, { backgroundColor: tint(c.accent) }]}>
          <Icon name="briefcase" color={c.accent} size={22} />
        </View>
        <View style={styles.texts}>
          <Txt weight="800">{title}</Txt>
          <Txt size={FS.sm} weight="700" color={c.accent}>{`💰 ${payText(vacancy)}`}</Txt>
        </View>
      </View>
      {city ? <Txt size={FS.sm} dim>{`📍 ${city}`}</Txt> : null}
      {description ? <Txt numberOfLines={3}>{description}</Txt> : null}
      <View style={[styles.foot, { borderColor: c.line }]}>
        {isOwn ? (
          <Tag label={t("job_own")} />
        ) : (
          <Btn
            block
            variant="primary"
            title={t("job_apply")}
            onPress={() => onApply(vacancy)}
            testID={`job-apply-${id}`}
          />
        )}
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  search: { marginBottom: SP.s3 },
  head: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  sign: { width: 44, height: 44, alignItems: "center", justifyContent: "center", borderRadius: R.sm },
  texts: { flex: 1, gap: 2 },
  foot: { paddingTop: SP.s3, borderTopWidth: StyleSheet.hairlineWidth },
});
