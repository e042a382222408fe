/*
 * Shows one chosen language across two rows of buttons. Both rows read the same state, so a choice
 * in one leaves the other with no match and nothing marked.
 */
import { useState } from "react";
import { EXTRA_LABEL, setLang, type UiLang, uiLang } from "../../core/language";
import { t } from "../../i18n/engine";
import { Card, Heading, Seg } from "../../ui/kit";

const FULL = [
  { key: "ru", label: "Русский" },
  { key: "en", label: "English" },
  { key: "th", label: "ไทย" },
] as const;
const EXTRA = [
  { key: "hy", label: EXTRA_LABEL.hy },
  { key: "az", label: EXTRA_LABEL.az },
] as const;

/** The language of the screens: one choice in two rows. */
export function LanguageCard({ onChanged }: { onChanged: () => void }) {
  // Local state marks the choice at once, while `onChanged` waits until `setLang` is done.
  const [chosen, setChosen] = useState<UiLang>(uiLang);
  const choose = (code: UiLang) => {
    setChosen(code);
    void setLang(code).then(onChanged);
  };
  return (
    <Card>
      <Heading title={t("lbl_lang")} />
      <Seg items={FULL} value={chosen} onChange={choose} testID="lang" />
      <Seg items={EXTRA} value={chosen} onChange={choose} testID="lang" />
    </Card>
  );
}
