/*
 * Draws what is known of a place as rows of label and values, and the line that credits the page
 * it came from. Values with an address become links, the others selectable text. Links in the rows
 * and in the source line leave the app through the same helper, which swallows a failure to open.
 */
import { StyleSheet, View } from "react-native";
import { webLink } from "../../core/contactLinks";
import { dateText } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { links } from "../../platform/links";
import { Tap, Txt } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { type Fact, hostOf } from "../data/sourceFacts";

/** Where no app takes it there is nothing to say. */
export const openOutside = (address: string): void => void links.open(address).catch(() => {});

/** Rows of a name and what it is, of which some open another app. */
export function Facts({ facts }: { facts: readonly Fact[] }) {
  const c = usePalette();
  // Labels serve as keys, so they must differ within one list; inside a row the addresses and
  // plain texts must differ likewise.
  const rows = facts.map(({ label, values }) => (
    <View key={label} style={styles.row}>
      <Txt size={FS.sm} dim style={styles.label}>
        {label}
      </Txt>
      <View style={styles.values}>
        {values.map(({ text, address }) =>
          address ? (
            <Tap
              key={address}
              role="link"
              hitSlop={12}
              onPress={() => openOutside(address)}
              style={styles.link}
            >
              <Txt weight="700" color={c.accent} numberOfLines={1}>
                {text}
              </Txt>
            </Tap>
          ) : (
            <Txt key={text} weight="600" selectable>
              {text}
            </Txt>
          ),
        )}
      </View>
    </View>
  ));
  return <View>{rows}</View>;
}

interface SourceLineProps {
  url: string;
  /** 1 to 3: how far the page can be trusted. */
  tier?: number | undefined;
  checkedAt?: string | number | undefined;
}

/** The page from which something was taken. */
export function SourceLine({ url, tier, checkedAt }: SourceLineProps) {
  const c = usePalette();
  // The tier picks the text by its key: 2 gives "place_tier2" in brackets. Without a tier, or with
  // 0, there are no brackets.
  const trust = tier ? ` (${t(`place_tier${tier}` as TextKey)})` : "";
  // An empty date text drops the whole "checked" part, comma included.
  const checked = dateText(checkedAt);
  return (
    <Tap role="link" hitSlop={8} onPress={() => openOutside(webLink(url))}>
      <Txt size={FS.sm} dim>
        {`${t("place_own_src")} `}
        <Txt size={FS.sm} weight="700" color={c.accent}>
          {hostOf(url)}
        </Txt>
        {trust + (checked && `, ${t("place_own_checked")} ${checked}`)}
      </Txt>
    </Tap>
  );
}

/**
 * Labels take 32% of the row and the values the rest. `minWidth: 0` lets that column be narrower
 * than its content, and `maxWidth` holds a long link inside it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "baseline", gap: SP.s3, paddingVertical: 7 },
  label: { width: "32%" },
  link: { maxWidth: "100%" },
  values: { flex: 1, minWidth: 0, flexDirection: "row", flexWrap: "wrap", columnGap: SP.s4, rowGap: SP.s2 },
});
