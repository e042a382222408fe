/*
 * Plays the system's installer in a browser: it records what would have been opened and shows a
 * banner, but installs nothing.
 */
import { showBanner } from "./browser/banner";
import { controls, happened } from "./browser/phone";
import { files } from "./files.web";
import type { Installer } from "./installer.types";

export const installerControls = controls("installer", {
  /** The user never allowed the app to install others. */
  refused: false,
});

export const installer: Installer = {
  async install(path) {
    if (installerControls.refused) throw new Error("No installer opens");
    // A path that files does not know still goes through, with the path as its name and a size of
    // 0.
    const { name = path, sizeBytes = 0 } = files.info(path) ?? {};
    happened("installing", { file: name, sizeBytes });
    showBanner({ id: "installer", title: "Install?", body: name });
  },
  openPermission: async () => happened("opened", { url: "permission to install" }),
};
