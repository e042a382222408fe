import type { ReactNode } from "react";
import { t } from "../../i18n/engine";
import { Btn, Card, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { type ContactRequests, contactRequests, isApplication, respond } from "../requests/contactRequests";

interface ClosedCardProps {
  /** The contact request that the conversation came of. */
  requestId?: string | null | undefined;
  /** The user declined it. */
  isMine: boolean;
  onReopened: () => void;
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

/** Only a job seeker has contacts to close, and opens them again where an employer had asked for them. */
export function closedBy({ incoming, outgoing }: ContactRequests, requestId: string) {
  const isIt = ({ id, status }: ContactRequests["incoming"][number]): boolean =>
    id === requestId && status === "rejected";
  const canReopen = incoming.some((request) => isIt(request) && !isApplication(request));
  return {
    canReopen,
    isMine: canReopen || outgoing.some((request) => isIt(request) && isApplication(request)),
  };
}

function ClosedContact({ requestId, onReopened }: { requestId: string; onReopened: () => void }) {
  const { value, error } = useLoaded(contactRequests, { eachOpening: true });
  const { isBusy, said, run } = usePress();
  if (!value) return error ? <Closed isMine={false} /> : null;
  const { isMine, canReopen } = closedBy(value, requestId);
  const reopen = () =>
    run(async () => {
      const reply = await respond(requestId, "accept");
      if (!reply.ok) return { text: t(reply.error === "blocked" ? "hs_err_blocked" : "dm_err") };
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
