import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "../icons/Icon";
import { FS, type Palette, SP, TAP, usePalette } from "../theme";
import { InSight } from "./InSight";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

interface FoldProps {
  title: string;
  startsOpen?: boolean;
  /** Folded, the content goes on with its state; otherwise it is dropped and begins anew. */
  keeps?: boolean;
  onToggle?: (isOpen: boolean) => void;
  children?: ReactNode;
  c?: Palette;
  testID?: string;
}

/** A section that its title opens and folds. */
export function Fold({
  title,
  startsOpen = false,
  keeps = false,
  onToggle,
  children,
  c: own,
  testID,
}: FoldProps) {
  const c = usePalette(own);
  const [isOpen, setOpen] = useState(startsOpen);
  // What is kept is built at the first opening, like everything that hides.
  const [wasOpen, setWasOpen] = useState(startsOpen);
  const [isByHand, setByHand] = useState(false);
  const toggle = () => {
    setOpen(!isOpen);
    setWasOpen(true);
    setByHand(true);
    onToggle?.(!isOpen);
  };
  return (
    <InSight when={isOpen && isByHand}>
      <Tap aria-expanded={isOpen} onPress={toggle} style={styles.head} testID={testID}>
        <Txt c={c} size={FS.md} weight="800" color={c.accent} style={styles.title}>
          {title}
        </Txt>
        <View style={isOpen && styles.turned}>
          <Icon name="chevron-down" color={c.muted} size={18} />
        </View>
      </Tap>
      {(isOpen || (keeps && wasOpen)) && (
        <View style={[styles.content, !isOpen && styles.hidden]}>{children}</View>
      )}
    </InSight>
  );
}

const styles = StyleSheet.create({
  head: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s2 },
  title: { flex: 1 },
  turned: { transform: [{ rotate: "180deg" }] },
  content: { gap: SP.s3, paddingTop: SP.s1 },
  hidden: { display: "none" },
});
