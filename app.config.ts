// The settings fixed when a build is made. For a phone build, `TROVIK_API_BASE` names the server,
// `TROVIK_LINK_HOST` the host of its short links when that is another, `TROVIK_FORECAST_BASE` a weather
// service, without which nobody is warned of rain, `TROVIK_STOCK_BASE` where the ready-made pictures lie for those
// without their own, and `TROVIK_GOOGLE_SERVICES` the file with the keys of
// Google's push service, without which no push message arrives. `TROVIK_SPONSOR_SITE` is the sponsor's page. `TROVIK_CHANNEL=store` makes a build for a store,
// which leaves newer versions to it. `TROVIK_TOPO_HOST` and `TROVIK_FREE_MAPS_HOST` name other public map services.
import type { ExpoConfig } from "expo/config";
import { withGradleProperties, withMainActivity } from "expo/config-plugins";

const packageId = "app.trovik.companion";
const serverHost = new URL(process.env.TROVIK_API_BASE || "https://api.trovik.example").host;
const linkHost = process.env.TROVIK_LINK_HOST || serverHost;
const channel = process.env.TROVIK_CHANNEL === "store" ? "store" : "site";
const googleServicesFile = process.env.TROVIK_GOOGLE_SERVICES;

const view = { action: "VIEW", category: ["DEFAULT", "BROWSABLE"] };
/**
 * A code for sharing has six letters and digits, a capital among them; people's own addresses have
 * none, and stay with the browser. The pattern language cannot say "somewhere", so each place has one.
 * Android before 12 knows no such patterns and opens the codes in the browser, too.
 */
const shareCodes = [0, 1, 2, 3, 4, 5].map((before) => {
  const any = (count: number) => (count ? `[A-Za-z0-9]{${count}}` : "");
  return { pathAdvancedPattern: `/${any(before)}[A-Z]${any(5 - before)}` };
});
const webLinks = [
  { scheme: "https" },
  ...[...new Set([serverHost, linkHost])].map((host) => ({ host })),
  ...["/join-cashier", "/join-recruiter", "/join-face", "/g/"].map((pathPrefix) => ({ pathPrefix })),
  ...shareCodes,
];

/** An app finds an embedded face by its file name. */
const faces = ["400Regular", "400Regular_italic", "500Medium", "600SemiBold", "700Bold", "800ExtraBold"].map(
  (weight) => `./assets/fonts/Manrope_${weight}.ttf`,
);

const notificationIcon = "./assets/notification/icon.png";

/**
 * By itself Android ends the screens at the last press of the back key when anything but the home
 * screen had opened them, a link or a notification; and a trip ends when they begin anew.
 */
const stayInBackground = (config: ExpoConfig): ExpoConfig =>
  withMainActivity(config, (project) => {
    const { modResults } = project;
    const atLastPress = /(fun invokeDefaultOnBackPressed\(\) \{).*?\n {2}\}/s;
    if (!atLastPress.test(modResults.contents)) throw new Error("The activity's template has changed");
    modResults.contents = modResults.contents.replace(atLastPress, "$1\n    moveTaskToBack(true)\n  }");
    return project;
  });

/**
 * Screens that come back have the link or the shared text again that once opened them: it must not open the same
 * twice. And what another app hands over before the program has begun anew reaches nobody: it has to wait.
 */
const openOnce = (config: ExpoConfig): ExpoConfig =>
  withMainActivity(config, (project) => {
    const { modResults } = project;
    // The project may be there already.
    if (modResults.contents.includes("wasInFront")) return project;
    const [start, creation] = ["class MainActivity : ReactActivity() {\n", "    super.onCreate(null)\n"];
    if (![start, creation].every((line) => modResults.contents.includes(line)))
      throw new Error("The activity's template has changed");
    modResults.contents = modResults.contents
      .replace(
        creation,
        `    val isBack = intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (savedInstanceState != null || isBack) intent = android.content.Intent(android.content.Intent.ACTION_MAIN)
${creation}`,
      )
      .replace(
        start,
        `${start}  private var wasInFront = false

  override fun onResume() {
    super.onResume()
    wasInFront = true
  }

  override fun onNewIntent(intent: android.content.Intent) {
    if (wasInFront || (intent.data == null && intent.type == null)) return super.onNewIntent(intent)
    setIntent(intent)
    expo.modules.shareintent.ExpoShareIntentSingleton.intent = intent
  }

`,
      );
    return project;
  });

