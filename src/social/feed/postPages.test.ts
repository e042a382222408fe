import { expect, test } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { dropAuthor, feedList } from "./postPages";

emptyPhone();

test("whoever is no longer followed is gone from all pages, also after a load, which renews the first alone", async () => {
  const posts = ["a1", "a2", "b1", "a3"].map((id) => ({ id, handle: id.slice(0, 1) }));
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
