import { profileGet, profileSave } from "../account/api";
import { LoginScreen } from "../account/signIn/LoginScreen";
import * as account from "../core/account";
import { createForm } from "../core/form";
import { failed } from "../core/server";
import { useSource } from "../core/useSource";
import { dateText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { errorTexts } from "../i18n/errorTexts";
import { Btn, Field, ScreenState, StatusLine, useLoaded, usePress } from "../ui/kit";

const errText = errorTexts(
  {
    handle_taken: "profile_err_handle_taken",
    handle_bad: "profile_err_handle_bad",
    handle_required: "profile_err_handle_required",
    cooldown: ({ renameAfter }) => t("profile_err_cooldown", { date: dateText(renameAfter as number) }),
    login_required: "profile_login_needed",
  },
  "profile_err_save",
);

const HANDLE_CHARS = 32;

const profile = createForm({
  empty: { handle: "" },
  async load() {
    const reply = await profileGet();
    return failed(reply) ? reply : { handle: String(reply["handle"] ?? "") };
  },
  async save(changed) {
    const reply = await profileSave(changed);
    return failed(reply) ? reply : changed;
  },
});

/** The user's profile: how others find them. Guests sign in first. */
export function ProfileScreen() {
  return useSource(account.signedIn) ? <Profile /> : <LoginScreen />;
}

function Profile() {
  const { values, isLoaded, error, isChanged } = useLoaded(profile, { eachOpening: true });
  const { isBusy, said, run } = usePress();
  // The server no longer knows who this is.
  if (error?.error === "login_required") return <LoginScreen />;
  if (!isLoaded) {
    return error ? (
      <ScreenState text={t("net_err")} onRetry={() => void profile.load()} />
    ) : (
      <ScreenState busy />
    );
  }
  const edit = (text: string) => profile.edit({ handle: text.toLowerCase().replace(/[^a-z0-9_-]/g, "") });
  const save = () =>
    run(async () => {
      const refusal = await profile.save();
      return refusal
        ? { text: errText(refusal), tone: "danger" }
        : { text: t("profile_saved"), tone: "good" };
    });
  return (
    <>
      <Field
        caption={t("profile_handle")}
        value={values.handle}
        onChange={edit}
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={HANDLE_CHARS}
        testID="profile-handle"
      />
      <Btn
        block
        variant="primary"
        title={t("profile_save")}
        disabled={isBusy || !isChanged}
        onPress={() => void save()}
        testID="profile-save"
      />
      <StatusLine {...said} testID="profile-said" />
    </>
  );
}
