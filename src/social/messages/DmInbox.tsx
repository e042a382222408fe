/*
 * Shows the user's conversations in one tab and what still waits for an answer in the other, both
 * drawn by a single list. Two shared sources, threadList and contactRequests, are loaded with the
 * same timing, and itemsOf flattens their values into tagged items for the chosen tab. The draw
 * function picks a component by that tag. Tapping a conversation hands it to openThread, while
 * accepting a contact request first sends the answer and then opens the conversation about it.
 * Notices from the request cards go up to one passing text in the list's header.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ask } from "../../account/push";
import { SignInState } from "../../account/signIn/SignInState";
import type { Handshake } from "../../business/api";
import { failed, type Refusal } from "../../core/asking/server";
import { createPassingText } from "../../core/screens/passingText";
import { useSource } from "../../core/screens/useSource";
import { derive } from "../../core/state/derive";
import { signedIn } from "../../core/who/account";
import { timeOrDayText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { senderHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import {
  Btn,
  Card,
  Heading,
  List,
  ScreenState,
  Seg,
  StatusLine,
  Txt,
  useIsSheetOpen,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { answerErrText, contactRequests, isApplication, respond } from "../requests/contactRequests";
import { RequestCard } from "../requests/RequestCard";
import { open, type ThreadRow } from "./api";
import { followInboxTab, type InboxTab } from "./inboxTab";
import { openThread, titleOf } from "./openThread";
import { isRequest, threadList } from "./threadList";
import { arrivals, unread } from "./unread";

const RELOAD_MS = 15_000;
const NOTICE_MS = 3500;
/** Something came, or was read. */
const changes = derive([arrivals, unread], (...counts) => counts.join(" "));
/**
 * Made once for the module, so both loads below get the same object on every render. The two
 * counts in `changes` are joined with a blank, which keeps different pairs apart: 1 and 11 give "1
 * 11", 11 and 1 give "11 1".
 */
const TIMES = { eachOpening: true, everyMs: RELOAD_MS, changes };

/**
 * There is no field that names the kind. The draw function tells the kinds apart by whether
 * `heading` or `thread` is present, and takes what is left for a request, so neither name may
 * appear in another kind.
 */
type Item =
  | { key: string; heading: string }
  | { key: string; thread: ThreadRow }
  | { key: string; request: Handshake; isIncoming: boolean };

const keyOf = ({ key }: Item): string => key;
/**
 * Stands in for rows and requests until they are loaded. An array of never fits wherever a
 * readonly array is wanted.
 */
const NONE: readonly never[] = [];

/**
 * Chats are one plain run of threads; the other tab has up to three sections, each under its
 * heading. With two incoming requests, no thread that is a request and one outgoing, the result
 * has five items: heading, two cards, heading, one card.
 */
function itemsOf(
  tab: InboxTab,
  rows: readonly ThreadRow[],
  incoming: readonly Handshake[],
  outgoing: readonly Handshake[],
): Item[] {
  // The prefix keeps a thread's key apart from that of a contact request with the same id, since
  // both can stand in one list.
  const threadItems = (its: readonly ThreadRow[]): Item[] =>
    its.map((thread) => ({ key: `thread ${thread.id}`, thread }));
  if (tab === "chats") return threadItems(rows.filter((row) => !isRequest(row)));
  // An empty section loses its heading too, so a tab with nothing in it gives an empty array and
  // the list can show its `empty` element. The heading's text is also its key, so the section
  // titles must differ from one another.
  const under = (heading: string, items: readonly Item[]): Item[] =>
    items.length > 0 ? [{ key: heading, heading }, ...items] : [];
  // The direction is part of the key: request 7 becomes "request 7 true" when incoming and
  // "request 7 false" when outgoing.
  const cards = (its: readonly Handshake[], isIncoming: boolean): Item[] =>
    its.map((request) => ({ key: `request ${request.id} ${isIncoming}`, request, isIncoming }));
  return [
    ...under(t("hs_in_title"), cards(incoming, true)),
    ...under(t("dm_req_title"), threadItems(rows.filter(isRequest))),
    ...under(t("hs_out_title"), cards(outgoing, false)),
  ];
}

