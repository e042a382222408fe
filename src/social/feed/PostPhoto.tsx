import { useEffect } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import * as netState from "../../core/asking/netState";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Picture } from "../../platform/Picture";
import { Tap, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import type { Shown } from "./api";
import { frameFor } from "./frame";
import { drop, ensure, photoOf } from "./photos";

const TALLEST = 480;
const network = { read: netState.returns, onChange: netState.onChange };

/** A photo of a post. Its room is there before it is, so that nothing moves when it comes. */
export function PostPhoto({ photo: { id, w, h } }: { photo: Shown }) {
  const c = usePalette();
  const state = useSource(photoOf(id));
  // One that makes room for newer ones while it is shown comes back, and one that failed gets its turn with the network.
  const isUnknown = state === undefined;
  const networks = useSource(network);
  // biome-ignore lint/correctness/useExhaustiveDependencies: either is a reason to try.
  useEffect(() => void ensure(id), [id, isUnknown, networks]);
  const frame = [frameFor(w, h, 1, TALLEST), { backgroundColor: c.card2 }];
  if (typeof state === "object") {
    return (
      <Picture
        uri={state.path}
        alt={t("sf_attach_photo")}
        resizeMode="contain"
        onError={() => drop(id)}
        style={frame}
      />
    );
  }
  if (state !== "failed") {
    return (
      <View style={[frame, styles.middle]}>
        <ActivityIndicator color={c.muted} />
      </View>
    );
  }
  return (
    <Tap onPress={() => void ensure(id)} style={[frame, styles.middle]} testID="photo-failed">
      <Txt size={FS.sm} dim center>
        {t("sf_photo_failed")}
      </Txt>
    </Tap>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: "center", justifyContent: "center", padding: SP.s3 },
});
