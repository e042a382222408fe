import { ShareIntentModule } from "expo-share-intent";
import { AppState } from "react-native";
import type { SharedText } from "./sharedText.types";

/** The package's types describe another platform's event, whose value is JSON. */
function textOf(value: unknown): string | null {
  const shared = value as { text?: unknown } | null | undefined;
  return typeof shared?.text === "string" && shared.text ? shared.text : null;
}

/** What launched the app waits until it is asked for; the answer comes as an event. */
const askForWaiting = () => void ShareIntentModule?.getShareIntent("");

export const sharedText: SharedText = {
  onText(listener) {
    const texts = ShareIntentModule?.addListener("onChange", ({ value }) => {
      const text = textOf(value);
      if (text !== null) listener(text);
    });
    // The screens may have been closed while the program went on: a new launch then starts no program.
    const returns = AppState.addEventListener("change", (state) => {
      if (state === "active") askForWaiting();
    });
    askForWaiting();
    return () => {
      texts?.remove();
      returns.remove();
    };
  },
};
