/*
 * Edits what the ad says and shows: texts, picture, buttons and voice, with the preview below the
 * fields. Its parts get the wizard rather than values, read the form through useForm and write
 * small patches with wizard.edit. The changed form then comes back through the same hook to the
 * fields and the preview, so nothing typed is kept in the components.
 */
import { StyleSheet, View } from "react-native";
import { useSource } from "../../../core/screens/useSource";
import { t } from "../../../i18n/engine";
import { Btn, Card, Chip, Field, Labelled, Pair, Seg, Txt } from "../../../ui/kit";
import { SP } from "../../../ui/theme";
import { ACTIONS } from "../api";
import { chosen, needsValue, switchAction } from "../form";
import { AdPreview } from "./AdPreview";
import { type StepProps, useForm } from "./useForm";

export function LookStep({ wizard }: StepProps) {
  const form = useForm(wizard);
  const { title, sub, body } = form;
  return (
    <>
      <Card>
        <Field
          caption={t("adc_title_l")}
          placeholder={t("adc_ph_title")}
          value={title}
          onChange={(text) => wizard.edit({ title: text })}
          maxLength={60}
          testID="wizard-title"
        />
        <Field
          caption={t("adc_sub_l")}
          placeholder={t("adc_optional")}
          value={sub}
          onChange={(text) => wizard.edit({ sub: text })}
          maxLength={100}
          testID="wizard-sub"
        />
        <Field
          caption={t("adc_body_l")}
          placeholder={t("adc_optional")}
          value={body}
          onChange={(text) => wizard.edit({ body: text })}
          maxLength={300}
          multiline
          testID="wizard-body"
        />
        <PictureButtons wizard={wizard} />
        <Actions wizard={wizard} />
        <Voice wizard={wizard} />
      </Card>
      <Txt weight="800">{t("adc_preview")}</Txt>
      <AdPreview form={form} />
    </>
  );
}

/**
 * Adding runs inside the wizard and the press does not wait for it; isPictureBusy blocks a second
 * press meanwhile. Dropping clears imageKey and imgUri in one edit, because these buttons go by
 * the key and the preview goes by the address.
 */
function PictureButtons({ wizard }: StepProps) {
  const { imageKey } = useForm(wizard);
  const isBusy = useSource(wizard, (state) => state.isPictureBusy);
  return (
    <Pair>
      <Btn
        block
        icon="camera"
        title={t(isBusy ? "loading" : imageKey ? "adc_img_change" : "adc_img_add")}
        disabled={isBusy}
        onPress={() => void wizard.addImage()}
        testID="wizard-image"
      />
      {imageKey !== null && (
        <Btn
          block
          variant="ghost"
          icon="trash"
          title={t("adc_img_drop")}
          onPress={() => wizard.edit({ imageKey: null, imgUri: null })}
          testID="wizard-image-drop"
        />
      )}
    </Pair>
  );
}

/**
 * Input settings for the actions that carry a text. The placeholders are functions so that t runs
 * at render and not once when the module loads.
 */
const VALUE_FIELDS = {
  call: { placeholder: () => t("adc_ph_phone"), maxLength: 20 },
  url: { placeholder: () => "https://", maxLength: 300, autoCapitalize: "none" },
  promo: { placeholder: () => t("adc_ph_promo"), maxLength: 24, autoCapitalize: "none" },
} as const;

/**
 * An action is on while its entry in cta is not undefined, so a field that has been emptied to ""
 * keeps its chip on. Typing copies cta and replaces one entry, which leaves the texts of the other
 * actions alone.
 */
function Actions({ wizard }: StepProps) {
  const form = useForm(wizard);
  const { cta } = form;
  return (
    <Labelled caption={t("adc_buttons")}>
      <View style={styles.chips}>
        {ACTIONS.map((action) => (
          <Chip
            key={action}
            role="checkbox"
            aria-checked={cta[action] !== undefined}
            on={cta[action] !== undefined}
            label={t(`adc_cta_${action}`)}
            onPress={() => wizard.edit({ cta: switchAction(form, action) })}
            testID={`wizard-cta-${action}`}
          />
        ))}
      </View>
      {chosen(cta)
        .filter(needsValue)
        .map((action) => {
          // The cast relies on needsValue passing just call, url and promo; an action with no
          // entry here would make the destructuring throw. What remains in keyboard goes to the
          // field as props.
          const { placeholder, ...keyboard } = VALUE_FIELDS[action as keyof typeof VALUE_FIELDS];
          return (
            <Field
              key={action}
              {...keyboard}
              label={t(`adc_cta_${action}`)}
              placeholder={placeholder()}
              value={cta[action]}
              onChange={(text) => wizard.edit({ cta: { ...cta, [action]: text } })}
              testID={`wizard-value-${action}`}
            />
          );
        })}
    </Labelled>
  );
}

/**
 * Switching off hides the text and the f or m choice, but the patch names voiceOn alone, so it
 * does not clear them itself.
 */
function Voice({ wizard }: StepProps) {
  const { voiceOn, voiceText, voiceG } = useForm(wizard);
  return (
    <Labelled caption={t("adc_voice")}>
      <Seg
        items={[
          { key: "off", label: t("adc_voice_off") },
          { key: "on", label: t("adc_voice_on") },
        ]}
        value={voiceOn ? "on" : "off"}
        onChange={(next) => wizard.edit({ voiceOn: next === "on" })}
        testID="wizard-voice"
      />
      {voiceOn && (
        <>
          <Field
            placeholder={t("adc_ph_voice")}
            value={voiceText}
            onChange={(text) => wizard.edit({ voiceText: text })}
            maxLength={300}
            multiline
            testID="wizard-voice-text"
          />
          <Seg
            items={[
              { key: "f", label: t("adc_voice_f") },
              { key: "m", label: t("adc_voice_m") },
            ]}
            value={voiceG}
            onChange={(next) => wizard.edit({ voiceG: next })}
            testID="wizard-voice-gender"
          />
        </>
      )}
    </Labelled>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
