/*
 * Shows the photos of a place and lets those with the right add more. Adding and removing run
 * through one press, so they share the busy state and the message at the foot. While photos are
 * being sent, `doing` holds the progress text and takes the place of that message. The card itself
 * is not changed here; the helpers get the place to work on.
 */
import { useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { t } from "../../i18n/engine";
import { pickPhotos } from "../../photos/sendPhotos";
import { Btn, Card, Heading, PhotoStrip, Txt, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { type PlaceCard, photoUrl } from "../api";
import type { OpenPlace } from "../data/shownPlace";
import { addPhotos, removePhoto } from "./photoChanges";

/**
 * One constant array serves for a card without photos, so no new one is made on each render.
 */
const NONE: NonNullable<PlaceCard["photos"]> = [];

/** What the place looks like; who may write about it adds photos of their own. */
export function PlacePhotos({ place, card }: { place: OpenPlace; card: PlaceCard }) {
  const { photos = NONE, photoSlots, right } = card;
  const press = usePress();
  // An empty text means that nothing is being sent.
  const [doing, setDoing] = useState("");
  // Someone who may not add photos gets no empty card. This return must stay below the hooks,
  // which have to run on every render.
  if (photos.length === 0 && !right?.allowed) return null;

  // Three cases: without photoSlots it is undefined, no limit is known and adding stays open; {
  // left: 3 } gives 3; a missing or negative `left` gives 0, and the note about the quota replaces
  // the button.
  const slots = photoSlots && Math.max(0, photoSlots.left ?? 0);
  const add = () =>
    press.run(async () => {
      // The number of free slots goes to the picker, or undefined if there is no known limit.
      const picked = await pickPhotos(slots);
      // Nothing was picked, so nothing is sent and nothing is said.
      if (picked.length === 0) return null;
      // The `finally` clears the progress also when sending throws; otherwise its text would go on
      // hiding the result of the press.
      return addPhotos(picked, place, card, setDoing).finally(() => setDoing(""));
    });

  return (
    <Card testID="place-photos">
      <Heading title={t("ph_title") + (photos.length ? ` ${photos.length}` : "")} />
      {photos.length === 0 && <Txt dim>{t("ph_none")}</Txt>}
      {photos.length > 0 && (
        <PhotoStrip
          photos={photos.map(({ id, pending, mine }, index) => ({
            key: id,
            uri: photoUrl(id),
            label: `${t("ph_title")} ${index + 1}`,
            badge: pending ? t("ph_pending") : undefined,
            onRemove: pending && mine ? () => void press.run(() => removePhoto(id, place)) : undefined,
            removeLabel: t("ph_del"),
          }))}
        />
      )}
      {right?.allowed && slots === 0 && <Txt dim>{t("ph_quota")}</Txt>}
      {right?.allowed && slots !== 0 && (
        <>
          <View style={styles.line}>
            <Btn
              icon="camera"
              title={t("ph_add")}
              disabled={press.isBusy}
              onPress={() => void add()}
              testID="photo-add"
            />
            <Beside isBusy={press.isBusy} slots={slots} />
          </View>
          <Txt size={FS.cap} dim>
            {t("place_public_note")}
          </Txt>
        </>
      )}
      <SendSaid said={doing ? { text: doing } : press.said} onSignedIn={press.hush} testID="photo-said" />
    </Card>
  );
}

/**
 * What stands beside the add button: a spinner while busy, else the slots left, or nothing if no
 * limit is known. The case of 0 slots does not get here, as the caller shows the quota note
 * instead.
 */
function Beside({ isBusy, slots }: { isBusy: boolean; slots: number | undefined }) {
  const c = usePalette();
  if (isBusy) return <ActivityIndicator aria-label={t("loading")} color={c.accent} />;
  if (slots === undefined) return null;
  return (
    <Txt size={FS.sm} dim>
      {t("ph_left", { n: slots })}
    </Txt>
  );
}

const styles = StyleSheet.create({ line: { flexDirection: "row", alignItems: "center", gap: SP.s3 } });
