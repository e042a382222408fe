// An event of the list: what, when and where, and the answer to it.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { API_BASE } from "../../core/config";
import { zoneText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { links } from "../../platform/links";
import { Card, Link, Tap, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { AnswerButtons } from "./AnswerButtons";
import { AnswerSaid } from "./AnswerSaid";
import type { EventRow } from "./api";
import { tellNewerCard } from "./data/answers";
import { headOf } from "./data/kinds";
import { cardToEvent, openEvent } from "./data/opened";
import { nearby } from "./lists";
import { Poster } from "./Poster";
import { useAnswer } from "./useAnswer";

/**
 * Decides by length whether the description gets a link to unfold it: 160 characters get none, 161
 * do.
 */
const FOLDED_CHARS = 160;
/**
 * Lines shown until the user unfolds the text; then the limit is lifted altogether.
 */
const FOLDED_LINES = 4;

/**
 * Joins the kind and the time, for example "Concert · 19:00 - 21:00", followed by the zone text if
 * there is one. Empty when there is nothing worth a line.
 */
function whenOf({ kind, kindName, when: { startsAt, tz, timeLabel, endLabel } }: EventRow): string {
  // Missing labels are filtered out before joining, so a start without an end leaves no dangling
  // dash.
  const span = [timeLabel, endLabel].filter(Boolean).join(" - ");
  // Without a start label there is no time at all: neither an end label nor a zone is shown alone.
  const time = timeLabel && [span, zoneText(startsAt, tz)].filter(Boolean).join(" ");
  // The name of the kind "other" tells the reader nothing by itself, so it appears only together
  // with a time.
  return kind === "other" && !time ? "" : [kindName, time].filter(Boolean).join(" · ");
}

/**
 * A written place wins over the words for online or undecided. The distance is added only behind
 * such a text, as in "Pier · 3 km"; it is compared with undefined so that 0 km is shown too.
 */
function whereOf({ place: { text, scope, distKm } }: EventRow): string {
  const nowhere = scope === "online" ? t("ev_place_online") : scope === "tbd" ? t("ev_place_tbd") : "";
  const where = text || nowhere;
  return where && distKm !== undefined ? `${where} · ${distKm} ${t("unit_km")}` : where;
}

/**
 * Poster and facts are separate touch areas that open the same event. Description, contact, source
 * link and answer buttons lie outside them, so that touching those does not leave the list.
 */
export function EventCardView({ row }: { row: EventRow }) {
  const nav = useNav();
  const { id, poster, price, descr, contact, source, counts, me } = row;
  // Ties the answer controls together: isBusy disables both buttons, press takes a touch on
  // either, said is the message below them, and hush is called after signing in.
  const { isBusy, said, hush, press } = useAnswer({
    id,
    me,
    onAnswered: tellNewerCard,
    // A refusal may mean that this row is out of date, so the list is loaded again; nothing waits
    // for the result.
    onRefused: () => void nearby.load(),
  });
  const open = () => openEvent(nav, cardToEvent(row));
  // Either may be an empty string. The ternaries below turn that into null, because React Native
  // does not accept bare strings outside a text element.
  const [when, where] = [whenOf(row), whereOf(row)];
  return (
    <Card testID="event-card">
      {poster ? (
        <Tap onPress={open} label={row.title}>
          <Poster uri={poster} height={170} />
        </Tap>
      ) : null}
      <Tap onPress={open} style={styles.facts} testID="event-card-open">
        <Txt size={FS.lg} weight="800">
          {headOf(row)}
        </Txt>
        {when ? (
          <Txt size={FS.sm} dim>
            {when}
          </Txt>
        ) : null}
        {where ? <Txt size={FS.sm}>{where}</Txt> : null}
        {price ? (
          <Txt size={FS.sm} weight="700">
            {price}
          </Txt>
        ) : null}
      </Tap>
      {descr ? <Description text={descr} /> : null}
      {contact ? (
        <Txt size={FS.sm} selectable>
          <Txt size={FS.sm} weight="700">{`${t("ev_how_join")}: `}</Txt>
          {contact}
        </Txt>
      ) : null}
      {source && (
        <Link
          title={t("ev_src_by", { name: source.name })}
          onPress={() => void links.open(API_BASE + source.out).catch(() => {})}
        />
      )}
      {counts.going + counts.maybe > 0 && (
        <Txt size={FS.sm} weight="700" testID="event-card-counts">
          {`${t("ev_going_n", { n: counts.going })} · ${t("ev_maybe_n", { n: counts.maybe })}`}
        </Txt>
      )}
      <AnswerButtons me={me} disabled={isBusy} onPress={press} />
      <AnswerSaid said={said} onSignedIn={hush} />
    </Card>
  );
}

/**
 * A component of its own, so that unfolding one description redraws neither the rest of the card
 * nor its neighbours.
 */
function Description({ text }: { text: string }) {
  // Kept for as long as the card is mounted; a card that is mounted anew starts folded.
  const [isWhole, setWhole] = useState(false);
  return (
    <View style={styles.facts}>
      <Txt numberOfLines={isWhole ? undefined : FOLDED_LINES}>{text}</Txt>
      {text.length > FOLDED_CHARS && (
        <Link title={t(isWhole ? "ev_descr_less" : "ev_descr_more")} onPress={() => setWhole(!isWhole)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ facts: { gap: SP.s1 } });
