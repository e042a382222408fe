/*
 * Shows the switches for message requests, push notifications and previews. Two forms load and
 * save the account's settings, and each toggle is stored as soon as it is moved, so there is no
 * save button. A refusal from either form is shown in the card's status line. The preview switch
 * bypasses the forms and goes straight to setPreview.
 */
import {
  ask as askToNotify,
  getPrefs,
  type PushPrefs,
  previewShown,
  setPrefs,
  setPreview,
} from "../../account/push";
import { failed } from "../../core/asking/server";
import { INQ_ENABLED } from "../../core/config";
import { createForm } from "../../core/screens/form";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { getSettings, setSettings } from "../../social/messages/api";
import { Card, StatusLine, ToggleRow, useLoaded, usePress } from "../../ui/kit";
import { saidOf } from "../said";

/** Whether strangers may write. */
const acceptance = createForm({
  empty: { accepts: false },
  async load() {
    // With the feature switched off, no request is made and the form still loads, which the card
    // waits for before it draws anything.
    if (!INQ_ENABLED) return { accepts: false };
    const reply = await getSettings();
    // A failed reply is handed on as it is, so the form can tell it from values. Only an exact
    // true counts as accepting.
    return failed(reply) ? reply : { accepts: reply.accept_requests === true };
  },
  async save(_changed, { accepts }) {
    const reply = await setSettings(accepts);
    return failed(reply) ? reply : {};
  },
});

const pushes = createForm<Required<PushPrefs>>({
  empty: { dm: true, hs: true, ev: true, dig: true },
  async load() {
    const reply = await getPrefs();
    if (failed(reply)) return reply;
    const { dm, hs, ev, dig } = reply;
    // A missing answer is read differently by key: `dm` and `hs` are on only when exactly true,
    // `ev` and `dig` are on unless exactly false. An empty reply thus gives false, false, true,
    // true.
    return { dm: dm === true, hs: hs === true, ev: ev !== false, dig: dig !== false };
  },
  async save(changed) {
    // Sends only the changed keys, so moving one switch does not overwrite the others with what
    // this phone last knew.
    const reply = await setPrefs(changed);
    return failed(reply) ? reply : {};
  },
});

/**
 * `dm` is offered only where the feature is on. The order here is the order of the toggles, and
 * each key also completes a `push_pref_…` text.
 */
const PUSHES = [
  ...(INQ_ENABLED ? (["dm"] as const) : []),
  "hs",
  "ev",
  "dig",
] as const satisfies readonly (keyof PushPrefs)[];

/** Another phone may have switched them. */
const TIMES = { eachOpening: true };

/** What the user wants to hear of, and from whom. */
export function SwitchesCard() {
  const isSignedIn = useSource(signedIn);
  const { values, isLoaded } = useLoaded(acceptance, TIMES);
  const wanted = useLoaded(pushes, TIMES);
  const showsText = useSource(previewShown);
  const { said, say } = usePress();
  // Only the first form holds the card back. The hooks above must all run before this return.
  if (!isSignedIn || !isLoaded) return null;

  async function notify(key: (typeof PUSHES)[number], isOn: boolean): Promise<void> {
    // Permission is asked for only when switching on, and before saving. The answer is not looked
    // at, so the choice is stored either way.
    if (isOn) await askToNotify();
    const refusal = await pushes.saveNow({ [key]: isOn });
    if (refusal) say(saidOf(refusal));
  }
  async function accept(accepts: boolean): Promise<void> {
    // Unlike the pushes, this asks for no permission first. Success stays silent, as the moved
    // toggle already shows it.
    const refusal = await acceptance.saveNow({ accepts });
    if (refusal) say(saidOf(refusal));
  }
  return (
    <Card testID="prof-switches">
      {INQ_ENABLED && (
        <ToggleRow
          title={t("dm_settings_accept")}
          value={values.accepts}
          onChange={(accepts) => void accept(accepts)}
          testID="dm-accept"
        />
      )}
      {PUSHES.map((key) => (
        <ToggleRow
          key={key}
          title={t(`push_pref_${key}`)}
          value={wanted.values[key]}
          onChange={(isOn) => void notify(key, isOn)}
          testID={`push-${key}`}
        />
      ))}
      <ToggleRow
        title={t("push_pref_preview")}
        value={showsText}
        onChange={setPreview}
        testID="push-preview"
      />
      <StatusLine {...said} />
    </Card>
  );
}
