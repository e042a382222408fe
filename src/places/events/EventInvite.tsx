// Invites people to an event: those with whom the user follows each other, each of them once.

import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { SignInState } from "../../account/signIn/SignInState";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { useHandoff } from "../../navigation/ScreenSheet";
import {
  Btn,
  Card,
  Check,
  List,
  type Said,
  ScreenState,
  SheetFooter,
  Txt,
  useLoaded,
  usePress,
} from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { errText, type InvitablePerson, invitable, invite, inviteFailText } from "./api";
import { headOf, personLabel } from "./data/kinds";
import { inviteHandoff } from "./data/opened";

/**
 * Guests is mounted only with an event in hand and a signed-in user, so the list of people is not
 * asked for before that.
 */
export function EventInvite() {
  const event = useHandoff(inviteHandoff);
  const isSignedIn = useSource(signedIn);
  if (!event) return null;
  if (isSignedIn) return <Guests {...event} />;
  return <SignInState icon="users" text={t("ev_inv_login")} />;
}

/**
 * One constant array, so List is given the same empty items at each render until people arrive.
 */
const NOBODY: readonly InvitablePerson[] = [];
const keyOf = ({ handle }: InvitablePerson): string => handle;

/**
 * Keeps two things apart: who is invited according to the loaded list, and whom the user has
 * ticked here. The button counts and sends only the difference.
 */
function Guests({ id, kind, title }: { id: string; kind: string; title: string }) {
  const [list] = useState(() =>
    createLoader<readonly InvitablePerson[]>({
      ask: async () => {
        // A reply without people counts as an empty list, which brings up the ev_inv_none text
        // instead of leaving the screen busy.
        const reply = await invitable(id);
        return failed(reply) ? reply : (reply.people ?? []);
      },
    }),
  );
  const { value, error } = useLoaded(list);
  const [ticked, setTicked] = useState<readonly string[]>([]);
  const { isBusy, said, run, hush } = usePress();
  const people = value ?? NOBODY;
  const invited = new Set(people.filter((person) => person.invited).map(keyOf));
  // Ticks outlive a reload of the list. With a and b ticked and a since marked as invited, only b
  // is left to send.
  const chosen = ticked.filter((handle) => !invited.has(handle));

  const tick = (handle: string) => {
    // Someone already invited has a checked box that cannot be unticked.
    if (invited.has(handle)) return;
    hush();
    setTicked((all) => (all.includes(handle) ? all.filter((its) => its !== handle) : [...all, handle]));
  };
  // Marks the chosen people as invited in the loaded list, so their rows change without another
  // request. The number n serves the text only.
  const sent = (n: number): Said => {
    list.change((all) => all.map((one) => (chosen.includes(one.handle) ? { ...one, invited: true } : one)));
    setTicked([]);
    return { text: t("ev_inv_sent", { n }), tone: "good" };
  };
  const send = () =>
    run(async () => {
      const reply = await invite(id, chosen);
      // When the reply gives no number, all who were chosen are counted.
      if (!failed(reply)) return sent(reply.sent ?? chosen.length);
      // They may have gone out, and only the reply was lost.
      await list.load();
      // Read from the loader, because value in this closure is still that of the render in which
      // the button was pressed.
      const now = list.read();
      const isInvited = (handle: string) => now.value?.some((one) => one.handle === handle && one.invited);
      // Success needs a fresh list in which each chosen person is marked. If a and b were chosen
      // and only a is marked, the failure text shows, a falls out of chosen at the next render,
      // and another press sends b alone.
      if (now.isFresh && chosen.every(isInvited)) return sent(chosen.length);
      return { text: inviteFailText(reply), tone: "danger" };
    });

  return (
    <>
      <List
        aboveFooter={people.length > 0}
        items={people}
        keyOf={keyOf}
        renderItem={(person) => (
          <Check
            label={personLabel(person) + (person.invited ? ` · ${t("ev_inv_already")}` : "")}
            value={person.invited || ticked.includes(person.handle)}
            onChange={() => tick(person.handle)}
            testID={`invite-${person.handle}`}
          />
        )}
        header={
          <View style={styles.header}>
            <Card>
              <Txt weight="700">{headOf({ kind, title })}</Txt>
              <Txt size={FS.sm} dim>
                {t("ev_inv_who")}
              </Txt>
            </Card>
          </View>
        }
        empty={
          value ? (
            <ScreenState icon="users" text={t("ev_inv_none")} />
          ) : error ? (
            <ScreenState text={errText(error)} onRetry={() => void list.load()} />
          ) : (
            <ScreenState busy />
          )
        }
      />
      {people.length > 0 && (
        <SheetFooter>
          <SendSaid said={said} onSignedIn={hush} testID="invite-said" />
          <Btn
            lg
            block
            variant="primary"
            icon="users"
            title={chosen.length > 0 ? t("ev_inv_send_n", { n: chosen.length }) : t("ev_inv_send")}
            disabled={isBusy || chosen.length === 0}
            onPress={() => void send()}
            testID="invite-send"
          />
        </SheetFooter>
      )}
    </>
  );
}

const styles = StyleSheet.create({ header: { paddingBottom: SP.s3 } });
