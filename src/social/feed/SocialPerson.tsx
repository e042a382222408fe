/*
 * Shows the page of one person: a card with counts and the follow and block buttons, and below it
 * their posts in pages. The card and the posts load separately, so either can fail while the other
 * is shown. Following changes the loaded card in place and then signals a change, while blocking
 * closes the sheet. A guest is asked to sign in, and a handle that leads to nobody ends in a
 * message without a retry.
 */
import { useCallback, useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { createLoader, type Loader, refusalUnless } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { followsHandoff, personHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import {
  Btn,
  Card,
  List,
  ListMore,
  Pair,
  ScreenState,
  StatusLine,
  Tap,
  Txt,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { card, type FollowsKind, follow, type PersonCard, type Post, posts, unfollow } from "./api";
import * as changes from "./changes";
import { errText } from "./errTexts";
import { usePosts } from "./gone";
import { nameOf } from "./openPerson";
import { askToBlock, PostCard } from "./PostCard";
import { shutOut } from "./people";
import { dropAuthor, postPages } from "./postPages";
import { SignInFirst } from "./SignInFirst";
import { dropSuggested } from "./suggestedPeople";

const keyOf = ({ id }: Post): string => id;
/**
 * Handed to both useLoaded calls below, so the card and the posts go by the same change signal.
 */
const TIMES = { changes };

/**
 * Builds the two sources of a page for one handle. They belong together: a retry of the whole page
 * loads both.
 */
const createPage = (handle: string) => ({
  person: createLoader<PersonCard>({ ask: () => card(handle) }),
  posts: postPages((before) => posts(handle, before)),
});

/** Somebody's page: who follows them, and what they wrote. It fills its sheet. */
export function SocialPerson() {
  const handle = useHandoff(personHandoff);
  if (!handle) return <ScreenState icon="user" text={t("sf_err_notfound")} />;
  return <Page handle={handle} />;
}

function Page({ handle }: { handle: string }) {
  // Made once per mount, or each render would begin with empty loaders.
  const [page] = useState(() => createPage(handle));
  const { value: person, error, isLoading } = useLoaded(page.person, TIMES);
  const list = useLoaded(page.posts, TIMES);
  // The filtered posts are what gets drawn and what decides between the list and its empty states,
  // while errors are still read from list.
  const its = usePosts(list);
  // No onPerson is passed, since the author's page is already open. The stable function spares the
  // memoized cards.
  const draw = useCallback((post: Post) => <PostCard post={post} />, []);
  if (error?.error === "login_required") return <SignInFirst />;
  const isGone = error?.error === "not_found";
  // "not_found" wins even over a card loaded earlier, because that person is no longer there. With
  // another error a loaded card stays on show.
  if (!person || isGone) {
    if (!error) return <ScreenState busy />;
    // Offered only when the person may still exist and no load is running; asking again after
    // "not_found" would bring nothing new.
    const retry = () => {
      void page.person.load();
      void page.posts.load();
    };
    return (
      <ScreenState
        icon="user"
        text={errText(error)}
        {...(!isGone && !isLoading && { onRetry: retry })}
        testID="person-missing"
      />
    );
  }
  return (
    <List
      items={its ?? []}
      keyOf={keyOf}
      renderItem={draw}
      header={
        <View style={styles.header}>
          <About person={person} its={page.person} />
          <StatusLine text={list.error && its && errText(list.error)} tone="danger" />
        </View>
      }
      empty={
        its ? (
          <ScreenState icon="edit" text={t("sf_person_empty")} testID="person-empty" />
        ) : list.error && !list.isLoading ? (
          <ScreenState text={errText(list.error)} onRetry={() => void page.posts.load()} />
        ) : (
          <ScreenState busy />
        )
      }
      footer={<ListMore list={page.posts} testID="person-more" />}
      testID="person"
    />
  );
}

/**
 * The same person twice on purpose: the value to draw, and the loader through which a follow
 * changes it.
 */
interface AboutProps {
  person: PersonCard;
  its: Loader<PersonCard>;
}

function About({ person, its }: AboutProps) {
  const { handle, name, avatar, isMe, iFollow } = person;
  const nav = useNav();
  const { isBusy, said, run, hush } = usePress(iFollow);
  // The kind goes into the handoff before the sheet is opened, so that it is there when the sheet
  // asks which list to show.
  const showList = (kind: FollowsKind) => {
    followsHandoff.set(kind);
    nav.open("socialfollows");
  };
  // Follows or unfollows, depending on what the card showed when it was pressed. A refusal ends it
  // with a text and touches none of the shared lists.
  const toggle = () =>
    run(async () => {
      const reply = await (iFollow ? unfollow : follow)(handle);
      // The test holds once the person's follow state differs from the one drawn. Boolean makes a
      // missing iFollow equal to false, so going from missing to false is no change, but from
      // missing to true is.
      const refusal = await refusalUnless(reply, its, (now) => Boolean(now.iFollow) !== Boolean(iFollow));
      if (refusal) return { text: errText(refusal), tone: "danger" };
      // A failed reply can still get this far when the test above held. It carries no following,
      // so the opposite of the old state is taken.
      const { following = !iFollow } = reply;
      dropSuggested(handle);
      // Their posts leave the shared pages only when they are no longer followed; the suggestion
      // goes in both cases.
      if (!following) dropAuthor(handle);
      // Only a reply that succeeded moves the count by hand; otherwise the card stays as its
      // loader has it. Following at 12 gives 13, and unfollowing at 0 or with no count gives 0,
      // never -1.
      if (!failed(reply))
        its.change(({ followers = 0, ...rest }) => ({
          ...rest,
          iFollow: following,
          followers: Math.max(0, followers + (following ? 1 : -1)),
        }));
      // Comes last, so that those who listen find the lists and the card already adjusted.
      changes.changed();
      return null;
    });
  // The sheet closes only once the block went through. After a refusal it stays open, with the
  // reason under the buttons.
  const shut = () =>
    run(async () => {
      const refusal = await shutOut(handle);
      if (refusal) return { text: errText(refusal), tone: "danger" };
      nav.close();
      return null;
    });
  return (
    <Card>
      <View style={styles.person}>
        <Avatar url={avatar} name={name || handle} size={64} />
        <View style={styles.names}>
          <Txt size={FS.lg} weight="800" numberOfLines={2}>
            {nameOf(person)}
          </Txt>
          {name ? (
            <Txt size={FS.sm} dim numberOfLines={1}>
              @{handle}
            </Txt>
          ) : null}
        </View>
      </View>
      <View style={styles.stats}>
        <Stat n={person.posts} label={t("sf_posts_n")} />
        <Stat
          n={person.followers}
          label={t("sf_followers")}
          {...(isMe && { onPress: () => showList("followers") })}
        />
        <Stat
          n={person.following}
          label={t("sf_following")}
          {...(isMe && { onPress: () => showList("following") })}
        />
      </View>
      {!isMe && (
        <Pair>
          <Btn
            key={iFollow ? "following" : "follow"}
            block
            variant={iFollow ? "soft" : "primary"}
            icon={iFollow ? "check" : "plus"}
            title={t(iFollow ? "sf_following_btn" : "sf_follow")}
            disabled={isBusy}
            onPress={() => void toggle()}
            testID="person-follow"
          />
          <Btn
            block
            variant="ghost"
            icon="shield"
            title={t("sf_block_person")}
            disabled={isBusy}
            onPress={() => askToBlock(handle, () => void shut())}
            testID="person-block"
          />
        </Pair>
      )}
      <SendSaid said={said} onSignedIn={hush} testID="person-said" />
    </Card>
  );
}

/**
 * A missing number is drawn as 0. The accent colour and the tap both hang on onPress, which About
 * gives only for the followers and following counts on the user's own page.
 */
function Stat({ n = 0, label, onPress }: { n?: number | undefined; label: string; onPress?: () => void }) {
  const c = usePalette();
  const its = (
    <>
      <Txt size={FS.lg} weight="800" center>
        {n}
      </Txt>
      <Txt size={FS.cap} color={onPress ? c.accent : c.muted} center fit={0.75}>
        {label}
      </Txt>
    </>
  );
  if (!onPress) return <View style={styles.stat}>{its}</View>;
  return (
    <Tap onPress={onPress} style={styles.stat}>
      {its}
    </Tap>
  );
}

const styles = StyleSheet.create({
  header: { gap: SP.s3, paddingBottom: SP.s3 },
  person: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  names: { flex: 1 },
  stats: { flexDirection: "row", gap: SP.s2, paddingVertical: SP.s1 },
  stat: { flex: 1 },
});
