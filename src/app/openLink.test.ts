/*
 * Runs links, codes and shared texts through `openLink` and `openSharedText` against a fake
 * server, and compares the screen that opened, the note on display and the value handed to that
 * screen. The screens gather in one list that is shared by all the tests and has to be emptied
 * after each look. The notes live in a module of their own and are cleared before each test, with
 * the language set to English because the expected notes are English. What waits on a timer or on
 * a dialog needs the fake clock moved or an answer given before it can be checked.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { setLang } from "../core/language";
import { type Answer, fakeServer } from "../core/testing/fakeServer";
import {
  cashierInviteHandoff,
  placeHandoff,
  recruiterInviteHandoff,
  threadHandoff,
} from "../navigation/handoff";
import type { ScreenId } from "../navigation/screens";
import { emptyPhone } from "../platform/testing/emptyPhone";
import * as notes from "../ui/kit/note";
import { answer, dialogs } from "../ui/kit/showDialog";
import { openLink, openSharedText } from "./openLink";

emptyPhone();
beforeEach(() => {
  setLang("en");
  notes.clearNote();
});

const pier = { lat: 12.5, lon: 101.9, name: "Pier" };
const claimed = { claim: { claimed: true } };
const opened: ScreenId[] = [];
const open = (id: ScreenId) => void opened.push(id);

/** What it opened, and what the user was told. */
async function after(what: Promise<void>): Promise<[ScreenId | undefined, string]> {
  await what;
  // Emptying the list lets the next case start with none. The last screen is the one on top, and
  // it is undefined when nothing opened.
  return [opened.splice(0).at(-1), notes.read()];
}

// Each row holds the link, the server's answer, the screen and the note, then where the screen
// finds its value and what that is. "down" beside an opened screen shows that the link needs no
// server. The name of 50,000 beetles is cut to 120 whole characters, though each takes two UTF-16
// units. At 0,0 the text after `q` is looked up instead, and a latitude of 1000 opens nothing
// because it is not on the earth.
test.each<[string, Answer, ScreenId | undefined, string, (() => unknown)?, unknown?]>([
  ["trovik://join-cashier?t=abc", "down", "cashierinvite", "", cashierInviteHandoff.get, "abc"],
  ["trovik://join-recruiter?t=xyz", "down", "recruiterinvite", "", recruiterInviteHandoff.get, "xyz"],
  ["geo:12.5,101.9", "down", "place", "", placeHandoff.get, { ...pier, name: null }],
  [
    `geo:12.5,101.9?q=12.5,101.9(${"🐞".repeat(50_000)})`,
    "down",
    "place",
    "",
    placeHandoff.get,
    { ...pier, name: "🐞".repeat(120) },
  ],
  ["geo:0,0?q=Pier", { json: { results: [pier] } }, "place", "", placeHandoff.get, pier],
  ["geo:0,0?q=Pier", { json: { results: [] } }, undefined, "This link was not found or has expired"],
  ["geo:0,0?q=Pier", "down", undefined, "No connection to the server, please try again"],
  [
    "Ab3def",
    { json: { kind: "place", payload: { ...pier, id: "p1" } } },
    "place",
    "",
    placeHandoff.get,
    { ...pier, poiId: "p1", cat: null },
  ],
  ["Ab3def", { json: { kind: "place", payload: { lat: "?" } } }, undefined, ""],
  ["Ab3def", { json: { kind: "place", payload: { lat: 1000, lon: 5 } } }, undefined, ""],
  ["Ab3def", { json: { kind: "trip", payload: { km: 12.3 } } }, undefined, "A friend's trip: 12.3 km"],
  ["Ab3def", { json: { kind: "invite", own: true, claim: {} } }, undefined, "This is your own code"],
  ["Ab3def", { json: { error: "not_found" } }, undefined, "This link was not found or has expired"],
  ["Ab3def", "down", undefined, "No connection to the server, please try again"],
  [
    "trovik://join-face?t=a",
    {
      json: {
        ok: true,
        sub_uid: "s",
        thread_id: 7,
        already: true,
        threads: [{ id: 7, peer_name: "Anna", status: "request", role: "recipient" }],
      },
    },
    "dmthread",
    "",
    threadHandoff.get,
    expect.objectContaining({ threadId: "7", title: "Anna", status: "request", role: "recipient" }),
  ],
  ["trovik://join-face?t=a", { json: { ok: false } }, undefined, "The link did not open"],
  ["anything else", "down", undefined, ""],
])("%.40s, answered by %j", async (link, reply, screen, note, handed, value) => {
  // The same reply goes to every request. That is why the row for `join-face` carries both the
  // face and its `threads`: the face is asked for first, then thread 7 is looked for.
  fakeServer(() => reply);
  expect(await after(openLink(link, "link", open))).toEqual([screen, note]);
  // Rows without a hand-over compare undefined with undefined.
  expect(handed?.()).toEqual(value);
});

