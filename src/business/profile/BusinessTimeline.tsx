import { useState } from "react";
import { createPages } from "../../core/pages";
import { failed } from "../../core/server";
import { composeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { bizPosts, type Post } from "../../social/feed/api";
import * as changes from "../../social/feed/changes";
import { errText } from "../../social/feed/errTexts";
import { usePosts } from "../../social/feed/gone";
import { PostCard } from "../../social/feed/PostCard";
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

const TIMES = { changes };
const newsOf = (slug: string) =>
  createPages<Post>({
    keyOf: ({ id }) => id,
    async ask(before) {
      const reply = await bizPosts(slug, before);
      return failed(reply) ? reply : { items: reply.posts ?? [], next: reply.next };
    },
  });

interface BusinessTimelineProps {
  /** The page's address. */
  slug: string;
  /** The viewer writes the news. */
  isOwner: boolean;
}

/** What a business has published in its name. */
export function BusinessTimeline({ slug, isOwner }: BusinessTimelineProps) {
  const { open } = useNav();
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
  const [news] = useState(() => newsOf(slug));
  const { items, error } = useLoaded(news, TIMES);
  const posts = usePosts(items);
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
