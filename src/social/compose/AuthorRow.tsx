/*
 * Shows under which name and picture a post will appear and who may see it, and lets the user
 * change both. The author is switched here directly in the composition, while the choice of
 * visibility is left to the parent through onChoose. Profile and business come from shared sources
 * that AuthorRow loads and useAuthor only reads, so useAuthor by itself shows what is already
 * there.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Tap, Txt, useIsSheetSeen, useLoaded } from "../../ui/kit";
import { edgeOf, FS, R, SP, TAP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { ownBusiness, ownProfile } from "./authors";
import type { Author, Composition } from "./composition";
import { lastVisibility } from "./lastVisibility";

/** How the author of the post looks to others. */
export function useAuthor(author: Author) {
  // Both sources are read before the branch, since hooks must run in the same order on each
  // render, whoever the author is.
  const profile = useSource(ownProfile).value;
  const business = useSource(ownBusiness).value;
  if (author === "biz") {
    const name = business?.businessName;
    return { title: name || t("sf_title"), name, picture: business?.logoUrl };
  }
  const { handle, displayName, avatarUrl } = profile ?? {};
  return {
    title: handle ? `@${handle}` : displayName || t("sf_title"),
    name: displayName || handle,
    picture: avatarUrl,
  };
}

interface AuthorRowProps {
  composition: Composition;
  isChoosing: boolean;
  onChoose: () => void;
}

/** Who writes, and for whom. Somebody with a business may write in its name. */
export function AuthorRow({ composition, isChoosing, onChoose }: AuthorRowProps) {
  const c = usePalette();
  const author = useSource(composition, (draft) => draft.author);
  const last = useSource(lastVisibility);
  // A draft that has no visibility of its own shows the last one.
  const vis = useSource(composition, (draft) => draft.vis) ?? last;
  const isSending = useSource(composition, (draft) => draft.isSending);
  useLoaded(ownProfile, { eachOpening: true });
  // The slug decides, not the mere presence of a value. Until it has arrived the author cannot be
  // switched and the arrow is not drawn.
  const hasBusiness = Boolean(useLoaded(ownBusiness, { eachOpening: true }).value?.slug);
  const isSeen = useIsSheetSeen();
  // Runs when the sheet comes into view or leaves it, not when the profile changes; otherwise a
  // reload that still brings no handle could set off the next one.
  useEffect(() => {
    // Whoever has no name yet was sent to choose one, and is back.
    const known = ownProfile.read().value;
    // An unknown profile is left to useLoaded above; only one that is known to lack a handle is
    // fetched again.
    if (isSeen && known && !known.handle) void ownProfile.load();
  }, [isSeen]);
  const { title, name, picture } = useAuthor(author);
  return (
    <View style={styles.row}>
      <Avatar url={picture} name={name} size={42} />
      <View style={styles.texts}>
        <Tap
          disabled={!hasBusiness || isSending}
          onPress={() => composition.edit({ author: author === "biz" ? "user" : "biz" })}
          hitSlop={8}
          style={styles.line}
          testID="post-author"
        >
          <Txt size={FS.md} weight="800" numberOfLines={1} style={styles.title}>
            {title}
          </Txt>
          {hasBusiness && <Icon name="chevron-down" color={c.muted} size={18} />}
        </Tap>
        <Tap
          aria-expanded={isChoosing}
          disabled={isSending}
          onPress={onChoose}
          hitSlop={8}
          style={[styles.line, styles.chip, { borderColor: edgeOf(c) }]}
          testID="post-vis"
        >
          <Txt size={FS.sm} weight="600" dim numberOfLines={1} style={styles.title}>
            {t(`sf_vis_${vis}`)}
          </Txt>
          <Icon name="chevron-down" color={c.muted} size={14} />
        </Tap>
      </View>
    </View>
  );
}

/**
 * The chip may be drawn lower than TAP by twice SP.s2; its hitSlop of 8 extends the touch area
 * past the visible edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  texts: { flex: 1, alignItems: "flex-start", gap: SP.s1 },
  line: { maxWidth: "100%", flexDirection: "row", alignItems: "center", gap: SP.s1 },
  title: { flexShrink: 1 },
  chip: { minHeight: TAP - 2 * SP.s2, paddingHorizontal: SP.s3, borderWidth: 1, borderRadius: R.pill },
});
