// What a driver can do with the point that was tapped.
import { StyleSheet, View } from "react-native";
import { highlights, isHighlighted } from "../../ads/data/highlights";
import { isOwnerAccount } from "../../ads/data/owner";
import { sighting } from "../../core/here/here";
import { type LatLon, metresBetween } from "../../core/here/position";
import { useSource } from "../../core/screens/useSource";
import { labelOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { routeState } from "../../nav/routeState";
import { type HomeOrWork, homework, pickMode, sameAs } from "../../nav/saved/homework";
import { placeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { savedSpots, spotAt } from "../../places/data/savedSpots";
import { sharePlace } from "../../sharing/share";
import { IconBtn, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { BadgeChip } from "../../ui/widgets/BadgeChip";
import { FloatingCard } from "../controls/FloatingCard";
import { PanelScroll } from "../controls/PanelScroll";
import { leadToPicked } from "../leadToPicked";
import { addToiletAt } from "../points/addedToilets";
import { WORTH_A_LOOK } from "../points/mapPois";
import { toiletsLayer } from "../points/wanted";
import { dropFavorite } from "../saved/favourites";
import { canStop, toggleStopPanel } from "../stops/stopSearch";
import { closePointPanel, type TappedPoint, tappedPoint } from "../tappedPoint";
import { unfold } from "../unfolded";
import { Action } from "./Action";
import {
  askForDays,
  forget,
  highlighting,
  isMakingAd,
  keepAs,
  makeAd,
  makeNormal,
  removeSpot,
} from "./pointActions";

/** Its neighbour is not saved with it. */
const SAVED_WITHIN_M = 5;

/** The driver can judge a road only from near by. */
const REPORT_WITHIN_M = 2000;
/**
 * Without a known position nothing counts as near, so no report is offered.
 */
const isNear = (here: LatLon | null, point: LatLon): boolean =>
  here !== null && metresBetween(here, point) <= REPORT_WITHIN_M;

/**
 * The caller decides where the card stands and how high it may grow; what does not fit is scrolled
 * below the fixed head.
 */
interface PointPanelProps {
  bottom: number;
  maxHeight: number;
  /**
   * Hides what is meant for the owner's account, the ad and the highlight, while it is true.
   */
  running: boolean;
}

/**
 * Follows tappedPoint and draws nothing while that is null, so closePointPanel is enough to take
 * the panel away. A point without a name, as after a long press, gets a general title until
 * complete fills it in.
 */
export function PointPanel({ bottom, maxHeight, running }: PointPanelProps) {
  const point = useSource(tappedPoint);
  if (!point) return null;
  return (
    <FloatingCard bottom={bottom} style={{ maxHeight }} testID="point-panel">
      <View style={styles.head}>
        <View style={styles.about}>
          <Txt size={FS.lg} weight="800" numberOfLines={2} testID="point-name">
            {point.name || t("dest_map_point")}
          </Txt>
          {point.cat !== "" && (
            <Txt size={FS.sm} dim numberOfLines={1}>
              {labelOf(point.cat)}
            </Txt>
          )}
        </View>
        <IconBtn icon="x" label={t("close")} onPress={closePointPanel} testID="point-close" />
      </View>
      <PanelScroll contentContainerStyle={styles.content}>
        <Badges codes={point.badges ?? []} />
        <Actions point={point} running={running} />
      </PanelScroll>
    </FloatingCard>
  );
}

/**
 * Without codes it gives null, not an empty row, which would still take up the gap between the
 * parts of the content. The code is the key, so a place must not carry the same one twice.
 */
function Badges({ codes }: { codes: readonly string[] }) {
  if (codes.length === 0) return null;
  return (
    <View style={styles.badges}>
      {codes.map((code) => (
        <BadgeChip key={code} code={code} on={WORTH_A_LOOK.includes(code)} />
      ))}
    </View>
  );
}

/**
 * Chooses the actions that suit the point. Most handlers close the panel first and go on with the
 * values taken from the point at render, so they don't need tappedPoint any more.
 */
function Actions({ point, running }: { point: TappedPoint; running: boolean }) {
  const { open } = useNav();
  // Set while the driver is choosing home or work: the main button then keeps the point as that
  // instead of leading to it.
  const mode = useSource(pickMode);
  // Reduced to a yes or no, which is all the label of the main button needs.
  const hasDest = useSource(routeState, ({ dest }) => dest !== null);
  const isOnWay = useSource(canStop);
  const hasToilets = useSource(toiletsLayer);
  const { lat, lon, name, cat, poiId } = point;
  // A saved place is chosen from a list, too, or by its own icon beneath the pin.
  const favId = useSource(savedSpots, (spots) => point.favId ?? spotAt(spots, point, SAVED_WITHIN_M)?.id);
  // A report belongs to a bare point of the road: a place or a saved spot gets none, nor does a
  // point more than 2000 m away. At 1500 m the action is shown, at 2500 m it is not.
  const canReport = useSource(sighting, (now) => !poiId && !favId && isNear(now, point));

  // The handoff is filled before the screen is opened, so the place is there for it to read. Empty
  // name and category are handed over as null.
  const openCard = () => {
    placeHandoff.set({ poiId, lat, lon, name: name || null, cat: cat || null });
    closePointPanel();
    open("place");
  };
  // The raw name goes out, or null when there is none, and not the general title that the panel
  // shows.
  const share = () => {
    closePointPanel();
    void sharePlace({ lat, lon, name: name || null, cat: cat || null });
  };
  // Passes the name as it is, even when empty.
  const save = () => {
    closePointPanel();
    void dropFavorite(lat, lon, name);
  };
  const addToilet = () => {
    closePointPanel();
    void addToiletAt(lat, lon);
  };
  // The panel makes room before the list of reports unfolds, and the point goes along, so the
  // report is for this spot and not for where the driver is.
  const report = () => {
    closePointPanel();
    unfold({ what: "reports", at: { lat, lon } });
  };
  const findStop = () => {
    closePointPanel();
    toggleStopPanel();
  };
  return (
    <View style={styles.actions}>
      {mode ? (
        <Action
          main
          icon={mode === "home" ? "home" : "briefcase"}
          label={t(`hw_make_${mode}`)}
          onPress={() => void keepAs(mode, point)}
          testID="point-pick"
        />
      ) : (
        <Action
          main
          icon="nav"
          label={t(hasDest ? "dest_change_q" : "tap_lead_here")}
          onPress={() => void leadToPicked()}
          testID="point-lead"
        />
      )}
      <Action icon="info" label={t("place_open")} onPress={openCard} testID="point-card" />
      {favId ? (
        <Action
          icon="star"
          isOn
          label={t("fav_pin_remove")}
          onPress={() => void removeSpot(favId)}
          testID="point-unsave"
        />
      ) : (
        <Action icon="star" label={t("fav_pin_add")} onPress={save} testID="point-save" />
      )}
      <Action icon="share" label={t("share_btn")} onPress={share} testID="point-share" />
      <HomeOrWorkAction kind="home" point={point} />
      <HomeOrWorkAction kind="work" point={point} />
      {isOnWay && <Action icon="search" label={t("stop_search")} onPress={findStop} testID="point-stop" />}
      {hasToilets && cat !== "toilets" && (
        <Action icon="map" label={t("toilet_add_here")} onPress={addToilet} testID="point-toilet" />
      )}
      {canReport && (
        <Action icon="plus" label={t("tap_add_report_here")} onPress={report} testID="point-report" />
      )}
      {!running && isOwnerAccount() && <AdAction point={point} />}
      {!running && poiId && isOwnerAccount() && <HighlightAction point={point} poiId={poiId} />}
    </View>
  );
}

/**
 * One button for both directions: it keeps the point as home or work, or removes it when it is
 * that already. Both ways close the panel in pointActions.
 */
function HomeOrWorkAction({ kind, point }: { kind: HomeOrWork; point: TappedPoint }) {
  const saved = useSource(homework, (places) => places[kind]);
  // Compared by place id as well as by position, since a bare point has no id.
  const isIt = sameAs(saved, point.poiId, point.lat, point.lon);
  return (
    <Action
      icon={kind === "home" ? "home" : "briefcase"}
      isOn={isIt}
      label={t(isIt ? `hw_remove_${kind}` : `hw_make_${kind}`)}
      onPress={() => void (isIt ? forget(kind) : keepAs(kind, point))}
      testID={`point-${kind}`}
    />
  );
}

/**
 * Making an ad can take long, so the panel stays open and the button is disabled meanwhile. The
 * busy state is shared, so it also holds for another point opened during that time, and makeAd
 * closes the panel only if it is still this point's.
 */
function AdAction({ point }: { point: TappedPoint }) {
  const isBusy = useSource(isMakingAd);
  return (
    <Action
      icon="ticket"
      label={t(isBusy ? "ad_demo_busy" : "ad_demo_btn")}
      disabled={isBusy}
      onPress={() => void makeAd(point)}
      testID="point-demo"
    />
  );
}

/**
 * Shown for points with a place id, since a highlight is stored by that id. Turning it on closes
 * the panel and opens the dialog for the days; turning it off works at once and closes the panel
 * on success.
 */
function HighlightAction({ point, poiId }: { point: TappedPoint; poiId: string }) {
  const isBusy = useSource(highlighting, (its) => its.isBusy);
  // The selector ignores the value it is given: the source is followed so that isHighlighted is
  // asked again when the highlights change.
  const isOn = useSource(highlights, () => isHighlighted(poiId));
  return (
    <Action
      icon={isOn ? "x" : "star"}
      label={t(isOn ? "poi_make_normal" : "poi_highlight_btn")}
      disabled={isBusy}
      onPress={() => (isOn ? void makeNormal(point) : askForDays(point))}
      testID="point-highlight"
    />
  );
}

/**
 * The text in the head takes the width that the close button leaves, and the actions wrap into
 * rows by the widths that Action sets for itself.
 */
const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "flex-start", gap: SP.s2 },
  about: { flex: 1, paddingTop: SP.s1 },
  content: { gap: SP.s3 },
  badges: { flexDirection: "row", flexWrap: "wrap", gap: SP.s1 },
  actions: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
