// Cards for the contact requests that concern the user as a job seeker, and for those that they sent themselves.
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { dateText } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { senderHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import { isApplication } from "../../social/requests/contactRequests";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Notice, Pair, Tag, Tap, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import type { Handshake } from "../api";

/**
 * Two of these serve more than one state: "accept" also reopens a rejected request, and "revoke"
 * takes back a pending one as well as ending an accepted one.
 */
export type Action = "accept" | "reject" | "block" | "revoke";

interface RequestCardProps {
  request: Handshake;
  /** An answer is on its way. */
  isBusy: boolean;
  /**
   * Gets the whole request and not just its id, because the screen needs the status it had at the
   * press to choose what to say.
   */
  onAnswer: (request: Handshake, action: Action) => void;
}

/** Who asks: a person, an agency or a company. */
function titleOf({ onBehalf, requesterName, businessInfo }: Handshake): string {
  // A private person may have no name; then a text without one is used, not a gap in the sentence.
  if (onBehalf === "private")
    return requesterName ? t("hs_from_private", { n: requesterName }) : t("hs_from_private_anon");
  // Whatever is neither "private" nor "agency" is told as a business, a missing value included.
  // `Outgoing` sorts out the missing value before it calls this.
  return t(onBehalf === "agency" ? "hs_from_agency" : "hs_from_business", {
    b: businessInfo?.businessName ?? "",
  });
}

/** An employer asks for the user's contacts. */
export function Incoming({ request, isBusy, onAnswer }: RequestCardProps) {
  const c = usePalette();
  const { id, status, businessInfo, viaRecruiter, senderInfo, vacancyInfo, message } = request;
  // Used three times: as the head of the card, as the name of a sender who gave none, and as the
  // title of the conversation once the contacts are open.
  const title = titleOf(request);
  // Builds a press handler and sends nothing yet, so `answer("accept")` can be called while
  // drawing.
  const answer = (action: Action) => () => onAnswer(request, action);
  // The status picks one of three endings. A pending request can be accepted, rejected or blocked,
  // an accepted one offers the conversation and the way to end it, and a rejected one can be
  // reopened. With another status the card shows its texts and no buttons. The buttons that answer
  // are all disabled while `isBusy`; the way to the sender stays open.
  return (
    <Card testID={`resume-in-${id}`}>
      <View style={styles.head}>
        <Txt weight="800" color={c.accent} style={styles.wide}>
          {title}
        </Txt>
        {businessInfo?.city ? <Txt size={FS.sm} dim>{`📍 ${businessInfo.city}`}</Txt> : null}
      </View>
      {viaRecruiter ? (
        <Txt size={FS.sm} dim>
          {t("hs_via_recruiter")}
        </Txt>
      ) : null}
      {senderInfo && (senderInfo.name || senderInfo.avatarUrl) ? (
        <Sender id={id} title={senderInfo.name || title} sender={senderInfo} />
      ) : null}
      {vacancyInfo?.title ? <Txt>{t("res_for_vacancy", { title: vacancyInfo.title })}</Txt> : null}
      <Message text={message} />
      {status === "pending" && (
        <>
          <Pair>
            <Btn
              block
              variant="primary"
              title={t("res_accept")}
              disabled={isBusy}
              onPress={answer("accept")}
              testID={`resume-accept-${id}`}
            />
            <Btn
              block
              title={t("res_reject")}
              disabled={isBusy}
              onPress={answer("reject")}
              testID={`resume-reject-${id}`}
            />
          </Pair>
          <Btn block variant="ghost" title={t("hs_block")} disabled={isBusy} onPress={answer("block")} />
        </>
      )}
      {status === "accepted" && (
        <Open id={id} text="res_in_accepted" title={title}>
          <Btn
            block
            variant="ghost"
            title={t("res_close")}
            disabled={isBusy}
            onPress={answer("revoke")}
            testID={`resume-close-${id}`}
          />
        </Open>
      )}
      {status === "rejected" && (
        <>
          <Tag label={t("res_in_rejected")} />
          <Btn
            title={t("hs_reopen")}
            disabled={isBusy}
            onPress={answer("accept")}
            testID={`resume-reopen-${id}`}
          />
        </>
      )}
    </Card>
  );
}

interface SenderProps {
  /**
   * The id of the request, not of the sender; the sender's screen gets it through the hand-off.
   */
  id: string;
  /**
   * The sender's name, or the title of the card when the name is empty, so the next screen has a
   * heading either way.
   */
  title: string;
  sender: NonNullable<Handshake["senderInfo"]>;
}

/**
 * Leaves out each part that the sender did not give. The caller draws it only if there is a name
 * or a picture, so a bio alone does not bring it up.
 */
function Sender({ id, title, sender: { name, avatarUrl, bio, since } }: SenderProps) {
  const c = usePalette();
  const { open } = useNav();
  // When this comes back empty, the line with the date is left out.
  const joined = dateText(since);
  return (
    <Tap
      onPress={() => {
        // The hand-off is filled before the screen opens, because `open` is told only which
        // screen, not which request. In the other order the screen could start with what an
        // earlier tap left there.
        senderHandoff.set({ id, title, kind: "sender" });
        open("hssender");
      }}
      style={styles.sender}
      testID={`resume-sender-${id}`}
    >
      {avatarUrl ? <Avatar url={avatarUrl} name={name} /> : null}
      <View style={styles.wide}>
        {name ? <Txt weight="700">{name}</Txt> : null}
        {bio ? (
          <Txt size={FS.sm} numberOfLines={3}>
            {bio}
          </Txt>
        ) : null}
        {joined ? (
          <Txt size={FS.sm} dim>
            {t("hs_sender_since", { d: joined })}
          </Txt>
        ) : null}
        <Txt size={FS.sm} weight="700" color={c.accent}>
          {t("hs_sender_open")}
        </Txt>
      </View>
      <Icon name="chevron-right" color={c.muted} size={20} />
    </Tap>
  );
}

/**
 * The wording for one kind of outgoing request: a text for each status, and two labels for the one
 * button that revokes.
 */
interface Texts {
  pending: TextKey;
  accepted: TextKey;
  rejected: TextKey;
  /** Takes back what waits, and what was accepted. */
  withdraw: TextKey;
  /**
   * Label of the revoking button after acceptance; `withdraw` is its label while the request is
   * pending.
   */
  close: TextKey;
}

const APPLIED: Texts = {
  pending: "res_applied_wait",
  accepted: "res_applied_accepted",
  rejected: "res_applied_rejected",
  withdraw: "res_applied_revoke",
  close: "res_close",
};
/**
 * Here both labels are the same, while an application that was accepted is "closed" in the words
 * that `Incoming` uses.
 */
const ASKED: Texts = {
  pending: "res_asked_wait",
  accepted: "res_asked_accepted",
  rejected: "res_asked_rejected",
  withdraw: "res_asked_revoke",
  close: "res_asked_revoke",
};

/** The user applied, or asked a specialist for contacts. */
export function Outgoing({ request, isBusy, onAnswer }: RequestCardProps) {
  const c = usePalette();
  const { id, status, onBehalf, vacancyInfo, businessInfo, createdAt, message } = request;
  // A request that does not say on whose behalf it was made counts as an application. This one
  // flag then picks the texts, the head, the line below it and the title of the conversation. It
  // also makes sure that `titleOf` is called below only with `onBehalf` present.
  const isOwnApplication = !onBehalf || isApplication(request);
  const texts = isOwnApplication ? APPLIED : ASKED;
  // `||` and not `??`, so that an empty name gives way to the general word too.
  const company = businessInfo?.businessName || t("res_company");
  // Pending and accepted requests share this button: both send "revoke" and only the label
  // differs. A request has one status at a time, so the test id appears once in a card.
  const withdraw = (text: TextKey) => (
    <Btn
      block
      variant="ghost"
      title={t(text)}
      disabled={isBusy}
      onPress={() => onAnswer(request, "revoke")}
      testID={`resume-revoke-${id}`}
    />
  );
  // Unlike an incoming request, a rejected one gets only a tag here: this side has no answer left
  // to give.
  return (
    <Card testID={`resume-out-${id}`}>
      <View style={styles.head}>
        <Txt weight="800" style={styles.wide}>
          {isOwnApplication ? `💼 ${vacancyInfo?.title || t("res_vacancy")}` : `👤 ${t("res_asked")}`}
        </Txt>
        <Txt size={FS.sm} dim>
          {dateText(createdAt)}
        </Txt>
      </View>
      <Txt weight="600" color={c.accent}>
        {isOwnApplication ? `🏢 ${company}` : titleOf(request)}
      </Txt>
      <Message text={message} />
      {status === "pending" && (
        <>
          <Tag label={t(texts.pending)} />
          {withdraw(texts.withdraw)}
        </>
      )}
      {status === "accepted" && (
        <Open id={id} text={texts.accepted} title={isOwnApplication ? company : t("res_candidate")}>
          {withdraw(texts.close)}
        </Open>
      )}
      {status === "rejected" && <Tag label={t(texts.rejected)} />}
    </Card>
  );
}

/**
 * Nothing is drawn for a missing or empty message, which would otherwise leave a bare pair of
 * quotation marks.
 */
const Message = ({ text }: { text: string | undefined }) =>
  text ? <Txt style={styles.message}>{`«${text}»`}</Txt> : null;

interface OpenProps {
  /**
   * The id of the request, which also tells the write button which conversation is meant.
   */
  id: string;
  text: TextKey;
  /** Heads the conversation. */
  title: string;
  /**
   * Drawn below the write button; both callers pass the button that ends the contact.
   */
  children: ReactNode;
}

/** The contacts are open, and both sides can talk. */
function Open({ id, text, title, children }: OpenProps) {
  return (
    <>
      <Notice text={t(text)} />
      <DmWriteButton block ctxKind="spec" ctxId={id} title={title} testID={`resume-write-${id}`} />
      {children}
    </>
  );
}

/**
 * `wide` takes the room that its neighbours leave. In the head it pushes the city or the date to
 * the edge, and in the sender's row it does the same with the arrow.
 */
const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "flex-start", gap: SP.s2 },
  wide: { flex: 1 },
  sender: { flexDirection: "row", alignItems: "center", gap: SP.s3, paddingVertical: SP.s1 },
  message: { fontStyle: "italic" },
});
