import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { failed } from "../../core/asking/server";
import type { LoadTimes } from "../../core/screens/loadTimes";
import { t } from "../../i18n/engine";
import { Btn, Card, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { answerErrText, closedBy, contactRequests, requestOf, respond } from "../requests/contactRequests";
import { arrivals } from "./unread";

interface ClosedCardProps {
  /** The contact request that the conversation came of. */
  requestId?: string | null | undefined;
  /** The user declined it. */
  isMine: boolean;
  onReopened: () => void;
}

/** The contact requests, and whether they are newer than what shows them. */
function useNewRequests(times: LoadTimes) {
  const [since] = useState(Date.now);
  const loaded = useLoaded(contactRequests, times);
  return { ...loaded, isNew: loaded.atMs !== null && loaded.atMs >= since };
}

/** Says who closed the conversation. */
export function ClosedCard({ requestId, isMine, onReopened }: ClosedCardProps) {
  if (requestId) return <ClosedContact requestId={requestId} onReopened={onReopened} />;
  return <Closed isMine={isMine} />;
}

const Closed = ({ isMine, children }: { isMine: boolean; children?: ReactNode }) => (
  <Card testID="dm-closed">
    <Txt dim>{t(isMine ? "dm_closed_me" : "dm_closed_peer")}</Txt>
    {children}
  </Card>
);

function ClosedContact({ requestId, onReopened }: { requestId: string; onReopened: () => void }) {
  const { isNew, value, error } = useNewRequests({ eachOpening: true });
  const { isBusy, said, run } = usePress();
  // What was known before it closed does not say who closed it.
  const isTold = isNew || (value && requestOf(value, requestId)?.status === "rejected");
  if (!value || !isTold) return error ? <Closed isMine={false} /> : null;
  const { isMine, canReopen } = closedBy(value, requestId);
  const reopen = () =>
    run(async () => {
      const reply = await respond(requestId, "accept");
      if (failed(reply)) return { text: answerErrText(reply) };
      onReopened();
      return null;
    });
  return (
    <Closed isMine={isMine}>
      {canReopen && (
        <Btn
          block
          variant="primary"
          title={t("hs_reopen")}
          disabled={isBusy}
          onPress={reopen}
          testID="dm-reopen"
        />
      )}
      <StatusLine {...said} />
    </Closed>
  );
}

/** Tells how a contact request stands now: the other side may close or open it at any time. It draws nothing. */
export function ContactWatch({
  requestId,
  onStatus,
}: {
  requestId: string;
  onStatus: (status: string) => void;
}) {
  const { isNew, value } = useNewRequests({ eachOpening: true, changes: arrivals });
  const status = isNew && value ? requestOf(value, requestId)?.status : undefined;
  const tell = useEffectEvent(onStatus);
  useEffect(() => {
    if (status === "accepted") tell("open");
    if (status === "rejected") tell("declined");
  }, [status]);
  return null;
}