test("that an invitation counts is told after the trip that it came with", async () => {
  fakeServer(() => ({ json: { kind: "trip", payload: { km: 5 }, ...claimed } }));
  expect(await after(openLink("Ab3def", "link", open))).toEqual([undefined, "A friend's trip: 5 km"]);
  // Exactly the delay that `openLink.ts` sets for this note. Shown at once, it would have replaced
  // the kilometres of the trip.
  await vi.advanceTimersByTimeAsync(3200);
  expect(notes.read()).toBe("Code accepted. Thanks for coming by invitation");
});

test("a link that comes twice at once is opened once: the second time an invitation is refused", async () => {
  // The second answer lies ready for a second request, which would change the note to a refusal.
  const claims = [{ claimed: true }, { reason: "already" }];
  fakeServer(() => ({ json: { kind: "invite", claim: claims.shift() } }));
  // Both calls begin before either is answered. The first has already entered its text as under
  // way, so the second returns without asking.
  const both = Promise.all([1, 2].map(() => openLink("NOK-123", "link", open)));
  expect(await after(both.then(() => {}))).toEqual([
    undefined,
    "Code accepted. Thanks for coming by invitation",
  ]);
  // One answer is left over, so the server was asked only once.
  expect(claims).toHaveLength(1);
});

test("a link to answer as another face asks first, and opens nothing when the switch fails", async () => {
  const face = { ok: true, sub_uid: "s", display_name: "Nok", last_name: "Bun" };
  // Without a token the switch fails and no screen opens. With one it succeeds, and as the face
  // names no thread, the list "dm" opens. Success brings no note from `openLink.ts`, and
  // `beforeEach` does not run between the two rounds, so the first round's note still stands in
  // the second.
  for (const [json, screen, note] of [
    [face, undefined, "Did not work"],
    [{ ...face, token: "t" }, "dm", "Did not work"],
  ] as const) {
    fakeServer(() => ({ json }));
    await openLink("trovik://join-face?t=a", "link", open);
    const [question] = dialogs.read();
    // Before the answer nothing may have opened, and the question has to name the face.
    expect([opened.length, question?.text.includes("Nok Bun")]).toEqual([0, true]);
    // The first button cancels, the second switches.
    const [, yes] = question?.buttons ?? [];
    if (yes) answer(yes);
    // The answer is not awaited, so a little time lets the switch and what follows it finish.
    await vi.advanceTimersByTimeAsync(100);
    expect([opened.splice(0)[0], notes.read()]).toEqual([screen, note]);
  }
});

// Without a link nothing is asked or said. The 20,000 beginnings of "http " must neither hide the
// real link after them nor stall the search. "Reading the link…" stays when the place opens, while
// a failure replaces it: an answer without a place and a missing network are told apart.
test.each<[string, string, Answer, ScreenId | undefined, string]>([
  ["a text without a link", "x".repeat(100_000), "down", undefined, ""],
  [
    "a link in a long text",
    `${"http ".repeat(20_000)}https://maps.app.goo.gl/a`,
    { json: { dest: pier } },
    "place",
    "Reading the link…",
  ],
  [
    "a link that leads nowhere",
    "https://maps.app.goo.gl/a",
    { json: {} },
    undefined,
    "Couldn't find the place from this link",
  ],
  [
    "a link without a network",
    "https://maps.app.goo.gl/a",
    "down",
    undefined,
    "No connection to the server, please try again",
  ],
])("%s is shared with the app", async (_, text, reply, screen, note) => {
  fakeServer(() => reply);
  expect(await after(openSharedText(text, open))).toEqual([screen, note]);
});
