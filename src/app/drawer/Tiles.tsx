/*
 * Draws the entries of one menu group as tiles, with a picture or an icon and a count where there
 * is one. `Tiles` reads the counts and finds picture and count by the entry's id; `Tile` gets them
 * ready and merely lays them out. Presses go back to the caller with the id. The recruiter's tile
 * is no entry of its own: it leads to "dm" after choosing the inbox tab.
 */
import { Image, type ImageURISource, StyleSheet, View } from "react-native";
import business from "../../../assets/tiles/tile_businessbox.png";
import messages from "../../../assets/tiles/tile_dm.png";
import favourites from "../../../assets/tiles/tile_favlist.png";
import feed from "../../../assets/tiles/tile_feed.png";
import resume from "../../../assets/tiles/tile_resumebox.png";
import trips from "../../../assets/tiles/tile_tripsbox.png";
import { couponCount } from "../../ads/coupons/wallet";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { setInboxTab } from "../../social/messages/inboxTab";
import { unread } from "../../social/messages/unread";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { CountBadge, Tap, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { type DrawerEntry, type EntryId, hidden } from "./groups";

/**
 * An id that is missing here, such as "coupons", makes its tile fall back to the entry's icon.
 */
const PICTURES: Partial<Record<EntryId, ImageURISource>> = {
  dm: messages,
  feed,
  favlist: favourites,
  tripsbox: trips,
  resumebox: resume,
  businessbox: business,
};

interface TilesProps {
  entries: readonly DrawerEntry[];
  /**
   * Not enough by itself: the tile also stays away while "dm" is hidden, since that is where it
   * leads.
   */
  hasRecruiter: boolean;
  onChoose: (id: EntryId) => void;
}

/** Two beside each other; a last one alone takes the whole line. */
export function Tiles({ entries, hasRecruiter, onChoose }: TilesProps) {
  // Both hooks run whatever the group holds, because hooks mustn't depend on the entries. An id
  // without a count gives undefined, which `Tile` takes for 0.
  const counts: Partial<Record<EntryId, number>> = {
    dm: useSource(unread),
    coupons: useSource(couponCount),
  };
  // The tab is chosen before the screen is asked for, so that the inbox can find the choice when
  // it opens.
  const toRequests = () => {
    mark("recruiter_open");
    setInboxTab("requests");
    onChoose("dm");
  };
  return (
    <View style={styles.tiles}>
      {entries.map(({ id, titleKey, icon }) => (
        <Tile
          key={id}
          title={t(titleKey)}
          icon={icon}
          picture={PICTURES[id]}
          count={counts[id]}
          onPress={() => onChoose(id)}
          testID={`drawer-tile-${id}`}
        />
      ))}
      {hasRecruiter && !hidden("dm") && (
        <Tile
          title={t("drw_recruiter")}
          icon="briefcase"
          onPress={toRequests}
          testID="drawer-tile-recruiter"
        />
      )}
    </View>
  );
}

interface TileProps {
  title: string;
  icon: IconName;
  /** Instead of the icon. */
  picture?: ImageURISource | undefined;
  count?: number | undefined;
  onPress: () => void;
  testID: string;
}

/**
 * With a picture, the count stands beside the title and the picture lies in the corner; without
 * one, the count sits on the corner of the icon and the title goes below.
 */
function Tile({ title, icon, picture, count = 0, onPress, testID }: TileProps) {
  const c = usePalette();
  // "drawer-tile-dm" gives "drawer-tile-dm-badge", in both layouts.
  const badge = `${testID}-badge`;
  // The picture's `alt` is empty because the title already says what the tile is.
  if (picture) {
    return (
      <Tap
        onPress={onPress}
        testID={testID}
        style={[styles.tile, { backgroundColor: c.card2, borderColor: c.line }]}
      >
        <Image source={picture} alt="" style={styles.picture} />
        <View style={styles.head}>
          <Txt size={FS.md} weight="800" fixed numberOfLines={2} style={styles.title}>
            {title}
          </Txt>
          <CountBadge count={count} testID={badge} />
        </View>
      </Tap>
    );
  }
  return (
    <Tap
      onPress={onPress}
      testID={testID}
      style={[styles.tile, styles.plain, { backgroundColor: c.card, borderColor: c.line }]}
    >
      <View>
        <Icon name={icon} color={c.accent} size={24} />
        <CountBadge onCorner count={count} testID={badge} />
      </View>
      <Txt size={FS.sm} weight="700" numberOfLines={2}>
        {title}
      </Txt>
    </Tap>
  );
}

/**
 * Two tiles of 47% leave 6% of the line for the gap, and a third no longer fits. flexGrow then
 * shares out what is left, which is also how a lone tile gets the full width. The picture reaches
 * 8 points past the corner, and `overflow` cuts it off there.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: "row", flexWrap: "wrap", gap: SP.s3 },
  tile: {
    minWidth: "47%",
    minHeight: 100,
    flexGrow: 1,
    flexBasis: "47%",
    padding: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
    overflow: "hidden",
  },
  plain: { alignItems: "flex-start", justifyContent: "space-between", gap: SP.s2 },
  head: { flexDirection: "row", alignItems: "flex-start", gap: SP.s1 },
  title: { flexShrink: 1 },
  picture: { position: "absolute", right: -8, bottom: -8, width: 78, height: 78 },
});
