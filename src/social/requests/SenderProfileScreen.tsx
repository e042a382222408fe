/*
 * Takes the chosen sender from the handoff, loads their card and lays out whatever parts of it
 * hold something. The profile fields come as loose values, so they are first turned into trimmed
 * texts or lines, and an empty result means that its row or section is left out. A button for
 * writing to them depends on a second source, the list of contact requests.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import * as v from "valibot";
import { handshakeSender, type SenderCard } from "../../business/api";
import { failed } from "../../core/asking/server";
import { entriesOf, entryOf, type Fields, parsed, text } from "../../core/checked";
import { CHANNELS } from "../../core/contactChannels";
import { webLink } from "../../core/contactLinks";
import { createLoader } from "../../core/screens/loaded";
import { dateText } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { type SenderSelection, senderHandoff } from "../../navigation/handoff";
import { useHandoff } from "../../navigation/ScreenSheet";
import { links } from "../../platform/links";
import { Card, Heading, Labelled, Link, ScreenState, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { BusinessContactButtons } from "../../ui/widgets/BusinessContactButtons";
import { DmWriteButton } from "../messages/DmWriteButton";
import { contactRequests, requestOf } from "./contactRequests";

/**
 * Fields shown as plain text, in this order, below the work status.
 */
const FACTS: readonly (readonly [field: string, label: TextKey])[] = [
  ["city", "prof_city"],
  ["hometown", "prof_hometown"],
  ["languages", "prof_languages"],
  ["hobbies", "prof_hobbies"],
  ["links", "prof_links"],
];
const WORK_STATUS: Readonly<Record<string, TextKey>> = {
  seeking: "prof_status_seeking",
  open: "prof_status_open",
  hiring: "prof_status_hiring",
};

/** The person behind a contact request, as far as they let this user see. */
export function SenderProfileScreen() {
  const selection = useHandoff(senderHandoff);
  if (!selection) return <ScreenState text={t("hs_sender_loading")} />;
  return <Profile {...selection} />;
}

function Profile({ id, title, kind }: SenderSelection) {
  // The initializer runs once per mount, so renders share one loader. It keeps the id it was made
  // with.
  const [sender] = useState(() =>
    createLoader<SenderCard>({
      async ask() {
        const reply = await handshakeSender(id);
        // A reply that did not fail but is not `ok` either becomes an error, so it ends in the
        // retry screen and not in an empty profile.
        return failed(reply) || reply.ok ? reply : { error: "bad_json" };
      },
    }),
  );
  const { value: card, error } = useLoaded(sender);
  // The card is checked before the error, so a card that is there stays on screen even if an error
  // stands beside it.
  if (card) {
    return <Sections card={card}>{kind !== "peer" && <WriteToThem requestId={id} title={title} />}</Sections>;
  }
  if (!error) return <ScreenState busy text={t("hs_sender_loading")} />;
  // No retry is offered here, unlike for the other errors below.
  if (error.error === "not_found") return <ScreenState icon="user" text={t("hs_sender_na")} />;
  return <ScreenState text={t("hs_sender_err")} onRetry={sender.load} />;
}

/** Once the request was accepted. Who comes from the conversation has it already. */
function WriteToThem({ requestId, title }: { requestId: string; title: string }) {
  // Mounted only when the kind is not `peer`, so the request list is used only where the button
  // may appear. Until that list is there, or if the request is not in it, nothing is drawn.
  const { value } = useLoaded(contactRequests);
  if (!value || requestOf(value, requestId)?.status !== "accepted") return null;
  return <DmWriteButton block ctxKind="spec" ctxId={requestId} title={title} testID="sender-write" />;
}

/**
 * A missing field and one that is not a string both give an empty text, so callers need a single
 * check.
 */
const textIn = (fields: Fields, name: string): string => {
  const value = fields[name];
  return typeof value === "string" ? value.trim() : "";
};

/** Lists come as texts that hold JSON, and whoever wrote them may have written anything. */
function linesIn(fields: Fields, name: string, what: readonly [string, string]): string[] {
  // The two named parts and the years make up the schema, which lets work and schools share this
  // code.
  const Entry = v.object({ [what[0]]: text, [what[1]]: text, years: text });
  // Text that cannot be parsed is passed over without a report and gives no lines.
  const entries = parsed(entriesOf(Entry), textIn(fields, name), () => {}) ?? [];
  // With position "Cook", company "Pier" and years "2019" the line is "Cook, Pier  ·  2019";
  // without a company it is "Cook  ·  2019". An entry with nothing in it gives an empty text,
  // which is swapped for an empty list so that `flatMap` drops it.
  return entries.flatMap((entry) => {
    const its = what
      .map((part) => entry[part])
      .filter(Boolean)
      .join(", ");
    return [its, entry["years"]].filter(Boolean).join("  ·  ") || [];
  });
}