/** Only Android itself can make the folder in which a cable finds the journal. */
const openJournal = (config: ExpoConfig): ExpoConfig =>
  withMainActivity(config, (project) => {
    const { modResults } = project;
    const line = '    getExternalFilesDir("navlog")\n';
    if (modResults.contents.includes(line)) return project;
    const creation = "    super.onCreate(null)\n";
    if (!modResults.contents.includes(creation)) throw new Error("The activity's template has changed");
    modResults.contents = modResults.contents.replace(creation, creation + line);
    return project;
  });

/** By itself the store of the app's records is full at 6 MB, which two long routes take. */
const keepMoreRecords = (config: ExpoConfig): ExpoConfig =>
  withGradleProperties(config, (project) => {
    project.modResults.push({ type: "property", key: "AsyncStorage_db_size_in_MB", value: "50" });
    return project;
  });

const config: ExpoConfig = {
  name: "Trovik",
  slug: "trovik",
  scheme: "trovik",
  version: "0.1.0",
  orientation: "portrait",
  platforms: ["android", "web"],
  android: {
    package: packageId,
    versionCode: 1,
    permissions: ["VIBRATE", "WAKE_LOCK", ...(channel === "site" ? ["REQUEST_INSTALL_PACKAGES"] : [])],
    // Libraries ask for them, for what the app does not do.
    blockedPermissions: [
      "android.permission.SYSTEM_ALERT_WINDOW",
      "android.permission.READ_EXTERNAL_STORAGE",
      "android.permission.WRITE_EXTERNAL_STORAGE",
      "android.permission.USE_BIOMETRIC",
      "android.permission.USE_FINGERPRINT",
    ],
    adaptiveIcon: {
      foregroundImage: "./assets/launcher/foreground.png",
      backgroundImage: "./assets/launcher/background.png",
      monochromeImage: "./assets/launcher/monochrome.png",
    },
    // A copy on another phone would share this one's device id, and could not read its secrets. Some
    // phones copy apps all the same; the rules that expo-secure-store brings hold the values back.
    allowBackup: false,
    intentFilters: [
      { ...view, autoVerify: true, data: webLinks },
      { ...view, data: [{ scheme: "geo" }, { scheme: "google.navigation" }] },
      { action: "SEND", category: "DEFAULT", data: { mimeType: "text/plain" } },
    ],
    ...(googleServicesFile && { googleServicesFile }),
  },
  plugins: [
    ["expo-font", { fonts: faces }],
    [
      "expo-location",
      { isAndroidBackgroundLocationEnabled: true, androidForegroundServiceIcon: notificationIcon },
    ],
    "expo-secure-store",
    "expo-camera",
    "expo-speech-recognition",
    ["expo-notifications", { icon: notificationIcon, color: "#4f5fef" }],
    [
      "expo-splash-screen",
      {
        image: "./assets/launcher/splash.png",
        imageWidth: 112,
        backgroundColor: "#ffffff",
        dark: { backgroundColor: "#16181c" },
      },
    ],
  ],
  web: { bundler: "metro", output: "single" },
  extra: {
    apiBase: process.env.TROVIK_API_BASE ?? "",
    forecastBase: process.env.TROVIK_FORECAST_BASE ?? "",
    stockBase: process.env.TROVIK_STOCK_BASE ?? "",
    sponsorSite: process.env.TROVIK_SPONSOR_SITE ?? "https://ostrel.example",
    lineChannelId: process.env.TROVIK_LINE_CHANNEL_ID ?? "2000000000",
    channel,
    buildRev: process.env.TROVIK_BUILD_REV ?? "00000000",
    linkHost,
    packageId,
    topoHost: process.env.TROVIK_TOPO_HOST || "tile.opentopomap.org",
    freeMapsHost: process.env.TROVIK_FREE_MAPS_HOST || "tiles.openfreemap.org",
  },
};

export default keepMoreRecords(openJournal(openOnce(stayInBackground(config))));
