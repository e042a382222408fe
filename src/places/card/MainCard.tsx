/*
 * Draws the main card of a place from two sources that are kept apart: `place` gives the name and
 * the point, `known` gives what was loaded about it. MainCard picks the blocks that have something
 * to show, and the helpers below draw the small ones. Age and Coordinates hold hooks of their own,
 * so a new minute or a copied text redraws just that block and not the whole card. The caller adds
 * its buttons as children, which come last.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { isSomewhere } from "../../core/here/position";
import { minute } from "../../core/screens/minute";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { fmtDur } from "../../i18n/numberTexts";
import { coordText } from "../../sharing/share";
import { useCopying } from "../../sharing/useCopying";
import { DmWriteButton } from "../../social/messages/DmWriteButton";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Card, Tag, Tap, Txt } from "../../ui/kit";
import { FS, SP, TAP, usePalette } from "../../ui/theme";
import type { PlaceCard } from "../api";
import { parseHours } from "../data/openingHours";
import type { Known } from "../data/placeCache";
import type { ShownPlace } from "../data/shownPlace";
import { OpeningLine } from "./OpeningLine";
import { PlaceHead } from "./PlaceHead";
import { WebcamPanel } from "./WebcamPanel";

interface MainCardProps {
  place: ShownPlace;
  known: Known;
  /** When the server said it, if it could not be asked again. */
  oldAtMs: number | null;
  /** What can be done about it. */
  children?: ReactNode;
}

/** Whether to go there: open or not, what others think of it, what it is. */
export function MainCard({ place, known: { card, webcam }, oldAtMs, children }: MainCardProps) {
  // The card's own `place` is renamed to `own`, because the prop `place` is already the shown one.
  // Both `own` and `src` may be missing, hence the optional chaining below.
  const { place: own, src } = card;
  // `||` and not `??`, so that an empty text in the own record also falls through to the hours of
  // the source. If nothing comes out of parsing, the opening line is left out.
  const hours = parseHours(own?.hours || src?.hours);
  return (
    <Card>
      <PlaceHead place={place} card={card} />
      {hours && <OpeningLine hours={hours} />}
      {own?.rating !== undefined && (
        <Txt weight="700" testID="place-rating">
          {`★ ${t("place_rating", { r: own.rating, n: own.ratingN ?? 0 })}`}
        </Txt>
      )}
      {oldAtMs !== null && <Age atMs={oldAtMs} />}
      {own?.descr ? <Txt>{own.descr}</Txt> : null}
      <Authors own={own} />
      {webcam && <WebcamPanel webcam={webcam} />}
      {isSomewhere(place.lat, place.lon) && <Coordinates place={place} />}
      {own && !own.mine && (
        <DmWriteButton
          block
          ctxKind="place"
          ctxId={own.id}
          title={place.name}
          lat={place.lat}
          lon={place.lon}
          testID="place-write"
        />
      )}
      {children}
    </Card>
  );
}

/**
 * Rendered only when the caller has a time, so the minute is watched only while an age is on the
 * screen.
 */
function Age({ atMs }: { atMs: number }) {
  // Both sides are whole minutes since the epoch. With atMs 5_430_000 the floor gives 90, and at
  // minute 97 the age is 7. Within the same minute the difference is 0, and after the clock was
  // set back it is negative; both are raised to 1.
  const min = Math.max(1, useSource(minute) - Math.floor(atMs / 60_000));
  return <Remark icon="alert" text={t("place_stale_note", { dur: fmtDur(min) })} testID="place-age" />;
}

interface RemarkProps {
  text: string;
  icon?: IconName;
  accent?: boolean;
  testID?: string;
}

/**
 * A small line of text with an optional icon, shared by the age and the authors; `accent` lifts it
 * out of the muted colour for what is still pending.
 */
function Remark({ text, icon, accent = false, testID }: RemarkProps) {
  const c = usePalette();
  const color = accent ? c.accent : c.muted;
  return (
    <View style={styles.remark}>
      {icon && <Icon name={icon} color={color} size={16} />}
      <Txt size={FS.sm} color={color} style={styles.fills} testID={testID}>
        {text}
      </Txt>
    </View>
  );
}

/**
 * Names up to three people, each on a line of their own; someone without a name and a handle gets
 * no line.
 */
function Authors({ own }: { own: PlaceCard["place"] }) {
  const nameOf = (who: NonNullable<PlaceCard["place"]>["author"]) =>
    who?.name || (who?.handle && `@${who.handle}`);
  const [author, lastEditor, pendingEditor] = [own?.author, own?.lastEditor, own?.pendingEditor].map(nameOf);
  // Without this an empty View would still stand among the blocks of the card.
  if (!author && !lastEditor && !pendingEditor) return null;
  return (
    <View>
      {author ? <Remark text={t("place_author", { name: author })} /> : null}
      {lastEditor ? <Remark text={t("place_last_editor", { name: lastEditor })} /> : null}
      {pendingEditor ? (
        <Remark accent icon="alert" text={t("place_pending_mod", { name: pendingEditor })} />
      ) : null}
    </View>
  );
}

/**
 * The caller checks the point with isSomewhere first; nothing here tests lat and lon again.
 */
function Coordinates({ place: { lat, lon } }: { place: ShownPlace }) {
  const c = usePalette();
  // One text serves both the display and the copying, so what is copied is what is read.
  const text = coordText(lat, lon);
  const { isCopied, onPress } = useCopying(text);
  return (
    <View style={styles.coordinates}>
      <View style={styles.fills}>
        <Txt size={FS.cap} dim>
          {t("place_coords")}
        </Txt>
        <Txt size={FS.sm} weight="600" selectable>
          {text}
        </Txt>
      </View>
      <Tap onPress={onPress} hitSlop={8} testID="place-copy">
        <Tag
          icon={isCopied ? "check" : "copy"}
          label={t(isCopied ? "copied" : "copy")}
          color={isCopied ? c.good : undefined}
        />
      </Tap>
    </View>
  );
}

/**
 * `minWidth: 0` lets a long text shrink and wrap within its row instead of pushing its neighbour
 * out.
 */
const styles = StyleSheet.create({
  fills: { flex: 1, minWidth: 0 },
  remark: { flexDirection: "row", alignItems: "center", gap: SP.s1 },
  coordinates: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s3 },
});
