import { type ReactNode, useCallback, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { mark } from "../../core/featureMarks";
import { failed } from "../../core/server";
import { useSource } from "../../core/useSource";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { senderHandoff, type ThreadOpen, threadHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { location } from "../../platform/location";
import {
  Btn,
  List,
  ScreenState,
  SheetFooter,
  StatusLine,
  showDialog,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { SHEET_COLUMN, SHEET_PADDING } from "../../ui/kit/sheetLayout";
import { SP, usePalette } from "../../ui/theme";
import { action, deleteMsg, type Message, type Point, report, type ThreadAction } from "./api";
import { ClosedCard, ContactWatch } from "./ClosedCard";
import { Composer } from "./Composer";
import { type Bubble, createConversation } from "./conversation";
import { errText } from "./errTexts";
import { MessageBubble } from "./MessageBubble";
import { dropFor, onDelivered, retryOutbox, sendMsg } from "./outbox";
import { isRequest, threadList } from "./threadList";
import { arrivals } from "./unread";

const RELOAD_MS = 15_000;
const KNOWN_MAX_MS = 30_000;

/** One conversation. It fills its sheet. */
export function DmThread() {
  const thread = useHandoff(threadHandoff);
  if (!thread?.threadId) return <ScreenState text={t("dm_err")} />;
  return <Thread thread={thread} />;
}

const keyOf = ({ key }: Bubble): string => key;

async function whereIAm(): Promise<Point | null> {
  try {
    const at = (await location.lastKnown(KNOWN_MAX_MS)) ?? (await location.current("high"));
    return { lat: at.lat, lon: at.lon };
  } catch {
    return null;
  }
}

/** What became of a message. One that was only not sent yet is no news any more once it is. */
interface Outcome {
  text: string;
  isOverWhenSent: boolean;
}

function Thread({ thread }: { thread: ThreadOpen }) {
  const { threadId, role = "initiator", ctxKind, ctxId, placeLat, placeLon } = thread;
  const { close } = useNav();
  const [conversation] = useState(() => createConversation(threadId));
  useEffect(() => conversation.follow(), [conversation]);
  // What the server takes tells that a closed conversation is open again.
  useEffect(
    () =>
      onDelivered(({ thread_id }) => {
        if (thread_id === threadId) setStatus((now) => (now === "declined" ? "open" : now));
      }),
    [threadId],
  );
  const { isFresh } = useLoaded(conversation, { eachOpening: true, everyMs: RELOAD_MS, changes: arrivals });
  const bubbles = useSource(conversation.bubbles);
  const [status, setStatus] = useState(thread.status ?? "open");
  const [isBlocked, setBlocked] = useState(false);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const { isBusy, said, run } = usePress();
  const isClosed = status === "declined" || status === "expired";
  const isAsked = isRequest({ role: role ?? undefined, status }) && !isBlocked;
  const isSending = bubbles.some(({ isWaiting }) => isWaiting);

  const send = async (body: string | null, pt?: Point) => {
    setOutcome(null);
    const reply = await sendMsg(threadId, body, pt);
    if (!failed(reply)) {
      if (body) mark("dm_send");
    } else {
      setOutcome({ text: errText(reply), isOverWhenSent: ["net", "closed"].includes(reply.error) });
      if (reply.error === "closed" && body) setStatus("declined");
    }
    await conversation.load();
  };
  const sendWhereIAm = async () => {
    const at = await whereIAm();
    if (at) await send(null, at);
    else setOutcome({ text: t("geo_err"), isOverWhenSent: false });
  };
  const choosePoint = () =>
    showDialog(t("dm_point"), "", [
      { text: t("dm_point_here"), onPress: () => void sendWhereIAm() },
      ...(placeLat != null && placeLon != null
        ? [
            {
              text: t("dm_point_place"),
              onPress: () =>
                void send(null, {
                  lat: placeLat,
                  lon: placeLon,
                  poi: thread.placeName || thread.title,
                }),
            },
          ]
        : []),
      { text: t("cancel"), style: "cancel" },
    ]);

  const act = (its: ThreadAction) =>
    run(async () => {
      setOutcome(null);
      const reply = await action(threadId, its);
      if (failed(reply)) return { text: errText(reply) };
      // What waits would still go to somebody whom the user has left.
      if (its === "hide" || its === "block") await dropFor(threadId);
      if (its === "accept") {
        setStatus("open");
        mark("dm_request_accept");
      }
      if (its === "block" || its === "unblock") setBlocked(its === "block");
      void threadList.load();
      if (its === "decline" || its === "hide") close();
      return null;
    });

  const [held] = useState(() => (message: Message) => {
    const remove = async () => {
      await deleteMsg(message.id);
      await conversation.load();
    };
    if (message.mine) {
      showDialog(t("dm_delete"), "", [
        { text: t("cancel"), style: "cancel" },
        { text: t("dm_delete"), style: "destructive", onPress: () => void remove() },
      ]);
      return;
    }
    showDialog(t("dm_report_title"), "", [
      { text: t("dm_reason_spam"), onPress: () => void report(message.id, "spam") },
      { text: t("dm_reason_abuse"), onPress: () => void report(message.id, "abuse") },
      { text: t("dm_reason_other"), onPress: () => void report(message.id, "other") },
      { text: t("cancel"), style: "cancel" },
    ]);
  });
  const drawBubble = useCallback(
    (bubble: Bubble) => (
      <MessageBubble bubble={bubble} isClosed={isClosed} onHold={held} onRetry={retryOutbox} />
    ),
    [isClosed, held],
  );

  return (
    <View style={styles.fill}>
      {ctxKind === "spec" && ctxId && <ContactWatch requestId={ctxId} onStatus={setStatus} />}
      <Head thread={thread} status={status} isClosed={isClosed}>
        {!isAsked && (
          <>
            <Btn
              variant="ghost"
              icon="shield"
              title={t(isBlocked ? "dm_unblock" : "dm_block")}
              disabled={isBusy}
              onPress={() => act(isBlocked ? "unblock" : "block")}
              testID="dm-block"
            />
            <Btn
              variant="ghost"
              icon="trash"
              title={t("dm_hide")}
              disabled={isBusy}
              onPress={() =>
                showDialog(t("dm_hide"), t("dm_hide_confirm"), [
                  { text: t("cancel"), style: "cancel" },
                  { text: t("dm_hide"), style: "destructive", onPress: () => void act("hide") },
                ])
              }
              testID="dm-hide"
            />
          </>
        )}
      </Head>
      <List
        startsAtEnd
        aboveFooter
        gap={SP.s2}
        items={bubbles}
        keyOf={keyOf}
        renderItem={drawBubble}
        empty={isFresh ? <NothingSaid isContact={ctxKind === "spec"} /> : <ScreenState busy />}
        testID="dm-messages"
      />
      <SheetFooter>
        <StatusLine {...said} />
        {outcome && (isSending || !outcome.isOverWhenSent) && (
          <StatusLine text={outcome.text} testID="dm-notice" />
        )}
        {isClosed && (
          <ClosedCard
            requestId={ctxKind === "spec" ? ctxId : null}
            isMine={role === "recipient" && thread.status === "declined"}
            onReopened={() => {
              setStatus("open");
              setOutcome({ text: t("hs_reopened"), isOverWhenSent: false });
              void conversation.load();
            }}
          />
        )}
        {isAsked && (
          <View style={styles.answers}>
            <View style={styles.row}>
              <Btn
                variant="primary"
                title={t("dm_accept")}
                disabled={isBusy}
                onPress={() => act("accept")}
                testID="dm-accept"
              />
              <Btn
                title={t("dm_decline")}
                disabled={isBusy}
                onPress={() => act("decline")}
                testID="dm-decline"
              />
            </View>
            <Btn
              block
              variant="ghost"
              icon="shield"
              title={t("dm_block")}
              disabled={isBusy}
              onPress={() => act("block")}
              testID="dm-block"
            />
          </View>
        )}
        {!isClosed && (
          <Composer threadId={threadId} onSend={(text) => void send(text)} onPoint={choosePoint} />
        )}
      </SheetFooter>
    </View>
  );
}

const NothingSaid = ({ isContact }: { isContact: boolean }) =>
  isContact ? <ScreenState icon="message" text={t("dm_spec_start")} /> : null;

interface HeadProps {
  thread: ThreadOpen;
  status: string;
  isClosed: boolean;
  children: ReactNode;
}

/** Stays above the messages, however many there are. */
function Head({ thread: { no, expiresAt, ctxKind, ctxId, title }, status, isClosed, children }: HeadProps) {
  const c = usePalette();
  const { open } = useNav();
  const showPeer = (id: string) => {
    senderHandoff.set({ id, title, kind: "peer" });
    open("hssender");
  };
  const until = dateText(expiresAt);
  const about = [
    no != null && t("inq_no", { no }),
    no != null && until && t(status === "expired" ? "inq_closed_at" : "inq_until", { date: until }),
  ];
  return (
    <View style={[styles.head, { borderColor: c.line }]}>
      <View style={[SHEET_COLUMN, styles.headContent]}>
        <StatusLine text={about.filter(Boolean).join(" · ")} />
        {ctxKind === "spec" && ctxId && !isClosed && (
          <Btn block icon="user" title={t("hs_peer_open")} onPress={() => showPeer(ctxId)} testID="dm-peer" />
        )}
        <View style={styles.row}>{children}</View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { borderBottomWidth: StyleSheet.hairlineWidth },
  headContent: { gap: SP.s2, paddingHorizontal: SHEET_PADDING, paddingVertical: SP.s2 },
  row: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  answers: { gap: SP.s2 },
});
