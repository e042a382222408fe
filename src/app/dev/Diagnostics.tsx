import { Text } from "react-native";

export function Diagnostics() {
  return <Text>…</Text>;
}
