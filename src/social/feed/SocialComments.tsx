/*
 * Lists the comments under one post and lets the user add to them. The post comes from a handoff,
 * and its id picks both the pages to load and the draft to write in. The list is shared: paging
 * fills it, a removed row is filtered out of it, and a sent comment is put at its end, so none of
 * these needs a reload. A changed signal follows a removal or a successful send, for whoever shows
 * something that depends on it.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { isBlank } from "../../core/isBlank";
import { createPages, type PagedList } from "../../core/screens/pages";
import { createPassingText } from "../../core/screens/passingText";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { commentsHandoff } from "../../navigation/handoff";
import { useHandoff } from "../../navigation/ScreenSheet";
import {
  Btn,
  Field,
  List,
  ListMore,
  ScreenState,
  SheetFooter,
  StatusLine,
  Txt,
  useBegin,
  useLoaded,
} from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { type Comment, comments } from "./api";
import { CommentRow } from "./CommentRow";
import { changed } from "./changes";
import { commentUnder } from "./commentDrafts";
import { commentErrText } from "./errTexts";
import { SignInFirst } from "./SignInFirst";

/**
 * Limits the field and feeds the counter below it: 120 characters typed leave 180. Spaces at the
 * ends count here, though they are trimmed before sending.
 */
const CHARS_MAX = 300;
const NOTICE_MS = 4000;

const keyOf = ({ id }: Comment): string => id;

/**
 * A refusal is passed on as it is, so that it shows up as the list's error. A reply without
 * comments makes an empty page, which brings up the "empty" text instead of an endless spinner,
 * and a missing next becomes null.
 */
const under = (postId: string) =>
  createPages<Comment>({
    keyOf,
    async ask(after) {
      const reply = await comments(postId, after);
      return failed(reply) ? reply : { items: reply.comments ?? [], next: reply.next || null };
    },
  });

/** What is said under one post. It fills its sheet. */
export function SocialComments() {
  const post = useHandoff(commentsHandoff);
  if (!post?.id) return <ScreenState icon="message" text={t("sc_err_notfound")} />;
  return <Discussion {...post} />;
}

/**
 * Both list and notice are made once per mount, so the pages already loaded survive each render.
 */
function Discussion({ id, who }: { id: string; who: string }) {
  const [list] = useState(() => under(id));
  const { items, error, isLoading } = useLoaded(list);
  const [notice] = useState(() => createPassingText(NOTICE_MS));
  const noticeText = useSource(notice);
  // Kept in state so that the list gets the same function on each render. The outer arrow is
  // needed, because React calls an initializer, and draw itself would be called without a comment.
  const [draw] = useState(() => (comment: Comment) => {
    const remove = () => {
      list.change((all) => all.filter((its) => its.id !== comment.id));
      changed();
    };
    return <CommentRow comment={comment} onRemoved={remove} onNotice={notice.show} />;
  });
  // A guest gets the sign-in text in place of the whole sheet, the field for writing included.
  if (error?.error === "login_required") return <SignInFirst />;
  return (
    <>
      <List
        items={items ?? []}
        keyOf={keyOf}
        renderItem={draw}
        aboveFooter
        header={
          who ? (
            <Txt size={FS.sm} dim numberOfLines={1} style={styles.who}>
              {t("sc_under", { who })}
            </Txt>
          ) : null
        }
        empty={
          items ? (
            <ScreenState icon="message" text={t("sc_empty")} testID="comments-empty" />
          ) : error && !isLoading ? (
            <ScreenState text={commentErrText(error)} onRetry={() => void list.load()} />
          ) : (
            <ScreenState busy />
          )
        }
        footer={<ListMore list={list} testID="comments-more" />}
        testID="comments"
      />
      <SheetFooter>
        <StatusLine text={noticeText} tone="accent" testID="comments-notice" />
        <Reply postId={id} list={list} />
      </SheetFooter>
    </>
  );
}

/**
 * The draft is looked up by the post, and its text, its sending state and its refusal all live
 * there and not in this component.
 */
function Reply({ postId, list }: { postId: string; list: PagedList<Comment> }) {
  const comment = commentUnder(postId);
  const text = useSource(comment);
  const begun = useBegin(comment, list.load);
  const { isBusy, refusal } = useSource(comment.sending);
  // A comment with the same id is dropped before the sent one is added, since a page loaded
  // meanwhile may already hold it: a, b, c with c sent again stays a, b, c. Two rows with one id
  // would clash in keyOf. What onSent returns serves as the effect's cleanup.
  useEffect(
    () =>
      comment.onSent(({ comment: its }) =>
        list.change((all) => [...all.filter(({ id }) => id !== its.id), its]),
      ),
    [comment, list],
  );
  // A refusal needs no handling here, as it is read from comment.sending and shown under the
  // field.
  const send = async () => {
    if (!failed(await comment.send(text.trim()))) changed();
  };
  return (
    <>
      <Field
        multiline
        placeholder={t("sc_ph")}
        value={text}
        onChange={comment.edit}
        maxLength={CHARS_MAX}
        autoCapitalize="sentences"
        style={styles.field}
        testID="comment-text"
      />
      <View style={styles.line}>
        <Btn
          variant="primary"
          icon="message"
          title={t(isBusy ? "sc_sending" : "sc_send")}
          disabled={isBusy || isBlank(text)}
          onPress={() => void send()}
          testID="comment-send"
        />
        <Txt size={FS.sm} dim>
          {t("sc_left", { n: CHARS_MAX - text.length })}
        </Txt>
      </View>
      <SendSaid
        said={refusal ? { text: commentErrText(refusal), tone: "danger" } : begun}
        onSignedIn={comment.hush}
        testID="comment-said"
      />
    </>
  );
}

const styles = StyleSheet.create({
  who: { paddingBottom: SP.s4 },
  field: { minHeight: 44, maxHeight: 140, paddingVertical: SP.s2 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: SP.s3 },
});
