/*
 * Draws a read-only preview of the profile from two forms: profileForm for the person and
 * businessForm for the business. PublicProfileView takes the names from the form's values and the
 * handle, bio and extra fields from the card inside them. It hands the work and education fields
 * on as JSON strings, which Entries turns into rows, while Business reads its own form. A section
 * with nothing to show leaves out its card or line, so no empty headings appear. Nothing here
 * edits or saves; the one way out is onExit in the foot.
 */
import { StyleSheet, View } from "react-native";
import { businessForm } from "../business/data/businessForm";
import { useSource } from "../core/screens/useSource";
import { type TextKey, t } from "../i18n/engine";
import { Timeline } from "../social/feed/Timeline";
import { Icon } from "../ui/icons/Icon";
import { Card, Heading, Txt } from "../ui/kit";
import { FS, R, SP, usePalette } from "../ui/theme";
import { BadgeChip } from "../ui/widgets/BadgeChip";
import { BusinessContactButtons } from "../ui/widgets/BusinessContactButtons";
import { PreviewFoot } from "../ui/widgets/PreviewFoot";
import { entriesIn, SCHOOL, WORK } from "./data/fieldCards";
import { type FieldKey, shownText } from "./data/fields";
import { profileForm } from "./data/profileForm";
import { ProfileHead } from "./ProfileHead";

/**
 * The order here is the order on the page. `satisfies` checks each field key and label key at
 * compile time, while `as const` keeps the literal types that the comparison with "relationship"
 * and the call to t() rely on.
 */
const LINES = [
  ["hometown", "prof_hometown"],
  ["city", "prof_city"],
  ["relationship", "prof_relationship"],
  ["languages", "prof_languages"],
  ["hobbies", "prof_hobbies"],
] as const satisfies readonly (readonly [FieldKey, TextKey])[];

/**
 * Only "single" has wording that depends on gender: "single" with "male" gives
 * profile_rel_single_m, but "married" with "male" gives the common prof_rel_married. A "single"
 * with any other gender, or none, falls through to prof_rel_single.
 */
function relationshipText(word: string, gender: string): string {
  if (word === "single" && gender === "male") return t("profile_rel_single_m");
  if (word === "single" && gender === "female") return t("profile_rel_single_f");
  const keys: Readonly<Record<string, TextKey>> = {
    single: "prof_rel_single",
    in_rel: "prof_rel_in_rel",
    married: "prof_rel_married",
  };
  const key = keys[word];
  // A word without an entry is shown as it is stored, so an unfamiliar value still gives a
  // readable line instead of a failed lookup.
  return key ? t(key) : word;
}

/** The own profile as other users of the app see it, with what is being typed in its main card. */
export function PublicProfileView({ onExit }: { onExit: () => void }) {
  const { values } = useSource(profileForm);
  const { card } = values;
  const { fields } = card;
  // The extra fields are all read through this helper, so shownText alone decides which string a
  // field yields. The code below takes an empty string to mean there is nothing to show.
  const shown = (key: FieldKey): string => shownText(fields, key);
  // The trim removes the space left by a missing part: "Ann" with no last name gives "Ann", and
  // two empty names give "", which lets the handle take over in the title.
  const name = `${values.displayName} ${values.lastName}`.trim();
  // The union of channels lets the compiler check that every `contact_…` key built here is a real
  // FieldKey.
  const contact = (channel: "phone" | "whatsapp" | "telegram" | "line" | "wechat" | "email") =>
    shown(`contact_${channel}`);
  return (
    <>
      <Card testID="prof-preview">
        <ProfileHead {...values} name={values.displayName.trim() || card.handle || "?"} />
        <Txt size={FS.xl} weight="800" center>
          {name || card.handle || ""}
        </Txt>
        {card.handle ? <Txt dim center>{`@${card.handle}`}</Txt> : null}
        {card.bio ? <Txt center>{card.bio}</Txt> : null}
        {values.statusBadges.length > 0 && (
          <View style={styles.badges}>
            {values.statusBadges.map((badge) => (
              <BadgeChip key={badge} code={badge} on />
            ))}
          </View>
        )}
      </Card>
      <Business />
      <Entries title="prof_section_work" json={shown("work_history")} names={WORK} />
      <Entries title="prof_section_edu" json={shown("education")} names={SCHOOL} />
      <Card>
        <Heading title={t("prof_section_fb")} />
        {LINES.map(([key, label]) => {
          const value = shown(key);
          // "none" counts as unset just like an empty string, and this holds for each of the five
          // lines.
          if (!value || value === "none") return null;
          // Only the relationship is stored as a code word that needs translating; the others are
          // printed as stored. The gender is read just to choose the wording and gets no line of
          // its own.
          const text = key === "relationship" ? relationshipText(value, shown("gender")) : value;
          return <Txt key={key}>{`${t(label)}: ${text}`}</Txt>;
        })}
        <BusinessContactButtons
          title={t("prof_reach")}
          contacts={{
            phone: contact("phone"),
            whatsapp: contact("whatsapp"),
            telegram: contact("telegram"),
            line: contact("line"),
            wechat: contact("wechat"),
            email: contact("email"),
            instagram: shown("contact_instagram"),
            website: shown("contact_website"),
          }}
        />
      </Card>
      {card.handle ? <Timeline kind="user" of={card.handle} isOwner={false} /> : null}
      <PreviewFoot text={t("prof_preview_banner")} onExit={onExit} testID="prof-preview-exit" />
    </>
  );
}

