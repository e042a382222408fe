import { FS, type Palette, usePalette } from "../theme";
import { Txt } from "./Txt";

interface StatusLineProps {
  /** Without one there is no line. */
  text?: string | null;
  tone?: "good" | "danger" | "accent" | "dim";
  center?: boolean;
  numberOfLines?: number;
  c?: Palette;
  testID?: string;
}

/** How the last action went; a screen reader says it when it changes. */
export function StatusLine({ text, tone = "dim", c: own, ...rest }: StatusLineProps) {
  const c = usePalette(own);
  if (!text) return null;
  const color = tone === "dim" ? c.muted : c[tone];
  return (
    <Txt c={c} size={FS.sm} weight="600" color={color} aria-live="polite" {...rest}>
      {text}
    </Txt>
  );
}
