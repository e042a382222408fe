/*
 * Checks that an open report and a stop offer are closed when either of two panels opens, while
 * `start` is in force.
 */
import { expect, test } from "vitest";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { start } from "./isOccupied";
import { openReport, showReport } from "./reports/openReport";
import { askToRemoveStop, stopOffer } from "./stops/stopOffer";
import { toggleStopPanel } from "./stops/stopSearch";
import { unfold } from "./unfolded";

emptyPhone();

test.each([
  ["the kinds of reports", () => unfold({ what: "reports", at: null })],
  ["a list", toggleStopPanel],
])("open questions give way to %s, and come up over it later", (_, open) => {
  const end = start();
  const ask = () => {
    showReport({ id: "r1", kind: "accident", lat: 12.6, lon: 101.9 } as never);
    askToRemoveStop();
  };
  ask();
  open();
  expect([openReport.read(), stopOffer.read()]).toEqual([null, null]);
  ask();
  // The panel is still open at this point. `start` acts on changes, so a question asked after the
  // opening stays.
  expect(openReport.read()).not.toBeNull();
  end();
});
