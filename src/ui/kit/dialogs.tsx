// Questions to the user. The phone's own dialogs show three buttons at most, and a browser's none of
// our own, so both show this one.
import { StyleSheet, View } from "react-native";
import { createState } from "../../core/state";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { FS, type Palette, SP } from "../theme";
import { Btn, type BtnVariant } from "./Btn";
import { Popup } from "./Popup";
import { Txt } from "./Txt";

export interface DialogButton {
  text: string;
  /** "cancel" is also what the back key answers. */
  style?: "default" | "cancel" | "destructive";
  onPress?: () => void;
}

interface Dialog {
  title: string;
  text: string;
  buttons: readonly DialogButton[];
}

/** The first is shown; the others wait for its answer. */
const dialogs = createState<readonly Dialog[]>([]);

/** Asks the user; without buttons there is one to agree. A touch beside the dialog does not close it. */
export function showDialog(title: string, text = "", buttons: readonly DialogButton[] = []): void {
  const own = buttons.length > 0 ? buttons : [{ text: t("ok") }];
  dialogs.set([...dialogs.read(), { title, text, buttons: own }]);
}

function answer(button: DialogButton | undefined): void {
  dialogs.set(dialogs.read().slice(1));
  button?.onPress?.();
}

/** Buttons side by side when both are short, the way out first; otherwise below each other, the way out last. */
const SIDE_BY_SIDE_CHARS = 14;

/** Shows the dialogs of the whole app; it stands once, in the root. */
export function DialogHost({ c }: { c: Palette }) {
  const dialog = useSource(dialogs)[0];
  if (!dialog) return null;
  const { title, text, buttons } = dialog;
  const wayOut = buttons.find(({ style }) => style === "cancel");
  const others = buttons.filter((button) => button !== wayOut);
  const isSideBySide =
    buttons.length === 2 && buttons.every((button) => button.text.length <= SIDE_BY_SIDE_CHARS);
  const inOrder = isSideBySide || !wayOut ? buttons : [...others, wayOut];

  const variantOf = (button: DialogButton): BtnVariant => {
    if (button.style === "destructive") return "danger";
    if (button === wayOut) return "ghost";
    return others.length === 1 ? "primary" : "soft";
  };
  return (
    <Popup
      open
      onClose={() => answer(wayOut ?? (buttons.length === 1 ? buttons[0] : undefined))}
      c={c}
      closesOutside={false}
      label={title}
      testID="dialog"
      footer={
        <View style={isSideBySide ? styles.row : styles.column}>
          {inOrder.map((button, index) => (
            <View key={index} style={isSideBySide && styles.half}>
              <Btn
                c={c}
                block
                title={button.text}
                variant={variantOf(button)}
                onPress={() => answer(button)}
              />
            </View>
          ))}
        </View>
      }
    >
      <Txt c={c} size={FS.lg} weight="800" role="heading">
        {title}
      </Txt>
      {text ? (
        <Txt c={c} dim>
          {text}
        </Txt>
      ) : null}
    </Popup>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: SP.s2, paddingTop: SP.s2 },
  column: { gap: SP.s2, paddingTop: SP.s2 },
  half: { flex: 1 },
});
