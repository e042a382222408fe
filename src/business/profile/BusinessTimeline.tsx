/*
 * Shows the news that a business has published, page by page, and gives its owner an entry for
 * writing more. The list loads through a pager tied to one address, and it also follows the feed's
 * shared source of changes.
 */
import { useState } from "react";
import { composeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { bizPosts } from "../../social/feed/api";
import * as changes from "../../social/feed/changes";
import { errText } from "../../social/feed/errTexts";
import { usePosts } from "../../social/feed/gone";
import { PostCard } from "../../social/feed/PostCard";
import { postPages } from "../../social/feed/postPages";
import {
  Card,
  Heading,
  ListMore,
  MenuCard,
  MenuItem,
  ScreenState,
  StatusLine,
  Txt,
  useLoaded,
} from "../../ui/kit";

/**
 * Made once, so that each draw hands over the same object.
 */
const TIMES = { changes };
interface BusinessTimelineProps {
  /** The page's address. */
  slug: string;
  /** The viewer writes the news. */
  isOwner: boolean;
}

/** What a business has published in its name. */
export function BusinessTimeline({ slug, isOwner }: BusinessTimelineProps) {
  const { open } = useNav();
  // The handoff is set before the composer opens, so that it can find there in whose name the post
  // is written.
  function write(): void {
    composeHandoff.set("biz");
    open("socialpost");
  }
  return (
    <>
      {isOwner ? (
        <MenuCard>
          <MenuItem icon="edit" title="Опубликовать новость бизнеса..." onPress={write} testID="biz-write" />
        </MenuCard>
      ) : (
        <Heading icon="message" title="Новости бизнеса" />
      )}
      <News key={slug} slug={slug} isOwner={isOwner} />
    </>
  );
}

function News({ slug, isOwner }: BusinessTimelineProps) {
  // The pager is made at mounting and keeps the slug it was made with. That is why the parent
  // gives this component the slug as its key: another address mounts a new one with a new pager.
  const [news] = useState(() => postPages((before) => bizPosts(slug, before)));
  const list = useLoaded(news, TIMES);
  const { error } = list;
  const posts = usePosts(list);
  // Busy applies while there are neither posts nor an error. If a later load fails, the posts
  // already there stay, with the error above them.
  if (!posts && !error) return <ScreenState busy />;
  return (
    <>
      <StatusLine text={error && errText(error)} tone="danger" />
      {posts?.map((post) => (
        <PostCard key={post.id} post={post} />
      ))}
      {!posts?.length && !isOwner && (
        <Card>
          <Txt dim>Нет публикаций</Txt>
        </Card>
      )}
      <ListMore list={news} />
    </>
  );
}
