import { type ReactNode, useContext } from "react";
import { Modal, ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { AboveKeyboard } from "../../platform/AboveKeyboard";
import { useInsets } from "../../platform/insets";
import { type Palette, PaletteContext, R, SP, usePalette, withAlpha } from "../theme";
import { isMeant } from "./secondTouch";
import { SheetContext } from "./sheetGround";
import { useBack } from "./useBack";

interface PopupProps {
  open: boolean;
  /** The user asks to close it, by the back key or a touch beside it. */
  onClose: () => void;
  c?: Palette;
  /** A card in the middle, or a panel that comes up from the foot of the screen. */
  place?: "centre" | "foot";
  /** False where only the back key and its own buttons may close it. */
  closesOutside?: boolean;
  /** What a screen reader calls it. */
  label?: string;
  header?: ReactNode;
  children?: ReactNode;
  /** Stays in sight under the scrolling content. */
  footer?: ReactNode;
  testID?: string;
}

const arrival = { animationDuration: 220, animationTimingFunction: cubicBezier(0.215, 0.61, 0.355, 1) };
const fromFoot = { ...arrival, animationName: { from: { transform: [{ translateY: "100%" }] } } };
const inPlace = { ...arrival, animationName: { from: { transform: [{ scale: 0.94 }] } } };

/**
 * Something small that comes before everything else until it is answered; a sheet cannot be opened from
 * it. While the sheet that it belongs to is closed or covered, it is not there either.
 */
export function Popup({
  open,
  onClose,
  c: own,
  place = "centre",
  closesOutside = true,
  label,
  header,
  children,
  footer,
  testID,
}: PopupProps) {
  const c = usePalette(own);
  const insets = useInsets();
  const { height } = useWindowDimensions();
  const isOpen = useContext(SheetContext).isInFront && open;
  // The window hears the key itself on a phone, and in a browser only once it has faded in.
  useBack(isOpen, () => {
    onClose();
    return true;
  });
  const isAtFoot = place === "foot";
  return (
    <Modal
      visible={isOpen}
      aria-label={label}
      transparent
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose}
    >
      <AboveKeyboard bottomInset={0} style={[styles.backdrop, isAtFoot ? styles.atFoot : styles.centred]}>
        {/* No button, or the keyboard and a screen reader would come here first. */}
        <View
          onStartShouldSetResponder={() => closesOutside}
          onResponderRelease={(event) => {
            if (isMeant(event, onClose)) onClose();
          }}
          style={StyleSheet.absoluteFill}
        />
        <Animated.View
          testID={testID}
          style={[
            styles.panel,
            isAtFoot ? fromFoot : inPlace,
            isAtFoot
              ? [
                  styles.footPanel,
                  { marginTop: insets.top, paddingBottom: Math.max(insets.bottom, SP.s4) + SP.s1 },
                ]
              : [styles.card, { marginVertical: Math.max(insets.top, SP.s5) }],
            { backgroundColor: c.card, borderColor: c.line, maxHeight: height * 0.9 },
          ]}
        >
          <PaletteContext value={c}>
            {header}
            <ScrollView
              bounces={false}
              keyboardShouldPersistTaps="handled"
              style={styles.body}
              contentContainerStyle={styles.content}
            >
              {children}
            </ScrollView>
            {footer && <View style={styles.footer}>{footer}</View>}
          </PaletteContext>
        </Animated.View>
      </AboveKeyboard>
    </Modal>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, backgroundColor: withAlpha("#000000", 0.55) },
  centred: { alignItems: "center", justifyContent: "center", paddingHorizontal: SP.s5 },
  atFoot: { alignItems: "center", justifyContent: "flex-end" },
  // It shrinks when the keyboard takes the room.
  panel: {
    width: "100%",
    flexShrink: 1,
    paddingTop: SP.s5,
    gap: SP.s3,
    boxShadow: "0 8px 32px rgba(0,0,0,0.25)",
  },
  card: { maxWidth: 440, paddingBottom: SP.s5, borderRadius: R.lg, borderWidth: StyleSheet.hairlineWidth },
  footPanel: { maxWidth: 640, borderTopLeftRadius: R.lg, borderTopRightRadius: R.lg },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { gap: SP.s3, paddingHorizontal: SP.s5 },
  footer: { gap: SP.s2, paddingHorizontal: SP.s5 },
});
