/*
 * Shows the connection and the traffic by category, and on a simulated phone lets a tester change
 * the connection. A choice goes to the simulated network only; what is displayed comes back from
 * the network state, so the switch shows what the app itself believes.
 */
import { StyleSheet, View } from "react-native";
import * as netState from "../../../core/asking/netState";
import * as netusage from "../../../core/asking/netusage";
import { useSource } from "../../../core/screens/useSource";
import { simulatedPhone } from "../../../platform/simulatedPhone";
import { Btn, Row, Seg } from "../../../ui/kit";
import { type Palette, SP } from "../../../ui/theme";
import { Fact, Section, useTick, Wrap } from "./parts";

const CONNECTIONS = [
  { key: "wifi", label: "Wi-Fi" },
  { key: "cellular", label: "Mobile" },
  { key: "offline", label: "None" },
] as const;

export function Network({ c }: { c: Palette }) {
  // Traffic is read afresh in each render but not watched, so the regular tick is what keeps the
  // figures moving.
  useTick();
  const state = useSource(netState);
  // The kind matters only while there is a connection: when offline, both the text and the switch
  // go by the state instead.
  const kind = netState.readKind();
  const usage = netusage.read();

  function connect(key: (typeof CONNECTIONS)[number]["key"]): void {
    // "offline" is no kind of connection, so it has a call of its own; the other two keys are
    // passed on as the kind.
    if (key === "offline") simulatedPhone?.network.offline();
    else simulatedPhone?.network.online(key);
  }

  return (
    <Section title="Network" c={c}>
      <Fact id="network" k="State" v={state === "online" ? `online, ${kind}` : state} c={c} />
      {simulatedPhone && (
        <Seg items={CONNECTIONS} value={state === "offline" ? state : kind} onChange={connect} c={c} />
      )}
      <Fact id="traffic" k="Traffic" v={netusage.fmtBytes(netusage.total())} c={c} />
      <View style={styles.categories}>
        {netusage.CATS.map((cat) => (
          <View key={cat} style={styles.category}>
            <Row k={cat} v={netusage.fmtBytes(usage[cat])} c={c} />
          </View>
        ))}
      </View>
      <Wrap>
        <Btn title="Reset traffic" variant="ghost" onPress={netusage.reset} c={c} />
      </Wrap>
    </Section>
  );
}

const styles = StyleSheet.create({
  categories: { flexDirection: "row", flexWrap: "wrap", columnGap: SP.s5, rowGap: SP.s1 },
  category: { flexGrow: 1, flexBasis: "40%" },
});
