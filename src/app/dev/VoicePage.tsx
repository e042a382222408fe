// Everything the app can say and ring, on buttons, with a list of what became of each.
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import * as netState from "../../core/asking/netState";
import { EXTRA_LANGS, LANGS, lang, setLang, type UiLang, uiLang } from "../../core/language";
import { useSource } from "../../core/screens/useSource";
import { createState } from "../../core/state/state";
import { clock } from "../../core/trouble/traceLog";
import { sayUrl } from "../../drive/voice/api";
import { playStart, playStop } from "../../drive/voice/engineSounds";
import { type VoicePref, voicePref } from "../../drive/voice/voicePref";
import * as voice from "../../drive/voice/voiceQueue";
import { inSpeech, t } from "../../i18n/engine";
import { simulatedPhone } from "../../platform/simulatedPhone";
import { Btn, Card, Seg, ToggleRow, Txt } from "../../ui/kit";
import { FS, type Palette, SP } from "../../ui/theme";
import { Remembered } from "./voice/Remembered";

/**
 * A request of this page starts with "waits" and goes through "speaks" to "done" or "cut";
 * "dropped" is for one that never got its turn. What other parts of the app say enters the list as
 * "speaks" straight away.
 */
type Fate = "waits" | "speaks" | "done" | "cut" | "dropped";
interface Request {
  id: number;
  atMs: number;
  kind: voice.VoiceKind;
  text: string;
  /**
   * Empty until followQueue sees the request speaking. Ads get "clip" here in place of an engine.
   */
  engine: string;
  fate: Fate;
  /** Asked for by this page, which then hears of its end. */
  isOwn: boolean;
}

/**
 * Kept outside of the component, so the list survives leaving the page. It only ever grows, and
 * add relies on that.
 */
const requests = createState<readonly Request[]>([]);
const is = (fate: Fate) => (one: Request) => one.fate === fate;
/**
 * Sets a new array with new objects for the requests that are meant; the others keep their
 * identity. The search for one particular object in followQueue depends on that.
 */
const change = (isMeant: (one: Request) => boolean, next: (one: Request) => Partial<Request>): void =>
  requests.set(requests.read().map((one) => (isMeant(one) ? { ...one, ...next(one) } : one)));

/**
 * The length serves as the next id. It stays unique because nothing is ever removed from the list.
 */
function add(kind: voice.VoiceKind, text: string, fate: Fate, isOwn: boolean): number {
  const id = requests.read().length;
  requests.set([...requests.read(), { id, atMs: Date.now(), kind, text, engine: "", fate, isOwn }]);
  return id;
}

/** The queue tells nobody what it cut: that is what no longer speaks without having been done. */
const endSpeaking = () => change(is("speaks"), ({ isOwn }) => ({ fate: isOwn ? "cut" : "done" }));

/**
 * Brings the list in line with the voice queue. It is the listener of the queue, and ask calls it
 * without arguments, in which case the default reads the present state.
 */
function followQueue({ speaking, engine, isAd, kind, text } = voice.state()): void {
  if (!speaking || !kind) {
    endSpeaking();
    // With nothing speaking and nothing pending, whatever still waits here has no turn to come.
    // While the queue holds something, the waiting ones are left as they are.
    if (voice.pending() === 0) change(is("waits"), () => ({ fate: "dropped" }));
    return;
  }
  const known = requests.read().find(is("speaks"));
  // A request of this page has marked itself as speaking in its probe, so its text is not
  // compared. For others the text is the only sign that something new has begun.
  if (!known || (!known.isOwn && known.text !== text)) {
    endSpeaking();
    // An ad is asked for without a probe, so nothing marks it when it begins. The oldest waiting
    // ad is taken for the one now heard; if none waits, the ad came from elsewhere and is added as
    // such.
    const clip = isAd ? requests.read().find((one) => one.kind === "ad" && one.fate === "waits") : undefined;
    if (clip)
      change(
        (one) => one === clip,
        () => ({ fate: "speaks" }),
      );
    else add(kind, text, "speaks", false);
  }
  // Done on every report and not just at the beginning, so the list ends up with the engine that
  // the queue named last.
  change(is("speaks"), () => ({ engine: isAd ? "clip" : engine }));
}

/**
 * The request is entered before the voice is called, because onDone and probe look it up by its id
 * and may come at any time after that.
 */
function ask(kind: voice.VoiceKind, makeText: () => string): void {
  const id = add(kind, makeText(), "waits", true);
  const become = (fate: Fate) =>
    change(
      (one) => one.id === id,
      () => ({ fate }),
    );
  const onDone = () => become("done");
  // A call of the probe is taken as the moment when the speech begins. What spoke before is closed
  // first; the other way round, endSpeaking would end this request as well.
  const probe = () => {
    endSpeaking();
    become("speaks");
    return {};
  };
  // An ad is a clip fetched by address, so its text has to be put in spoken form here. The other
  // kinds hand over the function itself. Places are spoken a quarter faster.
  if (kind === "ad")
    voice.playUrl(sayUrl({ text: inSpeech(makeText), lang: lang(), gender: "f", u: "" }), onDone);
  else voice.sayApp(makeText, { kind, rate: kind === "poi" ? 1.25 : 1, onDone, probe });
  // Looks at the queue once more by hand: if it took nothing and is silent, the new request
  // becomes "dropped" at once and does not wait for a report.
  followQueue();
}

