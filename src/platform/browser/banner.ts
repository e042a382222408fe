// Shows in the page what a phone would show above every app, such as a notification. It stands in the
// page itself, beside the app's own screens, and goes by itself after a while.
import { pace } from "./clock";

const SHOWN_MS = 5000;
const BOX =
  "position:fixed;top:8px;left:8px;right:8px;max-width:396px;margin:0 auto;z-index:2147483647;" +
  "display:grid;gap:4px;padding:12px 16px;border-radius:16px;cursor:pointer;white-space:pre-line;" +
  "font:14px/1.35 system-ui,sans-serif;color:#f2f5f8;background:#20242aee;box-shadow:0 4px 16px #0008";
const BUTTON = "margin:4px 12px 0 0;padding:4px 0;border:0;font:inherit;color:#ffb547;background:none";

export interface Banner {
  id: string;
  title: string;
  body: string;
  buttons?: readonly { id: string; title: string }[];
  /** The pressed button's id; empty for a tap on the banner itself. */
  onPress?(button: string): void;
}

const testId = (id: string): string => `banner-${id}`;

function element(tag: string, text: string, style = ""): HTMLElement {
  const made = document.createElement(tag);
  made.textContent = text;
  made.style.cssText = style;
  return made;
}

export function hideBanner(id: string): void {
  if (typeof document === "undefined") return;
  document.querySelector(`[data-testid="${CSS.escape(testId(id))}"]`)?.remove();
}

/** Takes the place of one with the same id. */
export function showBanner({ id, title, body, buttons = [], onPress }: Banner): void {
  if (typeof document === "undefined") return;
  hideBanner(id);
  const box = element("div", "", BOX);
  box.dataset["testid"] = testId(id);
  box.setAttribute("role", "status");
  const row = element("div", "");
  for (const button of buttons) {
    const made = element("button", button.title, BUTTON);
    made.onclick = (event) => {
      event.stopPropagation();
      onPress?.(button.id);
    };
    row.append(made);
  }
  box.append(element("strong", title), element("span", body), row);
  box.onclick = () => {
    box.remove();
    onPress?.("");
  };
  document.body.append(box);
  setTimeout(() => box.remove(), SHOWN_MS * pace());
}
