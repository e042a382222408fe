// The phone's own file, on a stand-in that forgets its channel with each run of the program, as the library does.
import { expect, test, vi } from "vitest";

const library = vi.hoisted(() => {
  let channel = "";
  return {
    async setup({ channelId }: { channelId: string }) {
      channel = channelId;
    },
    logout: vi.fn(async () => {
      if (!channel) throw new Error("Call setup() before");
    }),
  };
});
vi.mock("@xmartlabs/react-native-line", () => ({ default: library, Scope: {} }));

const { lineSignIn } = await import("./lineSignIn.ts");

test("who signed in before the program began anew is signed out, too", async () => {
  await lineSignIn.signOut("2000000000");
  expect(library.logout).toHaveResolved();
});
