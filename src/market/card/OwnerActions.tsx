/*
 * Offers the seller the actions that fit a listing's present status and reports how each went. The
 * ACTIONS table decides by status which buttons appear, and a press runs through act, which calls
 * ownerAction and turns its result into a message. Editing and removing stand outside the table:
 * the first opens the sell screen, the second asks for confirmation before it reaches act.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { dayText } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import type { IconName } from "../../ui/icons/Icon";
import { Btn, Card, StatusLine, showDialog, Txt, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { isOnSale } from "../lists";
import { openSell } from "../open";
import { errText } from "../terms";
import { type OwnerAction, type OwnListing, ownerAction } from "./ownerAction";

type Status = string | undefined;
/**
 * Builds a test for membership in the given statuses, to be used as isFor in the table. A missing
 * status matches none of the rows.
 */
const among =
  (...statuses: readonly Status[]) =>
  (status: Status) =>
    statuses.includes(status);

/**
 * Says what is excluded rather than what is allowed, so live, reserved, expired and even a missing
 * status can be edited.
 */
const isEditable = (status: Status): boolean => !among("sold", "hidden")(status);

interface ActionRow {
  action: OwnerAction;
  icon: IconName;
  title: TextKey;
  /**
   * The text shown after success, while title is the one on the button.
   */
  done: TextKey;
  isFor: (status: Status) => boolean;
}

/**
 * Live offers reserve, sold and renew; reserved offers unreserve, sold and renew; expired offers
 * renew alone; sold and hidden offer nothing from here. The order of the rows is the order of the
 * buttons.
 */
const ACTIONS: readonly ActionRow[] = [
  { action: "reserve", icon: "clock", title: "mk_reserve", done: "mk_reserved_ok", isFor: among("live") },
  {
    action: "unreserve",
    icon: "play",
    title: "mk_unreserve",
    done: "mk_unreserved_ok",
    isFor: among("reserved"),
  },
  { action: "sold", icon: "check", title: "mk_sold", done: "mk_sold_ok", isFor: among("live", "reserved") },
  {
    action: "renew",
    icon: "calendar",
    title: "mk_renew",
    done: "mk_renew_ok",
    isFor: among("live", "reserved", "expired"),
  },
];

interface OwnerActionsProps {
  item: OwnListing;
  /**
   * Called only after a removal has succeeded. MarketCard closes itself with it, as there is
   * nothing left to show.
   */
  onRemoved?: () => void;
}

/** What the seller can do with a listing now. */
export function OwnerActions({ item, onRemoved }: OwnerActionsProps) {
  const nav = useNav();
  const { id, status, expires_at } = item;
  const { isBusy, said, run, hush } = usePress(status);

  // ownerAction gives back a refusal or nothing. A refusal ends the work before onRemoved, so a
  // failed removal leaves the card open with the reason on it.
  const act = (action: OwnerAction, done: TextKey) =>
    run(async () => {
      const refusal = await ownerAction(action, item);
      if (refusal) return { text: errText(refusal), tone: "danger" };
      if (action === "remove") onRemoved?.();
      return { text: t(done) };
    });
  // Nothing is sent until the destructive button of the dialog is pressed; cancelling has no
  // effect on the listing.
  const askToRemove = () =>
    showDialog(t("mk_remove_q"), t("mk_remove_note"), [
      { text: t("mk_cancel"), style: "cancel" },
      { text: t("mk_remove"), style: "destructive", onPress: () => void act("remove", "mk_removed") },
    ]);
  return (
    <Card>
      {expires_at && isOnSale(item) ? (
        <Txt size={FS.sm} dim>
          {t("mk_until", { d: dayText(expires_at) })}
        </Txt>
      ) : null}
      {status === "hidden" && <StatusLine text={t("mk_hidden_note")} tone="danger" />}
      <View style={styles.buttons}>
        {isEditable(status) && (
          <Action
            icon="edit"
            title={t("mk_edit")}
            disabled={isBusy}
            onPress={() => openSell(nav, id)}
            testID="listing-edit"
          />
        )}
        {ACTIONS.filter(({ isFor }) => isFor(status)).map(({ action, icon, title, done }) => (
          <Action
            key={action}
            icon={icon}
            title={t(title)}
            disabled={isBusy}
            onPress={() => void act(action, done)}
            testID={`listing-${action}`}
          />
        ))}
        <Action
          icon="trash"
          variant="danger"
          title={t("mk_remove")}
          disabled={isBusy}
          onPress={askToRemove}
          testID="listing-remove"
        />
      </View>
      <SendSaid said={said} onSignedIn={hush} testID="listing-owner-said" />
    </Card>
  );
}

/** Together they fill their lines. */
const Action = (props: ComponentProps<typeof Btn>) => (
  <View style={styles.action}>
    <Btn block {...props} />
  </View>
);

const styles = StyleSheet.create({
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  action: { flexGrow: 1 },
});
