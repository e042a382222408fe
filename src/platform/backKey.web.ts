import { appStateControls } from "./appState.web";
import { addBackHandler, pressBack } from "./backHandlers";
import type { BackKey } from "./backKey.types";
import { controls, happened } from "./browser/phone";

const page = typeof document === "undefined" ? null : document;

function leaveApp(): void {
  happened("leftApp");
  appStateControls.background();
  // Whoever touches the page has taken the app up again.
  page?.addEventListener("pointerdown", appStateControls.foreground, { once: true });
}

const press = (): void => {
  if (!pressBack()) leaveApp();
};

// On the way up, and at the window: an open modal listens at the document, and keeps the key to itself.
page?.defaultView?.addEventListener("keyup", (event) => {
  if (event.key === "Escape" && !event.isComposing) press();
});

/** `phone.back()` */
controls("back", () => {
  if (page) page.dispatchEvent(new KeyboardEvent("keyup", { key: "Escape", bubbles: true }));
  else press();
});

export const backKey: BackKey = { onBack: addBackHandler, leaveApp };
