/*
 * Joins the start of the stored device id, the version and the build revision into one line that
 * can be selected for copying.
 */
import { StyleSheet } from "react-native";
import { KEYS } from "../../core/config";
import { peek } from "../../core/kept/storage";
import { versionText } from "../../core/navlog/record";
import { build } from "../../platform/build";
import { Txt } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";

const ID_SHOWN = 8;

/** What support asks for: which phone, and which build. */
export function BuildFooter() {
  // Without a stored id this is still "ID ", which `filter(Boolean)` keeps; only the other two
  // parts can drop out.
  const id = `ID ${peek(KEYS.deviceId)?.slice(0, ID_SHOWN) ?? ""}`;
  return (
    <Txt size={FS.cap} dim center selectable style={styles.footer} testID="build">
      {[id, versionText, build.buildRev].filter(Boolean).join("  ·  ")}
    </Txt>
  );
}

const styles = StyleSheet.create({ footer: { marginTop: SP.s4 } });
