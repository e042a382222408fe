import { useState } from "react";
import { t } from "../../i18n/engine";
import { composeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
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
import { bizPosts, posts } from "./api";
import * as changes from "./changes";
import { errText } from "./errTexts";
import { usePosts } from "./gone";
import { PostCard } from "./PostCard";
import { postPages } from "./postPages";

const TIMES = { changes };

const KINDS = {
  user: { ask: posts, heading: "tl_posts", write: "tl_write" },
  biz: { ask: bizPosts, heading: "biz_news", write: "biz_news_write" },
} as const;

interface TimelineProps {
  kind: keyof typeof KINDS;
  /** The handle of the person, or the address of the business. */
  of: string;
  /** The viewer writes here. */
  isOwner: boolean;
}

/** What one person, or one business, has published; for a few posts on another screen. */
export function Timeline({ kind, of, isOwner }: TimelineProps) {
  const { open } = useNav();
  const { heading, write } = KINDS[kind];
  function compose(): void {
    composeHandoff.set(kind);
    open("socialpost");
  }
  return (
    <>
      {isOwner ? (
        <MenuCard>
          <MenuItem icon="edit" title={t(write)} onPress={compose} last testID={`${kind}-write`} />
        </MenuCard>
      ) : (
        <Heading icon="message" title={t(heading)} />
      )}
      <Posts key={`${kind} ${of}`} kind={kind} of={of} isOwner={isOwner} />
    </>
  );
}

function Posts(props: TimelineProps) {
  const [pages] = useState(() => postPages((before) => KINDS[props.kind].ask(props.of, before)));
  const list = useLoaded(pages, TIMES);
  const { error } = list;
  const known = usePosts(list);
  // Looking at their own page as others do, somebody would see what is for them alone.
  const all = props.isOwner ? known : known?.filter(({ vis }) => vis !== 0);
  if (!all && !error) return <ScreenState busy />;
  return (
    <>
      <StatusLine text={error && errText(error)} tone="danger" />
      {all?.map((post) => (
        <PostCard key={post.id} post={post} />
      ))}
      {all?.length === 0 && !props.isOwner && (
        <Card>
          <Txt dim>{t("tl_none")}</Txt>
        </Card>
      )}
      <ListMore list={pages} />
    </>
  );
}
