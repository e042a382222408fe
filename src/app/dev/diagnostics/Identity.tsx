/*
 * Shows which account the server sees behind this device and lets a tester sign in, sign out or
 * ask again. Signing in and out both wait for the session to change and then ask the server anew,
 * so the answer on screen belongs to the new state. The stored ticket decides which of the two
 * buttons is offered.
 */
import { useCallback, useEffect, useState } from "react";
import { type IdentifyResponse, identify } from "../../../account/identify";
import { signOut, takeOver } from "../../../account/session";
import type { Reply } from "../../../core/asking/server";
import { KEYS } from "../../../core/config";
import * as storage from "../../../core/kept/storage";
import { Btn } from "../../../ui/kit";
import type { Palette } from "../../../ui/theme";
import { Fact, Section, Wrap } from "./parts";

/** The stand-in server knows this ticket from its start. */
const TICKET = "ticket-nok";

function words(reply: Reply<IdentifyResponse> | null): string {
  if (!reply) return "…";
  const { error, profile } = reply;
  // An error counts more than a profile that came with it. A reply with neither reads "nothing".
  if (error || !profile) return error ?? "nothing";
  const who = profile.kind === "dev" ? "guest" : `${profile.name} ${profile.lastName}`;
  return `${who}, ${profile.km_total} km, ${profile.points_balance} points`;
}

export function Identity({ c }: { c: Palette }) {
  const [reply, setReply] = useState<Reply<IdentifyResponse> | null>(null);
  const ask = useCallback(async () => {
    // Clearing the old reply shows "…" meanwhile, so a stale answer is not taken for the new one.
    setReply(null);
    setReply(await identify());
  }, []);
  useEffect(() => void ask(), [ask]);

  async function signIn(): Promise<void> {
    await takeOver(TICKET, "mail");
    await ask();
  }
  async function leave(): Promise<void> {
    await signOut();
    await ask();
  }

  // Storage is read during the render and not watched. The button changes over because ask sets
  // the reply after signing in or out, which draws the section again.
  const isSignedIn = storage.peek(KEYS.ticket) !== null;
  return (
    <Section title="Identity" c={c}>
      <Fact id="device-id" k="Device" v={storage.peek(KEYS.deviceId) ?? ""} c={c} />
      <Fact id="account" k="The server says" v={words(reply)} c={c} />
      <Wrap>
        {isSignedIn ? (
          <Btn title="Sign out" onPress={leave} c={c} />
        ) : (
          <Btn title="Sign in as Nok" onPress={signIn} c={c} />
        )}
        <Btn title="Ask again" variant="ghost" onPress={ask} c={c} />
      </Wrap>
    </Section>
  );
}
