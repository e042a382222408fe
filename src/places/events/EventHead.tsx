/*
 * Draws the top card of an event's page from the event, its status and whether it is the user's
 * own, all worked out by the caller. Poster, repeat text, description, organiser and contact are
 * tested first, so an empty one leaves no blank row.
 */
import { t } from "../../i18n/engine";
import { Card, Tag, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import type { EventInfo, OwnEvent } from "./api";
import { headOf, kindLabel, repeatLabel } from "./data/kinds";
import { fmtWhen } from "./data/times";
import { Poster } from "./Poster";
import { useStatusColor } from "./useStatusColor";

interface EventHeadProps {
  event: EventInfo;
  status: NonNullable<OwnEvent["status"]>;
  isOwn: boolean | undefined;
}

/** What it is, and when. */
export function EventHead({ event, status, isOwn }: EventHeadProps) {
  const statusColor = useStatusColor(status);
  const { kind, distKm, descr, onBehalf, contact, poster } = event;
  // A cancellation is told to everyone, a live event gets no tag, and other statuses show to the
  // owner alone. While isOwn is still undefined the user counts as a stranger.
  const isTold = status === "cancelled" || (isOwn && status !== "live");
  // Compared with undefined because a distance of 0 is a real one and should still be shown.
  const distance = distKm === undefined ? "" : ` · ${distKm} ${t("unit_km")}`;
  const repeats = repeatLabel(event.repeat);
  return (
    <Card>
      {poster ? <Poster uri={poster} height={190} /> : null}
      <Txt size={FS.xl} weight="800" role="heading" testID="event-title">
        {headOf(event)}
      </Txt>
      {isTold && <Tag label={t(`ev_st_${status}`)} color={statusColor} testID="event-status" />}
      <Txt dim testID="event-when">
        {`${kindLabel(kind)} · ${fmtWhen(event)}${distance}`}
      </Txt>
      {repeats ? (
        <Txt size={FS.sm} dim>
          {repeats}
        </Txt>
      ) : null}
      {descr ? <Txt>{descr}</Txt> : null}
      {onBehalf ? <Fact name={t("ev_page_org")} value={onBehalf} /> : null}
      {contact ? <Fact name={t("ev_page_contact")} value={contact} /> : null}
    </Card>
  );
}

const Fact = ({ name, value }: { name: string; value: string }) => (
  <Txt size={FS.sm} dim selectable>
    {`${name}: ${value}`}
  </Txt>
);
