/*
 * Shows one of two lists under a pair of tabs, with the user's own listings carrying their actions
 * and the saved ones their former price. Both lists are shared loaders from the lists module, so
 * what noteListing or noteSaved puts into them shows here without a reload. A count of changes
 * makes the visible list load again after something happened to a listing elsewhere. Guests get
 * the sign-in state instead, and no list is loaded for them here.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SignInState } from "../../account/signIn/SignInState";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { marketMineHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { List, ScreenState, Seg, StatusLine, Txt, useLoaded, usePulled } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import type { ListingItem } from "../api";
import { OwnerActions } from "../card/OwnerActions";
import * as changes from "../changes";
import { ListingTile } from "../ListingTile";
import { own, saved } from "../lists";
import { openSell } from "../open";
import { errText, priceText } from "../terms";

type Tab = "mine" | "favs";

/** The user's own listings, and those that they saved. It fills its sheet. */
export function MarketMine() {
  const isSignedIn = useSource(signedIn);
  // The handed-over tab counts as the starting state alone. Later renders keep what the user
  // chose, and without a handoff it is "mine".
  const [tab, setTab] = useState<Tab>(useHandoff(marketMineHandoff) ?? "mine");
  if (!isSignedIn) return <SignInState text={t("mk_err_login")} />;
  // The key gives each tab a Rows of its own, so a switch mounts it afresh and its loading state
  // does not carry over from the other list.
  return <Rows key={tab} tab={tab} onTab={setTab} />;
}

/**
 * Kept outside the component so that useLoaded gets the same object on each render.
 */
const TIMES = { eachOpening: true, changes };
const keyOf = ({ id }: ListingItem): string => id;

function Rows({ tab, onTab }: { tab: Tab; onTab: (tab: Tab) => void }) {
  const list = tab === "mine" ? own : saved;
  // Value and error can both be there, when a reload failed after an earlier success. Then the
  // rows stay and the status line tells the error; without a value the error takes the place of
  // the list and offers a retry.
  const { value, error } = useLoaded(list, TIMES);
  const pulled = usePulled(list);
  return (
    <List
      items={value?.items ?? []}
      keyOf={keyOf}
      renderItem={tab === "mine" ? drawOwn : drawSaved}
      header={
        <View style={styles.header}>
          <Seg
            items={[
              { key: "mine", label: t("mk_mine") },
              { key: "favs", label: t("mk_favs") },
            ]}
            value={tab}
            onChange={onTab}
            testID="market-tab"
          />
          <StatusLine text={value && error && errText(error)} testID="market-mine-said" />
        </View>
      }
      empty={
        value ? (
          <Nothing tab={tab} />
        ) : error ? (
          <ScreenState text={errText(error)} onRetry={() => void list.load()} />
        ) : (
          <ScreenState busy />
        )
      }
      {...pulled}
      testID="market-mine-list"
    />
  );
}

/**
 * Reached when a value has come and holds no items, so it never stands for a list that is still
 * loading or has failed.
 */
function Nothing({ tab }: { tab: Tab }) {
  const nav = useNav();
  if (tab === "favs") return <ScreenState icon="star" text={t("mk_favs_empty")} />;
  return (
    <ScreenState icon="tag" text={t("mk_mine_empty")} action={t("mk_sell")} onAction={() => openSell(nav)} />
  );
}

const drawOwn = (item: ListingItem) => (
  <View style={styles.group}>
    <ListingTile item={item} showStatus />
    <OwnerActions item={item} />
  </View>
);

/** What it cost when the user saved it, if that is something else now. */
function priceBefore({ price, price_at_save, cur, price_type }: ListingItem): string {
  // Either price may be missing, and then there is nothing to compare. A listing saved at 500 that
  // now costs 450 gives a text with 500; at 500 still, it gives none.
  const isOther = price !== undefined && price_at_save !== undefined && price !== price_at_save;
  if (!isOther || price_type === "free") return "";
  // The old price is written as a fixed one, whatever the price type is now.
  return t("mk_price_was", { p: priceText({ price: price_at_save, cur, price_type: "fixed" }) });
}

/**
 * "live" is what a saved listing is expected to be, so its status is shown when it is anything
 * else.
 */
function drawSaved(item: ListingItem) {
  const before = priceBefore(item);
  return (
    <View style={styles.group}>
      <ListingTile item={item} showStatus={item.status !== "live"} />
      {before ? (
        <Txt size={FS.sm} dim testID="listing-price-was">
          {before}
        </Txt>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: SP.s2, paddingBottom: SP.s3 },
  group: { gap: SP.s1 },
});
