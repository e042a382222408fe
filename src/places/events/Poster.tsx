import { StyleSheet } from "react-native";
import { R } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";

/** One that is gone leaves no gap. */
export const Poster = ({ uri, height }: { uri: string; height: number }) => (
  // biome-ignore lint/complexity/noUselessFragments: Nothing at all would be a frame without a picture.
  <ResilientImage uri={uri} style={[styles.poster, { height }]} fallbackComponent={<></>} />
);

const styles = StyleSheet.create({ poster: { width: "100%", borderRadius: R.sm } });