/** The user's conversations, and what waits for an answer. It fills its sheet. */
export function DmInbox() {
  const { value: list, error } = useLoaded(threadList, TIMES);
  const { value: requests } = useLoaded(contactRequests, TIMES);
  const [tab, setTab] = useState<InboxTab>("chats");
  const isOpen = useIsSheetOpen();
  // Follows the tab only while the sheet is open. What followInboxTab returns becomes the effect's
  // cleanup, which React runs when the sheet closes or the inbox unmounts.
  useEffect(() => (isOpen ? followInboxTab(setTab) : undefined), [isOpen]);
  // Runs once per mount and reads the sign-in state at that moment, so a later sign-in does not
  // trigger it while the inbox stays mounted.
  useEffect(() => {
    if (signedIn.read()) void ask();
  }, []);
  const [notice] = useState(() => createPassingText(NOTICE_MS));
  const noticeText = useSource(notice);

  const rows = list?.rows ?? NONE;
  // Answered incoming requests drop out here. Outgoing ones are not filtered, because an accepted
  // one still offers buttons to write and to see the candidate.
  const incoming = (requests?.incoming ?? NONE).filter(({ status }) => status === "pending");
  const items = itemsOf(tab, rows, incoming, requests?.outgoing ?? NONE);
  // Counts only what the user has to answer, not the outgoing requests. Two thread requests and
  // one pending contact request put " · 3" behind the tab's label.
  const waiting = rows.filter(isRequest).length + incoming.length;

  // Kept in state so that the list gets the same function on every render. It may therefore
  // capture only what stays the same, as `notice` does; whatever changes has to come in through
  // the item.
  const [draw] = useState(() => (item: Item) => {
    if ("heading" in item) return <Heading title={item.heading} />;
    if ("thread" in item) return <ThreadCard thread={item.thread} />;
    return <Request request={item.request} isIncoming={item.isIncoming} onNotice={notice.show} />;
  });
  return (
    <List
      items={items}
      keyOf={keyOf}
      renderItem={draw}
      header={
        <View style={styles.header}>
          <Seg
            items={[
              { key: "chats", label: t("dm_tab_chats") },
              { key: "requests", label: t("dm_tab_requests") + (waiting > 0 ? ` · ${waiting}` : "") },
            ]}
            value={tab}
            onChange={setTab}
            testID="dm-tab"
          />
          <StatusLine text={noticeText} tone="accent" center testID="dm-inbox-notice" />
        </View>
      }
      empty={<NothingThere error={list ? null : error} isLoaded={list !== null} />}
      testID="dm-inbox"
    />
  );
}

/**
 * The caller passes an error only while there is no list at all, so a failed reload does not
 * replace the empty hint of a list that was loaded before.
 */
function NothingThere({ error, isLoaded }: { error: Refusal | null; isLoaded: boolean }) {
  // Has to come before the general error, which would offer a retry where signing in is needed.
  if (error?.error === "login_required") {
    return <SignInState icon="message" text={t("dm_empty_hint")} testID="dm-login" />;
  }
  if (error) return <ScreenState text={t("net_err")} onRetry={threadList.load} />;
  if (!isLoaded) return <ScreenState busy />;
  return <ScreenState icon="message" text={t("dm_empty_hint")} testID="dm-empty" />;
}

/**
 * The status wins over any preview. After that `||` lets an empty preview fall through: an open
 * thread about a place titled "Harbour", with no preview, shows "Harbour", while a "spec" one
 * shows the starting hint.
 */
function lastOf({ status, last_preview, ctx_kind, ctx_title = "" }: ThreadRow): string {
  if (status === "request") return t("dm_status_request");
  if (status === "declined") return t("dm_status_declined");
  return last_preview || (ctx_kind === "spec" ? t("dm_spec_start") : ctx_title);
}

