// One campaign on its way from the first step to the server. Whatever fails leaves all that was typed.
import { strFromU8 } from "fflate";
import { createLatest } from "../../core/asking/latest";
import { failed, isAnswer, type Refusal, type Reply } from "../../core/asking/server";
import { createSubmission } from "../../core/asking/submission";
import { lang } from "../../core/language";
import { caught } from "../../core/navlog/record";
import { createState, type Source, setFields } from "../../core/state/state";
import { createAccountState, sameAccount } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { pickPhotos } from "../../photos/sendPhotos";
import { type ShrinkStep, shrink } from "../../photos/shrink";
import { businessPoint } from "../data/businessPoint";
import { bakeVoice, type Campaign, errText, image, me, type Reach, reach, remove, save, submit } from "./api";
import { campaignsChanged } from "./campaigns";
import { type CampaignForm, check, fromCampaign, STEPS, toDraft } from "./form";

interface WizardState {
  form: CampaignForm;
  /** Of `STEPS`. */
  step: number;
  /** About the circle that was asked for last with success. */
  reach: Reach | null;
  /** What is missing or went wrong. */
  message: string;
  /** Set once it is saved: how that ended. Nothing more can be done then. */
  done: string | null;
  isPictureBusy: boolean;
  isSaving: boolean;
}

export interface Wizard extends Source<WizardState> {
  /** It is shown. Gives whether it was saved although the user was told that it was not. */
  begin(): Promise<boolean>;
  edit(fields: Partial<CampaignForm>): void;
  next(): void;
  back(): void;
  /** Takes back what it said last. */
  hush(): void;
  addImage(): Promise<void>;
  /** Saves it, and sends it to review if wanted. */
  finish(isSending: boolean): Promise<void>;
}

const PICTURE_STEPS: readonly ShrinkStep[] = [
  [1280, 0.8],
  [1280, 0.6],
  [1280, 0.45],
];

/** Null when nothing was picked, or no picture. */
async function pickImage(): Promise<{ uri: string; data: string } | null> {
  try {
    const [picked] = await pickPhotos(1);
    const small = picked && (await shrink(picked.uri, picked.width, picked.height, PICTURE_STEPS));
    return small ? { uri: picked.uri, data: btoa(strFromU8(small.jpeg, true)) } : null;
  } catch (error) {
    caught("wizard.pickImage")(error);
    return null;
  }
}

const begun = (campaign: Campaign | null): WizardState => ({
  form: fromCampaign(campaign, { lang: lang(), point: businessPoint.read() }),
  step: 0,
  reach: null,
  message: "",
  done: null,
  isPictureBusy: false,
  isSaving: false,
});

type Draft = ReturnType<typeof toDraft>;
interface Saved {
  id: string;
  review?: string | undefined;
}

