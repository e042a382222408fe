/*
 * Runs the phone's speech recognition for one listener at a time of speaking. `listen` subscribes
 * first and starts then, so no early event is lost, and gives the function that stops it.
 */
import { ExpoSpeechRecognitionModule as Native } from "expo-speech-recognition";
import type { Recogniser } from "./recogniser.types";

export const recogniser: Recogniser = {
  async requestPermission() {
    if (!Native.isRecognitionAvailable()) throw new Error("There is no speech recognition");
    return Native.requestPermissionsAsync();
  },
  listen(lang, { onResult, onError, onEnd }) {
    const subscriptions = [
      Native.addListener("result", ({ results, isFinal }) =>
        onResult(
          results.map(({ transcript }) => transcript),
          isFinal,
        ),
      ),
      // Some phones call it so when nobody says anything, others the other way.
      Native.addListener("error", ({ error }) => onError(error === "speech-timeout" ? "no-speech" : error)),
      Native.addListener("end", () => {
        // Unsubscribes before telling the caller, who may start to listen again from within
        // `onEnd`.
        forget();
        onEnd();
      }),
    ];
    const forget = (): void => {
      for (const one of subscriptions) one.remove();
    };
    try {
      // Commands are short, like what people search for.
      const androidIntentOptions = { EXTRA_LANGUAGE_MODEL: "web_search" } as const;
      Native.start({ lang, interimResults: true, continuous: true, androidIntentOptions });
    } catch (error) {
      // If the start fails the caller gets no function to stop with, so the listeners have to go
      // here.
      forget();
      throw error;
    }
    return () => {
      // Comes before the abort, so that events caused by it do not reach the caller; `onEnd` is
      // not called after stopping.
      forget();
      Native.abort();
    };
  },
};
