/*
 * Shows one post as a card and offers what can be done with it: its author may delete it, anybody
 * else may report it or block its author. A three-way menu state decides which buttons are drawn,
 * and each request goes through act, which closes the menu and turns a refusal into a passing
 * notice. The two dialog helpers at the end put a question between the press and what cannot be
 * taken back. Comments open in a sheet of their own, which learns about the post through a handoff
 * filled just before.
 */
import { memo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed, type Refusal, type Reply } from "../../core/asking/server";
import { createPassingText } from "../../core/screens/passingText";
import { useSource } from "../../core/screens/useSource";
import { fmtAt } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { commentsHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { Btn, Card, IconBtn, StatusLine, showDialog, Tap, Txt, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { deletePost, type Post, type ReportReason, report } from "./api";
import { changed } from "./changes";
import { errText } from "./errTexts";
import { takePost } from "./gone";
import { nameOf } from "./openPerson";
import { PostClip } from "./PostClip";
import { PostPhoto } from "./PostPhoto";
import { shutOut } from "./people";
import { ReportReasons } from "./ReportReasons";

/**
 * Milliseconds given to createPassingText for the notice of a card.
 */
const NOTICE_MS = 4000;

/**
 * "main" holds delete, or report and block. Choosing report swaps it for "reasons" in the same
 * place, and the dots lead back to "none" from either of them.
 */
type Menu = "none" | "main" | "reasons";

interface PostCardProps {
  post: Post;
  /** Given the author's handle. Without it the author is no way to anywhere. */
  onPerson?: (handle: string) => void;
}

/** One post, with all that can be done about it. */
export const PostCard = memo(function PostCard({ post, onPerson }: PostCardProps) {
  // A missing comment count is taken as 0, and the button then shows its plain label; with 3 it
  // shows the label with the number.
  const { id, handle, body, vis, mine, comments = 0, photos, videos } = post;
  const { open } = useNav();
  const [menu, setMenu] = useState<Menu>("none");
  // The initializer runs once for each mounted card, so a notice outlives the renders between and
  // belongs to this post alone.
  const [notice] = useState(() => createPassingText(NOTICE_MS));
  const { isBusy, run } = usePress();

  // The menu stays open with its buttons disabled while the request runs, and closes once the
  // reply is in, whatever it says. A null reply counts as success, since there is nothing in it to
  // refuse. On a refusal onDone is left out and the notice gives the reason.
  const act = (ask: () => Promise<Refusal | Reply<object> | null>, onDone?: () => void) =>
    run(async () => {
      const reply = await ask();
      setMenu("none");
      if (reply && failed(reply)) notice.show(errText(reply));
      else onDone?.();
      return null;
    });
  // Success and refusal use the same notice, so the user gets a word either way.
  const send = (reason: ReportReason) =>
    act(
      () => report(id, reason),
      () => notice.show(t("sf_reported")),
    );
  // The post is taken away only after the server agreed; after a refusal the card stays where it
  // is and shows why.
  const remove = () =>
    act(
      () => deletePost(id),
      () => {
        takePost(id);
        changed();
      },
    );
  // The handoff must be filled before open, because the comments sheet reads the post's id and the
  // author's name from it and shows "not found" without an id.
  const showComments = () => {
    commentsHandoff.set({ id, who: nameOf(post) });
    open("socialcomments");
  };
  return (
    <Card style={styles.card} testID={`post-${id}`}>
      <View style={styles.header}>
        <Author post={post} onPerson={onPerson} />
        <IconBtn
          icon="more"
          label={t("sf_menu")}
          aria-expanded={menu !== "none"}
          onPress={() => setMenu(menu === "none" ? "main" : "none")}
          style={styles.more}
          testID="post-more"
        />
      </View>
      {menu === "main" && (
        <View style={styles.menu}>
          {mine ? (
            <Btn
              block
              left
              variant="danger"
              icon="trash"
              title={t("sf_delete")}
              disabled={isBusy}
              onPress={() => askFirst("sf_delete", t("sf_delete_confirm"), () => void remove())}
              testID="post-delete"
            />
          ) : (
            <>
              <Btn
                block
                left
                icon="flag"
                title={t("sf_report")}
                disabled={isBusy}
                onPress={() => setMenu("reasons")}
                testID="post-report"
              />
              {handle && (
                <Btn
                  block
                  left
                  icon="shield"
                  title={t("sf_block_author")}
                  disabled={isBusy}
                  onPress={() => askToBlock(handle, () => void act(() => shutOut(handle)))}
                  testID="post-block"
                />
              )}
            </>
          )}
        </View>
      )}
      {menu === "reasons" && (
        <View style={styles.menu}>
          <ReportReasons disabled={isBusy} onChoose={(reason) => void send(reason)} />
        </View>
      )}
      <StatusLine text={useSource(notice)} tone="accent" testID="post-notice" />
      {body ? <Txt>{body}</Txt> : null}
      {photos?.map((photo) => (
        <PostPhoto key={photo.id} photo={photo} />
      ))}
      {videos?.map((clip) => (
        <PostClip key={clip.id} clip={clip} />
      ))}
      <View style={styles.foot}>
        <Btn
          variant="ghost"
          icon="message"
          title={comments > 0 ? t("sc_btn_n", { n: comments }) : t("sc_btn")}
          onPress={showComments}
          testID="post-comments"
        />
        {mine && vis !== undefined && (
          <Txt size={FS.cap} dim style={styles.vis}>
            {t(`sf_vis_${vis}`)}
          </Txt>
        )}
      </View>
    </Card>
  );
});

function Author({ post, onPerson }: PostCardProps) {
  const c = usePalette();
  const { handle, name, avatar, at } = post;
  const age = fmtAt(at);
  const its = (
    <>
      <Avatar url={avatar} name={name || handle} />
      <View style={styles.texts}>
        <Txt weight="700" numberOfLines={1}>
          {nameOf(post)}
        </Txt>
        <Txt size={FS.sm} color={c.muted} numberOfLines={1}>
          {name && handle ? `@${handle} · ${age}` : age}
        </Txt>
      </View>
    </>
  );
  // A link needs both a place to go and a handle to go by, so a post without a handle is plain
  // text even when onPerson is given.
  if (!onPerson || !handle) return <View style={styles.author}>{its}</View>;
  return (
    <Tap role="link" onPress={() => onPerson(handle)} style={styles.author} testID="post-author">
      {its}
    </Tap>
  );
}

/** For what cannot be undone. `title` also names the button. */
export const askFirst = (title: "sf_delete" | "sc_delete", text: string, onYes: () => void): void =>
  showDialog(t(title), text, [
    { text: t("cancel"), style: "cancel" },
    { text: t(title), style: "destructive", onPress: onYes },
  ]);

/**
 * The question before blocking, also used by the page of a person. Cancel carries no handler, so
 * onYes runs from the destructive button alone; the caller does the blocking and deals with its
 * refusal.
 */
export const askToBlock = (handle: string, onYes: () => void): void =>
  showDialog(t("sf_block_confirm", { h: handle }), t("sf_block_note"), [
    { text: t("cancel"), style: "cancel" },
    { text: t("sf_block_do"), style: "destructive", onPress: onYes },
  ]);

/**
 * The author's part takes what width is left, which pushes the dots to the far edge. The foot may
 * wrap, so a long label for the comments does not squeeze out the note on who can see the post.
 */
const styles = StyleSheet.create({
  card: { gap: SP.s3 },
  header: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  author: { flex: 1, flexDirection: "row", alignItems: "center", gap: SP.s3 },
  texts: { flex: 1 },
  // Its dots, not the circle around them, stand in line with the content.
  more: { marginRight: -SP.s3 },
  menu: { gap: SP.s2 },
  foot: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    gap: SP.s2,
  },
  vis: { flexShrink: 1 },
});
