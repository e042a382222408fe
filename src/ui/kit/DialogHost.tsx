import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { FS, type Palette, SP } from "../theme";
import { Btn, type BtnVariant } from "./Btn";
import { Pair } from "./Pair";
import { Popup } from "./Popup";
import { answer, type DialogButton, dialogs } from "./showDialog";
import { Txt } from "./Txt";

/** Shows the dialogs of the whole app; it stands once, in the root. */
export function DialogHost({ c }: { c: Palette }) {
  const dialog = useSource(dialogs)[0];
  if (!dialog) return null;
  const { title, text, buttons } = dialog;
  const wayOut = buttons.find(({ style }) => style === "cancel");
  const others = buttons.filter((button) => button !== wayOut);
  // Two stand side by side, the way out first, or below each other, the way out last, when they are long.
  const isPair = buttons.length === 2;
  const inOrder = wayOut ? (isPair ? [wayOut, ...others] : [...others, wayOut]) : buttons;
  const backAnswer = wayOut ?? (buttons.length === 1 ? buttons[0] : undefined);

  const variantOf = (button: DialogButton): BtnVariant => {
    if (button.style === "destructive") return "danger";
    if (button === wayOut) return "ghost";
    return others.length === 1 ? "primary" : "soft";
  };
  const answerButtons = inOrder.map((button, index) => (
    <Btn
      key={index}
      c={c}
      block
      title={button.text}
      variant={variantOf(button)}
      onPress={() => answer(button)}
    />
  ));
  const answers = (
    <View style={styles.answers}>{isPair ? <Pair endsFirst>{answerButtons}</Pair> : answerButtons}</View>
  );
  // A long list scrolls with its question, which it would otherwise push out of a small window.
  const isList = buttons.length > 2;
  return (
    <Popup
      open
      onClose={() => backAnswer && answer(backAnswer)}
      c={c}
      closesOutside={false}
      label={title}
      testID="dialog"
      footer={!isList && answers}
    >
      <Txt c={c} size={FS.lg} weight="800" role="heading">
        {title}
      </Txt>
      {text ? (
        <Txt c={c} dim>
          {text}
        </Txt>
      ) : null}
      {isList && answers}
    </Popup>
  );
}

const styles = StyleSheet.create({ answers: { gap: SP.s2, paddingTop: SP.s2 } });
