/*
 * Shows the contact requests that concern the business, first those it received and then those it
 * sent. Both lists come from the one contactRequests source and are sifted by the predicates in
 * ofBusiness, which are exported so that other code can apply the same division. A received
 * request that is pending can be answered here, and the outcome goes to the profile's status line.
 * An accepted request of either direction shows the candidate's contacts and leads to the
 * candidate or to a chat.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { senderHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import { contactRequests, respond } from "../../social/requests/contactRequests";
import { Btn, Card, FirstOf, Heading, Pair, Txt, usePress } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { BusinessContactButtons } from "../../ui/widgets/BusinessContactButtons";
import type { Handshake } from "../api";
import { tell } from "./status";

/** Requests of and to the business; those that concern the user as a job seeker stand with the resume. */
export const ofBusiness = {
  // The two directions are not mirror images. A request without onBehalf belongs to the business
  // both ways, but one marked "candidate" counts only when it came in; sent out, it is the user's
  // own as a job seeker. Any other mark is the reverse: kept among the outgoing, left out of the
  // incoming.
  incoming: ({ onBehalf }: Handshake): boolean => !onBehalf || onBehalf === "candidate",
  outgoing: ({ onBehalf }: Handshake): boolean => onBehalf !== "candidate",
};

/**
 * Handed to each list separately, so up to 40 requests can stand here at first.
 */
const FIRST = 20;
const keyOf = ({ id }: Handshake): string => id;

/** Who applied for a vacancy, and whom the business asked for contacts. */
export function RequestsCard() {
  const { value } = useSource(contactRequests);
  // Unknown is not none.
  if (!value) return null;
  // Sifted before counting, so the number in the heading is that of the requests listed below.
  // With 3 incoming and 2 outgoing left after the filters it says 5.
  const incoming = value.incoming.filter(ofBusiness.incoming);
  const outgoing = value.outgoing.filter(ofBusiness.outgoing);
  return (
    <Card testID="biz-requests">
      <Heading title={t("bizreq_title", { n: incoming.length + outgoing.length })} />
      {incoming.length + outgoing.length === 0 && <Txt dim>{t("bizreq_none")}</Txt>}
      <FirstOf
        items={incoming}
        first={FIRST}
        keyOf={keyOf}
        draw={(request) => <Incoming request={request} />}
      />
      <FirstOf
        items={outgoing}
        first={FIRST}
        keyOf={keyOf}
        draw={(request) => <Outgoing request={request} />}
      />
    </Card>
  );
}

interface RequestProps {
  request: Handshake;
}

function Head({ title, at }: { title: string; at: Handshake["createdAt"] }) {
  return (
    <View style={styles.head}>
      <Txt size={FS.sm} weight="700" style={styles.title}>
        {title}
      </Txt>
      <Txt size={FS.sm} dim>
        {dateText(at)}
      </Txt>
    </View>
  );
}

/**
 * The status picks one of three views: accepted shows the contacts, pending shows the two answer
 * buttons, and whatever else arrives is drawn as declined. An accepted request may still lack
 * candidateInfo; a note then stands where the contacts would be.
 */
