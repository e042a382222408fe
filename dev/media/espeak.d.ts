// The part of the speech synthesizer that the stand-in server uses; the package has no types.
declare module "@echogarden/espeak-ng-emscripten" {
  interface Synthesizer {
    /** 0 when it knows the voice, such as "ru" or "ru+f2": a language, then a variant. */
    set_voice(name: string): number;
    /** Words a minute; 175 at first. */
    set_rate(wordsPerMinute: number): void;
    /** 0 to 99; 50 at first. */
    set_pitch(pitch: number): void;
    /** Hands over samples of 16 bits, 22,050 a second, in memory that it uses again. */
    synthesize(text: string, take: (samples: Int16Array | null) => boolean): void;
  }
  interface Module {
    eSpeakNGWorker: new () => Synthesizer;
  }
  export default function load(): Promise<Module>;
}
