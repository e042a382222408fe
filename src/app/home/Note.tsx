/*
 * Shows the current note in one of two places: among the things on the map, or above a screen or
 * the menu that covers it. Both places ask the same hook, which remembers the last text seen on
 * the open map. A note already seen there does not jump on top when a menu opens.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { useNav } from "../../navigation/NavContext";
import { useInsets } from "../../platform/insets";
import { Card, Txt } from "../../ui/kit";
import * as notes from "../../ui/kit/note";
import { LAYER, SP, usePalette } from "../../ui/theme";

function Note() {
  const c = usePalette();
  const text = useSource(notes);
  if (!text) return null;
  return (
    <Card onPress={notes.clearNote} style={styles.note} testID="note">
      <Txt weight="600" color={c.accent} aria-live="polite">
        {text}
      </Txt>
    </Card>
  );
}

/** The note came while a screen or the menu lay over the map, as what is said of a link may. */
function useIsOnTop(): boolean {
  const { stack, drawerOpen } = useNav();
  const isCovered = stack.length > 0 || drawerOpen;
  const text = useSource(notes);
  const [seenOnMap, setSeenOnMap] = useState(text);
  // Set while rendering, so React renders again before anything is drawn. Say "A" was seen on the
  // map and "B" comes under an open menu: "A" stays remembered and "B" goes on top, until the menu
  // closes and "B" is remembered too. An emptied note is remembered even when covered, so the same
  // text counts as new next time.
  if (!(isCovered && text) && seenOnMap !== text) setSeenOnMap(text);
  return isCovered && text !== seenOnMap;
}

export const NoteOnMap = () => !useIsOnTop() && <Note />;

export function NoteOnTop() {
  const bottom = useInsets().bottom + SP.s4;
  if (!useIsOnTop()) return null;
  return (
    <View style={[styles.onTop, { bottom }]}>
      <Note />
    </View>
  );
}

const styles = StyleSheet.create({
  note: { paddingVertical: SP.s2, paddingHorizontal: SP.s3 },
  onTop: {
    position: "absolute",
    left: SP.s3,
    right: SP.s3,
    zIndex: LAYER.drawer + 1,
    elevation: LAYER.drawer + 1,
    pointerEvents: "box-none",
  },
});
