/*
 * Draws the form in which a business describes itself: trade, names, address, page, gallery and
 * contacts. Most fields write into the shared form and wait there for the save button, while the
 * switches of the public page and the removal of pictures go out at once. Both ways report through
 * the shared status, and an edit clears what was said before. The pickers for country and map fill
 * the same form and keep no values of their own. Each part subscribes to the values it shows, so
 * that a letter typed in one field doesn't draw the whole card.
 */
import { type ComponentProps, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { type TextKey, t } from "../../i18n/engine";
import { MapPickerModal } from "../../map/picker/MapPickerModal";
import { links } from "../../platform/links";
import { publicUrl } from "../../sharing/links";
import { copy } from "../../sharing/share";
import { Icon } from "../../ui/icons/Icon";
import {
  Btn,
  Card,
  Chip,
  ChipRow,
  Heading,
  Labelled,
  Link,
  Pair,
  PhotoStrip,
  Seg,
  Tap,
  Txt,
} from "../../ui/kit";
import { FS, R, SP, TAP, usePalette } from "../../ui/theme";
import {
  type BusinessValues,
  businessForm,
  dropPicture,
  nameBusiness,
  type PictureTarget,
  setAddress,
} from "../data/businessForm";
import { BUSINESS_TYPE_CHIPS } from "../data/vocabulary";
import { CountryPicker } from "./CountryPicker";
import { FormField } from "./FormField";
import { hush, tell, tellHow } from "./status";

/**
 * Subscribes to a single value of the form. The type follows the name, so useValue("photos") gives
 * the list and useValue("slug") a text.
 */
const useValue = <Name extends keyof BusinessValues>(name: Name): BusinessValues[Name] =>
  useSource(businessForm, ({ values }) => values[name]);

/**
 * Changes the form without sending it. The old message is cleared, because "saved" would no longer
 * be true of what is now on the screen.
 */
function edit(part: Partial<BusinessValues>): void {
  hush();
  businessForm.edit(part);
}

/**
 * Each key is a field of the form and each value the key of its caption. `satisfies` checks the
 * captions but keeps the exact names, from which CountryName is derived. A new entry gets its own
 * row and picker title, provided that the form has a field of that name.
 */
const COUNTRIES = {
  ownerNationality: "biz_nationality",
  countryOfOperation: "biz_country",
} as const satisfies Record<string, TextKey>;
type CountryName = keyof typeof COUNTRIES;

/**
 * A function and not a constant, so that the texts are worked out at each draw and not once when
 * the module loads. The order here is the order on the screen.
 */
const contacts = (): readonly Pick<
  ComponentProps<typeof FormField>,
  "name" | "caption" | "placeholder" | "keyboardType" | "autoCapitalize"
>[] => [
  { name: "phone", caption: t("place_f_phone"), placeholder: "+7 999 123 45 67", keyboardType: "phone-pad" },
  {
    name: "whatsapp",
    caption: "WhatsApp",
    placeholder: t("biz_whatsapp_ph"),
    keyboardType: "phone-pad",
  },
  { name: "telegram", caption: "Telegram", placeholder: "@sunset_hotel", autoCapitalize: "none" },
  { name: "line", caption: "LINE", placeholder: "LINE ID", autoCapitalize: "none" },
  { name: "wechat", caption: "WeChat", placeholder: "WeChat ID", autoCapitalize: "none" },
  {
    name: "email",
    caption: "Email",
    placeholder: "hello@sunset.example",
    keyboardType: "email-address",
    autoCapitalize: "none",
  },
  { name: "instagram", caption: "Instagram", placeholder: "@sunset_hotel", autoCapitalize: "none" },
  { name: "website", caption: t("biz_website"), placeholder: "sunset.example", autoCapitalize: "none" },
];

/**
 * The picker of photos and the preview belong to the parent, so this card just asks for them.
 */
interface EmployerCardProps {
  onPicture: (target: PictureTarget) => void;
  onPreview: () => void;
}

/** Everything that the business says of itself. */
export function EmployerCard({ onPicture, onPreview }: EmployerCardProps) {
  // One sheet serves both countries, and the name says which field its choice goes into. Closing
  // leaves the name as it is, so the title doesn't change while the sheet goes away.
  const [country, setCountry] = useState<{ name: CountryName; isOpen: boolean }>({
    name: "ownerNationality",
    isOpen: false,
  });
  // What the map gives is merged piece by piece: an empty address or city leaves the typed one in
  // place. The position is taken when both numbers are defined, so a 0 is accepted, and it is
  // stored as lat and lng.
  const [isOnMap, setOnMap] = useState(false);
  const c = usePalette();
  // A level of 0 draws no line about verification.
  const level = useValue("verifiedTrustLevel");
  return (
    <Card>
      <Heading title={t("biz_profile")} />
      {(Object.keys(COUNTRIES) as CountryName[]).map((name) => (
        <Country key={name} name={name} onPress={() => setCountry({ name, isOpen: true })} />
      ))}
      <Trade />
      <FormField
        name="businessName"
        caption={t("biz_name")}
        placeholder={t("biz_name_ph")}
        onChange={nameBusiness}
      />
      <FormField
        name="slug"
        caption={t("biz_slug")}
        placeholder="sunset-hotel"
        autoCapitalize="none"
        autoCorrect={false}
        onChange={setAddress}
      />
      <Page />
      <FormField
        name="description"
        multiline
        maxLength={300}
        caption={t("biz_descr_label")}
        placeholder={t("biz_descr_ph")}
      />
      <FormField name="workingHours" caption={t("biz_hours_label")} placeholder={t("biz_hours_ph")} />
      <FormField name="city" caption={t("biz_city")} placeholder={t("biz_city_ph")} />
      <FormField name="address" caption={t("place_f_addr")} placeholder={t("biz_address_ph")} />
      <Link title={t("places_pick_on_map")} onPress={() => setOnMap(true)} testID="biz-map" />
      <FormField
        name="openVacancies"
        multiline
        caption={t("biz_vacancies")}
        placeholder={t("biz_vacancies_ph")}
      />
      <Gallery onAdd={() => onPicture("gallery")} />
      <Heading title={t("biz_contacts")} />
      {contacts().map((field) => (
        <FormField key={field.name} {...field} />
      ))}
      {level > 0 && (
        <View style={styles.line}>
          <Icon name="check" color={c.good} size={18} />
          <Txt weight="600">{t("biz_verified", { n: level })}</Txt>
        </View>
      )}
      <Save />
      <Btn block icon="eye" title={t("biz_preview_btn")} onPress={onPreview} testID="biz-preview" />
      <CountryPicker
        open={country.isOpen}
        title={t(COUNTRIES[country.name])}
        onClose={() => setCountry((now) => ({ ...now, isOpen: false }))}
        onSelect={(name) => edit({ [country.name]: name })}
      />
      <MapPickerModal
        open={isOnMap}
        onClose={() => setOnMap(false)}
        onSelect={(address, city, lat, lon) =>
          edit({
            ...(address && { address }),
            ...(city && { city }),
            ...(lat !== undefined && lon !== undefined && { lat, lng: lon }),
          })
        }
      />
    </Card>
  );
}

/**
 * An empty value shows the invitation to choose, in the muted colour. The label joins caption and
 * value, so a screen reader says both.
 */
function Country({ name, onPress }: { name: CountryName; onPress: () => void }) {
  const c = usePalette();
  const value = useValue(name);
  return (
    <Labelled caption={t(COUNTRIES[name])}>
      <Tap
        label={`${t(COUNTRIES[name])}: ${value}`}
        onPress={onPress}
        style={[styles.choice, { backgroundColor: c.card2, borderColor: c.line }]}
        testID={`biz-${name}`}
      >
        <Txt color={value ? c.ink : c.muted}>{value || t("biz_region_pick")}</Txt>
      </Tap>
    </Labelled>
  );
}

/**
 * The field and the chips write the same value. A chip is lit when the text equals it exactly, so
 * one more typed letter puts it out again.
 */
function Trade() {
  const value = useValue("businessType");
  return (
    <>
      <FormField name="businessType" caption={t("biz_type")} placeholder={t("biz_type_ph")} />
      <Labelled caption={`${t("biz_cat_chips_label")}:`}>
        <ChipRow>
          {BUSINESS_TYPE_CHIPS.map((trade) => (
            <Chip
              key={trade}
              look="bordered"
              label={trade}
              on={trade === value}
              onPress={() => edit({ businessType: trade })}
            />
          ))}
        </ChipRow>
      </Labelled>
    </>
  );
}

/**
 * Seg works with text keys, so the two booleans below go in as "on" or "off" and come back through
 * a comparison with "on".
 */
const onOff = (off: string, on: string) => [
  { key: "off", label: off },
  { key: "on", label: on },
];

/** The public page: where it is, who sees it, and who finds it. */
function Page() {
  const c = usePalette();
  const [slug, isPublic, seoIndexable] = [useValue("slug"), useValue("isPublic"), useValue("seoIndexable")];
  // Unlike `edit`, this sends the part at once by saveNow and tells how it went, so a switch needs
  // no press of the save button.
  const switchTo = (part: Partial<BusinessValues>) => {
    hush();
    void tellHow(businessForm.saveNow(part), t("biz_saved"));
  };
  // Says that the link was copied when `copy` reports success.
  async function copyLink(): Promise<void> {
    if (await copy(publicUrl(slug))) tell(t("page_copied"));
  }
  // The box with the link needs both an address and a public page. The switch for search engines
  // depends on the page being public alone, so it also shows while the address is still empty.
  return (
    <>
      {slug && isPublic ? (
        <View style={[styles.page, { backgroundColor: c.card2 }]}>
          <View style={styles.line}>
            <Icon name="globe" color={c.accent} size={20} />
            <Txt weight="700" style={styles.wide}>
              {t("biz_page")}
            </Txt>
          </View>
          <Txt numberOfLines={1} color={c.accent}>
            {publicUrl(slug)}
          </Txt>
          <Txt size={FS.sm} dim>
            {t(seoIndexable ? "biz_page_found" : "seo_indexing_hint_off")}
          </Txt>
          <Pair>
            <Btn block icon="copy" title={t("profile_copy")} onPress={() => void copyLink()} />
            <Btn
              block
              icon="external-link"
              title={t("page_open")}
              onPress={() => void links.open(publicUrl(slug)).catch(() => {})}
            />
          </Pair>
        </View>
      ) : null}
      <Labelled caption={t("biz_public")}>
        <Seg
          items={onOff(t("biz_public_off"), t("biz_public_on"))}
          value={isPublic ? "on" : "off"}
          onChange={(key) => switchTo({ isPublic: key === "on" })}
          testID="biz-public"
        />
      </Labelled>
      {isPublic && (
        <Labelled
          caption={t("seo_indexing_title")}
          note={`${t(seoIndexable ? "seo_indexing_hint_on" : "seo_indexing_hint_off")}\n${t("seo_indexing_warn_irreversible")}`}
        >
          <Seg
            items={onOff(t("seo_indexing_off"), t("seo_indexing_on"))}
            value={seoIndexable ? "on" : "off"}
            onChange={(key) => switchTo({ seoIndexable: key === "on" })}
            testID="biz-seo"
          />
        </Labelled>
      )}
    </>
  );
}

function Gallery({ onAdd }: { onAdd: () => void }) {
  const photos = useValue("photos");
  // Addresses whose removal is under way. It is a list because several pictures can be on their
  // way out at the same time.
  const [leaving, setLeaving] = useState<readonly string[]>([]);
  async function remove(url: string): Promise<void> {
    hush();
    // Built from the current list and not from the one this draw saw, so overlapping removals
    // don't undo each other. Removing a and then b gives [a, b], and when a is done [b] is left.
    setLeaving((now) => [...now, url]);
    await tellHow(dropPicture(url), t("biz_saved"));
    // The mark goes once the outcome has been told. A picture that is still in the form then stops
    // looking busy and can be removed again.
    setLeaving((now) => now.filter((one) => one !== url));
  }
  // The address is the key of each picture, so repeats are dropped first: [a, b, a] is drawn as a,
  // b. The strip is left out when there are no photos, but the button to add one stays.
  return (
    <Labelled caption={t("biz_gallery")} note={t("biz_gallery_note")}>
      {photos.length > 0 && (
        <PhotoStrip
          width={120}
          height={80}
          photos={[...new Set(photos)].map((uri) => ({
            key: uri,
            uri,
            state: leaving.includes(uri) ? "busy" : undefined,
            onRemove: () => void remove(uri),
            removeLabel: t("ph_del"),
          }))}
        />
      )}
      <Btn
        block
        variant="ghost"
        icon="camera"
        title={`+ ${t("photo_add_gallery")}`}
        onPress={onAdd}
        testID="biz-gallery-add"
      />
    </Labelled>
  );
}

/**
 * Sends what `edit` and the fields have gathered. It watches isSaving itself, so the start and end
 * of a save redraw this button and not the card, and the button is disabled meanwhile to keep a
 * second press from starting another save.
 */
function Save() {
  const isSaving = useSource(businessForm, (form) => form.isSaving);
  return (
    <Btn
      block
      variant="primary"
      title={t("profile_save")}
      disabled={isSaving}
      onPress={() => void tellHow(businessForm.save(), t("biz_saved"))}
      testID="biz-save"
    />
  );
}

/**
 * TAP is a least height and not a fixed one, so a choice stays large enough to touch and can still
 * grow with a long name.
 */
const styles = StyleSheet.create({
  choice: {
    minHeight: TAP,
    justifyContent: "center",
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
  },
  page: { gap: SP.s2, padding: SP.s3, borderRadius: R.md },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  wide: { flex: 1 },
});
