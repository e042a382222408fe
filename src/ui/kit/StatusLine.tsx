import { FS, type Palette, usePalette } from "../theme";
import { Txt } from "./Txt";

interface StatusLineProps {
  /** Without one there is no line. */
  text?: string | null;
  tone?: "good" | "danger" | "accent" | "dim";
  center?: boolean;
  c?: Palette;
  testID?: string;
}

/** How the last action went; a screen reader says it when it changes. */
export function StatusLine({ text, tone = "dim", center, c: own, testID }: StatusLineProps) {
  const c = usePalette(own);
  if (!text) return null;
  const color = tone === "dim" ? c.muted : c[tone];
  return (
    <Txt c={c} size={FS.sm} weight="600" color={color} center={center} aria-live="polite" testID={testID}>
      {text}
    </Txt>
  );
}
