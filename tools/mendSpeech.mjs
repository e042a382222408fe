// Runs after each installation. expo-speech ends the phone's speech engine together with the screens and
// never starts it again, though the program goes on: whoever swipes the app away during a trip, or
// changes the size of texts, would hear no voice until the phone ends the program itself.
// package.json has the library built from its source, or the mend would not reach the app.
import { readFileSync, writeFileSync } from "node:fs";

const module = new URL(
  "../node_modules/expo-speech/android/src/main/java/expo/modules/speech/SpeechModule.kt",
  import.meta.url,
);
const withMend = /OnDestroy \{\s+_textToSpeech\?\.shutdown\(\)/;
const mended = readFileSync(module, "utf8")
  .replace("OnActivityDestroys {", "OnDestroy {")
  // The other name would start an engine that nobody used, only to end it.
  .replace(" textToSpeech.shutdown()", " _textToSpeech?.shutdown()");
if (!withMend.test(mended)) throw new Error("expo-speech has changed: does it still need this?");
writeFileSync(module, mended);
