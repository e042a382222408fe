// What people can change about a place: write its card, correct it, tell that it is gone.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { isOwnerAccount } from "../../ads/data/owner";
import { failed } from "../../core/asking/server";
import { t } from "../../i18n/engine";
import { invalidate } from "../../map/points/mapPois";
import { Btn, Link, type Said, Sheet, StatusLine, showDialog, Txt, usePress } from "../../ui/kit";
import { SP } from "../../ui/theme";
import { errText, type GoneReason, type PlaceCard, placeRemove } from "../api";
import { removed } from "../catalog/placeList";
import { correct } from "../data/corrections";
import type { Known } from "../data/placeCache";
import type { OpenPlace } from "../data/shownPlace";
import { CardForm } from "./CardForm";

interface Writing {
  form: { isOpen: boolean; isEdit: boolean; count: number };
  press: ReturnType<typeof usePress>;
  /** Opens the form: to write the first card, or to correct the one there is. */
  write(card: PlaceCard): void;
  close(): void;
}

/** For all that leads to the form. */
export function useWriting(): Writing {
  const press = usePress();
  const [form, setForm] = useState({ isOpen: false, isEdit: false, count: 0 });
  return {
    form,
    press,
    write({ exists }) {
      // What was said of the last time goes.
      press.say(null);
      // One that is still on its way is there as it was left.
      const next = press.isBusy ? 0 : 1;
      setForm(({ count }) => ({ isOpen: true, isEdit: exists !== false, count: count + next }));
    },
    close: () => setForm((its) => ({ ...its, isOpen: false })),
  };
}

interface CardActionsProps {
  place: OpenPlace;
  known: Known;
  writing: Writing;
}

export function CardActions({ place, known, writing: { form, press, write, close } }: CardActionsProps) {
  const { card, isWaiting } = known;
  return (
    <>
      {card.exists !== false ? (
        // Seldom wanted, they leave the room to what people came for.
        <View style={styles.actions}>
          <Link icon="edit" title={t("place_edit")} onPress={() => write(card)} testID="card-edit" />
          {card.place?.id && (
            <GoneButton place={place} placeId={card.place.id} isOwn={card.place.mine} press={press} />
          )}
        </View>
      ) : isWaiting ? (
        <>
          <Txt testID="card-waits">{t("place_card_waits")}</Txt>
          {/* It may have been refused, of which nobody tells. */}
          <Link icon="edit" title={t("place_create")} onPress={() => write(card)} testID="card-create" />
        </>
      ) : (
        <>
          <Txt dim>{t("place_none")}</Txt>
          <Btn
            block
            variant="primary"
            title={t("place_create")}
            onPress={() => write(card)}
            testID="card-create"
          />
        </>
      )}
      {!form.isOpen && <StatusLine {...press.said} testID="card-result" />}
      <Sheet open={form.isOpen} title={t(form.isEdit ? "place_edit" : "place_create")} onClose={close}>
        <CardForm
          key={form.count}
          place={place}
          card={card}
          isEdit={form.isEdit}
          press={press}
          onClose={close}
        />
      </Sheet>
    </>
  );
}

interface GoneButtonProps {
  place: OpenPlace;
  placeId: string;
  isOwn: boolean | undefined;
  press: ReturnType<typeof usePress>;
}

/** Who wrote the card takes it from the map; anybody else reports it. */
function GoneButton({ place: { opened }, placeId, isOwn, press: { isBusy, run } }: GoneButtonProps) {
  const mayRemove = isOwn || isOwnerAccount();
  const send = (gone: GoneReason) =>
    run(async (): Promise<Said> => {
      const reply = await (mayRemove ? placeRemove(placeId, gone) : correct({ placeId, gone }));
      if (failed(reply)) return { text: errText(reply), tone: "danger" };
      if (mayRemove) {
        invalidate();
        removed(opened);
      }
      return { text: t(mayRemove ? "place_removed" : "place_gone_sent"), tone: "good" };
    });
  const ask = () =>
    showDialog(
      t(mayRemove ? "place_remove_btn" : "place_gone_btn"),
      t(mayRemove ? "place_remove_q" : "place_gone_q"),
      [
        { text: t("place_cancel"), style: "cancel" },
        { text: t("place_gone_none"), onPress: () => void send("not_exists") },
        { text: t("place_gone_closed"), onPress: () => void send("closed") },
      ],
    );
  return (
    <Link
      icon="flag"
      title={t(mayRemove ? "place_remove_btn" : "place_gone_btn")}
      disabled={isBusy}
      onPress={ask}
      testID="card-gone"
    />
  );
}

const styles = StyleSheet.create({
  actions: {
    flexDirection: "row",
    flexWrap: "wrap",
    columnGap: SP.s4,
    rowGap: SP.s3,
    paddingVertical: SP.s2,
  },
});
