/*
 * Searches unnamed candidates and lets a business ask them for contact. One search object per
 * mounted screen holds the typed filter and the loader that reads it; a pause in typing, the
 * filter button, a retry and a successful request all lead to that same loader. Pressing a row's
 * button puts its profile into the screen's state, which feeds the request sheet together with the
 * user's own vacancies that are not closed. After success the list is loaded again, so that the
 * row shows its new standing.
 */
import { memo, useCallback, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { afterPause } from "../../core/screens/afterPause";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { createState, setFields } from "../../core/state/state";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Field, Heading, Labelled, List, ScreenState, Tag, Txt, useLoaded } from "../../ui/kit";
import { FS, R, SP, tint, usePalette } from "../../ui/theme";
import { BusinessContactButtons } from "../../ui/widgets/BusinessContactButtons";
import { type GhostProfile, ghostProfilesGet, type Vacancy } from "../api";
import { isClosed, vacancies } from "../data/vacancies";
import { HandshakeRequestSheet, whereAndPay } from "../requests/HandshakeRequestSheet";
import { Failed } from "./Failed";
import { Skills } from "./Skills";

const VIOLET = "#8957e5";
const FILTER_CHARS = 100;
/**
 * Counted after everything but digits is dropped: "20,000 THB" becomes "20000". The largest amount
 * is therefore 999999999, which a number holds exactly.
 */
const PAY_DIGITS = 9;
/**
 * One shared empty list, so that renders without results pass the same reference and not a new
 * array each time.
 */
const NONE: readonly GhostProfile[] = [];
const NO_VACANCIES: readonly Vacancy[] = [];
const keyOf = ({ candidateUid }: GhostProfile): string => candidateUid;

/**
 * The parts belong together: the loader reads this very filter, and settled follows it.
 */
function createSearch() {
  const filter = createState({ query: "", city: "", minSalary: "" });
  const found = createLoader<readonly GhostProfile[]>({
    async ask() {
      // Read at the moment of asking, so a retry or reload goes by what the fields hold now, not
      // by what they held at the first search. Spaces around the texts are cut here and stay in
      // the fields; an empty pay becomes 0.
      const { query, city, minSalary } = filter.read();
      const reply = await ghostProfilesGet({
        query: query.trim(),
        city: city.trim(),
        minSalary: Number(minSalary),
      });
      return failed(reply) ? reply : (reply.items ?? []);
    },
  });
  // The raw filter changes with every letter; settled is what the screen loads by, to spare the
  // server a request for each of them.
  return { filter, settled: afterPause(filter), found };
}

/** People who look for work and stay unnamed until they agree. It fills its sheet. */
export function SpecialistsScreen() {
  // The function itself is passed, not its result, so React calls it for the first render only,
  // and the filter and the loader last as long as the screen.
  const [{ filter, settled, found }] = useState(createSearch);
  const { value, error } = useLoaded(found, { eachOpening: true, changes: settled });
  const { value: own } = useLoaded(vacancies, { eachOpening: true });
  // Closed vacancies are not offered in the request sheet. Until the user's own vacancies have
  // loaded, the list is the shared empty one; memo keeps the reference the same while they do not
  // change.
  const open = useMemo(() => own?.filter((vacancy) => !isClosed(vacancy)) ?? NO_VACANCIES, [own]);
  const [asked, setAsked] = useState<GhostProfile | null>(null);
  // Kept the same between renders so that the memoized rows can skip theirs, for example when the
  // request sheet opens. The empty dependency list is enough, as React never changes setAsked.
  const draw = useCallback(
    (profile: GhostProfile) => <SpecialistRow profile={profile} onAsk={setAsked} />,
    [],
  );
  // An error empties the rows even if earlier ones are held, because the failure text can appear
  // only in the place of an empty list. There the error is tested first, then an answer without
  // people, and what remains is still loading. The filters are the list's header, so they stay
  // usable in all three cases.
  return (
    <>
      <List
        items={error ? NONE : (value ?? NONE)}
        keyOf={keyOf}
        renderItem={draw}
        header={<Filters filter={filter} onApply={found.load} />}
        empty={
          error ? (
            <Failed text={t("spec_load_err")} onRetry={() => void found.load()} />
          ) : value ? (
            <ScreenState icon="users" text={t("spec_none")} testID="specs-none" />
          ) : (
            <ScreenState busy />
          )
        }
        testID="specs-rows"
      />
      <HandshakeRequestSheet
        found={found}
        candidate={asked}
        vacancies={open}
        onClose={() => setAsked(null)}
        onSuccess={() => void found.load()}
      />
    </>
  );
}

interface FiltersProps {
  filter: ReturnType<typeof createSearch>["filter"];
  /**
   * The loader's own load, for whoever does not want to wait for the pause.
   */
  onApply: () => Promise<void>;
}

