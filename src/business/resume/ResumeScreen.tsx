/*
 * Shows the resume and the contact requests of a job seeker as one list, or asks for a sign-in.
 * Two shared stores feed it, the form and the requests, and `itemsOf` turns the requests into rows
 * while the form is drawn in the header. The cards hand each answer to `answer`, which sends it.
 * Its outcome goes into the same passing text as that of saving, and the footer shows that text
 * while it is not empty.
 */
import { useCallback, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { mustSignIn } from "../../account/me";
import { SendSaid } from "../../account/signIn/SendSaid";
import { SignInState } from "../../account/signIn/SignInState";
import type { Refusal } from "../../core/asking/server";
import { createPassingText } from "../../core/screens/passingText";
import { useSource } from "../../core/screens/useSource";
import { type TextKey, t } from "../../i18n/engine";
import { contactRequests, isApplication, respond } from "../../social/requests/contactRequests";
import { Card, Heading, List, ScreenState, SheetFooter, Txt, useLoaded, usePress } from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { Handshake } from "../api";
import { Failed } from "../jobs/Failed";
import { type Action, Incoming, Outgoing } from "./RequestCards";
import { ResumeCard } from "./ResumeCard";
import { resumeForm } from "./resumeForm";

const SAID_MS = 3000;
/** It tells what to do. */
const BLOCKED_MS = 4000;
const TIMES = { eachOpening: true };

/**
 * Either the head of a part or a card; `"part" in item` tells them apart when a row is drawn.
 */
type Item =
  | { key: string; part: "incoming" | "outgoing"; count: number }
  | { key: string; request: Handshake; isIncoming: boolean };
const keyOf = ({ key }: Item): string => key;

function itemsOf(incoming: readonly Handshake[], outgoing: readonly Handshake[]): Item[] {
  // The direction is part of the key, so a request with the id 7 in both lists gives "7 true" and
  // "7 false". The space also keeps these keys apart from those of the two heads.
  const cards = (its: readonly Handshake[], isIncoming: boolean): Item[] =>
    its.map((request) => ({ key: `${request.id} ${isIncoming}`, request, isIncoming }));
  // The heads are there even without cards, so that an empty part can say that it is empty. One
  // incoming and no outgoing request give three rows: head, card, head.
  return [
    { key: "incoming", part: "incoming", count: incoming.length },
    ...cards(incoming, true),
    { key: "outgoing", part: "outgoing", count: outgoing.length },
    ...cards(outgoing, false),
  ];
}

/** What is said once an answer got through; of the others the card tells. */
function outcomeOf({ status }: Handshake, action: Action): TextKey | null {
  // The status is the one from before the answer. "accept" on a rejected request is therefore a
  // reopening and is told, while "accept" on a pending one gives null, as "reject" does.
  if (action === "revoke") return "res_revoked";
  if (action === "block") return "hs_blocked";
  return action === "accept" && status === "rejected" ? "hs_reopened" : null;
}

/** Draws nothing, so that no typed letter draws the list. */
function Loads() {
  useLoaded(resumeForm, TIMES);
  return null;
}

/** Where a job seeker keeps a resume, and answers employers who ask for contacts. It fills its sheet. */
export function ResumeScreen() {
  const isOut = useSource(mustSignIn);
  // What was typed over it waits while somebody signs in again.
  const isKnown = useSource(resumeForm, ({ isLoaded }) => isLoaded);
  // A form that was loaded before the sign-in was lost keeps the screen; the prompt comes only
  // when there is nothing to keep.
  if (!isOut || isKnown) return <Resume />;
  return <SignInState icon="file" text={t("res_login")} testID="resume-sign-in" />;
}

function Resume() {
  const { value, error } = useLoaded(contactRequests, TIMES);
  // Waits for the form alone, not for the requests. An error ends the waiting too, or the offer to
  // try again would never be drawn.
  const isWaiting = useSource(resumeForm, ({ isLoaded, error }) => !isLoaded && !error);
  // The initializer runs once for each mounting, so the text and its timing survive every redraw.
  const [said] = useState(() => createPassingText(SAID_MS));
  const text = useSource(said);
  // One answer at a time.
  const { isBusy, run } = usePress();
  // Unknown is not none.
  const items = useMemo(
    () =>
      value
        ? itemsOf(
            value.incoming.filter((one) => !isApplication(one)),
            value.outgoing,
          )
        : [],
    [value],
  );
  // Once the waiting is over, a form that is not loaded has failed. Requests count as unknown only
  // if there are none from before: a refresh that fails over a known list does not bring up the
  // error.
  const isUnknown = useSource(resumeForm, ({ isLoaded }) => !isLoaded) || (!value && error !== null);

  // Gets null after a save that got through. A lost sign-in is kept on show because the user has
  // to act on it, and signing in clears it; the other texts pass by themselves.
  const tellSaved = useCallback(
    (refusal: Refusal | null) => {
      // With the way on it stays.
      if (refusal?.error === "login_required") said.keep(t("res_login"));
      else said.show(t(refusal ? "profile_err_save" : "res_saved"));
    },
    [said],
  );
  const answer = useCallback(
    (request: Handshake, action: Action) =>
      run(async () => {
        const { error } = await respond(request.id, action);
        // Uses the request as it was drawn at the press, since `outcomeOf` needs the old status.
        const outcome = outcomeOf(request, action);
        if (error === "blocked") said.show(t("hs_err_blocked"), BLOCKED_MS);
        else if (error) said.show(t("res_answer_err"));
        else if (outcome) said.show(t(outcome));
        // Leaves `usePress` nothing to say: its own text is not drawn on this screen, and `said`
        // has told the outcome.
        return null;
      }),
    [run, said],
  );
  // `isBusy` has to be among the dependencies: a function kept from before would go on handing the
  // cards the old value, and their buttons would not follow.
  const draw = useCallback(
    (item: Item) => {
      if ("part" in item) return <PartHead {...item} />;
      const Drawn = item.isIncoming ? Incoming : Outgoing;
      return <Drawn request={item.request} isBusy={isBusy} onAnswer={answer} />;
    },
    [isBusy, answer],
  );
  // `Loads` stands outside the choice below it. The waiting ends through the loading of the form,
  // so if `Loads` were mounted only with the list, that loading might never start.
  return (
    <>
      <Loads />
      {isWaiting ? (
        <ScreenState busy />
      ) : (
        <List
          items={items}
          keyOf={keyOf}
          renderItem={draw}
          header={
            <View style={styles.resume}>
              {isUnknown && (
                <Failed
                  text={t("net_err")}
                  onRetry={() => {
                    // Both are asked again, whichever of them failed, since one message stands for
                    // both.
                    void resumeForm.load();
                    void contactRequests.load();
                  }}
                />
              )}
              <ResumeCard onSaved={tellSaved} />
            </View>
          }
          aboveFooter={text !== ""}
          testID="resume-rows"
        />
      )}
      {text !== "" && (
        <SheetFooter>
          <SendSaid said={{ text, tone: "accent" }} onSignedIn={said.clear} center testID="resume-said" />
        </SheetFooter>
      )}
    </>
  );
}

/**
 * `as const` keeps the keys as literal types, which `t` needs, and a null hint means that the part
 * has no such line.
 */
const PARTS = {
  incoming: { icon: "shield", title: "res_in_title", hint: "res_in_hint", none: "res_in_none" },
  outgoing: { icon: "briefcase", title: "res_out_title", hint: null, none: "res_out_none" },
} as const;

/**
 * The count goes into the title, and at 0 a line that there are none is added.
 */
function PartHead({ part, count }: { part: keyof typeof PARTS; count: number }) {
  const { icon, title, hint, none } = PARTS[part];
  return (
    <Card testID={`resume-${part}`}>
      <Heading icon={icon} title={t(title, { n: count })} />
      {hint && <Txt dim>{t(hint)}</Txt>}
      {count === 0 && <Txt dim>{t(none)}</Txt>}
    </Card>
  );
}

const styles = StyleSheet.create({ resume: { gap: SP.s3, marginBottom: SP.s3 } });
