// The settings fixed when a build is made. `TROVIK_API_BASE` names the server of a phone build.
import type { ExpoConfig } from "expo/config";

const packageId = "app.trovik.companion";

/** An app finds an embedded face by its file name. */
const faces = ["400Regular", "500Medium", "600SemiBold", "700Bold", "800ExtraBold"].map(
  (weight) => `./assets/fonts/Manrope_${weight}.ttf`,
);

export default (): ExpoConfig => ({
  name: "Trovik",
  slug: "trovik",
  scheme: "trovik",
  version: "0.1.0",
  orientation: "portrait",
  userInterfaceStyle: "automatic",
  platforms: ["android", "web"],
  android: {
    package: packageId,
    versionCode: 1,
    permissions: [
      "ACCESS_COARSE_LOCATION",
      "ACCESS_FINE_LOCATION",
      "ACCESS_BACKGROUND_LOCATION",
      "FOREGROUND_SERVICE",
      "FOREGROUND_SERVICE_LOCATION",
      "POST_NOTIFICATIONS",
      "VIBRATE",
      "WAKE_LOCK",
    ],
  },
  plugins: [["expo-font", { fonts: faces }]],
  web: { bundler: "metro", output: "single" },
  extra: {
    apiBase: process.env.TROVIK_API_BASE ?? "",
    lineChannelId: process.env.TROVIK_LINE_CHANNEL_ID ?? "2000000000",
    buildRev: process.env.TROVIK_BUILD_REV ?? "00000000",
    packageId,
  },
});
