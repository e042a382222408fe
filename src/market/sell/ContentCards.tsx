/*
 * Draws the part of the sell form that follows the category: title and price, condition and the
 * category's own fields, description and place. The draft comes in as a prop and each input
 * reports to the form, by form.edit or, for a category's fields, form.setAttr; the owner then
 * passes the new draft down. The one thing kept here is whether the map is open. A star in a
 * caption marks what is required, but nothing is checked in these cards.
 */
import { useState } from "react";
import { t } from "../../i18n/engine";
import { MapPickerModal } from "../../map/picker/MapPickerModal";
import { Btn, Card, Chips, Field, Heading, Labelled, Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { CONDS, CURRENCIES, DESCR_MAX, type MarketCategory, PRICE_TYPES, TITLE_MAX } from "../api";
import { attrLabel } from "../terms";
import { AttrInput } from "./AttrInput";
import { attrName, type ListingDraft } from "./draft";
import type { SellForm } from "./sellForm";

/**
 * A limit on characters typed, not on the amount: "1250.50" uses seven of the twelve.
 */
const PRICE_CHARS = 12;

interface ContentCardsProps {
  form: SellForm;
  draft: ListingDraft;
  /**
   * Decides whether the middle card is there at all: a category without a condition and with no
   * fields of its own leaves it out, so no empty card shows.
   */
  category: MarketCategory;
  isNew: boolean;
}

/** All that depends on what kind of thing it is. */
export function ContentCards({ form, draft, category, isNew }: ContentCardsProps) {
  // The category's own values are not among these: they sit in the same draft under the name that
  // attrName makes of the key, while form.setAttr takes the bare key. Mixing up the two would read
  // or write the wrong entry.
  const { title, descr, cond } = draft;
  return (
    <>
      <Card>
        <Field
          caption={`${t("mk_title_f")} *`}
          placeholder={t("mk_title_ph")}
          value={title}
          onChange={(typed) => form.edit({ title: typed })}
          maxLength={TITLE_MAX}
          autoCapitalize="sentences"
          testID="sell-title"
        />
        <Price form={form} draft={draft} />
      </Card>
      {(category.cond || category.attrs.length > 0) && (
        <Card>
          {category.cond && (
            <Labelled caption={`${t("mk_cond")} *`}>
              <Chips
                items={CONDS.map((key) => ({ key, label: t(`mk_cond_${key}`) }))}
                value={cond}
                onChange={(key) => form.edit({ cond: key })}
                testID="sell-cond"
              />
            </Labelled>
          )}
          {category.attrs.map((attr) => (
            <AttrInput
              key={attr.key}
              attr={attr}
              value={draft[attrName(attr.key)]}
              onChange={(value) => form.setAttr(attr.key, value)}
              label={attrLabel(attr) + (attr.req ? " *" : "")}
            />
          ))}
        </Card>
      )}
      <Card>
        <Field
          multiline
          caption={t("mk_descr")}
          placeholder={t("mk_descr_ph")}
          value={descr}
          onChange={(typed) => form.edit({ descr: typed })}
          maxLength={DESCR_MAX}
          autoCapitalize="sentences"
          testID="sell-descr"
        />
      </Card>
      <Place form={form} draft={draft} isNew={isNew} />
    </>
  );
}

/**
 * For "free" the amount and the currency are not drawn. Choosing a type passes price_type alone to
 * the form, and the price itself is not touched by that call.
 */
function Price({ form, draft: { price, cur, price_type } }: Pick<ContentCardsProps, "form" | "draft">) {
  return (
    <Labelled caption={`${t("mk_price")} *`}>
      <Chips
        items={PRICE_TYPES.map((key) => ({ key, label: t(`mk_pt_${key}`) }))}
        value={price_type}
        onChange={(key) => form.edit({ price_type: key })}
        testID="sell-price-type"
      />
      {price_type !== "free" && (
        <>
          <Field
            placeholder={t("mk_price_ph")}
            value={price}
            onChange={(typed) => form.edit({ price: typed })}
            keyboardType="decimal-pad"
            maxLength={PRICE_CHARS}
            testID="sell-price"
          />
          <Chips
            items={CURRENCIES.map((key) => ({ key, label: key }))}
            value={cur}
            onChange={(key) => form.edit({ cur: key })}
            testID="sell-cur"
          />
        </>
      )}
    </Labelled>
  );
}

/**
 * The place comes from the draft, so a pick shows once the form has taken it.
 */
function Place({ form, draft: { at }, isNew }: Pick<ContentCardsProps, "form" | "draft" | "isNew">) {
  const [isPicking, setPicking] = useState(false);
  // Used when there is a position. One without a text is called "here" for a new listing and
  // "saved" for an existing one; with no position at all the line below says so instead.
  const where = at?.text || t(isNew ? "mk_place_here" : "mk_place_saved");
  return (
    <Card>
      <Heading title={`${t("mk_place")} *`} icon="map-pin" />
      <Txt dim testID="sell-place">
        {at ? where : t("mk_place_none")}
      </Txt>
      <Txt size={FS.cap} dim>
        {t("mk_place_note")}
      </Txt>
      <Btn
        icon="map-pin"
        title={t("mk_place_pick")}
        onPress={() => setPicking(true)}
        testID="sell-place-pick"
      />
      <MapPickerModal
        open={isPicking}
        onClose={() => setPicking(false)}
        onSelect={(address, city, lat, lon) => {
          // Compared with undefined because 0 is a valid coordinate. Without both numbers the
          // draft keeps the place it had.
          if (lat === undefined || lon === undefined) return;
          // Without a network nobody knows the address.
          const text = [address, city].filter(Boolean).join(", ") || `${lat.toFixed(4)}, ${lon.toFixed(4)}`;
          // With neither address nor city, 18.78834 and 98.98526 become "18.7883, 98.9853". The
          // rounding is in the text alone; lat and lon are stored as they came. The picker is
          // closed by its onClose, not by this handler.
          form.edit({ at: { lat, lon, text, isPicked: true } });
        }}
      />
    </Card>
  );
}
