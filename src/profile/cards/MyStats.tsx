/*
 * Shows what the user has reached: the day streak, contributions and distance medals, with buttons
 * to share the best medal and to invite others. Distance and streak come from the account and
 * contributions from the profile form, with zeros in place of values not yet there. Each row can
 * unfold an explanation, and sharing reports through the card's own press.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import * as me from "../../account/me";
import { useSource } from "../../core/screens/useSource";
import { MedalPicture } from "../../drive/voice/MedalPicture";
import { earned, next } from "../../drive/voice/medals";
import { gram, t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { shareMedal } from "../../sharing/share";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, StatusLine, Tap, Txt, usePress } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import { profileForm } from "../data/profileForm";

/**
 * The keys name the rows, so they serve as the state of the open explanation and as part of the
 * test ids.
 */
const INFOS = {
  streak: "badge_info_streak",
  contrib: "badge_info_contrib",
  medal: "badge_info_medal",
} as const;
type Info = keyof typeof INFOS;

/** What somebody has reached by driving, and what that means. */
export function MyStats() {
  const c = usePalette();
  const { open } = useNav();
  // While the source has no value, the empty object lets the defaults apply. They fill in for
  // undefined only, not for null.
  const { km_total: km = 0, streak_days: streak = 0 } = useSource(me) ?? {};
  const { reports = 0, votes = 0 } = useSource(profileForm, ({ values }) => values.card.contribution) ?? {};
  // One value for all the rows means that opening one explanation closes another. Null means that
  // none is open.
  const [info, setInfo] = useState<Info | null>(null);
  const { isBusy, said, run } = usePress();
  const medals = earned(km);
  // The last medal is taken as the best, which relies on earned() listing them in rising order. It
  // is undefined when there are none, and then the picture, the distance to the next medal and the
  // share button are left out.
  const best = medals.at(-1);
  // Null means there is no further medal. The distance left is rounded up: with the next at 100
  // and 40.4 driven, 59.6 becomes 60. The lower bound of 1 keeps the text from ever announcing 0.
  const nextKm = next(km);

  // A plain function that returns elements, not a component. Defined as a component in here, it
  // would be a new type on each render and React would mount its contents afresh. Pressing the
  // open row again closes it.
  const row = (which: Info, content: ReactNode) => (
    <View>
      <Tap
        onPress={() => setInfo(info === which ? null : which)}
        aria-expanded={info === which}
        style={styles.row}
        testID={`stats-${which}`}
      >
        <View style={styles.content}>{content}</View>
        <Icon name="info" color={c.muted} size={18} />
      </Tap>
      {info === which && (
        <Txt size={FS.sm} dim>
          {t(INFOS[which])}
        </Txt>
      )}
    </View>
  );
  // A streak of 0 leaves out its row, while the other two rows always stand and have a text for
  // having nothing yet. Of the medals only the last three are listed.
  return (
    <Card testID="my-stats">
      {streak > 0 &&
        row("streak", <Txt weight="700">{t("streak_now", { n: streak, days: gram().days(streak) })}</Txt>)}
      {row(
        "contrib",
        <Txt>{reports || votes ? t("contrib_line", { r: reports, v: votes }) : t("contrib_none")}</Txt>,
      )}
      {row(
        "medal",
        <View style={styles.medals}>
          {best !== undefined && <MedalPicture size={40} />}
          <View style={styles.content}>
            <Txt weight="700">{t("medals_title")}</Txt>
            <Txt size={FS.sm} dim>
              {best === undefined
                ? t("medal_none")
                : medals
                    .slice(-3)
                    .map((medal) => t("medal_km", { km: medal }))
                    .join(" · ")}
            </Txt>
          </View>
        </View>,
      )}
      {best !== undefined && nextKm !== null && (
        <Txt size={FS.sm} dim>
          {t("medal_next", { km: Math.max(1, Math.ceil(nextKm - km)) })}
        </Txt>
      )}
      {best !== undefined && (
        <Btn
          block
          icon="share"
          title={t("medal_share")}
          disabled={isBusy}
          onPress={() =>
            void run(async () => {
              // shareMedal answers with a text when there is something to report, and that is
              // shown as a danger. An empty answer becomes null and says nothing.
              const text = await shareMedal(best);
              return text ? { text, tone: "danger" } : null;
            })
          }
          testID="medal-share"
        />
      )}
      <StatusLine {...said} />
      <Btn block icon="gift" title={t("invite_title")} onPress={() => open("invite")} />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s2 },
  content: { flex: 1 },
  medals: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
});
