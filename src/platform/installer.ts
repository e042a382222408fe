/*
 * Opens Android's own screens by intent: the installer for a downloaded package, and the settings
 * page for this app's permission.
 */
import { File } from "expo-file-system";
import { startActivityAsync } from "expo-intent-launcher";
import { build } from "./build";
import type { Installer } from "./installer.types";

/** The installer may read the file. */
const GRANT_READ = 1;

export const installer: Installer = {
  async install(path) {
    // Android lets no file: address out to another app, hence the content address with its read
    // grant.
    await startActivityAsync("android.intent.action.INSTALL_PACKAGE", {
      data: new File(path).contentUri,
      flags: GRANT_READ,
    });
  },
  async openPermission() {
    await startActivityAsync("android.settings.MANAGE_UNKNOWN_APP_SOURCES", {
      data: `package:${build.packageId}`,
    });
  },
};