function Incoming({ request }: RequestProps) {
  const c = usePalette();
  const { isBusy, run } = usePress();
  const { id, status, vacancyInfo, message, createdAt, candidateInfo } = request;

  // Both buttons share this request's usePress, so accepting disables rejecting until the reply is
  // there. Other requests have their own and stay usable.
  const answer = (action: "accept" | "reject") =>
    run(async () => {
      // The outcome is told through the shared status line and not in the row. A success
      // disappears after 3.5 seconds; a failure stays until the next tell or hush.
      const { error } = await respond(id, action);
      if (error) tell(t("rec_err"), "danger");
      else tell(t(action === "accept" ? "bizreq_accepted" : "bizreq_declined"));
      // Nothing is left for usePress to say, as the status line has already said it.
      return null;
    });
  return (
    <View style={[styles.one, { backgroundColor: c.card2 }]} testID={`biz-hs-${id}`}>
      <Head title={t("bizreq_in", { title: vacancyInfo?.title || t("res_vacancy") })} at={createdAt} />
      {message ? <Txt>{`💬 «${message}»`}</Txt> : null}
      {status === "accepted" && (
        <>
          <Txt weight="700">{t("bizreq_in_contacts")}</Txt>
          {candidateInfo ? (
            <BusinessContactButtons contacts={candidateInfo} />
          ) : (
            <Txt dim>{t("bizreq_in_open")}</Txt>
          )}
          <ToCandidate request={request} title={candidateInfo?.displayName || vacancyInfo?.title || ""} />
        </>
      )}
      {status === "pending" && (
        <Pair>
          <Btn
            block
            variant="primary"
            title={t("res_accept")}
            disabled={isBusy}
            onPress={() => void answer("accept")}
            testID="hs-accept"
          />
          <Btn
            block
            variant="ghost"
            title={t("res_reject")}
            disabled={isBusy}
            onPress={() => void answer("reject")}
          />
        </Pair>
      )}
      {status !== "accepted" && status !== "pending" && <Txt dim>{t("bizreq_in_declined")}</Txt>}
    </View>
  );
}

/**
 * The business can only wait for an answer here, so pending is a note without buttons. If a
 * recruiter sent the request, that is mentioned, by name when the name is known.
 */
function Outgoing({ request }: RequestProps) {
  const c = usePalette();
  const { id, status, vacancyInfo, viaRecruiter, recruiterName, createdAt, candidateInfo } = request;
  return (
    <View style={[styles.one, { backgroundColor: c.card2 }]} testID={`biz-hs-${id}`}>
      <Head title={t("bizreq_out")} at={createdAt} />
      {vacancyInfo?.title ? (
        <Txt size={FS.sm}>{t("bizreq_out_vacancy", { title: vacancyInfo.title })}</Txt>
      ) : null}
      {viaRecruiter ? (
        <Txt size={FS.sm} dim>
          {recruiterName ? t("rec_via", { n: recruiterName }) : t("hs_via_recruiter")}
        </Txt>
      ) : null}
      {status === "accepted" && (
        <>
          <Txt weight="700">
            {t("bizreq_out_contacts", { name: candidateInfo?.displayName || t("bizreq_out_unnamed") })}
          </Txt>
          {candidateInfo && <BusinessContactButtons contacts={candidateInfo} />}
          <ToCandidate request={request} title={candidateInfo?.displayName ?? ""} />
        </>
      )}
      {status === "pending" && <Txt dim>{t("bizreq_out_waits")}</Txt>}
      {status !== "accepted" && status !== "pending" && <Txt dim>{t("bizreq_out_declined")}</Txt>}
    </View>
  );
}

/**
 * Ways on from an accepted request, used for both directions. The title is meant for the chat
 * button; the candidate screen gets the display name instead, which can be empty even where the
 * title fell back to that of the vacancy.
 */
function ToCandidate({ request, title }: RequestProps & { title: string }) {
  const { open } = useNav();
  function look(): void {
    // Set before the screen is opened, so that the request is already in the handoff when that
    // screen first draws.
    senderHandoff.set({
      id: request.id,
      title: request.candidateInfo?.displayName ?? "",
      kind: "candidate",
    });
    open("hssender");
  }
  return (
    <Pair>
      <Btn block icon="user" title={t("hs_cand_open")} onPress={look} />
      <DmWriteButton block ctxKind="spec" ctxId={request.id} title={title} />
    </Pair>
  );
}

const styles = StyleSheet.create({
  one: { gap: SP.s2, padding: SP.s3, borderRadius: R.sm },
  head: { flexDirection: "row", gap: SP.s2 },
  title: { flex: 1 },
});
