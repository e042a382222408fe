// For tests of who uses a phone: the app as they see it, with the drives that they make.
import { vi } from "vitest";
import { runProgram } from "../../../dev/testing/phone.ts";

const MIN = 60_000;
export const pass = (min: number) => vi.advanceTimersByTimeAsync(min * MIN);

/** 1.8 km a minute to the north. */
export const road = (min: number) => ({
  rows: Array.from(
    { length: min * 60 + 1 },
    (_, s) => [s * 1000, 12 + (s * 30) / 111_195, 101.9, 30, 0, 5] as const,
  ),
});

/** Another run of the program, with its screens. */
export async function openApp() {
  const program = await runProgram();
  const [{ wire }, session, api, { switchTo }, me, outbox] = await Promise.all([
    import("../../app/wiring"),
    import("../session"),
    import("../api"),
    import("../faces/faces"),
    import("../me"),
    import("../../social/messages/outbox"),
  ]);
  wire();
  await session.endLost();
  await program.open();
  me.follow();
  outbox.start();
  await me.refreshMe();
  return {
    ...program,
    ...session,
    switchTo,
    me,
    enter: (who: string) => session.signIn("line", () => api.lineVerify(`id:${who}`, "")),
    async travel(min: number) {
      await program.drive.play(road(min));
      await program.trip.startTrip("center_btn");
      await pass(min);
      await program.trip.stopTrip("center_btn");
      await pass(0.1);
    },
  };
}
