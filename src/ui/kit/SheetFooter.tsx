import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useInsets } from "../../platform/insets";
import { type Palette, SP, usePalette } from "../theme";
import { SHEET_COLUMN, SHEET_PADDING } from "./sheetLayout";

/** The bar at the foot of a sheet, above the keyboard: a message to write, the buttons that end a form. */
export function SheetFooter({ children, c: own }: { children?: ReactNode; c?: Palette }) {
  const c = usePalette(own);
  const insets = useInsets();
  return (
    <View style={[styles.bar, { paddingBottom: insets.bottom + SP.s3, borderColor: c.line }]}>
      <View style={[SHEET_COLUMN, styles.content]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { paddingTop: SP.s3, borderTopWidth: StyleSheet.hairlineWidth },
  content: { gap: SP.s2, paddingHorizontal: SHEET_PADDING },
});
