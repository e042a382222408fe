import { StyleSheet, View } from "react-native";
import { Txt } from "../kit/Txt";
import { type Palette, tint, usePalette } from "../theme";
import { ResilientImage } from "./ResilientImage";

interface AvatarProps {
  url?: string | null;
  name?: string | null;
  size?: number;
  /** How the initial is drawn where there is no picture: in a thin ring, or in the accent colour. */
  look?: "ring" | "accent" | "tinted";
  c?: Palette;
}

/** The round picture of a person or a business, or the first letter of the name. */
export function Avatar({ url, name, size = 40, look = "ring", c: own }: AvatarProps) {
  const c = usePalette(own);
  const shape = { width: size, height: size, borderRadius: size / 2 };
  const [initial = "?"] = name ?? "";
  const initialOnly = (
    <View
      aria-hidden
      style={[
        shape,
        styles.initial,
        look === "ring"
          ? { borderWidth: StyleSheet.hairlineWidth, borderColor: c.line }
          : { backgroundColor: look === "accent" ? c.card2 : tint(c.accent) },
      ]}
    >
      <Txt c={c} size={Math.round(size * 0.42)} weight="800" color={look === "ring" ? c.ink : c.accent}>
        {initial.toUpperCase()}
      </Txt>
    </View>
  );
  return (
    <ResilientImage uri={url} fallbackComponent={initialOnly} style={[shape, { backgroundColor: c.card2 }]} />
  );
}

const styles = StyleSheet.create({ initial: { alignItems: "center", justifyContent: "center" } });
