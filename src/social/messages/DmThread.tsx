/*
 * Runs one open conversation: it shows the messages, sends new ones and carries out accept,
 * decline, hide, block and unblock. The messages come from a conversation object created once per
 * mount, while the status, the block and the last outcome are local state that decides which parts
 * of the footer appear. Text and points go through the outbox, and the conversation is loaded
 * again after each attempt. Actions go through one shared run, so the head and the answer buttons
 * are disabled together.
 */
import { useCallback, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed, hasReason } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { type ThreadOpen, threadHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import {
  Btn,
  List,
  Pair,
  ScreenState,
  SheetFooter,
  StatusLine,
  useIsSheetSeen,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { SP } from "../../ui/theme";
import { action, type Message, type Point, type ThreadAction } from "./api";
import { askAbout, askForPoint } from "./askAbout";
import { ClosedCard, ContactWatch } from "./ClosedCard";
import { Composer } from "./Composer";
import { type Bubble, createConversation } from "./conversation";
import { errText } from "./errTexts";
import { MessageBubble } from "./MessageBubble";
import { dropUnsent, onDelivered, retryOutbox, sendMsg, staysWaiting } from "./outbox";
import { ThreadHead } from "./ThreadHead";
import { isRequest, threadList } from "./threadList";
import { arrivals } from "./unread";

const RELOAD_MS = 15_000;

/** One conversation. It fills its sheet. */
export function DmThread() {
  // Thread is mounted only once there is an id, so its initial state can rely on it.
  const thread = useHandoff(threadHandoff);
  if (!thread?.threadId) return <ScreenState text={t("dm_err")} />;
  return <Thread thread={thread} />;
}

const keyOf = ({ key }: Bubble): string => key;

/** How a message fared. That it was not sent yet is no news any more once it is. */
interface Outcome {
  text: string;
  /**
   * True for a failure after which the message still waits in the outbox. Such a text is shown
   * only while a bubble is waiting; the others stay until the next send or action.
   */
  isOverWhenSent: boolean;
}

function Thread({ thread }: { thread: ThreadOpen }) {
  const { threadId, role, ctxKind, ctxId } = thread;
  // Set only where the conversation is about a contact request. It turns on ContactWatch and is
  // what ClosedCard gets as its request.
  const contactId = ctxKind === "spec" ? ctxId : null;
  const { close } = useNav();
  const [conversation] = useState(() => createConversation(threadId));
  useEffect(() => conversation.follow(), [conversation]);
  const isSeen = useIsSheetSeen();
  // Tied to being seen, unlike follow above, which lasts as long as the component is mounted.
  useEffect(() => (isSeen ? conversation.look() : undefined), [conversation, isSeen]);
  useLoaded(conversation, { eachOpening: true, everyMs: RELOAD_MS, changes: arrivals });
  const bubbles = useSource(conversation.bubbles);
  // Starts from what was handed over. Afterwards it is moved by ContactWatch, by deliveries, by a
  // "closed" refusal and by the user's own accept or reopening.
  const [status, setStatus] = useState(thread.status ?? "open");
  const [isBlocked, setBlocked] = useState(false);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const { isBusy, said, run } = usePress();
  const isClosed = status === "declined" || status === "expired";
  // Blocking ends the question even if the status is still "request": the answer buttons go, and
  // ThreadHead then shows its chips, among them the one to unblock.
  const isAsked = isRequest({ role: role ?? undefined, status }) && !isBlocked;
  const isSending = bubbles.some(({ isWaiting }) => isWaiting);

  // What the server takes tells that a closed conversation is open again, or answers a stranger's first message.
  useEffect(
    () =>
      onDelivered(({ thread_id }) => {
        if (thread_id === threadId) setStatus("open");
      }),
    [threadId],
  );

  // Nobody has to wait for one message before they write the next: they wait in line.
  const send = async (body: string | null, pt?: Point) => {
    setOutcome(null);
    const reply = await sendMsg(threadId, body, pt);
    if (failed(reply)) {
      setOutcome({ text: errText(reply), isOverWhenSent: staysWaiting(reply) });
      // A text refused as closed makes the status "declined", which swaps the composer for the
      // closed card at once.
      if (reply.error === "closed" && body) setStatus("declined");
    } else if (body) mark("dm_send");
    // Also after a failure, so that the list matches what was taken and what still waits.
    await conversation.load();
  };
  // A null point means that no position was found, and nothing is sent.
  const sendPoint = (point: Point | null) => {
    if (point) void send(null, point);
    else setOutcome({ text: t("geo_err"), isOverWhenSent: false });
  };

  const act = (its: ThreadAction) =>
    run(async () => {
      setOutcome(null);
      const reply = await action(threadId, its);
      // Leaves before any local state changes. The returned text reaches the footer through
      // `said`, not through `outcome`.
      if (failed(reply)) return { text: errText(reply) };
      // What waits would still go to somebody whom the user has left.
      if (its === "hide" || its === "block") await dropUnsent(threadId);
      if (its === "accept") {
        setStatus("open");
        mark("dm_request_accept");
      }
      if (its === "block" || its === "unblock") setBlocked(its === "block");
      // The inbox reads the same threadList, so its row follows the action. Nobody waits for this
      // load.
      void threadList.load();
      if (its === "decline" || its === "hide") close();
      return null;
    });
  // The status is set first, so the composer is back without waiting for the outbox or the reload.
  const reopened = () => {
    setStatus("open");
    setOutcome({ text: t("hs_reopened"), isOverWhenSent: false });
    // What was written while it was closed.
    void retryOutbox();
    void conversation.load();
  };

  // MessageBubble is memoised, so the function it gets has to stay the same between renders. The
  // conversation never changes during a mount, hence neither does this.
  const hold = useCallback((message: Message) => askAbout(message, conversation.load), [conversation]);
  const drawBubble = useCallback(
    ({ message, isWaiting }: Bubble) => (
      <MessageBubble
        message={message}
        isWaiting={isWaiting}
        isClosed={isClosed}
        onHold={hold}
        onRetry={retryOutbox}
      />
    ),
    [isClosed, hold],
  );

  return (
    <View style={styles.fill}>
      {contactId && <ContactWatch requestId={contactId} onStatus={setStatus} />}
      <ThreadHead
        thread={thread}
        isExpired={status === "expired"}
        isClosed={isClosed}
        isAsked={isAsked}
        isBlocked={isBlocked}
        isBusy={isBusy}
        onAct={act}
      />
      <List
        startsAtEnd
        aboveFooter
        gap={SP.s2}
        items={bubbles}
        keyOf={keyOf}
        renderItem={drawBubble}
        empty={<NothingSaid conversation={conversation} isContact={Boolean(contactId)} />}
        testID="dm-messages"
      />
      <SheetFooter>
        <StatusLine {...said} />
        {outcome && (isSending || !outcome.isOverWhenSent) && (
          <StatusLine text={outcome.text} testID="dm-notice" />
        )}
        {isClosed && (
          <ClosedCard
            requestId={contactId}
            isMine={role === "recipient" && thread.status === "declined"}
            onReopened={reopened}
          />
        )}
        {isAsked && <Answers isBusy={isBusy} onAct={act} />}
        {!isClosed && (
          <Composer
            threadId={threadId}
            onSend={(text) => void send(text)}
            onPoint={() => askForPoint(thread, sendPoint)}
          />
        )}
      </SheetFooter>
    </View>
  );
}

interface NothingSaidProps {
  conversation: ReturnType<typeof createConversation>;
  isContact: boolean;
}

/**
 * Drawn in place of an empty list. The error is tested before freshness, so a failed first load
 * offers a retry and does not look busy for good.
 */
function NothingSaid({ conversation, isContact }: NothingSaidProps) {
  const { isFresh, error } = useSource(conversation);
  if (error) {
    // A refusal that carries a reason gets its own text; anything else counts as a network error.
    const text = hasReason(error) ? errText(error) : t("net_err");
    return <ScreenState text={text} onRetry={conversation.load} />;
  }
  if (!isFresh) return <ScreenState busy />;
  return isContact ? <ScreenState icon="message" text={t("dm_spec_start")} /> : null;
}

/** To a stranger's first message. */
function Answers({ isBusy, onAct }: { isBusy: boolean; onAct: (action: ThreadAction) => void }) {
  // One action name gives both the call and the test id: "accept" calls onAct("accept") and is
  // found as "dm-accept".
  const button = (its: ThreadAction) => ({
    block: true,
    disabled: isBusy,
    onPress: () => onAct(its),
    testID: `dm-${its}`,
  });
  return (
    <View style={styles.answers}>
      <Pair>
        <Btn {...button("accept")} variant="primary" title={t("dm_accept")} />
        <Btn {...button("decline")} title={t("dm_decline")} />
      </Pair>
      <Btn {...button("block")} variant="ghost" icon="shield" title={t("dm_block")} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  answers: { gap: SP.s2 },
});
