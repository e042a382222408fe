/*
 * Runs a form against a server faked in memory: the form loads copies of `held`, its saves are
 * merged back into it, and `saves` keeps what was sent. A test plays the other phone by changing
 * `held` itself, and breaks the connection with three switches that fail at different moments.
 * Record, switches and form are made anew before each test, as a form carries typed text and
 * waiting work along.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Refusal } from "../asking/server";
import * as account from "../who/account";
import { createForm, type Form } from "./form";

interface Profile {
  name: string;
  bio: string;
  isPublic: boolean;
  badges?: string[];
}
/**
 * `isPublic` is the opposite of what `held` starts with, so a default sent by mistake would show.
 */
const EMPTY: Profile = { name: "", bio: "", isPublic: true };

/** What the server holds; other phones write it, too. */
let held: Profile;
let isDown: boolean;
let isReplyLost: boolean;
/** The line goes with the reply. */
let isLineCut: boolean;
let saves: Partial<Profile>[];
let form: Form<Profile>;
/**
 * `saveNow` counts itself as waiting before it first yields, so this cannot pass too early when
 * called right after it.
 */
const settled = () => vi.waitFor(() => expect(form.read().isSaving).toBe(false));

beforeEach(() => {
  held = { name: "Ann", bio: "hi", isPublic: false };
  isDown = false;
  isReplyLost = false;
  isLineCut = false;
  saves = [];
  form = createForm<Profile>({
    empty: EMPTY,
    // A copy, so that assigning to a field of `held` changes the server alone.
    load: async () => (isDown ? { error: "net" } : { ...held }),
    async save(changed): Promise<Partial<Profile> | Refusal> {
      if (isDown) return { error: "net" };
      saves.push(changed);
      // The change is taken before the reply can get lost; when `isDown` was set, nothing gets
      // this far.
      held = { ...held, ...changed };
      isDown = isLineCut;
      return isReplyLost ? { error: "net" } : {};
    },
  });
});

test("typed text stays, untouched fields follow the server, and only what was typed is sent", async () => {
  await form.load();
  form.edit({ name: "Anna" });
  held = { ...held, bio: "from another phone" };
  await form.load();
  expect(form.read().values).toEqual({ ...held, name: "Anna" });
  // No load follows here: the save does its own before it sends, and so brings this value to the
  // screen.
  held = { ...held, isPublic: true };
  expect(await form.save()).toBeNull();
  expect(saves).toEqual([{ name: "Anna" }]);
  expect(form.read()).toMatchObject({ values: held, isChanged: false });
});

test("a form that was never loaded sends nothing, and keeps what was typed", async () => {
  isDown = true;
  await form.load();
  form.edit({ name: "Anna" });
  // The load inside the save fails, so nothing is sent.
  expect(await form.save()).toEqual({ error: "net" });
  expect(form.read()).toMatchObject({ values: { name: "Anna" }, isLoaded: false, isChanged: true });
  isDown = false;
  await form.save();
  expect(held).toEqual({ name: "Anna", bio: "hi", isPublic: false });
});

test("of several badges only those put in or taken out are touched, whatever the phone knew of the rest", async () => {
  held.badges = ["open", "cheap"];
  const { badges = [] } = form.read().values;
  void form.saveNow({ badges: [...badges, "fast"] });
  await settled();
  expect(held.badges).toEqual(["open", "cheap", "fast"]);
  held.badges = ["cheap", "fast", "new"];
  // Takes out "cheap", and the next call adds "kind". Replayed on the server's cheap, fast, new,
  // that gives fast, new, kind; "open" was not touched, so it stays gone.
  void form.saveNow({ badges: ["open", "fast"] });
  void form.saveNow({ badges: ["open", "fast", "kind"] });
  await settled();
  expect([held.badges, form.read().values.badges]).toEqual(Array(2).fill(["fast", "new", "kind"]));
});

