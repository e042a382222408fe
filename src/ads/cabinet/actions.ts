// What the list does about a campaign: one thing at a time, and deleting takes two touches.
import { createAccountState, sameAccount } from "../../core/accountState";
import { failed, isAnswer } from "../../core/server";
import { setFields } from "../../core/state";
import { t } from "../../i18n/engine";
import { errText, pause, remove, resume, submit } from "./api";
import { cabinet } from "./campaigns";

const DO = { submit, pause, resume, remove };
export type CampaignAction = keyof typeof DO;

interface Actions {
  /** The campaign about which something is under way. */
  busyId: string | null;
  /** The campaign that the next touch deletes. */
  armedId: string | null;
  said: { id: string; text: string; tone: "good" | "danger" } | null;
}

const IDLE: Actions = { busyId: null, armedId: null, said: null };
const state = createAccountState(IDLE);

async function act(id: string, action: CampaignAction): Promise<void> {
  if (state.read().busyId !== null) return;
  const isSame = sameAccount();
  setFields(state, { busyId: id, said: null });
  const reply = await DO[action](id);
  if (!isSame()) return;
  if (failed(reply)) {
    state.set({ ...IDLE, said: { id, text: errText(reply), tone: "danger" } });
    // Nobody knows whether it was done: the list tells.
    if (!isAnswer(reply)) await cabinet.load();
    return;
  }
  state.set(action === "submit" ? { ...IDLE, said: { id, text: t("adc_sent_review"), tone: "good" } } : IDLE);
  await cabinet.load();
}

export const actions = {
  read: state.read,
  onChange: state.onChange,
  act,
  /** The first touch only asks. */
  delete(id: string): void {
    if (state.read().armedId === id) void act(id, "remove");
    else setFields(state, { armedId: id });
  },
  forget: () => setFields(state, { armedId: null, said: null }),
};
