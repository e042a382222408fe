/*
 * Draws the resume as a card that can be edited and saved. It holds no text itself: the values
 * come from the shared `resumeForm`, and each change goes back there as a patch of a single field.
 * What is typed therefore does not hang on the card staying mounted. The save button passes the
 * outcome to the owner, who tells the user.
 */
import { StyleSheet, View } from "react-native";
import type { Refusal } from "../../core/asking/server";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Icon } from "../../ui/icons/Icon";
import { Btn, Card, Field, Heading, Labelled, Seg, Txt } from "../../ui/kit";
import { SP, usePalette } from "../../ui/theme";
import { resumeForm } from "./resumeForm";

/**
 * Holds for experience and for education separately.
 */
const TEXT_CHARS = 2000;
/**
 * Counts digits after everything else is dropped: "12 000 a" is kept as "12000". The highest pay
 * is thus 999999999, which the form can turn into a number without loss when it saves.
 */
const PAY_DIGITS = 9;

/** `onSaved` hears how it went. */
export function ResumeCard({ onSaved }: { onSaved: (refusal: Refusal | null) => void }) {
  const c = usePalette();
  // `isSaving` stops a second save but not the typing. `isLoaded` holds back only the choice of
  // privacy: before the load `hideIdentity` has its empty value, false, which would be drawn as
  // "open" even for someone who chose to be hidden.
  const { values, isSaving, isLoaded } = useSource(resumeForm);
  return (
    <Card testID="resume">
      <Heading title={t("res_title")} />
      <Field
        multiline
        caption={t("res_experience")}
        placeholder={t("res_experience_ph")}
        value={values.experience}
        onChange={(experience) => resumeForm.edit({ experience })}
        maxLength={TEXT_CHARS}
        testID="resume-experience"
      />
      <Field
        multiline
        caption={t("res_education")}
        placeholder={t("res_education_ph")}
        value={values.education}
        onChange={(education) => resumeForm.edit({ education })}
        maxLength={TEXT_CHARS}
        testID="resume-education"
      />
      <Field
        caption={t("res_pay")}
        placeholder={t("res_pay_ph")}
        keyboardType="number-pad"
        value={values.minSalary}
        onChange={(text) => resumeForm.edit({ minSalary: text.replace(/\D/g, "").slice(0, PAY_DIGITS) })}
        testID="resume-pay"
      />
      {/* Nobody is told that employers see them while that is unknown. */}
      {isLoaded && (
        <>
          <View style={styles.privacy}>
            <Icon name="lock" color={c.accent} size={18} />
            <Txt weight="700">{t("res_privacy")}</Txt>
          </View>
          <Labelled note={t(values.hideIdentity ? "res_hidden_hint" : "res_open_hint")}>
            <Seg
              items={[
                { key: "open", label: t("res_open") },
                { key: "hidden", label: t("res_hidden") },
              ]}
              value={values.hideIdentity ? "hidden" : "open"}
              onChange={(key) => resumeForm.edit({ hideIdentity: key === "hidden" })}
              testID="resume-privacy"
            />
          </Labelled>
        </>
      )}
      <Btn
        block
        variant="primary"
        title={t("profile_save")}
        disabled={isSaving}
        onPress={() => void resumeForm.save().then(onSaved)}
        testID="resume-save"
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  privacy: { flexDirection: "row", alignItems: "center", gap: SP.s2, paddingTop: SP.s2 },
});