function Business() {
  const c = usePalette();
  const { values } = useSource(businessForm);
  const { exists, isPublic, businessName, businessType, description, workingHours, openVacancies } = values;
  // The card needs a business that exists, is public and has a name or a type. A description or an
  // address alone does not bring it up.
  if (!exists || !isPublic || !(businessName || businessType)) return null;
  // Empty parts are dropped before joining, so a city without an address gives "Riga" and not
  // "Riga, ".
  const where = [values.city, values.address].filter(Boolean).join(", ");
  return (
    <Card>
      <Heading icon="briefcase" title={t("biz_title")} />
      {businessName ? <Txt weight="700">{businessName}</Txt> : null}
      {businessType ? <Txt color={c.accent}>{businessType}</Txt> : null}
      {description ? <Txt>{description}</Txt> : null}
      {workingHours ? (
        <View style={styles.line}>
          <Icon name="clock" color={c.muted} size={18} />
          <Txt style={styles.wide}>{workingHours}</Txt>
        </View>
      ) : null}
      {where ? <Txt>{`${t("place_f_addr")}: ${where}`}</Txt> : null}
      {openVacancies ? <Txt>{`${t("biz_vacancies")}: ${openVacancies}`}</Txt> : null}
      <BusinessContactButtons contacts={values} />
      <Txt size={FS.sm} dim>
        {t("biz_map_note")}
      </Txt>
    </Card>
  );
}

/**
 * `json` is the field's string as shownText gave it, and `names` is the matching pair, WORK or
 * SCHOOL, that entriesIn needs to read it. The two must belong to the same field.
 */
interface EntriesProps {
  title: TextKey;
  json: string;
  names: readonly [string, string];
}

function Entries({ title, json, names }: EntriesProps) {
  const c = usePalette();
  // The string is read again on every render, so the list follows the form. An empty list hides
  // the whole card, heading included.
  const entries = entriesIn(json, names);
  if (entries.length === 0) return null;
  return (
    <Card>
      <Heading title={t(title)} />
      {entries.map(({ id, place, role, years }) => (
        <View key={id} style={styles.line}>
          <View style={[styles.bar, { backgroundColor: c.accent }]} />
          <View style={styles.wide}>
            <Txt weight="700">{place}</Txt>
            {role ? <Txt>{role}</Txt> : null}
            {years ? (
              <Txt size={FS.sm} dim>
                {years}
              </Txt>
            ) : null}
          </View>
        </View>
      ))}
    </Card>
  );
}

/**
 * `bar` stretches itself against the row's centred alignment, so the coloured stripe runs the full
 * height of an entry however many lines it has. `wide` takes the rest of the row, which lets long
 * text wrap.
 */
const styles = StyleSheet.create({
  badges: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: SP.s2 },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  wide: { flex: 1 },
  bar: { width: 3, alignSelf: "stretch", borderRadius: R.pill },
});
