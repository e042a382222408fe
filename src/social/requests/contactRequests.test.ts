/*
 * Checks what `closedBy` says of a rejected request, depending on the list it stands in and on
 * whose behalf it was made.
 */
import { expect, test } from "vitest";
import type { Handshake } from "../../business/api";
import { closedBy } from "./contactRequests";

const closed = (onBehalf: NonNullable<Handshake["onBehalf"]>) =>
  [{ id: "7", status: "rejected", onBehalf }] as Handshake[];

// Only a rejected incoming request made as `private` can be reopened; a rejected application
// cannot, from either side.
test.each([
  ["a job seeker whom an employer asked", closed("private"), [], { isMine: true, canReopen: true }],
  ["the employer who asked", [], closed("private"), { isMine: false, canReopen: false }],
  ["a job seeker who applied", [], closed("candidate"), { isMine: true, canReopen: false }],
  ["the business to which somebody applied", closed("candidate"), [], { isMine: false, canReopen: false }],
])("%s knows who closed the contact", (_, incoming, outgoing, its) => {
  expect(closedBy({ incoming, outgoing }, "7")).toEqual(its);
});
