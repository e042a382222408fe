import { Fragment, type ReactNode, use, useContext, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { createState, type State } from "../../core/state/state";
import { outOfReach } from "../../platform/outOfReach";
import { type Palette, PaletteContext } from "../theme";
import { SheetContext, type SheetGround } from "./sheetGround";

/**
 * Fills its parent with what sheets are opened over: while one is open, neither finger, keyboard nor
 * screen reader comes here. A sheet that its content opens covers the whole of it. The main screen
 * stands in it, beside the sheets of the stack, and takes its colours from it.
 */
export function BeneathSheets({ children, c: own }: { children?: ReactNode; c?: Palette }) {
  const c = own ?? use(PaletteContext);
  const outer = useContext(SheetContext);
  const isCovered = useSource(outer.pile).length > 0;
  const [{ sheets, put }] = useState(createOpenedHere);
  const isInFront = outer.isInFront && !isCovered;
  const ground = useMemo<SheetGround>(() => ({ ...outer, isInFront, put }), [outer, isInFront, put]);
  return (
    <>
      <View {...outOfReach(isCovered)} style={styles.fill}>
        <SheetContext value={ground}>
          <PaletteContext value={c}>{children}</PaletteContext>
        </SheetContext>
      </View>
      <OpenedHere sheets={sheets} />
    </>
  );
}

/** For what something other than a sheet, such as the menu, may lie over: nobody sees it meanwhile. */
export function BeneathMenu({ isCovered, children }: { isCovered: boolean; children: ReactNode }) {
  const outer = useContext(SheetContext);
  const isInFront = outer.isInFront && !isCovered;
  const ground = useMemo<SheetGround>(() => ({ ...outer, isInFront }), [outer, isInFront]);
  return <SheetContext value={ground}>{children}</SheetContext>;
}

type SheetsById = ReadonlyMap<string, ReactNode>;

function createOpenedHere() {
  const sheets = createState<SheetsById>(new Map());
  return {
    sheets,
    put(id: string, sheet: ReactNode) {
      const next = new Map(sheets.read());
      if (sheet) next.set(id, sheet);
      else next.delete(id);
      sheets.set(next);
    },
  };
}

function OpenedHere({ sheets }: { sheets: State<SheetsById> }) {
  return [...useSource(sheets)].map(([id, sheet]) => <Fragment key={id}>{sheet}</Fragment>);
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