/**
 * Functions and not finished texts, so that each press makes the text in the language chosen at
 * that moment.
 */
const SAMPLES: Readonly<Record<voice.VoiceKind, readonly (() => string)[]>> = {
  maneuver: [
    () => t("man_turn_right"),
    () => t("man_uturn"),
    () => `${t("man_dist_m", { n: 300 })}. ${t("man_turn_left")}`,
  ],
  system: [() => t("snd_alerts")],
  // Long enough to be cut short.
  guide: [() => `${t("mode_guide_on")} ${t("mode_companion_on")}`],
  poi: [() => `Trovik Coffee, ${t("rel_right")}, 150 m`, () => `Wat Pho, ${t("rel_left")}, 80 m`],
  ad: [() => t("bg_disc_body")],
};
const KINDS = Object.keys(SAMPLES) as voice.VoiceKind[];

const ENGINES = ["phone", "google", "yandex", "gemini"];
const choices = <Key extends string>(keys: readonly Key[]) => keys.map((key) => ({ key, label: key }));
const GENDERS = choices(["m", "f"] as const);
const LEVELS: readonly voice.SoundLevel[] = ["all", "alerts", "off"];

export function VoicePage({ c }: { c: Palette }) {
  // This is the stored array itself. The list below turns a copy around, since reverse works in
  // place and would disturb the order that ids and searches go by.
  const all = useSource(requests);
  const [language, setLanguage] = useState<UiLang>(uiLang());
  const [level, setLevel] = useState(voice.soundLevel());
  // Read once when the page opens. After that only the toggle changes it, not the network state.
  const [isOnline, setOnline] = useState(netState.read() !== "offline");
  const pref = useSource(voicePref.source);
  useEffect(() => voice.onVoiceState(followQueue), []);

  // The phone voice is forgotten with any change of engine or gender, before the new preference is
  // stored. Fields not named in next keep their old values.
  const prefer = (next: Partial<VoicePref>) => {
    voice.forgetPhoneVoice();
    void voicePref.change((old) => ({ ...old, ...next }));
  };
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Card c={c}>
        <Seg
          c={c}
          testID="lang"
          items={choices([...LANGS, ...EXTRA_LANGS])}
          value={language}
          onChange={(code) => {
            setLanguage(code);
            void setLang(code);
          }}
        />
        <Seg c={c} testID="engine" items={choices(ENGINES)} value={pref.e} onChange={(e) => prefer({ e })} />
        <Seg c={c} testID="gender" items={GENDERS} value={pref.g} onChange={(g) => prefer({ g })} />
        <Seg
          c={c}
          testID="level"
          items={choices(LEVELS)}
          value={level}
          onChange={(next) => {
            setLevel(next);
            voice.setSoundLevel(next);
          }}
        />
        {simulatedPhone && (
          <ToggleRow
            c={c}
            title="Network"
            testID="network"
            value={isOnline}
            onChange={(on) => {
              setOnline(on);
              if (on) simulatedPhone?.network.online();
              else simulatedPhone?.network.offline();
            }}
          />
        )}
      </Card>

      <View style={styles.buttons}>
        {KINDS.map((kind) => (
          <Btn
            key={kind}
            c={c}
            title={kind}
            testID={`say-${kind}`}
            onPress={() => {
              const samples = SAMPLES[kind];
              // Goes round the samples by the number of requests of this kind, including those
              // from elsewhere. After four manoeuvres 4 % 3 = 1 picks the second sample. No list
              // of samples is empty, so the index always fits and String only satisfies the type.
              const count = all.filter((one) => one.kind === kind).length;
              ask(kind, samples[count % samples.length] ?? String);
            }}
          />
        ))}
        <Btn c={c} variant="ghost" title="Stop the story" testID="stop-story" onPress={voice.stopNarration} />
        <Btn c={c} variant="ghost" title="Close the ad" testID="stop-ad" onPress={voice.stopAdVoice} />
        <Btn c={c} variant="danger" title="Stop all" testID="stop-all" onPress={voice.stopAll} />
      </View>
      <View style={styles.buttons}>
        {["car", "moto"].map((vehicle) => (
          <View key={vehicle} style={styles.buttons}>
            <Btn
              c={c}
              title={`Start ${vehicle}`}
              testID={`start-${vehicle}`}
              onPress={() => playStart(vehicle)}
            />
            <Btn
              c={c}
              title={`Stop ${vehicle}`}
              testID={`stop-${vehicle}`}
              onPress={() => playStop(vehicle)}
            />
          </View>
        ))}
      </View>

      <Card c={c}>
        {all.length === 0 && (
          <Txt c={c} dim>
            Nothing was said yet
          </Txt>
        )}
        {[...all].reverse().map(({ id, atMs, kind, text, engine, fate }) => (
          <View key={id} testID="said" style={styles.said}>
            <Txt c={c} size={FS.cap} dim>{`${clock(atMs)}  ${kind}  ${engine}  ${fate}`}</Txt>
            <Txt c={c} weight={fate === "speaks" ? "800" : "400"} dim={fate === "cut" || fate === "dropped"}>
              {text}
            </Txt>
          </View>
        ))}
      </Card>
      <Remembered c={c} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: SP.s4, gap: SP.s4 },
  buttons: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: SP.s2 },
  said: { gap: SP.s1 },
});
