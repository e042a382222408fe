/*
 * Runs the story player together with the voice queue and simulated audio, to see that its button
 * state follows whatever ends a clip. Each test opens a fresh set of modules, moves the clock by
 * hand, and compares the player's state with the log of what was played and spoken, in order.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone();

const STORY = "http://trovik.test/svc/story-audio?id=pier";

async function open(clipMs: number) {
  // The queue and the log live in modules. Resetting them first and importing afterwards gives
  // each test new ones, and lets voice and the player share the same queue.
  vi.resetModules();
  fakeServer();
  const { audioControls } = await import("../../platform/audio.web");
  audioControls.clipMs = clipMs;
  const { phoneLog } = await import("../../platform/browser/phone");
  const voice = await import("../../drive/voice/voiceQueue");
  const { createStoryPlayer } = await import("./storyPlayer");
  // Spoken entries give their text and played ones their source; the empty array makes flatMap
  // leave out the rest of the log.
  const heard = () =>
    phoneLog().flatMap(({ what, text, source }) =>
      what === "spoke" ? text : what === "played" ? source : [],
    );
  return { voice, player: createStoryPlayer(), heard };
}
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

test("a turn is heard in the middle of a long story, which then is over and stays so", async () => {
  const { voice, player, heard } = await open(60_000);
  expect(player.start(STORY)).toBe(true);
  await seconds(1);
  voice.say("Поверните направо", { kind: "maneuver" });
  await seconds(15);
  // Only 16 of the clip's 60 seconds have passed. The queue has moved on to another kind of
  // speech, which the player takes as the end of the story.
  expect([player.read(), ...heard()]).toEqual([false, STORY, "Поверните направо"]);
  // Runs well past the length of the clip: a third entry would mean that the story had been taken
  // up again.
  await seconds(120);
  expect(heard()).toHaveLength(2);
});

test("a turn that waits behind the story is heard also when the user stops it, or it ends", async () => {
  const { voice, player, heard } = await open(5000);
  player.start(STORY);
  await seconds(1);
  voice.say("Поверните направо", { kind: "maneuver" });
  // The turn is still waiting here; stopping must remove the clip alone and leave the turn in the
  // queue.
  player.stop();
  await seconds(5);
  expect([player.read(), ...heard()]).toEqual([false, STORY, "Поверните направо"]);

  player.start(STORY);
  voice.say("Поверните налево", { kind: "maneuver" });
  await seconds(20);
  expect([player.read(), heard().at(-1)]).toEqual([false, "Поверните налево"]);
});

test("the button shows a story that was dropped without ever being heard as over", async () => {
  const { voice, player } = await open(5000);
  // The narration holds the queue, so the story never begins. The player then has to notice the
  // end from a silent, empty queue instead of from a clip that stopped.
  voice.say("Здесь когда-то стоял маяк", { kind: "guide" });
  player.start(STORY);
  voice.stopNarration();
  await seconds(1);
  expect(player.read()).toBe(false);
  // At this level start refuses before it touches the state, so the button does not flicker on.
  voice.setSoundLevel("alerts");
  expect(player.start(STORY)).toBe(false);
  expect(player.read()).toBe(false);
});
