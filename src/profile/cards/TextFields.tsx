/*
 * Draws two profile cards out of labelled inputs that keep no state of their own. CardFrame takes
 * a form and calls the function inside it with the values and an edit callback; each input shows
 * one value and answers a change with a partial edit under its own field key. Text enters the form
 * just as it was typed, and is trimmed only when fieldsToSave builds what goes to the server.
 */
import type { ComponentProps } from "react";
import { t } from "../../i18n/engine";
import { Field, Labelled, Seg } from "../../ui/kit";
import { more, personal } from "../data/fieldCards";
import type { FieldKey } from "../data/fields";
import { CardFrame } from "./CardFrame";

/**
 * What a contact row may decide about its input. The value, the change handler and the test ID are
 * left out, since MoreCard derives them from the key.
 */
type FieldLook = Pick<
  ComponentProps<typeof Field>,
  "caption" | "placeholder" | "maxLength" | "keyboardType" | "autoCapitalize"
>;

/**
 * Stands for "no choice" among the segments only. The form holds the empty text instead, so this
 * word must not reach edit.
 */
const NONE = "none";

/** Where somebody is from, with whom and in which languages they live. */
export function PersonalCard() {
  return (
    <CardFrame title={t("prof_section_fb")} name="personal" form={personal}>
      {(values, edit) => {
        // Translates between the empty text in the form and the NONE segment, which comes first.
        // With gender "" the NONE segment is selected; picking "female" edits { gender: "female"
        // }, and picking NONE edits { gender: "" }, which clears a stored value on saving.
        const choice = (key: "relationship" | "gender", caption: string, items: Record<string, string>) => (
          <Labelled caption={caption}>
            <Seg
              items={Object.entries({ [NONE]: t("prof_status_none"), ...items }).map(([word, label]) => ({
                key: word,
                label,
              }))}
              value={values[key] || NONE}
              onChange={(word) => edit({ [key]: word === NONE ? "" : word })}
            />
          </Labelled>
        );
        return (
          <>
            <Field
              caption={t("prof_hometown")}
              placeholder={t("prof_hometown_ph")}
              maxLength={80}
              value={values.hometown}
              onChange={(hometown) => edit({ hometown })}
              testID="prof-hometown"
            />
            <Field
              caption={t("prof_city")}
              placeholder={t("prof_city_ph")}
              maxLength={80}
              value={values.city}
              onChange={(city) => edit({ city })}
              testID="prof-city"
            />
            {choice("relationship", t("prof_relationship"), {
              single: t("prof_rel_single"),
              in_rel: t("prof_rel_in_rel"),
              married: t("prof_rel_married"),
            })}
            {choice("gender", t("prof_gender"), {
              male: t("prof_gender_male"),
              female: t("prof_gender_female"),
            })}
            <Field
              caption={t("prof_languages")}
              placeholder={t("prof_languages_ph")}
              maxLength={120}
              value={values.languages}
              onChange={(languages) => edit({ languages })}
              testID="prof-languages"
            />
          </>
        );
      }}
    </CardFrame>
  );
}

/**
 * Without "as const" the value would widen to string and no longer fit the type of autoCapitalize.
 */
const plain = { autoCapitalize: "none" } as const;
const either = (a: string, b: string): string => t("prof_contact_ph", { a, b });
/**
 * A function, so that t runs at each render and not once at import. The key type admits field keys
 * that start with "contact_", which shuts out the older "contacts". The order here is the order on
 * the screen.
 */
const contacts = (): readonly (readonly [FieldKey & `contact_${string}`, FieldLook])[] => [
  [
    "contact_phone",
    { caption: t("place_f_phone"), placeholder: "+7 999 123 45 67", keyboardType: "phone-pad" },
  ],
  [
    "contact_whatsapp",
    { caption: "WhatsApp", placeholder: either("+7 999 123 45 67", "wa.me/…"), keyboardType: "phone-pad" },
  ],
  ["contact_telegram", { caption: "Telegram", placeholder: either("@nok_drives", "t.me/…"), ...plain }],
  ["contact_line", { caption: "LINE", placeholder: "LINE ID", ...plain }],
  ["contact_wechat", { caption: "WeChat", placeholder: "WeChat ID", ...plain }],
  [
    "contact_email",
    { caption: "Email", placeholder: "nok@coast.example", keyboardType: "email-address", ...plain },
  ],
  [
    "contact_instagram",
    { caption: "Instagram", placeholder: either("@nok_drives", "instagram.com/…"), ...plain },
  ],
  ["contact_website", { caption: t("prof_website"), placeholder: "https://coast.example", ...plain }],
];

/**
 * Each key in contacts must also be among those that the form "more" was created with, or
 * values[key] does not compile. A new contact therefore needs a row above, the key in the form and
 * the name in FieldKey.
 */
export function MoreCard() {
  return (
    <CardFrame title={t("prof_section_more")} name="more" form={more}>
      {(values, edit) => (
        <>
          {contacts().map(([key, look]) => (
            <Field
              key={key}
              {...look}
              value={values[key]}
              onChange={(text) => edit({ [key]: text })}
              testID={`prof-${key}`}
            />
          ))}
          <Field
            caption={t("prof_hobbies")}
            placeholder={t("prof_hobbies_ph")}
            maxLength={200}
            value={values.hobbies}
            onChange={(hobbies) => edit({ hobbies })}
            testID="prof-hobbies"
          />
        </>
      )}
    </CardFrame>
  );
}
