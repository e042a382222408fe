/*
 * Shows a pill with a title and a line of explanation while the network state is "offline", and
 * nothing in any other state.
 */
import { useEffect } from "react";
import { StyleSheet, useWindowDimensions, View } from "react-native";
import * as netState from "../../core/asking/netState";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Txt } from "../../ui/kit";
import { FS } from "../../ui/theme";
import { Pill } from "./Pill";

/**
 * Wins on screens narrower than 560: a width of 400 gives 280 and not 200, while 900 gives 450.
 */
const LEAST_WIDTH = 280;

/** The phone is offline: the drive goes on with what is on the phone. */
export function NetBanner() {
  // Runs once when the banner mounts, and what start returns serves React as the cleanup. It
  // stands before the early return, so the watch goes on while nothing is shown.
  useEffect(netState.start, []);
  const isOffline = useSource(netState, (state) => state === "offline");
  const { width } = useWindowDimensions();
  if (!isOffline) return null;
  return (
    <Pill
      icon="alert"
      style={{ alignSelf: "flex-start", maxWidth: Math.max(LEAST_WIDTH, Math.round(width / 2)) }}
      testID="net-banner"
    >
      <View style={styles.texts}>
        <Txt size={FS.md} weight="700" numberOfLines={1}>
          {t("net_off_t")}
        </Txt>
        <Txt size={FS.sm} dim numberOfLines={2}>
          {t("net_off_sub")}
        </Txt>
      </View>
    </Pill>
  );
}

const styles = StyleSheet.create({ texts: { flexShrink: 1 } });
