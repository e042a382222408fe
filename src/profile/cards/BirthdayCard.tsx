/*
 * Lets the user set a birthday and choose who sees it. Until a date is saved, the card shows a day
 * field, a month picker and a save button, and edits gather in the birthday form. Once it is
 * saved, the date is plain text and only the visibility can change, which is then stored at once.
 * Both ways report through the shared `press`, whose message the status line shows.
 */
import { StyleSheet, View } from "react-native";
import { lang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Field, Heading, Seg, StatusLine, Txt, useLoaded } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import type { DayOfYear } from "../data/birthday";
import { birthday } from "../data/fieldCards";
import { shownLevel } from "../data/fields";
import { saidOf } from "../said";
import { cardPresses } from "../saving";
import { VisRow } from "./VisRow";

/**
 * Keyed by visibility level. There is no entry for 1, so the level used to look up a hint must be
 * 0, 2 or 3, and a new level needs its own hint here.
 */
const HINTS = { 0: "bday_vis_me_hint", 2: "bday_vis_members_hint", 3: "bday_vis_all_hint" } as const;
/**
 * With three rows this covers twelve months: the slices are 0 to 4, 4 to 8 and 8 to 12.
 */
const MONTHS_A_ROW = 4;
const press = cardPresses.birthday;

/**
 * Months count from 1 and the list of names from 0, so { day: 5, month: 3 } takes index 2. That
 * reads "March 5" in English and "5 March" in other languages. If the translated list has no such
 * name, the day stands alone.
 */
function dateOf({ day, month }: DayOfYear): string {
  const name = t("bday_months_full").split(",")[month - 1]?.trim();
  if (!name) return `${day}`;
  return lang() === "en" ? `${name} ${day}` : `${day} ${name}`;
}

/** Told once, for gifts are tied to it. */
export function BirthdayCard() {
  const c = usePalette();
  const { values } = useLoaded(birthday, { eachOpening: true });
  const { isBusy, said } = useSource(press);
  const { saved, day, month, levels } = values;
  const level = shownLevel(levels);
  // The old message is hushed before the form changes, so that the outcome of an earlier save does
  // not stand beside new input.
  const edit = (part: Partial<typeof values>) => {
    press.hush();
    birthday.edit(part);
  };
  // Keys run from "1" to "12" as strings, because the picker compares strings. Choosing one turns
  // it back into a number, and a month not yet set selects nothing.
  const months = t("bday_months")
    .split(",")
    .map((label, index) => ({ key: `${index + 1}`, label: label.trim() }));
  return (
    <Card testID="prof-birthday">
      <Heading title={t("bday_title")} />
      <Txt size={FS.sm} dim>
        {t("bday_hint")}
      </Txt>
      {saved ? (
        <View style={styles.date}>
          <Icon name="gift" color={c.accent} size={22} />
          <Txt size={FS.lg} weight="800">
            {dateOf(saved)}
          </Txt>
        </View>
      ) : (
        <>
          <Field
            placeholder={t("bday_day_ph")}
            keyboardType="number-pad"
            maxLength={2}
            value={day}
            onChange={(text) => edit({ day: text.replace(/\D/g, "") })}
            testID="prof-bday-day"
          />
          {[0, 1, 2].map((row) => (
            <Seg
              key={row}
              items={months.slice(row * MONTHS_A_ROW, (row + 1) * MONTHS_A_ROW)}
              value={month ? `${month}` : null}
              onChange={(key) => edit({ month: Number(key) })}
              testID="prof-bday-month"
            />
          ))}
        </>
      )}
      <VisRow
        level={level}
        onChange={(next) => {
          // A saved birthday has no save button any more, so a new level must be sent right away.
          // Before that it is just another edit that waits for the button. In both cases the
          // single level travels as a list of one.
          if (saved)
            void birthday
              .saveNow({ levels: [next] })
              .then((refusal) => press.say(saidOf(refusal, "bday_saved")));
          else edit({ levels: [next] });
        }}
        testID="prof-birthday-vis"
      />
      <Txt size={FS.sm} dim>
        {t(HINTS[level])}
      </Txt>
      <Txt size={FS.sm} dim>
        {t(saved ? "bday_locked" : "bday_once")}
      </Txt>
      {!saved && (
        <Btn
          block
          title={t("profile_save")}
          disabled={isBusy}
          onPress={() => void press.save()}
          testID="prof-birthday-save"
        />
      )}
      <StatusLine {...said} />
    </Card>
  );
}

const styles = StyleSheet.create({ date: { flexDirection: "row", alignItems: "center", gap: SP.s2 } });
