/*
 * Sends comments while the network misbehaves, and checks both what the server's world holds and
 * what was asked of it. The phone gets a ticket in its storage first, then the storage is warmed
 * up, and only then are the drafts imported.
 */
import { expect, test, vi } from "vitest";
import { postsOf } from "../../../dev/posts.ts";
import { createServer, newPhone, START_MS } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone(START_MS);

test("a reply in other words stands once, and one that was given up in a tunnel is never said", async () => {
  newPhone();
  webStorage().setItem("kv:qv_ticket", "ticket-nok");
  const server = createServer();
  await (await import("../../core/storage")).warmUp();
  const { keepCommentDraft, sendComment } = await import("./commentDrafts");
  const [post] = postsOf(server.world);
  const said = () => post?.comments.flatMap(({ body }) => (/tea|coffee/.test(body) ? body : []));

  server.faults.set("/svc/social-comment", { drop: "reply", times: 1 });
  for (const text of ["Cold tea?", "Cold coffee?"]) await sendComment(post?.id ?? "", text);
  expect(said()).toEqual(["Cold coffee?"]);
  server.net = "down";
  await sendComment(post?.id ?? "", "No tea");
  keepCommentDraft(post?.id ?? "", "");
  // Counted while the network is still down, so the slice below holds just what goes out in the
  // minute after it returns.
  const asked = server.requests.length;
  server.net = "up";
  await vi.advanceTimersByTimeAsync(60_000);
  expect(server.requests.slice(asked).map(({ body }) => body["body"])).toEqual([""]);
  expect(said()).toEqual(["Cold coffee?"]);
});
