/*
 * Shows the feed to those who are signed in and asks everybody else to sign in. `Feed` joins the
 * shared `feedList` with the list on screen, which loads, pulls and pages through it, and puts the
 * ways to other screens and the suggestions in its header. The same list state decides between
 * posts, an empty feed, an error and a busy sign. `Ways` keeps its own state, so typing a handle
 * there doesn't redraw the posts.
 */
import { useCallback, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { profileGet } from "../../account/api";
import { failed } from "../../core/asking/server";
import { useSource } from "../../core/screens/useSource";
import * as account from "../../core/who/account";
import { t } from "../../i18n/engine";
import { composeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import {
  Btn,
  Card,
  Field,
  IconBtn,
  List,
  ListMore,
  ScreenState,
  StatusLine,
  useIsSheetOpen,
  useLoaded,
  usePress,
  usePulled,
} from "../../ui/kit";
import { SP, usePalette } from "../../ui/theme";
import type { Post } from "./api";
import * as changes from "./changes";
import { errText } from "./errTexts";
import { usePosts } from "./gone";
import { HANDLE_CHARS, normHandle, openPerson } from "./openPerson";
import { PostCard } from "./PostCard";
import { sweep } from "./photos";
import { feedList } from "./postPages";
import { SignInFirst } from "./SignInFirst";
import { Suggestions } from "./Suggestions";

const keyOf = ({ id }: Post): string => id;
/**
 * Made once out here, so that `useLoaded` gets the same object on every draw.
 */
const TIMES = { eachOpening: true, changes };

/** What people write whom the user follows. It fills its sheet. */
export function FeedScreen() {
  // `Feed` is mounted only for a signed-in user, so its hooks load nothing for a guest.
  return useSource(account.signedIn) ? <Feed /> : <SignInFirst />;
}

function Feed() {
  const nav = useNav();
  const list = useLoaded(feedList, TIMES);
  const { error, isLoading } = list;
  const posts = usePosts(list);
  const isOpen = useIsSheetOpen();
  // Runs each time the sheet turns from closed to open, not on every draw.
  useEffect(() => {
    if (isOpen) sweep();
  }, [isOpen]);
  const pulled = usePulled(feedList);
  // `draw` depends on this function alone; with the whole `nav` it would be made anew whenever
  // that object changes, and the rows with it.
  const { open } = nav;
  const draw = useCallback(
    (post: Post) => <PostCard post={post} onPerson={(handle) => openPerson({ open }, handle)} />,
    [open],
  );
  // The server no longer knows who this is.
  if (error?.error === "login_required") return <SignInFirst />;
  // An error has two places. With posts loaded it is a line in the header and the posts stay; with
  // none it fills the list and offers another try, but only once loading has stopped. Until then
  // the busy sign shows. An empty array counts as loaded and gives the empty feed.
  return (
    <List
      items={posts ?? []}
      keyOf={keyOf}
      renderItem={draw}
      header={
        <View style={styles.header}>
          <Ways />
          <Suggestions />
          <StatusLine text={error && posts && errText(error)} tone="danger" testID="feed-error" />
        </View>
      }
      empty={
        posts ? (
          <ScreenState icon="users" text={t("sf_empty")} testID="feed-empty" />
        ) : error && !isLoading ? (
          <ScreenState text={errText(error)} onRetry={() => void feedList.load()} />
        ) : (
          <ScreenState busy />
        )
      }
      footer={<ListMore list={feedList} testID="feed-more" />}
      {...pulled}
      testID="feed"
    />
  );
}

/** To the composer, to one's own page and to anybody's. */
function Ways() {
  const nav = useNav();
  const c = usePalette();
  const [handle, setHandle] = useState("");
  // Belongs to the search field; `said` speaks for the button to one's own page.
  const [hint, setHint] = useState("");
  const { isBusy, said, run } = usePress();
  const write = () => {
    // Set before the screen opens, so that it is there when the composer looks for it.
    composeHandoff.set("user");
    nav.open("socialpost");
  };
  const showMine = () =>
    run(async () => {
      // Taken before the request: if the user has gone elsewhere by the time the reply comes, no
      // page opens on top of that.
      const isStill = nav.unmoved();
      const reply = await profileGet();
      if (failed(reply)) return { text: errText(reply), tone: "danger" };
      // A handle that is missing, no string or empty after `normHandle` ends in an error text
      // instead of a page without a person.
      const mine = typeof reply["handle"] === "string" ? normHandle(reply["handle"]) : "";
      if (!mine) return { text: t("sf_err_profile"), tone: "danger" };
      if (isStill()) openPerson(nav, mine);
      return null;
    });
  const find = () => {
    const its = normHandle(handle);
    // A usable handle also clears the hint of an earlier try. Whether anybody has that handle
    // isn't checked here.
    setHint(its ? "" : t("sf_find_empty"));
    if (its) openPerson(nav, its);
  };
  return (
    <>
      <Btn lg block variant="primary" icon="edit" title={t("sf_write")} onPress={write} testID="feed-write" />
      <Btn
        block
        variant="ghost"
        icon="user"
        title={t("sf_my_posts")}
        disabled={isBusy}
        onPress={() => void showMine()}
        testID="feed-mine"
      />
      <StatusLine {...said} testID="feed-mine-said" />
      <Card>
        <View style={styles.find}>
          <View style={styles.field}>
            <Field
              caption={t("sf_find_title")}
              placeholder={t("sf_find_ph")}
              value={handle}
              onChange={setHandle}
              onSubmit={find}
              returnKeyType="search"
              autoCapitalize="none"
              autoCorrect={false}
              maxLength={HANDLE_CHARS}
              testID="feed-find"
            />
          </View>
          <IconBtn
            icon="search"
            label={t("sf_find_btn")}
            color={c.accentInk}
            onPress={find}
            style={{ backgroundColor: c.accent }}
            testID="feed-find-go"
          />
        </View>
        <StatusLine text={hint} tone="danger" />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  header: { gap: SP.s3, paddingBottom: SP.s3 },
  find: { flexDirection: "row", alignItems: "flex-end", gap: SP.s2 },
  field: { flex: 1 },
});
