/*
 * Draws what stands above the listings: buttons to sell and to reach the user's own and saved
 * listings, the search line, and chips for category, radius, filters and order. Choices are
 * written to the shared wishes, except the radius, which is kept in storage through its own
 * source. The small components below read the parts they draw for themselves, so the head passes
 * them nothing but the categories for the filter panel. Starting a search from the text line goes
 * through found.load(), and an error of that same list is told at the bottom.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { marketMineHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { Btn, Chip, ChipRow, Field, type FieldHandle, Pair, StatusLine, Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { useCategories } from "../categories";
import { isHereKnown } from "../here";
import { found } from "../lists";
import { openSell } from "../open";
import { errText } from "../terms";
import { FilterPanel } from "./FilterPanel";
import { activeFilters, chooseCategory, RADII_KM, radius, SORTS, wish, wishes } from "./search";

/**
 * The longest search text, in characters as typed, spaces included.
 */
const LONGEST = 80;

/** Above the listings: the ways to sell and to the user's own, and all by which one searches. */
export function MarketHead() {
  const cat = useSource(wishes, (its) => its.cat);
  const sort = useSource(wishes, (its) => its.sort);
  // A number, not the filters themselves. Prices from and to count as two, a range attribute as
  // one; text, category and order are not counted.
  const filters = useSource(wishes, activeFilters);
  const categories = useCategories();
  // Whether the panel is open is known only here. The chip also stays lit while it is closed if
  // filters are set, so they are not forgotten.
  const [isPanelOpen, setPanelOpen] = useState(false);
  // Without a known place there is nothing to measure from, so both the radius chips and the
  // "near" order are left out. filterFor likewise sends no coordinates when it gets no position.
  const isSomewhere = useSource(isHereKnown);
  return (
    <View style={styles.head}>
      <Ways />
      <SearchLine />
      <ChipRow>
        <Chip
          label={t("mk_all")}
          on={cat === ""}
          onPress={() => chooseCategory("")}
          testID="market-cat-all"
        />
        {categories?.map(({ key, name }) => (
          <Chip
            key={key}
            label={name}
            on={key === cat}
            onPress={() => chooseCategory(key)}
            testID={`market-cat-${key}`}
          />
        ))}
      </ChipRow>
      {isSomewhere && <Radius />}
      <ChipRow>
        <Chip
          icon="settings"
          label={t("mk_filters") + (filters > 0 ? ` · ${filters}` : "")}
          on={isPanelOpen || filters > 0}
          onPress={() => setPanelOpen(!isPanelOpen)}
          testID="market-filters"
        />
        {SORTS.filter((its) => its !== "near" || isSomewhere).map((its) => (
          <Chip
            key={its}
            label={t(`mk_sort_${its}`)}
            on={its === sort}
            onPress={() => wish({ sort: its })}
            testID={`market-sort-${its}`}
          />
        ))}
      </ChipRow>
      {isPanelOpen && <FilterPanel categories={categories} />}
      <Failure />
    </View>
  );
}

function SearchLine() {
  // Kept as typed, so even a single space brings up the button; filterFor trims the text when it
  // asks.
  const q = useSource(wishes, (its) => its.q);
  const field = useRef<FieldHandle>(null);
  // Shared by the keyboard's search key and the button. The button is hidden for empty text, but
  // the key still works then, which is how a search without words is made.
  const search = () => {
    // The keyboard would cover what was found.
    field.current?.blur();
    void found.load();
  };
  return (
    <View style={styles.line}>
      <Field
        ref={field}
        value={q}
        onChange={(typed) => wish({ q: typed })}
        placeholder={t("mk_search_ph")}
        maxLength={LONGEST}
        returnKeyType="search"
        onSubmit={search}
        style={styles.field}
        testID="market-q"
      />
      {q !== "" && (
        <Btn variant="primary" icon="search" title={t("mk_find")} onPress={search} testID="market-find" />
      )}
    </View>
  );
}

function Ways() {
  const nav = useNav();
  // The tab is handed over before the screen is opened, so that it is already there when the
  // screen looks for it.
  const openMine = (tab: "mine" | "favs") => {
    marketMineHandoff.set(tab);
    nav.open("marketmine");
  };
  return (
    <>
      <Btn
        block
        variant="primary"
        icon="plus"
        title={t("mk_sell")}
        onPress={() => openSell(nav)}
        testID="market-sell"
      />
      <Pair>
        <Btn block icon="tag" title={t("mk_mine")} onPress={() => openMine("mine")} testID="market-mine" />
        <Btn block icon="star" title={t("mk_favs")} onPress={() => openMine("favs")} testID="market-favs" />
      </Pair>
    </>
  );
}

function Radius() {
  // Null means the whole country and lights the last chip. The chips compare exactly, so a stored
  // number other than 10, 30 or 100 lights none of them.
  const km = useSource(radius);
  return (
    <ChipRow>
      <View style={styles.caption}>
        <Txt size={FS.sm} dim>{`${t("mk_radius")}:`}</Txt>
      </View>
      {[...RADII_KM, null].map((its) => (
        <Chip
          key={String(its)}
          label={its === null ? t("mk_radius_all") : t("mk_radius_km", { n: its })}
          on={its === km}
          onPress={() => void radius.write(its)}
          testID={`market-radius-${its ?? "all"}`}
        />
      ))}
    </ChipRow>
  );
}

/** Why the list is not what was asked for; without a list it is told in its place. */
function Failure() {
  // An empty list still counts as a list here, so an error is told above it too. While items is
  // missing this stays silent and MarketScreen shows the error with a retry.
  const { items, error } = useSource(found);
  return <StatusLine text={items && error && errText(error)} testID="market-said" />;
}

const styles = StyleSheet.create({
  head: { gap: SP.s2, paddingBottom: SP.s2 },
  line: { flexDirection: "row", gap: SP.s2 },
  field: { flex: 1, minWidth: 0 },
  caption: { justifyContent: "center" },
});
