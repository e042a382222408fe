/*
 * Draws one comment with its author, time and words, and a menu to delete or report it. The menu
 * is a small state of the row itself: closed, the main choices, or the reasons for a report. Both
 * actions go through the same `run`, close the menu once the server has replied, and tell the
 * parent the outcome through its callbacks. The row never takes itself away; that is left to
 * whoever holds the list.
 */
import { memo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { fmtAt } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, IconBtn, Tap, Txt, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { type Comment, deleteComment, type ReportReason, reportComment } from "./api";
import { commentErrText } from "./errTexts";
import { nameOf, openPerson } from "./openPerson";
import { askFirst } from "./PostCard";
import { ReportReasons } from "./ReportReasons";

interface CommentRowProps {
  comment: Comment;
  /**
   * Called only after the server has accepted the deletion.
   */
  onRemoved: () => void;
  /**
   * Gets refusals of both actions, and the thanks for a report.
   */
  onNotice: (text: string) => void;
}

/**
 * `memo` spares a redraw only while the parent passes the same comment and the same two callbacks.
 */
export const CommentRow = memo(function CommentRow({ comment, onRemoved, onNotice }: CommentRowProps) {
  const { id, handle, name, avatar, at, body, mine, canDelete } = comment;
  const nav = useNav();
  // One value instead of two flags, so the main choices and the reasons can't be open together.
  const [menu, setMenu] = useState<"none" | "main" | "reasons">("none");
  const { isBusy, run } = usePress();
  const remove = () =>
    run(async () => {
      const reply = await deleteComment(id);
      setMenu("none");
      if (failed(reply)) onNotice(commentErrText(reply));
      else onRemoved();
      // Nothing is left for `usePress` to say: the callbacks have told it.
      return null;
    });
  const send = (reason: ReportReason) =>
    run(async () => {
      const reply = await reportComment(id, reason);
      setMenu("none");
      onNotice(failed(reply) ? commentErrText(reply) : t("sf_reported"));
      return null;
    });
  // One's own comment offers no report, and without `canDelete` no menu button at all. Somebody
  // else's may offer both, when `canDelete` is set. The author is no link when the handle is
  // missing or the comment is one's own, so the empty handle is not opened.
  return (
    <View style={styles.comment} testID={`comment-${id}`}>
      <View style={styles.header}>
        <Tap
          role="link"
          disabled={!handle || mine}
          onPress={() => openPerson(nav, handle ?? "")}
          style={styles.author}
        >
          <Avatar url={avatar} name={name || handle} size={32} />
          <View style={styles.names}>
            <Txt size={FS.sm} weight="700" numberOfLines={1}>
              {nameOf(comment)}
            </Txt>
            <Txt size={FS.cap} dim>
              {fmtAt(at)}
            </Txt>
          </View>
        </Tap>
        {(canDelete || !mine) && (
          <IconBtn
            icon="more"
            size={20}
            label={t("sf_menu")}
            aria-expanded={menu !== "none"}
            onPress={() => setMenu(menu === "none" ? "main" : "none")}
            style={styles.more}
            testID="comment-more"
          />
        )}
      </View>
      <Txt style={styles.body}>{body}</Txt>
      {menu === "main" && (
        <>
          {canDelete && (
            <Btn
              block
              left
              variant="danger"
              icon="trash"
              title={t("sc_delete")}
              disabled={isBusy}
              onPress={() => askFirst("sc_delete", t("sc_delete_confirm"), () => void remove())}
              testID="comment-delete"
            />
          )}
          {!mine && (
            <Btn
              block
              left
              icon="flag"
              title={t("sf_report")}
              disabled={isBusy}
              onPress={() => setMenu("reasons")}
              testID="comment-report"
            />
          )}
        </>
      )}
      {menu === "reasons" && <ReportReasons disabled={isBusy} onChoose={(reason) => void send(reason)} />}
    </View>
  );
});

/**
 * The 32 in `body` is the avatar's size above, and `SP.s2` the header's gap: change them together,
 * or the words no longer stand under the name.
 */
const styles = StyleSheet.create({
  comment: { gap: SP.s2 },
  header: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  author: { flex: 1, flexDirection: "row", alignItems: "center", gap: SP.s2 },
  names: { flex: 1 },
  more: { marginRight: -SP.s3 },
  // Next to its author: the menu's button above is higher than what it shows.
  body: { marginLeft: 32 + SP.s2, marginTop: -SP.s2 },
});
