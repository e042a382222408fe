// "My data & privacy": everybody erases what the server knows of them without asking anyone.

import { entryOf } from "../../core/checked";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { mustSignInAgain } from "../../core/who/expired";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { loadFavs, spotList } from "../../places/data/savedSpots";
import { Btn, Card, type Said, StatusLine, Txt, usePress } from "../../ui/kit";
import { showDialog } from "../../ui/kit/showDialog";
import { FS } from "../../ui/theme";
import { signedInBy } from "../me";
import { deleteAccount, erase, isFace } from "../session";
import { DeviceLink } from "../signIn/DeviceLink";
import { SendSaid } from "../signIn/SendSaid";

/**
 * `scope` is what `erase` gets; the two texts serve both the card and the dialog that asks for
 * confirmation. `as const` keeps the scopes literal, so `forget` accepts just these.
 */
const ERASABLE = [
  { scope: "tracks", btn: "priv_tracks_btn", note: "priv_tracks_note" },
  { scope: "favorites", btn: "priv_fav_btn", note: "priv_fav_note" },
  { scope: "all", btn: "priv_all_btn", note: "priv_all_note" },
] as const;

/** What people call the way in which they signed in. */
const WAYS: Readonly<Record<string, string>> = {
  mail: "Email",
  line: "LINE",
  google: "Google",
  tg: "Telegram",
  apple: "Apple",
};

/** Why something could not be erased, where only signing in again helps. */
const signInFirst = (): Said | null =>
  mustSignInAgain.read() ? { text: t("sf_err_login"), tone: "danger" } : null;

/**
 * The three erasures share one `usePress`: while one runs all their buttons are disabled, and one
 * line below them tells the outcome. A button only opens a dialog; `forget` runs from its
 * destructive choice.
 */
export function PrivacyScreen() {
  const { isBusy, said, run, hush } = usePress();
  const isOut = useSource(mustSignInAgain);
  const by = useSource(signedInBy);

  // Gives the text for the status line. A lapsed sign-in is named before the general error, as
  // trying again would not help there.
  const forget = async (scope: (typeof ERASABLE)[number]["scope"]): Promise<Said> => {
    const n = await erase(scope);
    // Compared with null on purpose: 0 is a success with nothing left to erase and must not read
    // as a failure.
    if (n === null) return signInFirst() ?? { text: t("priv_err"), tone: "danger" };
    // Erasing tracks leaves the saved places alone. The other two scopes empty the list on the
    // phone at once, then load it again without holding up the answer.
    if (scope !== "tracks") {
      spotList.change(() => []);
      void loadFavs();
    }
    // The first try may have erased it all, and only its answer was lost.
    return { text: n > 0 ? t("priv_done", { n }) : t("done"), tone: "good" };
  };
  return (
    <>
      <Txt>{t("priv_intro")}</Txt>
      {ERASABLE.map(({ scope, btn, note }) => (
        <Card key={scope}>
          <Btn
            variant="danger"
            icon="x"
            title={t(btn)}
            disabled={isBusy}
            onPress={() =>
              showDialog(t(btn), t(note), [
                { text: t("cancel"), style: "cancel" },
                { text: t("delete"), style: "destructive", onPress: () => void run(() => forget(scope)) },
              ])
            }
            testID={`forget-${scope}`}
          />
          <Txt size={FS.sm} dim>
            {t(note)}
          </Txt>
        </Card>
      ))}
      <Txt size={FS.sm} dim>
        {t("priv_kept")}
      </Txt>
      {isOut ? (
        <SendSaid said={said} onSignedIn={hush} testID="forget-said" />
      ) : (
        <StatusLine {...said} testID="forget-said" />
      )}
      <DeviceLink signedInBy={entryOf(WAYS, by ?? "")} />
      <Deletion />
    </>
  );
}

/**
 * Texts for the outcomes other than "ok". An outcome added to `deleteAccount` needs an entry here,
 * as its result is used as the key.
 */
const NOT_DELETED = { full: "phone_full", failed: "cfg_del_account_err" } as const;

/**
 * Has a `usePress` of its own, so its busy state and message are separate from those of the
 * erasures above.
 */
function Deletion() {
  const { isBusy, said, run, hush } = usePress();
  const { close } = useNav();
  const title = t("cfg_del_account_title");
  // Returns a text only where signing in again is needed, so that it stays on the card beside the
  // way to do so. The other outcomes are told in a dialog, and null leaves the card without a
  // message.
  const remove = async (): Promise<Said | null> => {
    // Afterwards nobody acts any more.
    const done = isFace() ? "cfg_del_face_success" : "cfg_del_account_success";
    const outcome = await deleteAccount();
    // False unless the deletion failed, and null if it failed with the sign-in still good: both go
    // on to the dialog. Only a failure with a lapsed sign-in returns here.
    const isUnknown = outcome === "failed" && signInFirst();
    if (isUnknown) return isUnknown;
    showDialog(title, t(outcome === "ok" ? done : NOT_DELETED[outcome]));
    // Only after a success: after a full phone or a failure the screen stays, and the button can
    // be pressed again.
    if (outcome === "ok") close();
    return null;
  };
  // Worked out when the button is pressed, so it fits whoever is there at that moment: a face
  // first, then a signed-in account, else a guest.
  const question = () => {
    if (isFace()) return t("cfg_del_face_msg");
    return t(signedIn.read() ? "cfg_del_account_msg" : "cfg_del_guest_msg");
  };
  return (
    <Card>
      <Txt weight="700">{t("cfg_sec_account")}</Txt>
      <Txt size={FS.sm} dim>
        {t("cfg_del_account_hint")}
      </Txt>
      <Btn
        variant="danger"
        icon="x"
        title={t("cfg_del_account_btn")}
        disabled={isBusy}
        onPress={() =>
          showDialog(title, question(), [
            { text: t("cancel"), style: "cancel" },
            {
              text: t("cfg_del_account_confirm"),
              style: "destructive",
              // Nothing is deleted before this choice; `run` also keeps the button disabled until
              // `remove` has ended.
              onPress: () => void run(remove),
            },
          ])
        }
        testID="delete-account"
      />
      <SendSaid said={said} onSignedIn={hush} testID="delete-said" />
    </Card>
  );
}
