/*
 * Fills a simulated phone with one user's values and checks what is left, and what is sent, once
 * the account or its sign-in is forgotten. A value counts as gone when its key no longer holds the
 * "A" written at the start, so a replaced value counts too. The last test lets two users follow
 * each other and reads the requests that a fake server got.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { fakeServer } from "../testing/fakeServer";

emptyPhone();

const LINKED = ["qv_linked_mail", "qv_linked_line", "qv_linked_google"];
const OF_SIGN_IN = ["qv_ticket", "qv_ticket_kind", "qv_creator_mode", "qv_sub_account", "qv_did", ...LINKED];
/**
 * `forgetAccount` clears just these; `forgetSignIn` clears them together with `OF_SIGN_IN`.
 */
const OF_ACCOUNT = [
  "qv_ad_hidden",
  ...["qv_owner", "qv_tier", "qv_badges", "qv_cpn_mine", "qv_cashier", "qv_medal_last"],
  ...[
    "qv_name_ru",
    "qv_name_en",
    "qv_name_th",
    "qv_place_cache",
    "qv_favs_cache",
    "qv_social_vis",
    "qv_social_seo_asked",
    "qv_sug_hidden",
    "qv_trace",
  ],
];

/** Every value that the app keeps holds something of its first user. */
async function usedPhone() {
  vi.resetModules();
  const { KEYS } = await import("../config");
  // `linkedPrefix` is left out and the full `LINKED` keys are filled in its place.
  const keys = [...Object.values(KEYS).filter((key) => key !== KEYS.linkedPrefix), ...LINKED];
  for (const key of keys) webStorage().setItem(`kv:${key}`, "A");
  await (await import("../kept/storage")).warmUp();
  const gone = () => keys.filter((key) => webStorage().getItem(`kv:${key}`) !== "A").toSorted();
  const { keyValue } = await import("../../platform/keyValue.web");
  return { ...(await import("./account")), keyValue, gone };
}

test("another account finds nothing of the one before, and a phone that is nobody's is new to the server", async () => {
  const { forgetAccount, forgetSignIn, gone, signedIn } = await usedPhone();
  await forgetAccount();
  expect(gone()).toEqual(OF_ACCOUNT.toSorted());
  expect(signedIn.read()).toBe(true);
  await forgetSignIn();
  expect(gone()).toEqual([...OF_ACCOUNT, ...OF_SIGN_IN].toSorted());
  expect(signedIn.read()).toBe(false);
  expect(webStorage().getItem("kv:qv_did")).toMatch(/^[a-z0-9]{10,32}$/);
});

test("whenever the program ends, nothing of an account is left without its sign-in", async () => {
  let wasWhole = false;
  for (let removals = 0; !wasWhole; removals++) {
    const { forgetSignIn, gone, keyValue } = await usedPhone();
    let left = removals;
    const { removeItem } = keyValue;
    // Acts as if the program ended after so many removals: the later ones do nothing.
    keyValue.removeItem = async (key) => (left-- > 0 ? removeItem(key) : undefined);
    await forgetSignIn();
    // Account values have to go before the ticket. Were the ticket removed first, a stop right
    // after it would leave them behind with no sign-in.
    if (gone().includes("qv_ticket")) expect(gone()).toEqual(expect.arrayContaining(OF_ACCOUNT));
    // Below zero means that a removal was dropped, so the next round allows one more.
    wasWhole = left >= 0;
  }
  // The check above is conditional; if the ticket never went, the test would otherwise pass
  // without checking anything.
  expect.hasAssertions();
});

test("what was noted of an earlier account goes out as nobody's", async () => {
  vi.resetModules();
  const [storage, account, { mark, flush }, { record, flush: write }, { trySend }] = await Promise.all([
    import("../kept/storage"),
    import("./account"),
    import("../featureMarks"),
    import("../navlog/record"),
    import("../navlog/upload"),
  ]);
  const use = async (who: string) => {
    for (const key of ["qv_ticket", "qv_name_ru", "qv_did"]) await storage.set(key, who);
    await storage.set("qv_trip_id", `${who}-trip`);
    // A number stands for the user here, as the mark's own text may be sent and the last check
    // searches the requests for "anna".
    mark(`seen by ${who === "anna" ? 1 : 2}`);
    record("said");
    write();
  };
  await storage.warmUp();
  await use("anna");
  await account.forgetSignIn();
  await use("boris");
  const asked = fakeServer(() => ({ json: { ok: true } }));
  // Two rounds, because what belongs to nobody and what belongs to "boris" go out in separate
  // requests.
  for (let n = 0; n < 2; n++) {
    await flush();
    await trySend(true);
  }
  const sent = asked.map(({ path, body }) => [path, body.sessionToken ?? "nobody", body.deviceId]);
  expect(sent).toEqual([
    ["/svc/event", "nobody", ""],
    ["/svc/navlog", "nobody", ""],
    ["/svc/event", "boris", "boris"],
    ["/svc/navlog", "boris", "boris"],
  ]);
  expect(JSON.stringify(asked)).not.toContain("anna");
});
