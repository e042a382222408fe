import { t } from "../i18n/engine";
import { type DialogButton, showDialog } from "../ui/kit/showDialog";
import { hasFaces } from "./faces/faces";
import { signOut } from "./session";

/** Gives whether somebody could leave; otherwise they are told why not. */
export async function leaveOrTell(): Promise<boolean> {
  const outcome = await signOut();
  if (outcome === "ok") return true;
  showDialog(t("drw_sign_out"), t(outcome === "trip" ? "sign_out_trip" : "phone_full"));
  return false;
}

/** Asks first. Who has other faces may have meant to change to one of them. */
export function confirmSignOut({ onFaces, onDone }: { onFaces: () => void; onDone?: () => void }): void {
  const leave = async (): Promise<void> => {
    if (await leaveOrTell()) onDone?.();
  };
  const toFaces: DialogButton[] = hasFaces.read() ? [{ text: t("drw_faces"), onPress: onFaces }] : [];
  showDialog(t("drw_sign_out"), t("sign_out_confirm"), [
    { text: t("cancel"), style: "cancel" },
    ...toFaces,
    { text: t("drw_sign_out"), style: "destructive", onPress: () => void leave() },
  ]);
}
