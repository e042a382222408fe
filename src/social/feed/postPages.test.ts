/*
 * Checks how pages of posts and comments fit together: what remains after an author is dropped,
 * and how the mark of one page returns in the request for the next.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { comments } from "./api";
import { dropAuthor, feedList } from "./postPages";

emptyPhone();

test("whoever is no longer followed is gone from all pages, also after a load, which renews the first alone", async () => {
  const posts = ["a1", "a2", "b1", "a3"].map((id) => ({ id, handle: id.slice(0, 1) }));
  // Without `before` the reply is a1 and a2 with a mark; with it, b1 and a3 and no mark, which
  // ends the paging.
  fakeServer(({ body: { before } }) =>
    before ? { json: { posts: posts.slice(2) } } : { json: { posts: posts.slice(0, 2), next: "older" } },
  );
  await feedList.load();
  await feedList.more();
  const shown = () => feedList.read().items?.map(({ id }) => id);
  expect(shown()).toEqual(["a1", "a2", "b1", "a3"]);
  dropAuthor("b");
  await feedList.load();
  expect(shown()).toEqual(["a1", "a2", "a3"]);
});

// Each row is spread into arguments, so the pair [17, "a"] is a single mark.
test.each([
  ["older", "older"],
  [17, 17],
  [
    [17, "a"],
    [17, "a"],
  ],
  ["", undefined],
  [null, undefined],
])("the mark of the next page, %j, goes back as it came", async (next, after) => {
  const said = [
    { id: "b", at: 2 },
    { id: "a", at: 1 },
  ];
  const asked = fakeServer(() => ({ json: { comments: said, next } }));
  const first = await comments("post");
  expect(first.comments?.map(({ id }) => id)).toEqual(["a", "b"]);
  await comments("post", first.next);
  expect(asked[1]?.body.after).toEqual(after);
});