export function createWizard(campaign: Campaign | null): Wizard {
  const state = createState(begun(campaign));
  const isSame = sameAccount();
  const set = (fields: Partial<WizardState>): void => setFields(state, fields);

  const latestCircle = createLatest();
  let circle = "";
  /** Asks for each circle that is looked at; the answer about an earlier one comes too late. */
  async function followCircle(): Promise<void> {
    const { form, step } = state.read();
    const { point, radius } = form;
    const now = STEPS[step] === "where" && point ? [point.lat, point.lon, radius].join() : "";
    if (now === circle) return;
    circle = now;
    const isWanted = latestCircle.begin();
    if (!now || !point) return;
    const reply = await reach(point.lat, point.lon, radius);
    if (isWanted() && !failed(reply)) set({ reach: reply });
  }

  function edit(fields: Partial<CampaignForm>): void {
    set({ form: { ...state.read().form, ...fields }, message: "" });
    void followCircle();
  }

  function goTo(step: number, message = state.read().message): void {
    set({ step, message });
    void followCircle();
  }

  let upload: Promise<void> | null = null;
  async function sendImage(): Promise<void> {
    set({ isPictureBusy: true, message: "" });
    const picked = await pickImage();
    const reply = picked && isSame() ? await image(picked.data) : null;
    set({ isPictureBusy: false });
    if (!reply) return;
    if (failed(reply)) set({ message: errText(reply) });
    else edit({ imageKey: reply.key, imgUri: picked?.uri ?? null });
  }

  const adding = createSubmission<Draft, Saved, Campaign>({
    wordsOf: ({ name }) => name,
    fixedOf: ({ kind }) => kind,
    send: (draft, _id, as) => save(draft, as),
    async find({ starts_at, id }) {
      const mine = await me();
      if (failed(mine)) return mine;
      return mine.campaigns?.find((one) => one.starts_at === starts_at && one.id !== id) ?? null;
    },
    change: ({ id }, draft) => save({ ...draft, id }),
    remove: ({ id }) => remove(id),
    // The one that was saved may have the same start.
    lateOf: (draft, { id }) => ({ ...draft, id }),
  });
  let sent: CampaignForm | null = null;

  function saveOnce(): Promise<Reply<Saved>> {
    sent = state.read().form;
    const draft = toDraft(sent);
    return draft.id ? save(draft) : adding.send(draft);
  }

  /** Gives why there will be none, if so. */
  async function addVoice(id: string): Promise<string> {
    const { voiceOn, lang: its } = state.read().form;
    const mine = voiceOn ? await me() : null;
    if (!mine || failed(mine)) return "";
    const creatives = mine.campaigns?.find((one) => one.id === id)?.creatives ?? [];
    const creative = creatives.find((one) => one["lang"] === its) ?? creatives[0];
    if (!creative?.["id"] || creative["voiced"]) return "";
    const reply = await bakeVoice(String(creative["id"]));
    return failed(reply) ? ` ${errText(reply)}` : "";
  }

  /** Null when it got there. A lost answer may have said so. */
  async function sendToReview(id: string): Promise<Refusal | null> {
    const reply = await submit(id);
    if (!failed(reply)) return null;
    const mine = isAnswer(reply) ? reply : await me();
    const isThere = !failed(mine) && mine.campaigns?.find((one) => one.id === id)?.review === "pending";
    return isThere ? null : reply;
  }

  async function saveAndSend(isSending: boolean): Promise<Partial<WizardState> | null> {
    const saved = await saveOnce();
    if (!isSame()) return null;
    if (failed(saved)) return { message: errText(saved) };
    // From here on it is the same campaign that is saved again.
    const withId = () => ({ ...state.read().form, id: saved.id });
    set({ form: withId() });
    const voiceNote = await addVoice(saved.id);
    if (!isSame()) return null;
    const isPending = saved.review === "pending";
    const refusal = isSending && !isPending ? await sendToReview(saved.id) : null;
    campaignsChanged();
    if (refusal) return { message: `${t("adc_saved_not_sent")} ${errText(refusal)}` };
    return { done: t(isSending || isPending ? "adc_sent_review" : "adc_saved_draft") + voiceNote };
  }

  const wizard: Wizard = {
    read: state.read,
    onChange: state.onChange,
    async begin() {
      if (!(await adding.begin())) return false;
      if (state.read().form === sent) state.set(begun(null));
      campaignsChanged();
      return true;
    },
    edit,
    next() {
      const { form, step } = state.read();
      const problem = check(form, STEPS[step] ?? "much");
      if (problem) set({ message: t(problem) });
      else if (step < STEPS.length - 1) goTo(step + 1);
    },
    hush: () => set({ message: "" }),
    back: () => goTo(Math.max(0, state.read().step - 1)),
    async addImage() {
      if (state.read().isPictureBusy) return;
      upload = sendImage();
      await upload;
    },
    async finish(isSending) {
      const { form, isSaving } = state.read();
      for (const [step, name] of STEPS.entries()) {
        const problem = check(form, name);
        if (problem) return goTo(step, t(problem));
      }
      if (isSaving) return;
      set({ isSaving: true, message: "" });
      // Who opens a new one meanwhile finds this one on its way.
      if (!campaign) unsaved.set(wizard);
      // A picture still on its way belongs to it, too.
      await upload;
      const hasPicture = state.read().message === "";
      const result = hasPicture && isSame() ? await saveAndSend(isSending) : {};
      set({ ...result, isSaving: false });
      if (isSame() && !campaign) unsaved.set(state.read().form.id ? null : wizard);
    },
  };
  return wizard;
}

/** A new campaign that could not be saved waits for the next opening. */
const unsaved = createAccountState<Wizard | null>(null);
export const wizardFor = (campaign: Campaign | null): Wizard =>
  (!campaign && unsaved.read()) || createWizard(campaign);
