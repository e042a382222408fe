/*
 * Checks that an invitation counts as accepted when the server took it but its reply got lost, and
 * that this holds for one further try with the same code only.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { claimCode } from "./claimCode";
import { claimWord } from "./links";

emptyPhone();

test("who comes by an invitation is told so at the second try, too, if the first reply was lost", async () => {
  let isLost = true;
  let by = "";
  fakeServer(({ body }) => {
    // The claim is worked out before the code is stored, so the first request alone is told
    // "claimed". That happens even while replies are lost.
    const claim = by ? { claimed: false, reason: "already" } : { claimed: true };
    by ||= String(body.code);
    return isLost ? "down" : { json: { kind: "invite", claim } };
  });
  const words = async (...codes: string[]) => {
    const all = [];
    for (const code of codes) all.push(claimWord(await claimCode(code, "typed")));
    return all;
  };
  expect(await words("NOK-1")).toEqual(["net"]);
  isLost = false;
  // The first try settles the doubt about NOK-1, so the same code is then "taken" like any other.
  expect(await words("NOK-1", "NOK-1", "ANN-2")).toEqual(["ok", "taken", "taken"]);
});
