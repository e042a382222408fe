// What people say about an event: they ask whoever holds it, and agree among themselves.

import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { useSignIn } from "../../account/signIn/useSignIn";
import { failed } from "../../core/asking/server";
import { isBlank } from "../../core/isBlank";
import { createLoader, type Loader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { momentText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import {
  Btn,
  Card,
  Field,
  Heading,
  Link,
  ScreenState,
  StatusLine,
  showDialog,
  Tap,
  Txt,
  useBegin,
  useLoaded,
} from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { errText, type TalkItem, talk, talkDelete, talkFailText } from "./api";
import { personLabel } from "./data/kinds";
import { useOpenPerson } from "./People";
import { remarkOn } from "./remark";

const BODY_CHARS = 500;
/** All of a long one would push away what stands below it. */
const LAST = 10;
/**
 * The delete question quotes only this much of a remark, enough to tell which one is meant.
 */
const SHOWN_OF_BODY = 120;

type Talk = readonly TalkItem[];

interface EventTalkProps {
  eventId: string;
  canWrite: boolean;
}

/**
 * Owns the one loader of remarks and hands it to each Remark and to Writing, so deleting and
 * sending act on the same list. Without canWrite the remarks can still be read and, where allowed,
 * deleted.
 */
export function EventTalk({ eventId, canWrite }: EventTalkProps) {
  const [thread] = useState(() =>
    createLoader<Talk>({
      ask: async () => {
        // A reply without items counts as no remarks yet, not as a failure.
        const reply = await talk(eventId);
        return failed(reply) ? reply : (reply.items ?? []);
      },
    }),
  );
  const { value, error } = useLoaded(thread);
  const [showsAll, setShowsAll] = useState(false);
  // With 14 remarks the last 10 show below a link to the rest, while the heading still says 14.
  // With exactly 10 there is no link.
  const isLong = !showsAll && value !== null && value.length > LAST;
  return (
    <Card testID="event-talk">
      <Heading title={t("ev_talk_title") + (value?.length ? ` · ${value.length}` : "")} />
      {!value && (error ? <ScreenState text={errText(error)} onRetry={thread.load} /> : <ScreenState busy />)}
      {value?.length === 0 && (
        <Txt size={FS.sm} dim>
          {t("ev_talk_empty")}
        </Txt>
      )}
      {isLong && <Link title={t("catalog_more")} onPress={() => setShowsAll(true)} />}
      {(isLong ? value.slice(-LAST) : value)?.map((remark) => (
        <Remark key={remark.id} remark={remark} thread={thread} />
      ))}
      {canWrite && <Writing eventId={eventId} thread={thread} />}
    </Card>
  );
}

/**
 * Oldest first; a remark without a time counts as 0 and so goes to the front.
 */
const inOrder = (a: TalkItem, b: TalkItem) => (a.at ?? 0) - (b.at ?? 0);

/**
 * Takes the remark away before the server has answered and puts it back if the request fails. The
 * promise is not expected to reject: a failure comes as a value that failed recognises.
 */
async function remove(remark: TalkItem, thread: Loader<Talk>): Promise<void> {
  // Works on the list it is given, not on one captured earlier, so remarks that arrive during the
  // request are kept.
  const others = (all: Talk) => all.filter(({ id }) => id !== remark.id);
  thread.change(others);
  if (!failed(await talkDelete(remark.id))) return;
  // The server kept it, or its reply was lost.
  thread.change((all) => [...others(all), remark].sort(inOrder));
  // Settles which of the two it was: if the deletion did go through, the fresh list no longer has
  // the remark.
  await thread.load();
}

function Remark({ remark, thread }: { remark: TalkItem; thread: Loader<Talk> }) {
  const openPerson = useOpenPerson();
  const { author, at, body, canDelete } = remark;
  // Nothing is deleted by the tap itself, only by the second button of the dialog.
  const ask = () =>
    showDialog(t("ev_talk_delete_q"), body.slice(0, SHOWN_OF_BODY), [
      { text: t("cancel"), style: "cancel" },
      { text: t("ev_delete"), style: "destructive", onPress: () => void remove(remark, thread) },
    ]);
  return (
    <View style={styles.remark} testID="event-remark">
      <View style={styles.head}>
        <Tap onPress={() => openPerson(author.handle)} hitSlop={12} style={styles.author}>
          <Txt size={FS.sm} weight="700">
            {personLabel(author)}
          </Txt>
        </Tap>
        <Txt size={FS.sm} dim>
          {momentText(at)}
        </Txt>
      </View>
      <Txt selectable>{body}</Txt>
      {canDelete && (
        <Tap onPress={ask} hitSlop={6} style={styles.delete} testID="event-remark-delete">
          <Txt size={FS.sm} dim>
            {t("ev_delete")}
          </Txt>
        </Tap>
      )}
    </View>
  );
}

/**
 * The hooks stand before the sign-in check because React needs them in the same order at each
 * render. A guest gets only the link, and the field takes its place once signedIn changes.
 */
function Writing({ eventId, thread }: { eventId: string; thread: Loader<Talk> }) {
  const { open } = useNav();
  const toSignIn = useSignIn();
  const isSignedIn = useSource(signedIn);
  // Asked for at each render, so it has to give the same object for the same event: a new one
  // would lose the typed text and make the effect below subscribe again each time.
  const remark = remarkOn(eventId);
  const text = useSource(remark);
  // A refusal replaces the begun line with its own text. The error handle_required also brings a
  // button that opens the profile, where the user can set a handle.
  const { isBusy, refusal } = useSource(remark.sending);
  // The new remark is not added by hand; the thread is loaded again once the sending has
  // succeeded. The returned function ends the subscription when the form goes.
  useEffect(() => remark.onSent(() => void thread.load()), [remark, thread]);
  const begun = useBegin(remark, thread.load);
  if (!isSignedIn) return <Link title={t("ev_talk_login")} onPress={toSignIn} />;
  return (
    <>
      <Field
        multiline
        placeholder={t("ev_talk_ph")}
        maxLength={BODY_CHARS}
        value={text}
        onChange={remark.edit}
        testID="event-talk-text"
      />
      <Btn
        block
        title={t("ev_talk_send")}
        disabled={isBusy || isBlank(text)}
        onPress={() => void remark.send(text.trim())}
        testID="event-talk-send"
      />
      <StatusLine {...(refusal ? null : begun)} testID="event-talk-begun" />
      <SendSaid
        said={refusal && { text: talkFailText(refusal), tone: "danger" }}
        onSignedIn={remark.hush}
        testID="event-talk-said"
      />
      {refusal?.error === "handle_required" && (
        <Btn block title={t("ev_talk_set_handle")} onPress={() => open("profilebox")} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  remark: { gap: 2, paddingVertical: SP.s1 },
  head: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  author: { flexShrink: 1 },
  delete: { alignSelf: "flex-start", paddingVertical: SP.s1 },
});
