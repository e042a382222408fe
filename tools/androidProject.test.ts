// The Android project that the build settings give. It is written into a directory of its own,
// because writing it also changes package.json.
import { execFileSync } from "node:child_process";
import { copyFileSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";

const root = join(import.meta.dirname, "..");
const project = mkdtempSync(join(tmpdir(), "trovik-android-"));
const source = (path: string) => readFileSync(join(project, "android/app/src/main", path), "utf8");
/**
 * Filled by `beforeAll`, so `filters` gives results only inside a test.
 */
let manifest = "";

beforeAll(() => {
  // package.json has to be a copy, since through a link the prebuild would change the real one.
  // The folders below are only linked.
  for (const file of ["package.json", "app.config.ts"]) copyFileSync(join(root, file), join(project, file));
  for (const folder of ["node_modules", "assets"]) symlinkSync(join(root, folder), join(project, folder));
  // A prebuild that fails throws here, and no test runs on a half-written project. The two TROVIK
  // values come back as the web hosts in the last test.
  execFileSync(join(root, "node_modules/.bin/expo"), ["prebuild", "-p", "android", "--no-install"], {
    cwd: project,
    stdio: "pipe",
    env: {
      ...process.env,
      EXPO_OFFLINE: "1",
      EXPO_NO_TELEMETRY: "1",
      TROVIK_API_BASE: "https://server.test",
      TROVIK_LINK_HOST: "short.test",
    },
  });
  manifest = source("AndroidManifest.xml");
});

// Removing the directory takes away the links to node_modules and assets, not the folders that
// they lead to.
afterAll(() => rmSync(project, { recursive: true, force: true }));

/** What the intent filters for an action take, each filter as "attribute=value" texts. */
function filters(action: string): string[][] {
  // The lazy match ends at the nearest closing tag, so neighbouring filters stay apart. Of each
  // data tag the first attribute is taken: one with android:scheme="geo" gives "scheme=geo". The
  // filters keep the manifest's order.
  const all = manifest.match(/<intent-filter[\s\S]*?<\/intent-filter>/g) ?? [];
  return all
    .filter((filter) => filter.includes(`"android.intent.action.${action}"`))
    .map((filter) => [...filter.matchAll(/<data android:(\w+)="([^"]*)"/g)].map((m) => `${m[1]}=${m[2]}`));
}

test("the app may follow a drive with the screen off, notify, and install newer versions of itself", () => {
  // Further permissions may stand in the manifest, and their order does not matter; these five
  // must be there.
  const permissions = [...manifest.matchAll(/uses-permission android:name="android\.permission\.(\w+)"/g)];
  expect(permissions.map((match) => match[1])).toEqual(
    expect.arrayContaining([
      "ACCESS_FINE_LOCATION",
      "ACCESS_BACKGROUND_LOCATION",
      "FOREGROUND_SERVICE_LOCATION",
      "POST_NOTIFICATIONS",
      "REQUEST_INSTALL_PACKAGES",
    ]),
  );
  // The service comes with the library, whose manifest the Android build adds.
  const library = join(root, "node_modules/expo-location/android/src/main/AndroidManifest.xml");
  // `[^>]*` cannot leave the tag, so the type found is that of this very service.
  expect(readFileSync(library, "utf8")).toMatch(/LocationTaskService"[^>]*foregroundServiceType="location"/);
  expect(manifest).toContain("@drawable/location_foreground_service_icon");
  expect(manifest).toContain("@drawable/notification_icon");
  expect(manifest).toContain('android:allowBackup="false"');
  expect(manifest).toContain("android:dataExtractionRules=");
});

test("people may film, and read codes with the camera", () => {
  expect(manifest).toContain("android.permission.CAMERA");
});

test("a driver may report by voice", () => {
  expect(manifest).toContain("android.permission.RECORD_AUDIO");
  expect(manifest).toContain("android.speech.RecognitionService");
});

test("the phone's store has room for long records", () => {
  expect(readFileSync(join(project, "android/gradle.properties"), "utf8")).toContain(
    "AsyncStorage_db_size_in_MB=50",
  );
});

test("the last press of the back key leaves the screens as they are", () => {
  const activity = source("java/app/trovik/companion/MainActivity.kt");
  // The pattern spans the whole body: any other statement beside `moveTaskToBack` fails the test.
  // That call puts the task in the background without finishing the activity.
  expect(activity).toMatch(/fun invokeDefaultOnBackPressed\(\) \{\s*moveTaskToBack\(true\)\s*\}/);
});

test("the journal can be read over a cable", () => {
  const activity = source("java/app/trovik/companion/MainActivity.kt");
  // `getExternalFilesDir` also creates the folder it names, so calling it at each creation of the
  // activity is enough for the folder to exist.
  expect(activity).toMatch(/super\.onCreate\(null\)\n\s*getExternalFilesDir\("navlog"\)/);
});

test("what another app hands over opens once, also where the phone had ended the program", () => {
  const activity = source("java/app/trovik/companion/MainActivity.kt");
  // An activity that the system creates again gets its old intent once more. The intent has to be
  // replaced before `super.onCreate`, or what was shared would be handled a second time.
  expect(activity).toMatch(
    /savedInstanceState != null [^\n]*intent = [^\n]*ACTION_MAIN\)\n\s*super\.onCreate/,
  );
  // `[^}]*` keeps both calls within one body, `setIntent` first.
  expect(activity).toMatch(
    /fun onNewIntent\([^}]*setIntent\(intent\)[^}]*ShareIntentSingleton\.intent = intent/,
  );
});

test("links and shared texts reach the app, people's own addresses do not", () => {
  // Taken apart by position, so the order of the VIEW filters in the manifest counts: the app's
  // own scheme, the web addresses, then the places.
  const [own, web, places] = filters("VIEW");
  expect(own).toEqual(["scheme=trovik"]);
  expect(places).toEqual(["scheme=geo", "scheme=google.navigation"]);
  expect(filters("SEND")).toEqual([["mimeType=text/plain"]]);

  // Picks one attribute and cuts off its name: for "host", the entry "host=server.test" gives
  // "server.test", and entries of other attributes give nothing.
  const values = (name: string) =>
    (web ?? []).flatMap((entry) => (entry.startsWith(`${name}=`) ? entry.slice(name.length + 1) : []));
  expect(values("host")).toEqual(["server.test", "short.test"]);
  // A prefix needs only the beginning of a path, a pattern the whole of it, hence the `^` and `$`.
  const isOurs = (path: string) =>
    values("pathPrefix").some((prefix) => path.startsWith(prefix)) ||
    values("pathAdvancedPattern").some((pattern) => new RegExp(`^${pattern}$`).test(path));
  expect(["/join-face?t=a", "/g/NOK-123", "/Ab3def", "/ab3deF"].map(isOurs)).toEqual([
    true,
    true,
    true,
    true,
  ]);
  // "/somsak" is as long as "/Ab3def", so length alone must not decide; "/Ab3defg" is one
  // character too long.
  expect(["/", "/somsak", "/nok_99", "/Ab3defg"].map(isOurs)).toEqual([false, false, false, false]);
});
