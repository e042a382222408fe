/*
 * Sends a candidate a request for contacts, either in the user's own name with a vacancy attached
 * or in the name of a business the user recruits for. The draft is shared account state that
 * outlives the sheet, whereas messages and missing fields belong to one opening. Stored choices
 * are checked against the current lists at each render, so an outdated one falls back to a
 * default. A refusal keeps the sheet open and may add buttons that lead to the profile still to be
 * filled in.
 */
import { useEffect, useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { type Loader, refusalUnless } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { setFields } from "../../core/state/state";
import { createAccountState } from "../../core/who/accountState";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import {
  Btn,
  Card,
  Chip,
  ChipRow,
  Chips,
  Field,
  Labelled,
  Pair,
  Popup,
  type Said,
  Txt,
  usePress,
} from "../../ui/kit";
import { FS, usePalette } from "../../ui/theme";
import { type GhostProfile, handshakeRequest, type Vacancy } from "../api";
import { roles } from "../data/roles";
import { salaryText } from "../data/vacancies";
import { Skills } from "../jobs/Skills";
import { askErrText } from "./askErrText";
import { SheetHead } from "./SheetHead";
import { useIsThere, useOpening } from "./useOpening";

/**
 * The same props go on to Question, except that the candidate there is never null.
 */
interface HandshakeRequestSheetProps {
  /** Where the candidate was found: it tells whether they were asked. */
  found: Loader<readonly GhostProfile[]>;
  /** Opens the sheet; null closes it. */
  candidate: GhostProfile | null;
  /** Of the user's own business. */
  vacancies: readonly Vacancy[];
  onClose: () => void;
  onSuccess: () => void;
}

/** The user's own name among those in which a request can go out. */
const ME = "";
/**
 * Limits the input field; ask sends the message as it stands in the draft.
 */
const MESSAGE_CHARS = 1000;

/** Where somebody lives who looks for work, and for how much. */
export function whereAndPay({ city, minSalary = 0 }: GhostProfile): string {
  // A missing city has a text of its own, while a pay that is missing or 0 is left out: "Riga"
  // with 1200 gives both parts, "Riga" with 0 gives the place alone.
  const where = `📍 ${city || t("spec_no_city")}`;
  return minSalary > 0 ? `${where}  •  ${t("spec_pay", { n: minSalary })}` : where;
}

function payOf(vacancy: Vacancy): string {
  const { salaryMin, salaryMax, currency } = vacancy;
  // A full range is written short for the chip: 1000, 2000 and "EUR" give "1000-2000 EUR", and
  // without a currency trimEnd removes the space left behind. If either end is missing or 0,
  // salaryText decides.
  if (salaryMin && salaryMax) return `${salaryMin}-${salaryMax} ${currency ?? ""}`.trimEnd();
  return salaryText(vacancy);
}

interface Draft {
  message: string;
  vacancyId: Vacancy["id"];
  /** The business in whose name it goes out. */
  role: string;
}

/** What was written for one is there for the next. */
const question = createAccountState<Draft>(
  { message: "", vacancyId: undefined, role: ME },
  (guests) => guests,
);
/**
 * Changes the named fields of the shared draft, so picking a vacancy does not touch the message.
 */
const edit = (part: Partial<Draft>): void => setFields(question, part);

/** An employer asks a specialist for contacts. */
export function HandshakeRequestSheet({ candidate, ...rest }: HandshakeRequestSheetProps) {
  // The candidate is drawn from value and the visibility from isOpen, so the sheet can still have
  // its content while it closes. The count as key gives Question fresh local state.
  const { isOpen, value, count } = useOpening(candidate);
  return value && <Question key={count} isOpen={isOpen} candidate={value} {...rest} />;
}

interface QuestionProps extends HandshakeRequestSheetProps {
  isOpen: boolean;
  candidate: GhostProfile;
}

function Question({ found, isOpen, candidate, vacancies, onClose, onSuccess }: QuestionProps) {
  const c = usePalette();
  const draft = useSource(question);
  const { open } = useNav();
  const { isBusy, said, run, hush } = usePress();
  const isThere = useIsThere();
  // Names of the profile fields that the last reply found empty. "business" leads to the business
  // screen and any other name to the personal profile, so a mixed list shows both buttons.
  const [missing, setMissing] = useState<readonly string[]>([]);
  // What came before the last load failed may be over.
  const businesses = useSource(roles, ({ isFresh, value }) => (isFresh ? value : null)) ?? [];
  // Asked for at each mount. The void keeps the promise from being returned, which React would
  // take for a cleanup function.
  useEffect(() => void roles.load(), []);

  // The role in the draft may belong to a business that is no longer in the list, or the list may
  // not be fresh yet. Both give null, and the request then goes out in the user's own name, just
  // as the chips show it.
  const asBusiness = businesses.find(({ businessUid }) => businessUid === draft.role)?.businessUid ?? null;
  // Falls back to the first vacancy when the stored id is not in the list, and is undefined only
  // when there are no vacancies. The chips mark this same one, so what is marked is what gets
  // sent.
  const vacancy = vacancies.find(({ id }) => id === draft.vacancyId) ?? vacancies[0];
  const { candidateUid, experience, skills } = candidate;

  async function ask(): Promise<Said | null> {
    // Cleared first, so that buttons from the former attempt do not stand beside the new answer.
    setMissing([]);
    const reply = await handshakeRequest({
      candidateUid,
      vacancyId: (!asBusiness && vacancy?.id) || null,
      message: draft.message,
      asBusiness,
    });
    // The reply alone does not settle it: the predicate looks in the found list for this candidate
    // with a pending request, which would show that the question did arrive. Without a refusal the
    // rest proceeds as a success.
    const refusal = await refusalUnless(reply, found, (all) =>
      all.some((its) => its.candidateUid === candidateUid && its.handshakeStatus === "pending"),
    );
    if (!refusal) {
      // Reported even if the sheet has gone during the wait; closing is left to the check that
      // follows, so that a sheet opened since then is not shut.
      onSuccess();
      if (isThere()) onClose();
      return null;
    }
    // The user may no longer ask for that business. The role returns to the user's own name and
    // the list is loaded again, but nothing is sent anew: the refusal is shown and the user
    // decides.
    if (reply.error === "not_recruiter") {
      edit({ role: ME });
      void roles.load();
    }
    if (reply.error === "profile_incomplete") setMissing(reply.missing ?? []);
    return { text: askErrText(refusal), tone: "danger" };
  }
  // Returns the handler for a button. The sheet is closed before the other screen opens, so it
  // does not stay above it.
  const goTo = (screen: "profilebox" | "businessbox") => () => {
    onClose();
    open(screen);
  };
  return (
    <Popup
      open={isOpen}
      onClose={onClose}
      place="foot"
      label={t("ask_title")}
      header={
        <SheetHead icon="shield" title={t("ask_title")} subtitle={t("ask_subtitle")} onClose={onClose} />
      }
      footer={
        <>
          <SendSaid said={said} onSignedIn={hush} testID="ask-said" />
          {missing.some((key) => key !== "business") && (
            <Btn block variant="primary" title={t("hs_fill_profile")} onPress={goTo("profilebox")} />
          )}
          {missing.includes("business") && (
            <Btn block title={t("hs_fill_business")} onPress={goTo("businessbox")} />
          )}
          <Pair endsFirst>
            <Btn block title={t("ask_cancel")} disabled={isBusy} onPress={onClose} />
            <Btn
              block
              variant="primary"
              title={t(isBusy ? "ask_sending" : "ask_send")}
              disabled={isBusy}
              onPress={() => void run(ask)}
              testID="ask-send"
            />
          </Pair>
        </>
      }
      testID="ask-sheet"
    >
      <Card style={{ backgroundColor: c.card2 }}>
        <Txt weight="700" color={c.accent}>
          {whereAndPay(candidate)}
        </Txt>
        {experience ? (
          <Txt size={FS.sm} numberOfLines={2}>
            {t("ask_experience", { text: experience })}
          </Txt>
        ) : null}
        <Skills skills={skills} />
      </Card>
      {businesses.length > 0 && (
        <Labelled caption={t("hs_as_label")}>
          <Chips
            items={[
              { key: ME, label: t("hs_as_me") },
              ...businesses.map(({ businessUid, businessName }) => ({
                key: businessUid,
                label: businessName || t("rec_unnamed"),
              })),
            ]}
            value={asBusiness ?? ME}
            onChange={(role) => {
              // What was said about the attempt in the former role no longer fits the new one, so
              // it is taken away with the change.
              edit({ role });
              hush();
            }}
            testID="ask-as"
          />
        </Labelled>
      )}
      {!asBusiness &&
        (vacancies.length > 0 ? (
          <Labelled caption={t("ask_vacancy")}>
            <ChipRow>
              {vacancies.map((one) => (
                <Chip
                  key={one.id ?? one.title}
                  role="radio"
                  aria-checked={one === vacancy}
                  on={one === vacancy}
                  label={[one.title, payOf(one)].filter(Boolean).join("  ·  ")}
                  onPress={() => edit({ vacancyId: one.id })}
                  testID={`ask-vacancy-${one.id}`}
                />
              ))}
            </ChipRow>
          </Labelled>
        ) : (
          <Txt size={FS.sm} dim>
            {t("ask_vacancy_tip")}
          </Txt>
        ))}
      <Field
        multiline
        caption={t("ask_message")}
        placeholder={t("ask_message_ph")}
        value={draft.message}
        onChange={(message) => edit({ message })}
        maxLength={MESSAGE_CHARS}
        testID="ask-message"
      />
    </Popup>
  );
}
