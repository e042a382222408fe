/*
 * Passes addresses in and out through React Native's Linking, and shows web pages in the in-app
 * browser.
 */
import { openBrowserAsync } from "expo-web-browser";
import { Linking } from "react-native";
import type { Links } from "./links.types";

export const links: Links = {
  launchUrl: async () => (await Linking.getInitialURL()) ?? null,
  onUrl(listener) {
    const subscription = Linking.addEventListener("url", ({ url }) => listener(url));
    return () => subscription.remove();
  },
  open: (url) => Linking.openURL(url),
  async openPage(url, toolbarColor) {
    // Without a colour the key is left out altogether, not passed as undefined.
    await openBrowserAsync(url, { showTitle: true, ...(toolbarColor && { toolbarColor }) });
  },
  openAppSettings: () => Linking.openSettings(),
};