function Sections({ card, children }: { card: SenderCard; children: ReactNode }) {
  const { name, avatarUrl, bio, since, viaRecruiter, role, onBehalf, fields = {}, resume, business } = card;
  // Keeps the order of `CHANNELS` and only those with a text. They are shown for candidates alone.
  const contacts = CHANNELS.flatMap((channel) => {
    const its = textIn(fields, `contact_${channel}`);
    return its ? [[channel, its] as const] : [];
  });
  // An unlisted work status yields no label, and its row is then left out like any other empty
  // fact.
  const status = entryOf(WORK_STATUS, textIn(fields, "work_status"));
  const facts: [string, string][] = [
    [t("prof_section_status"), status ? t(status) : ""],
    ...FACTS.map(([field, label]): [string, string] => [t(label), textIn(fields, field)]),
  ];
  const { minSalary, experience, education, achievements, conditions } = resume ?? {};
  // May hold nothing but undefined texts. The résumé section therefore checks for at least one of
  // them, or a salary, before it draws its heading.
  const told: [string, string | undefined][] = [
    [t("hs_cand_exp"), experience],
    [t("hs_cand_edu"), education],
    [t("hs_cand_ach"), achievements],
    [t("hs_cand_cond"), conditions],
  ];
  const work = linesIn(fields, "work_history", ["position", "company"]);
  const schools = linesIn(fields, "education", ["school", "degree"]);
  const joined = dateText(since);
  // Trimmed first, so that a website made of blanks gives no link.
  const site = business?.website?.trim();
  return (
    <>
      <Card testID="sender-head">
        <View style={styles.head}>
          {avatarUrl ? <Avatar url={avatarUrl} name={name} size={64} /> : null}
          <View style={styles.texts}>
            <Txt size={FS.xl} weight="800" role="heading">
              {name || t("hs_from_private_anon")}
            </Txt>
            {viaRecruiter && business?.businessName ? (
              <Txt size={FS.sm}>{t("hs_sender_recruiter_of", { b: business.businessName })}</Txt>
            ) : null}
            {joined ? (
              <Txt size={FS.sm} dim>
                {t("hs_sender_since", { d: joined })}
              </Txt>
            ) : null}
          </View>
        </View>
        {bio ? <Txt>{bio}</Txt> : null}
        {children}
      </Card>
      {role === "candidate" && contacts.length > 0 && (
        <Section title={t("hs_cand_contacts")}>
          <BusinessContactButtons contacts={Object.fromEntries(contacts)} />
        </Section>
      )}
      {(minSalary || told.some(([, its]) => its)) && (
        <Section title={t("hs_cand_resume")}>
          {minSalary ? <Txt weight="700">{t("hs_cand_salary", { n: minSalary })}</Txt> : null}
          <Told all={told} />
        </Section>
      )}
      {facts.some(([, its]) => its) && (
        <Card>
          <Told all={facts} />
        </Card>
      )}
      <Lines title={t("prof_section_work")} lines={work} />
      <Lines title={t("prof_section_edu")} lines={schools} />
      {business && (
        <Card testID="sender-business">
          <Txt size={FS.sm} dim>
            {t(onBehalf === "agency" ? "hs_sender_agency" : "hs_sender_company")}
          </Txt>
          {business.businessName ? (
            <Txt size={FS.lg} weight="800">
              {business.businessName}
            </Txt>
          ) : null}
          {business.city ? <Txt dim>{business.city}</Txt> : null}
          {business.description ? <Txt>{business.description}</Txt> : null}
          {site ? (
            <Link
              title={site}
              onPress={() => void links.open(webLink(site)).catch(() => {})}
              testID="sender-site"
            />
          ) : null}
        </Card>
      )}
    </>
  );
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card>
    <Heading title={title} />
    {children}
  </Card>
);

/**
 * Skips entries without text, but draws nothing around them, so callers check beforehand whether a
 * card is needed. Labels serve as keys and must differ within one list.
 */
const Told = ({ all }: { all: readonly (readonly [label: string, text: string | undefined])[] }) =>
  all.map(([label, its]) =>
    its ? (
      <Labelled key={label} caption={label}>
        <Txt>{its}</Txt>
      </Labelled>
    ) : null,
  );

/**
 * Without lines there is no card and no heading either, so callers can pass an empty list.
 */
function Lines({ title, lines }: { title: string; lines: readonly string[] }) {
  if (lines.length === 0) return null;
  return (
    <Section title={title}>
      {/* Somebody may have held the same position twice. */}
      {[...new Set(lines)].map((line) => (
        <Txt key={line}>{line}</Txt>
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  texts: { flex: 1, gap: 2 },
});
