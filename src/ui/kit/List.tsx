import { useCallback, useContext } from "react";
import { useInsets } from "../../platform/insets";
import { LongList } from "../../platform/LongList";
import type { LongListHandle, LongListProps } from "../../platform/LongList.types";
import { type Palette, usePalette } from "../theme";
import { SheetContext } from "./sheetGround";
import { SHEET_COLUMN, SHEET_END, SHEET_GAP, SHEET_PADDING } from "./sheetLayout";

type OwnProps = "refreshing" | "spinnerColor" | "spinnerBackground" | "contentStyle";

interface ListProps<Item> extends Omit<LongListProps<Item>, OwnProps> {
  c?: Palette;
  refreshing?: boolean;
  /** Between two rows; 0 for rows that have lines between them. */
  gap?: number;
  /** A `SheetFooter` stands below it, which keeps clear of the system's bar. */
  aboveFooter?: boolean;
}

/**
 * The rows of a sheet that it `fills`, however many: only those in sight are there. It has the padding of
 * any sheet, and `useSheetScrollTop` scrolls it.
 */
export function List<Item>({
  ref,
  c: own,
  refreshing = false,
  gap = SHEET_GAP,
  aboveFooter = false,
  ...rows
}: ListProps<Item>) {
  const c = usePalette(own);
  const insets = useInsets();
  const { holdBody } = useContext(SheetContext);
  const hold = useCallback(
    (handle: LongListHandle | null) => {
      holdBody(handle);
      if (typeof ref === "function") ref(handle);
      else if (ref) ref.current = handle;
    },
    [holdBody, ref],
  );
  return (
    <LongList
      {...rows}
      ref={hold}
      refreshing={refreshing}
      spinnerColor={c.accent}
      spinnerBackground={c.card}
      contentStyle={{
        ...SHEET_COLUMN,
        gap,
        padding: SHEET_PADDING,
        paddingBottom: aboveFooter ? SHEET_PADDING : insets.bottom + SHEET_END,
      }}
    />
  );
}
