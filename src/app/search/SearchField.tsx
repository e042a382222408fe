/*
 * Draws the search bar: a sign, then either the text input or the chosen destination, then a
 * spinner and a cross when they are needed. The text and the open state live in `search`, the
 * destination and its route in `routeState`; the parts here read both and hand touches and typing
 * back to `search`. A touch on the destination opens the search, which puts the input in its
 * place, and the input's effect then asks for the focus.
 */
import { useEffect, useRef, useState } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { fmtDur, fmtKm } from "../../i18n/numberTexts";
import { LINK_CHARS } from "../../nav/api";
import { type RouteState, routeState } from "../../nav/routeState";
import { pickMode } from "../../nav/saved/homework";
import { Icon } from "../../ui/icons/Icon";
import { Field, type FieldHandle, Tap, Txt } from "../../ui/kit";
import { edgeOf, FS, LIFT, SP, usePalette } from "../../ui/theme";
import * as search from "./search";

/**
 * Half of it is the corner radius, which makes the ends of the bar round.
 */
const HEIGHT = 58;
const hasDest = ({ dest }: RouteState): boolean => dest !== null;

/** Closed, it shows the destination when there is one. */
export function SearchField() {
  const c = usePalette();
  const isOpen = useSource(search, (its) => its.isOpen);
  const isBusy = useSource(search, (its) => its.isBusy);
  // Not trimmed: a single space is enough to bring up the cross, which can then remove it.
  const hasText = useSource(search, (its) => its.text !== "");
  const mode = useSource(pickMode);
  const isSet = useSource(routeState, hasDest);
  const isPlanning = useSource(routeState, ({ planning }) => planning);
  // Opening the bar hides the destination but does not give it up, and the accent border, which
  // depends on `isSet` alone, stays.
  const showsDest = isSet && !isOpen;
  return (
    <View style={[styles.field, { backgroundColor: c.card, borderColor: isSet ? c.accent : edgeOf(c) }]}>
      <Icon name={showsDest ? "crosshair" : "search"} color={showsDest ? c.accent : c.muted} size={22} />
      {showsDest ? <Chosen /> : <Input />}
      {(isBusy || isPlanning) && <ActivityIndicator aria-label={t("loading")} color={c.accent} />}
      {(hasText || isSet || mode !== null) && (
        <Tap
          label={t("dest_reset")}
          onPress={search.clear}
          onLongPress={search.clearHeld}
          delayLongPress={600}
          hitSlop={10}
          testID={hasText ? "dest-clear-text" : "dest-clear"}
          style={styles.clear}
        >
          <Icon name="x" color={c.muted} size={20} />
        </Tap>
      )}
    </View>
  );
}

const EXAMPLE_MS = 6000;

/** Another one every few seconds, for as long as somebody can see it. */
function useExample(isShown: boolean): string {
  // Counts up without end; the remainder picks the example. With three examples, turn 4 shows the
  // second, as 4 % 3 is 1.
  const [turn, setTurn] = useState(0);
  useEffect(() => {
    if (!isShown) return;
    const timer = setInterval(() => setTurn((last) => last + 1), EXAMPLE_MS);
    // Stops the timer when the example is hidden or the field goes away. `turn` is kept, so a
    // later showing carries on from there.
    return () => clearInterval(timer);
  }, [isShown]);
  // The translation holds them in one text with commas between; empty pieces are dropped.
  const examples = t("dest_examples").split(",").filter(Boolean);
  // Without examples the remainder is NaN and the lookup gives undefined, hence the empty string.
  return examples[turn % examples.length] ?? "";
}

const FOCUS_AFTER_MS = 30;

/**
 * The focus set here fires `onFocus` and so calls `search.open` on a search that is already open.
 */
function Input() {
  const c = usePalette();
  const isOpen = useSource(search, (its) => its.isOpen);
  const text = useSource(search, (its) => its.text);
  const mode = useSource(pickMode);
  const ex = useExample(text.trim() === "" && mode === null);
  const field = useRef<FieldHandle>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: also when home is asked for, then work.
  useEffect(() => {
    if (!isOpen) return field.current?.blur();
    const timer = setTimeout(() => field.current?.focus(), FOCUS_AFTER_MS);
    // If the search closes or the mode changes before the delay is over, the waiting focus is
    // dropped; otherwise a field just closed would take the focus again.
    return () => clearTimeout(timer);
  }, [isOpen, mode]);
  // Mode "home" leads to the key "hw_home_placeholder". The text also serves as the field's label,
  // so it is needed when the invitation itself is hidden.
  const invitation = mode ? t(`hw_${mode}_placeholder`) : t("dest_placeholder_eg", { ex });
  return (
    <View style={styles.writing}>
      {/* A field's own placeholder would be cut off where it is too long. */}
      {text === "" && (
        <View style={styles.invitation}>
          <Txt size={mode ? FS.sm : FS.md} color={c.hint} numberOfLines={2}>
            {invitation}
          </Txt>
        </View>
      )}
      <Field
        ref={field}
        value={text}
        label={invitation}
        onChange={search.type}
        onFocus={search.open}
        onSubmit={search.submit}
        returnKeyType="search"
        autoCorrect={false}
        maxLength={LINK_CHARS}
        testID="dest-input"
        style={styles.input}
      />
    </View>
  );
}

/**
 * Until the route has a line, the name stands alone. A missing or empty name is replaced by a
 * general word.
 */
function Chosen() {
  const name = useSource(routeState, ({ dest }) => dest?.name);
  const line = useSource(routeState, (route) => route.line);
  return (
    <Tap onPress={search.open} testID="dest-open" style={styles.chosen}>
      <Txt size={FS.md} weight="700" numberOfLines={1}>
        {name || t("dest_generic")}
      </Txt>
      {line && (
        <Txt size={FS.sm} dim numberOfLines={1}>
          {`${fmtKm(line.km)} · ${fmtDur(line.min)}`}
        </Txt>
      )}
    </Tap>
  );
}

/**
 * The invitation shares its space with the input: it lets touches through, so that one on the
 * words reaches the field, and the input's transparent ground leaves the words visible.
 */
const styles = StyleSheet.create({
  field: {
    flex: 1,
    minHeight: HEIGHT,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingHorizontal: SP.s4,
    borderWidth: 1,
    borderRadius: HEIGHT / 2,
    boxShadow: LIFT.button,
  },
  // The bar around it is its frame.
  writing: { flex: 1, alignSelf: "stretch" },
  invitation: { ...StyleSheet.absoluteFill, justifyContent: "center", pointerEvents: "none" },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 0,
    borderWidth: 0,
    backgroundColor: "transparent",
    outlineStyle: "solid",
    outlineWidth: 0,
  },
  chosen: { flex: 1, alignSelf: "stretch", justifyContent: "center" },
  clear: { padding: 2 },
});
