/*
 * Leads through the steps of an ad campaign, new or existing, and ends with a closing text. One
 * wizard object holds the state: the screen reads `step` and `done` from it, the step components
 * get it whole, and the buttons in `Foot` call its methods. So a press changes the wizard, and the
 * wizard's change redraws the screen. Once `done` is set, only that text and the way back to the
 * list are left.
 */
import { type ReactNode, useEffect, useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Btn, Pair, StatusLine, Txt, useBegin, useSheetScrollTop } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { campaignBy, editHandoff } from "./campaigns";
import { STEPS, type Step } from "./form";
import { LookStep } from "./steps/LookStep";
import { MuchStep } from "./steps/MuchStep";
import { WhatStep } from "./steps/WhatStep";
import { WhenStep } from "./steps/WhenStep";
import { WhereStep } from "./steps/WhereStep";
import { type Wizard, wizardFor } from "./wizard";

/** Each step's module runs when it is first shown. */
const DRAW: Readonly<Record<Step, (wizard: Wizard) => ReactNode>> = {
  // The record is keyed by `Step`, so a step added to that type does not compile until it has an
  // entry here.
  what: (wizard) => <WhatStep wizard={wizard} />,
  where: (wizard) => <WhereStep wizard={wizard} />,
  when: (wizard) => <WhenStep wizard={wizard} />,
  look: (wizard) => <LookStep wizard={wizard} />,
  much: (wizard) => <MuchStep wizard={wizard} />,
};

/** A new campaign or one that is changed, in five steps. */
export function AdCabinetEdit() {
  const id = useHandoff(editHandoff);
  // Built in the initializer of the state, so it happens once when the screen mounts. Calling
  // `wizardFor` in the body would give a new wizard at each render and lose what was filled in.
  const [wizard] = useState(() => wizardFor(campaignBy(id)));
  const begun = useBegin(wizard);
  // Null means still editing. It is compared with null below, so even an empty text would count as
  // finished.
  const done = useSource(wizard, (state) => state.done);
  const step = useSource(wizard, (state) => state.step);
  const scrollToTop = useSheetScrollTop();
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each other step.
  useEffect(scrollToTop, [step, done]);
  // Taken before the early return, because hooks must run in the same order at each render.
  const { close } = useNav();
  if (done !== null)
    return (
      <>
        <Txt size={FS.lg} weight="800" testID="wizard-done">
          {done}
        </Txt>
        <Btn lg block variant="primary" title={t("adc_back_list")} onPress={close} testID="wizard-close" />
      </>
    );
  // `step` counts from 0, while the heading shows it from 1: index 0 reads as step 1. An index
  // outside `STEPS` falls back to "much", so `DRAW` has something to call.
  const name = STEPS[step] ?? "much";
  return (
    <>
      {step === 0 && <StatusLine {...begun} testID="wizard-begun" />}
      <Txt size={FS.sm} dim testID="wizard-step">
        {t("adc_step_n", { n: step + 1, m: STEPS.length })} · {t(`adc_step_${name}`)}
      </Txt>
      {DRAW[name](wizard)}
      <Foot wizard={wizard} />
    </>
  );
}

/**
 * The message and the buttons under each step. Going on is offered up to the last step, where
 * sending and saving a draft take its place; going back is offered from the second one.
 */
function Foot({ wizard }: { wizard: Wizard }) {
  // `isSaving` disables both final buttons, so a campaign cannot be sent while its draft is still
  // being saved, or the other way round.
  const { step, message, isSaving } = useSource(wizard);
  // With five steps this is index 4.
  const isLast = step === STEPS.length - 1;
  return (
    <>
      <SendSaid
        said={message ? { text: message, tone: "danger" } : null}
        onSignedIn={wizard.hush}
        testID="wizard-said"
      />
      <Pair>
        {step > 0 && <Btn block title={t("adc_back")} onPress={wizard.back} testID="wizard-back" />}
        {!isLast && (
          <Btn block variant="primary" title={t("adc_next")} onPress={wizard.next} testID="wizard-next" />
        )}
      </Pair>
      {isLast && (
        <>
          <Btn
            lg
            block
            variant="primary"
            title={t(isSaving ? "loading" : "adc_send")}
            disabled={isSaving}
            onPress={() => void wizard.finish(true)}
            testID="wizard-send"
          />
          <Btn
            block
            title={t("adc_save_draft")}
            disabled={isSaving}
            onPress={() => void wizard.finish(false)}
            testID="wizard-save"
          />
        </>
      )}
    </>
  );
}
