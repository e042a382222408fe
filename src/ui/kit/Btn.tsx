/*
 * Draws a button with a title and perhaps an icon, in one of four looks. The variant and the
 * palette go through `looks`, which returns ground, ink and border together, and the one ink
 * colours both icon and title. The flags for size, width and alignment only add styles, while Tap
 * gets the press and the disabled state.
 */
import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { edgeOf, FS, type Palette, R, SP, TAP, usePalette } from "../theme";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

export type BtnVariant = "primary" | "soft" | "danger" | "ghost";

interface BtnProps {
  title: string;
  onPress?: () => void;
  c?: Palette;
  variant?: BtnVariant;
  /** Large. */
  lg?: boolean;
  /** As wide as what holds it. */
  block?: boolean;
  icon?: IconName;
  /** Icon and title stand at the start, not in the middle. */
  left?: boolean;
  disabled?: boolean;
  testID?: string;
}

function looks(variant: BtnVariant, c: Palette): { background: string; ink: string; border: string } {
  // For the variants without a border rule of their own: an edge shows only where the palette
  // gives ghost buttons no ground. Otherwise it is transparent but still one point wide, so
  // buttons keep the same size in either case.
  const border = c.ghostBg === "transparent" ? edgeOf(c) : "transparent";
  switch (variant) {
    case "primary":
      return { background: c.accent, ink: c.accentInk, border: "transparent" };
    case "soft":
      return { background: c.soft, ink: c.softInk, border: edgeOf(c, c.softLine) };
    case "danger":
      return { background: c.dangerBg, ink: c.danger, border };
    // This is "ghost"; a variant added to BtnVariant without a case here would look like it too,
    // with no complaint from the compiler.
    default:
      return { background: c.ghostBg, ink: c.ink, border };
  }
}

export function Btn({
  title,
  onPress,
  c: own,
  variant = "soft",
  lg,
  block,
  icon,
  left,
  disabled,
  testID,
}: BtnProps) {
  const c = usePalette(own);
  const { background, ink, border } = looks(variant, c);
  return (
    <Tap
      onPress={onPress}
      disabled={disabled}
      testID={testID}
      style={[
        styles.button,
        lg && styles.large,
        block && styles.block,
        left && styles.left,
        { backgroundColor: background, borderColor: border },
        disabled && styles.disabled,
      ]}
    >
      {icon && <Icon name={icon} color={ink} size={lg ? 22 : 20} />}
      <Txt
        c={c}
        color={ink}
        size={lg ? FS.lg : FS.md}
        weight={lg ? "800" : "700"}
        center={!left}
        style={styles.title}
      >
        {title}
      </Txt>
    </Tap>
  );
}

/**
 * Btn lists these in a fixed order and the later one wins: a large block button has SP.s3 at its
 * sides, not SP.s5, and with `left` it has SP.s4.
 */
const styles = StyleSheet.create({
  button: {
    minHeight: TAP,
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    alignSelf: "flex-start",
    gap: SP.s2,
    paddingHorizontal: SP.s4,
    paddingVertical: SP.s2,
    borderWidth: 1,
    borderRadius: R.md,
  },
  large: { minHeight: 56, paddingHorizontal: SP.s5 },
  // In the middle of its own width the title needs less room around it, and two stand side by side more often.
  block: { alignSelf: "stretch", paddingHorizontal: SP.s3 },
  left: { justifyContent: "flex-start", paddingHorizontal: SP.s4 },
  disabled: { opacity: 0.45 },
  title: { flexShrink: 1 },
});
