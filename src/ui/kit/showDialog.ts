// Questions to the user. The phone's own dialogs show three buttons at most, and a browser's none of
// our own, so both show this one. Whoever asks may do so without screens: `DialogHost` shows it.
import { createState } from "../../core/state/state";
import { t } from "../../i18n/engine";

export interface DialogButton {
  text: string;
  /** "cancel" is also what the back key answers; without it a choice between several must be made. */
  style?: "default" | "cancel" | "destructive";
  onPress?: () => void;
}

interface Dialog {
  title: string;
  text: string;
  buttons: readonly DialogButton[];
}

/** The first is shown; the others wait for its answer. */
export const dialogs = createState<readonly Dialog[]>([]);

/** Asks the user; without buttons there is one to agree. A touch beside the dialog does not close it. */
export function showDialog(title: string, text = "", buttons: readonly DialogButton[] = []): void {
  const own = buttons.length > 0 ? buttons : [{ text: t("ok") }];
  dialogs.set([...dialogs.read(), { title, text, buttons: own }]);
}

export function answer(button: DialogButton): void {
  dialogs.set(dialogs.read().slice(1));
  button.onPress?.();
}
