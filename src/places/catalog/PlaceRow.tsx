/*
 * Draws one row of the catalogue: a picture or an emoji in its place, the name, badges, a line of
 * facts and the description, with contact and message buttons below. It holds no state; everything
 * comes from the row and from what the list passes along. `spotOf` decides whether a row has a
 * position, and the distance, the message button and the screen that opens the row all go by its
 * answer. The buttons lie outside the pressable part, so using them does not open the place.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { type LatLon, metresBetween } from "../../core/here/position";
import { emojiOf } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import { Icon } from "../../ui/icons/Icon";
import { Card, Tag, Tap, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { BadgeChip } from "../../ui/widgets/BadgeChip";
import { BusinessContactButtons, canBeReached } from "../../ui/widgets/BusinessContactButtons";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import { type CatalogItem, photoUrl } from "../api";
import { findOfflineWebcam } from "../data/offlineWebcams";
import { hoursInWords } from "../data/sourceFacts";
import { distanceText } from "./placeList";

/**
 * The limit given to `findOfflineWebcam` along with the row's position, in kilometres: 0.15 is 150
 * metres.
 */
const CAMERA_KM = 0.15;

/** Null for a row that lies nowhere. */
export const spotOf = ({ lat, lon }: CatalogItem): LatLon | null => (lat && lon ? { lat, lon } : null);

interface PlaceRowProps {
  row: CatalogItem;
  /** What the whole list shows. */
  cat: string;
  /**
   * Null while no point is chosen and the user's position is unknown; rows then show their city
   * instead of a distance.
   */
  from: LatLon | null;
  /** Whoever runs it can be written to. */
  canWrite: boolean;
  onPress: (row: CatalogItem) => void;
}

/**
 * `memo` compares the props by identity, so a row is drawn again when `from` or `onPress` is a new
 * object, even an equal one. The list has to hand down the same ones while nothing changed.
 */
export const PlaceRow = memo(function PlaceRow({ row, cat, from, canWrite, onPress }: PlaceRowProps) {
  const c = usePalette();
  const { id, name, photo, descr, contacts } = row;
  // A photo that starts with "http" is used as it is; any other value is a key that `photoUrl`
  // turns into an address. The emoji goes by the row's category, then by the list's, and ends at a
  // pin. Spreading `spotOf` adds nothing when it is null, so the message button then gets no
  // coordinates.
  return (
    <Card testID={`row-${id}`}>
      <Tap onPress={() => onPress(row)} style={styles.top} testID={`row-open-${id}`}>
        <ResilientImage
          uri={photo && (photo.startsWith("http") ? photo : photoUrl(photo))}
          style={styles.picture}
          fallbackComponent={
            <View style={[styles.picture, styles.sign, { backgroundColor: c.card2 }]}>
              <Txt size={FS.xxl} aria-hidden>
                {emojiOf(row.cat || cat) || "📍"}
              </Txt>
            </View>
          }
        />
        <View style={styles.texts}>
          <Txt weight="800" numberOfLines={2}>
            {name || t("dest_map_point")}
          </Txt>
          <Badges row={row} />
          <About row={row} from={from} />
          {descr ? (
            <Txt size={FS.sm} dim numberOfLines={2}>
              {descr}
            </Txt>
          ) : null}
        </View>
      </Tap>
      {canBeReached(contacts) && (
        <View style={[styles.contacts, { borderColor: c.line }]}>
          <BusinessContactButtons contacts={contacts} />
        </View>
      )}
      {canWrite && <DmWriteButton ctxKind="biz" ctxId={id} title={name} {...spotOf(row)} />}
    </Card>
  );
});

/**
 * A row may come without badges, hence the empty default. A code given twice is drawn once,
 * because it is also the React key: "new", "new", "top" make two chips.
 */
function Badges({ row: { id, lat, lon, cat, badges = [] } }: { row: CatalogItem }) {
  const c = usePalette();
  const isLive = findOfflineWebcam(id, lat, lon, CAMERA_KM, cat) !== null;
  // Null rather than an empty line, which would still take up a gap between the texts.
  if (!isLive && badges.length === 0) return null;
  return (
    <View style={styles.line}>
      {isLive && <Tag icon="camera" label={t("badge_live_cam")} color={c.danger} />}
      {[...new Set(badges)].map((code) => (
        <BadgeChip key={code} code={code} />
      ))}
    </View>
  );
}

function About({ row, from }: { row: CatalogItem; from: LatLon | null }) {
  const c = usePalette();
  const { city, businessType, workingHours, rating, ratingN } = row;
  const at = spotOf(row);
  // Needs both ends, otherwise the city takes its place. 850 metres read "850 м" and 2340 read
  // "2.3 км". The accent colour below marks a distance, the muted one a city.
  const distance = from && at && distanceText(metresBetween(from, at));
  const place = distance || city;
  // Opening hours win, and the rating shows only where there are none. A rating of 0 is still
  // shown, since just an undefined one is left out, and a missing count of votes reads as 0.
  const more = workingHours
    ? `🕒 ${hoursInWords(workingHours)}`
    : rating !== undefined && `★ ${t("place_rating", { r: rating, n: ratingN ?? 0 })}`;
  if (!place && !businessType && !more) return null;
  return (
    <View style={styles.line}>
      {place ? (
        <View style={styles.place}>
          <Icon name="map-pin" size={14} color={distance ? c.accent : c.muted} />
          <Txt size={FS.sm} weight={distance ? "700" : "400"} color={distance ? c.accent : c.muted}>
            {place}
          </Txt>
        </View>
      ) : null}
      {businessType ? <Tag label={businessType} color={c.accent} /> : null}
      {more ? (
        <Txt size={FS.sm} dim numberOfLines={2} style={styles.more}>
          {more}
        </Txt>
      ) : null}
    </View>
  );
}

/**
 * Shared by the picture and the emoji that stands in for it, so the texts beside them keep their
 * place whichever is drawn.
 */
const PICTURE = 84;

/**
 * `more` may shrink, so long opening hours break within the line instead of pushing past its edge.
 */
const styles = StyleSheet.create({
  top: { flexDirection: "row", gap: SP.s3 },
  picture: { width: PICTURE, height: PICTURE, borderRadius: R.sm },
  sign: { alignItems: "center", justifyContent: "center" },
  texts: { flex: 1, gap: SP.s1 },
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: SP.s2, rowGap: SP.s1 },
  place: { flexDirection: "row", alignItems: "center", gap: 2 },
  more: { flexShrink: 1 },
  contacts: { paddingTop: SP.s3, borderTopWidth: StyleSheet.hairlineWidth },
});
