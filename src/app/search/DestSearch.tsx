// Where to go: the field at the top of the map, with what it offers below it.
import { type ComponentRef, type ReactNode, useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { pickMode } from "../../nav/saved/homework";
import { Txt, useBack } from "../../ui/kit";
import { edgeOf, FS, LIFT, R, SP, usePalette } from "../../ui/theme";
import { Offers } from "./Offers";
import { SearchField } from "./SearchField";
import * as search from "./search";

/** `menu` stands at the end of the field's line. */
export function DestSearch({ menu }: { menu: ReactNode }) {
  useEffect(search.start, []);
  const isOpen = useSource(search, (its) => its.isOpen);
  const mode = useSource(pickMode);
  useBack(isOpen || mode !== null, () => {
    search.close();
    return true;
  });
  const area = useRef<ComponentRef<typeof View>>(null);
  /** The keyboard's tab key leads on to the lists, which belong to the field. */
  const left = (event: object) => {
    const { relatedTarget } = event as { relatedTarget?: never };
    if (!relatedTarget || !area.current?.contains(relatedTarget)) search.blur();
  };
  return (
    <View ref={area} onBlur={left} style={styles.column}>
      <View style={styles.line}>
        <SearchField />
        {menu}
      </View>
      <Hint />
      {isOpen && <Offers />}
    </View>
  );
}

function Hint() {
  const c = usePalette();
  const text = useSource(search.hint);
  const isOpen = useSource(search, (its) => its.isOpen);
  if (!text) return null;
  return (
    <View
      style={[styles.hint, !isOpen && styles.passing, { backgroundColor: c.card, borderColor: edgeOf(c) }]}
    >
      <Txt size={FS.sm} weight="600" color={c.accent} aria-live="polite" testID="dest-hint">
        {text}
      </Txt>
    </View>
  );
}

/** Lies between the map and what stands on it: a touch beside the lists puts them away. */
export function BesideSearch() {
  const isShown = useSource(search.coversMap);
  if (!isShown) return null;
  return (
    <View
      onStartShouldSetResponder={() => true}
      onResponderRelease={search.close}
      style={StyleSheet.absoluteFill}
      testID="dest-beside"
    />
  );
}

const styles = StyleSheet.create({
  column: { gap: SP.s2, pointerEvents: "box-none" },
  line: { flexDirection: "row", alignItems: "center", gap: SP.s2, pointerEvents: "box-none" },
  hint: {
    alignSelf: "flex-start",
    paddingVertical: SP.s2,
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
    boxShadow: LIFT.button,
  },
  // What stands on the map does not move for it, but lies beneath it for a moment.
  passing: {
    position: "absolute",
    top: "100%",
    left: 0,
    right: 0,
    minHeight: 56,
    marginTop: SP.s2,
    justifyContent: "center",
    zIndex: 1,
  },
});