test("after a lost reply the record tells whether all is saved, at once or at the second press", async () => {
  await form.load();
  isReplyLost = true;
  // With nothing typed an empty change is sent, and being able to load the record afterwards is
  // enough to count as saved.
  expect(await form.save()).toBeNull();
  form.edit({ name: "Anna" });
  expect(await form.save()).toBeNull();
  expect(await form.saveNow({ isPublic: true })).toBeNull();
  expect(form.read().values.isPublic).toBe(true);
  isLineCut = true;
  form.edit({ name: "Anne" });
  expect(await form.save()).toEqual({ error: "net" });
  expect(form.read().isChanged).toBe(true);
  isDown = false;
  // The load before sending already finds "Anne" there, so this fifth press adds no fifth entry to
  // `saves`.
  expect(await form.save()).toBeNull();
  expect([saves.length, form.read().isChanged]).toEqual([4, false]);
});

test("what is typed while a save is under way is no part of it and stays", async () => {
  await form.load();
  form.edit({ bio: "one" });
  const saved = form.save();
  // What is sent is picked only after the save's own load; typed before that, "one two" would go
  // out.
  await vi.waitFor(() => expect(saves).toHaveLength(1));
  form.edit({ bio: "one two" });
  await saved;
  expect([held.bio, form.read().values.bio, form.read().isChanged]).toEqual(["one", "one two", true]);
});

test("a blank at the end, which the server cuts off, stays for the next word", async () => {
  await form.load();
  form.edit({ bio: "one " });
  await form.save();
  // The fake server cuts nothing off, so the test does it.
  held = { ...held, bio: "one" };
  await form.load();
  expect(form.read().values.bio).toBe("one ");
  held = { ...held, bio: "two" };
  await form.load();
  expect(form.read().values.bio).toBe("two");
});

test("a switch that could not be saved goes back, the typed text beside it stays", async () => {
  await form.load();
  form.edit({ bio: "unsaved" });
  isDown = true;
  const saved = form.saveNow({ isPublic: true });
  expect(form.read().values.isPublic).toBe(true);
  expect(await saved).toEqual({ error: "net" });
  expect(form.read()).toMatchObject({
    values: { name: "Ann", bio: "unsaved", isPublic: false },
    saveError: { error: "net" },
  });
  isDown = false;
  await form.saveNow({ isPublic: true });
  // The first try failed at its load and never came to send; the typed bio is left out, as the
  // form is not `isWhole`.
  expect(saves).toEqual([{ isPublic: true }]);
});

test("of quick taps on one switch the last one holds, on the server and on the screen", async () => {
  await form.load();
  // All four taps come before the first load is back, so the first turn already picks the last
  // value.
  for (const isPublic of [true, false, true, false]) void form.saveNow({ isPublic });
  expect(form.read().values.isPublic).toBe(false);
  await settled();
  expect([held.isPublic, form.read().values.isPublic]).toEqual([false, false]);
  void form.saveNow({ isPublic: true });
  void form.saveNow({ isPublic: false });
  void form.saveNow({ isPublic: true });
  await settled();
  expect([held.isPublic, form.read().values.isPublic]).toEqual([true, true]);
});

test("other work on the record waits its turn, and its answer changes only what it names", async () => {
  await form.load();
  form.edit({ name: "Anna" });
  const order: string[] = [];
  void form.save().then(() => order.push("save"));
  await form.inTurn(async () => {
    order.push("picture");
    return { bio: "with a picture" };
  });
  expect(order).toEqual(["save", "picture"]);
  expect(form.read().values).toEqual({ name: "Anna", bio: "with a picture", isPublic: false });
});

test("nothing that one person typed is shown to the next or sent as theirs", async () => {
  await form.load();
  form.edit({ bio: "A's secret" });
  const saved = form.save();
  // Comes while the save is still loading, which then gives up before it sends.
  account.changed();
  expect(form.read().values).toEqual(EMPTY);
  expect(await saved).not.toBeNull();
  expect([saves, form.read().values]).toEqual([[], EMPTY]);
  await form.save();
  expect(held.bio).toBe("hi");
});
