// The door to the pages for developers, which only development builds have: ?page=diagnostics.
import { type ComponentType, useState } from "react";
import { Pressable, ScrollView, Text } from "react-native";
import { startOption } from "../../platform/startOption";
import { Diagnostics } from "./Diagnostics";

const PAGES: Readonly<Record<string, { title: string; page: ComponentType }>> = {
  diagnostics: { title: "Diagnostics: device, journal, crashes, network, languages", page: Diagnostics },
};

export function DevPages() {
  const [name, setName] = useState(startOption("page"));
  const chosen = name ? PAGES[name] : undefined;
  if (chosen) return <chosen.page />;
  return (
    <ScrollView contentContainerStyle={{ padding: 24, gap: 16 }}>
      {Object.entries(PAGES).map(([id, { title }]) => (
        <Pressable key={id} accessibilityRole="button" onPress={() => setName(id)} testID={`page-${id}`}>
          <Text style={{ fontSize: 18 }}>{title}</Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}
