/*
 * Draws skills as a wrapping row of tags, each distinct text once, because the text is the React
 * key.
 */
import { StyleSheet, View } from "react-native";
import { Tag } from "../../ui/kit";
import { SP } from "../../ui/theme";

/** Somebody may have written one twice. */
export function Skills({ skills = [] }: { skills?: readonly string[] | undefined }) {
  // An empty row would still cost the parent a gap.
  if (skills.length === 0) return null;
  return (
    <View style={styles.skills}>
      {[...new Set(skills)].map((skill) => (
        <Tag key={skill} label={skill} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ skills: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 } });
