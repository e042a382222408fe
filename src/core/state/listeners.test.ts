/*
 * Shows that a throwing listener neither stops the ones after it nor loses its error.
 */
import { expect, test, vi } from "vitest";
import { queue } from "../navlog/queue";
import { flush } from "../navlog/record";
import { createListeners } from "./listeners";

test("a failing listener silences nobody, and the journal tells of it", () => {
  const listeners = createListeners<number>();
  const heard = vi.fn();
  // Comes first, since listeners are called in the order added: behind `heard` it could silence
  // nobody.
  listeners.add(() => {
    throw new Error("oops");
  });
  listeners.add(heard);
  listeners.tell(5);
  flush();
  expect(heard).toHaveBeenCalledWith(5);
  expect(queue.read()).toMatchObject([{ kind: "caught", p: { where: "listeners.tell", msg: "oops" } }]);
});
