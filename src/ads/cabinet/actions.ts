// What the list does about a campaign: one thing at a time, and deleting takes two touches.

import { refusalUnless } from "../../core/screens/loaded";
import { setFields } from "../../core/state/state";
import { createAccountState, sameAccount } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { errText, pause, remove, resume, submit } from "./api";
import { cabinet, campaignBy, type DisplayStatus, statusOf } from "./campaigns";

const DO = { submit, pause, resume, remove };
export type CampaignAction = keyof typeof DO;
const AFTER: Readonly<Record<CampaignAction, readonly (DisplayStatus | null)[]>> = {
  submit: ["pending"],
  pause: ["paused"],
  resume: ["live"],
  // What drivers have seen stays in the list.
  remove: [null, "done"],
};

/** Null for one that is not there. */
function statusNow(id: string): DisplayStatus | null {
  const its = campaignBy(id);
  return its && statusOf(its);
}

interface Actions {
  /** The campaign about which something is under way. */
  busyId: string | null;
  /** The campaign that the next touch deletes. */
  armedId: string | null;
  said: { id: string; text: string; tone: "good" | "danger"; status: DisplayStatus | null } | null;
}

const IDLE: Actions = { busyId: null, armedId: null, said: null };
const state = createAccountState(IDLE);

async function act(id: string, action: CampaignAction): Promise<void> {
  if (state.read().busyId !== null) return;
  const isSame = sameAccount();
  setFields(state, { busyId: id, said: null });
  const refusal = await refusalUnless(await DO[action](id), cabinet, () =>
    AFTER[action].includes(statusNow(id)),
  );
  if (!isSame()) return;
  const say = (text: string, tone: "good" | "danger") =>
    state.set({ ...IDLE, said: { id, text, tone, status: statusNow(id) } });
  if (refusal) return say(errText(refusal), "danger");
  if (action === "submit") say(t("adc_sent_review"), "good");
  else state.set(IDLE);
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
