// What the diagnostics page is made of, besides the kit.
import { type ReactNode, useEffect, useReducer } from "react";
import { StyleSheet, View } from "react-native";
import { Card, Row, Txt } from "../../../ui/kit";
import { FS, type Palette, SP } from "../../../ui/theme";

/** Draws the component anew twice a second: much of what the page shows tells nobody when it changes. */
export function useTick(): void {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const timer = setInterval(tick, 500);
    return () => clearInterval(timer);
  }, []);
}

export function Section({ title, c, children }: { title: string; c: Palette; children: ReactNode }) {
  return (
    <Card c={c}>
      <Txt c={c} size={FS.md} weight="700" role="heading">
        {title}
      </Txt>
      {children}
    </Card>
  );
}

export function Fact({ id, k, v, c }: { id: string; k: string; v: string; c: Palette }) {
  return (
    <View testID={id}>
      <Row k={k} v={v} c={c} />
    </View>
  );
}

/** Buttons or chips that go on in the next line. */
export function Wrap({ children }: { children: ReactNode }) {
  return <View style={styles.wrap}>{children}</View>;
}

const styles = StyleSheet.create({
  wrap: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2, marginTop: SP.s1 },
});
