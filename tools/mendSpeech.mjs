// Runs after each installation and mends faults of expo-speech. package.json has the library built
// from its source, or neither mend would reach the app.
import { readFileSync, writeFileSync } from "node:fs";

const module = new URL(
  "../node_modules/expo-speech/android/src/main/java/expo/modules/speech/SpeechModule.kt",
  import.meta.url,
);

const MENDS = [
  // It ends the phone's speech engine together with the screens and never starts it again, though the
  // program goes on: whoever swipes the app away during a trip, or changes the size of texts, would hear no
  // voice until the phone ends the program itself.
  { fault: "OnActivityDestroys {", mended: "OnDestroy {" },
  // The other name would start an engine that nobody used, only to end it.
  { fault: " textToSpeech.shutdown()", mended: " _textToSpeech?.shutdown()" },
  // What it was given while the engine started it says later on, also after a stop.
  {
    fault: '("stop") {\n      textToSpeech.stop()',
    mended:
      '("stop") {\n      synchronized(this@SpeechModule) { delayedUtterances.clear() }\n      textToSpeech.stop()',
  },
  // An engine that was updated meanwhile, or could not start, stays dumb until the phone ends the program: the
  // next sentence starts it anew.
  {
    fault: "private val textToSpeech: TextToSpeech by lazy {",
    mended: "private val textToSpeech: TextToSpeech get() = _textToSpeech ?: run {",
  },
  {
    fault: "promise: Promise ->\n      when",
    mended: "promise: Promise ->\n      leaveDeadEngine()\n      when",
  },
  { fault: "}\n\n      when (ttsState)", mended: "}\n\n      leaveDeadEngine()\n      when (ttsState)" },
  {
    fault: "  // Helpers\n  private fun idToMap",
    mended: `  // Helpers
  private fun leaveDeadEngine() = synchronized(this@SpeechModule) {
    if (ttsState == TtsState.PENDING || _textToSpeech?.voices != null) return@synchronized
    _textToSpeech?.shutdown()
    _textToSpeech = null
    delayedUtterances.clear()
    delayedGetVoices.clear()
    ttsState = TtsState.PENDING
  }

  private fun idToMap`,
  },
];

let source = readFileSync(module, "utf8");
for (const { fault, mended } of MENDS) {
  source = source.replace(fault, mended);
  if (!source.includes(mended)) throw new Error(`expo-speech has changed: does it still need ${mended}?`);
}
writeFileSync(module, source);
