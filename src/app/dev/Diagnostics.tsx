// Shows how the app's foundation fares on this device, and lets one make its life hard: identity,
// reports to the server, network, languages, storage and clock.
import { ScrollView } from "react-native";
import { type Palette, SP } from "../../ui/theme";
import { Identity } from "./diagnostics/Identity";
import { Languages } from "./diagnostics/Languages";
import { Network } from "./diagnostics/Network";
import { Reports } from "./diagnostics/Reports";
import { Trace } from "./diagnostics/Trace";
import { Trouble } from "./diagnostics/Trouble";

export function Diagnostics({ c }: { c: Palette }) {
  return (
    <ScrollView contentContainerStyle={{ padding: SP.s4, gap: SP.s3 }}>
      <Identity c={c} />
      <Reports c={c} />
      <Network c={c} />
      <Languages c={c} />
      <Trouble c={c} />
      <Trace c={c} />
    </ScrollView>
  );
}
