import { appState, appStateControls } from "./appState.web";
import { showBanner } from "./browser/banner";
import { controls, happened, startOption } from "./browser/phone";
import type { Links } from "./links.types";

const listeners = new Set<(url: string) => void>();

/** Another app opens an address that is ours. */
controls("open", (url: string): void => {
  appStateControls.foreground();
  for (const listener of [...listeners]) listener(url);
});

const linkControls = controls("links", {
  /** No other app takes an address. */
  refused: false,
});

/** A page below the start page was reached by a link, as an app is launched by one. */
function pageAddress(): string | null {
  if (typeof document === "undefined" || window.location.pathname === "/") return null;
  return window.location.href;
}

async function open(url: string): Promise<void> {
  if (linkControls.refused) throw new Error(`No app takes ${url}`);
  // From behind another app Android opens nothing, and says nothing of it.
  if (appState.current() !== "active") return;
  happened("opened", { url });
  if (/^https?:/i.test(url) && typeof document !== "undefined") window.open(url, "_blank", "noopener");
  else showBanner({ id: "opened", title: "Opened", body: url });
}

export const links: Links = {
  launchUrl: async () => startOption("link") ?? pageAddress(),
  onUrl(listener) {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
  open,
  openPage: open,
  openAppSettings: async () => happened("opened", { url: "app settings" }),
};
