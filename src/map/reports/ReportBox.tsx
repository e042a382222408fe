// What is known of the road report that was tapped, and whether it still holds.
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { plainDayText, plainMomentText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { labelOf, orgOf } from "../../nav/reports/reportKinds";
import { type RoadReport, vote } from "../../nav/reports/roadReports";
import { Btn, Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, R, SP, usePalette } from "../../ui/theme";
import { FloatingCard } from "../controls/FloatingCard";
import { BESIDE_BUTTONS } from "../controls/RoundButton";
import { closeReport, openReport } from "./openReport";

/**
 * Reports whose `src` is "gov" are shown as a notice with nothing to vote on; those of other
 * sources get the two answers. Without an open report nothing is drawn.
 */
export function ReportBox({ bottom }: { bottom: number }) {
  const report = useSource(openReport);
  if (!report) return null;
  return (
    <FloatingCard bottom={bottom} style={styles.box} testID="report-box">
      {report.src === "gov" ? <Notice report={report} /> : <Vote report={report} />}
    </FloatingCard>
  );
}

/**
 * Keyed by the driver's own earlier vote, with `none` for a report not voted on yet. The values
 * are text keys for `t`, so a new kind of vote needs an entry here.
 */
const QUESTIONS = { yes: "rep_you_confirmed", no: "rep_you_said_gone", none: "rep_still_there_q" } as const;

function Vote({ report }: { report: RoadReport }) {
  const c = usePalette();
  // Called while drawing, it returns the handler for one of the answers. The box closes first and
  // the vote is not waited for, so the driver sees no delay; `report` is still at hand because the
  // handler holds it.
  const say = (yes: boolean) => () => {
    closeReport();
    void vote(report, yes);
  };
  // A count of zero or none is shown as 1. The chosen question tells a driver who has voted what
  // the answer was, and both buttons stay, so the vote can be given again.
  return (
    <>
      <View>
        <Txt size={FS.md} weight="800" testID="report-title">
          {`${labelOf(report.kind)} · ${report.confirms || 1} ${t("rep_say_yes")}`}
        </Txt>
        <Txt size={FS.sm} dim weight="600">
          {t(QUESTIONS[report.myVote ?? "none"])}
        </Txt>
      </View>
      <View style={styles.votes}>
        <Tap
          onPress={say(true)}
          testID="report-yes"
          style={[styles.vote, { backgroundColor: c.good, borderColor: c.good }]}
        >
          {/* White by day; by night the green is light, and white could not be read on it. */}
          <Txt weight="800" color={c.bg} center>
            {t("rep_vote_yes")}
          </Txt>
        </Tap>
        <Tap onPress={say(false)} testID="report-no" style={[styles.vote, { borderColor: edgeOf(c) }]}>
          <Txt weight="800" center>
            {t("rep_vote_no")}
          </Txt>
        </Tap>
      </View>
    </>
  );
}

/** The hour alone for today. */
function endText(endsAt: string | number): string {
  // The text is cut at its spaces into day and time, so this relies on `plainMomentText` putting
  // the day first and on `plainDayText` writing it the same way. If either part is missing, the
  // filter keeps a stray comma out.
  const [day = "", time = ""] = plainMomentText(endsAt).split(" ");
  return day === plainDayText(Date.now()) ? time : [day, time].filter(Boolean).join(", ");
}

function Notice({ report }: { report: RoadReport }) {
  const { kind, street, descr, ends_at } = report;
  const org = orgOf(report);
  // A report without an end gives an empty text, and the line about the end is then left out.
  // Street, organisation and description are likewise left out when they are empty.
  const until = ends_at ? endText(ends_at) : "";
  return (
    <>
      <View style={styles.lines}>
        <Txt size={FS.md} weight="800" numberOfLines={2} testID="report-title">
          {[labelOf(kind), street].filter(Boolean).join(" · ")}
        </Txt>
        {org !== "" && (
          <Txt size={FS.sm} dim numberOfLines={2}>
            {t("gov_src", { org })}
          </Txt>
        )}
        {descr ? <Txt numberOfLines={3}>{descr}</Txt> : null}
        {until !== "" && (
          <Txt size={FS.sm} weight="600">
            {t("gov_until", { when: until })}
          </Txt>
        )}
      </View>
      <Btn block title={t("close")} onPress={closeReport} testID="report-close" />
    </>
  );
}

/**
 * `flex: 1` gives both answers the same width, however long their words are.
 */
const styles = StyleSheet.create({
  box: { right: BESIDE_BUTTONS },
  lines: { gap: 2 },
  votes: { flexDirection: "row", gap: SP.s2 },
  vote: {
    flex: 1,
    minHeight: 52,
    alignItems: "center",
    justifyContent: "center",
    padding: SP.s1,
    borderWidth: 1,
    borderRadius: R.md,
  },
});
