import { type ReactNode, useContext } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/useSource";
import { outOfReach } from "../../platform/outOfReach";
import { SheetContext } from "./sheetGround";

/**
 * Fills its parent with what sheets are opened over: while one is open, neither finger, keyboard nor
 * screen reader comes here. The main screen stands in it, beside its sheets.
 */
export function BeneathSheets({ children }: { children?: ReactNode }) {
  const { pile } = useContext(SheetContext);
  const isCovered = useSource(pile).length > 0;
  return (
    <View {...outOfReach(isCovered)} style={styles.fill}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