function Filters({ filter, onApply }: FiltersProps) {
  // The filter is followed here and not in the screen, so typing redraws this card without the
  // list around it.
  const { query, city, minSalary } = useSource(filter);
  return (
    <Card style={styles.filters}>
      <Heading title={t("spec_title")} />
      <Field
        placeholder={t("spec_skill_ph")}
        value={query}
        onChange={(text) => setFields(filter, { query: text })}
        maxLength={FILTER_CHARS}
        testID="specs-query"
      />
      <View style={styles.line}>
        <Field
          placeholder={t("spec_city_ph")}
          value={city}
          onChange={(text) => setFields(filter, { city: text })}
          maxLength={FILTER_CHARS}
          style={styles.city}
          testID="specs-city"
        />
        <Field
          placeholder={t("spec_pay_ph")}
          keyboardType="number-pad"
          value={minSalary}
          onChange={(text) => setFields(filter, { minSalary: text.replace(/\D/g, "").slice(0, PAY_DIGITS) })}
          style={styles.pay}
          testID="specs-pay"
        />
      </View>
      <Btn block title={t("spec_filter")} onPress={() => void onApply()} testID="specs-apply" />
    </Card>
  );
}

interface SpecialistRowProps {
  profile: GhostProfile;
  onAsk: (profile: GhostProfile) => void;
}

/**
 * Skips drawing while profile and onAsk are the same references. A reload brings new profile
 * objects, and the rows are drawn again.
 */
const SpecialistRow = memo(function SpecialistRow({ profile, onAsk }: SpecialistRowProps) {
  const c = usePalette();
  const { candidateUid, experience, education, skills, handshakeStatus, acceptedContacts } = profile;
  // A name is taken only after the candidate has accepted. In any other case, or when the accepted
  // contacts have no name, the row falls back to the anonymous caption.
  const name = handshakeStatus === "accepted" ? acceptedContacts?.displayName : "";
  return (
    <Card testID={`spec-${candidateUid}`}>
      <View style={styles.head}>
        <View style={[styles.sign, { backgroundColor: tint(VIOLET) }]}>
          <Icon name="shield" color={VIOLET} size={22} />
        </View>
        <View style={styles.texts}>
          <Txt weight="800">{name || t("spec_anon")}</Txt>
          <Txt size={FS.sm} weight="700" color={c.accent}>
            {whereAndPay(profile)}
          </Txt>
        </View>
      </View>
      {experience ? (
        <Labelled caption={t("spec_experience")}>
          <Txt>{experience}</Txt>
        </Labelled>
      ) : null}
      {education ? (
        <Labelled caption={t("spec_education")}>
          <Txt dim>{education}</Txt>
        </Labelled>
      ) : null}
      <Skills skills={skills} />
      <View style={[styles.foot, { borderColor: c.line }]}>
        <Standing profile={profile} onAsk={onAsk} />
      </View>
    </Card>
  );
});

/** How the user's request to them stands, and what can be done. */
function Standing({ profile, onAsk }: SpecialistRowProps) {
  const { open } = useNav();
  const { isOwn, handshakeStatus, acceptedContacts, candidateUid } = profile;
  // Comes before any status: users get no button to ask themselves.
  if (isOwn) return <Tag label={t("spec_own")} />;
  // Both are needed, as the contact buttons have nothing to show without the contacts.
  if (handshakeStatus === "accepted" && acceptedContacts) {
    return (
      <>
        <Txt weight="700">{t("spec_opened")}</Txt>
        <BusinessContactButtons contacts={acceptedContacts} />
        <Btn block title={t("spec_answer_in_dm")} onPress={() => open("dm")} />
      </>
    );
  }
  // A refusal is final here: neither the button nor the hint follows.
  if (handshakeStatus === "rejected") return <Tag label={t("spec_refused")} />;
  // A pending request shows a tag in place of the button, so it cannot be sent twice from this
  // row. The hint stands under both, centred below the button but not below the tag.
  return (
    <>
      {handshakeStatus === "pending" ? (
        <Tag label={t("spec_sent")} testID="spec-sent" />
      ) : (
        <Btn
          block
          variant="primary"
          title={t("spec_contact")}
          onPress={() => onAsk(profile)}
          testID={`spec-ask-${candidateUid}`}
        />
      )}
      <Txt size={FS.sm} dim center={handshakeStatus !== "pending"}>
        {t("spec_contact_hint")}
      </Txt>
    </>
  );
}

/**
 * The pay field keeps its 120 and the city takes the rest; its zero minWidth lets it shrink below
 * the width of its content on a narrow screen instead of pushing the pay field out.
 */
const styles = StyleSheet.create({
  filters: { marginBottom: SP.s3 },
  line: { flexDirection: "row", gap: SP.s2 },
  city: { flex: 1, minWidth: 0 },
  pay: { width: 120 },
  head: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  sign: { width: 44, height: 44, alignItems: "center", justifyContent: "center", borderRadius: R.sm },
  texts: { flex: 1, gap: 2 },
  foot: { gap: SP.s2, paddingTop: SP.s3, borderTopWidth: StyleSheet.hairlineWidth },
});