function ThreadCard({ thread }: { thread: ThreadRow }) {
  const c = usePalette();
  const nav = useNav();
  return (
    <Card onPress={() => openThread(nav, thread)} style={styles.thread} testID={`dm-row-${thread.id}`}>
      <View style={styles.texts}>
        <View style={styles.name}>
          <Txt weight="700" numberOfLines={1} style={styles.shrinks}>
            {titleOf(thread)}
          </Txt>
          {thread.unread && <View style={[styles.dot, { backgroundColor: c.danger }]} testID="dm-unread" />}
        </View>
        <Txt size={FS.sm} dim numberOfLines={1}>
          {lastOf(thread)}
        </Txt>
      </View>
      <Txt size={FS.sm} dim>
        {timeOrDayText(thread.last_at, Date.now())}
      </Txt>
    </Card>
  );
}

interface RequestProps {
  request: Handshake;
  isIncoming: boolean;
  onNotice: (text: string) => void;
}

function Request({ request, isIncoming, onNotice }: RequestProps) {
  const nav = useNav();
  const { isBusy, run } = usePress();
  const { id, status, candidateInfo } = request;

  // The position is noted before the request goes out. If the user has moved on by the time the
  // reply is there, neither the conversation nor an error notice appears.
  const write = async () => {
    const isStill = nav.unmoved();
    const reply = await open({ ctx_kind: "spec", ctx_id: id });
    if (!isStill()) return;
    if (failed(reply) || !reply.thread) onNotice(t("net_err"));
    else openThread(nav, reply.thread);
  };
  // An accept goes on to write() inside the same run, so the buttons stay disabled throughout. The
  // outcome goes to onNotice and not into the card, since an answered request leaves the incoming
  // list at the next load and takes its card along.
  const answer = (its: "accept" | "reject") =>
    run(async () => {
      // Noted before respond and checked before write, because write notes the position anew and
      // would miss a move made while the answer was on its way.
      const isStill = nav.unmoved();
      const reply = await respond(id, its);
      if (failed(reply)) onNotice(answerErrText(reply));
      else if (its === "reject") onNotice(t("hs_in_declined"));
      else if (isStill()) await write();
      return null;
    });
  // The handoff is filled before the sheet opens, so that the sheet finds it there.
  const showCandidate = () => {
    senderHandoff.set({ id, title: candidateInfo?.displayName ?? "", kind: "candidate" });
    nav.open("hssender");
  };
  if (isIncoming) {
    return (
      <RequestCard request={request} isIncoming>
        <Btn
          block
          variant="primary"
          title={t("hs_accept")}
          disabled={isBusy}
          onPress={() => answer("accept")}
          testID="hs-accept"
        />
        <Btn
          block
          title={t("hs_decline")}
          disabled={isBusy}
          onPress={() => answer("reject")}
          testID="hs-decline"
        />
      </RequestCard>
    );
  }
  // An outgoing request that is not accepted gives a bare card: there is nothing to do about it
  // here.
  if (status !== "accepted") return <RequestCard request={request} isIncoming={false} />;
  return (
    <RequestCard request={request} isIncoming={false}>
      <Btn
        block
        icon="message"
        title={t("dm_write")}
        disabled={isBusy}
        onPress={() => run(async () => write().then(() => null))}
        testID="hs-write"
      />
      {!isApplication(request) && (
        <Btn block icon="user" title={t("hs_cand_open")} onPress={showCandidate} testID="hs-cand" />
      )}
    </RequestCard>
  );
}

const styles = StyleSheet.create({
  header: { gap: SP.s2, paddingBottom: SP.s3 },
  thread: { flexDirection: "row", alignItems: "flex-start", gap: SP.s3 },
  texts: { flex: 1, gap: 2 },
  name: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  shrinks: { flexShrink: 1 },
  dot: { width: 9, height: 9, borderRadius: 5 },
});
