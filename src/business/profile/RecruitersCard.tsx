/*
 * Lists the recruiters of the business, revokes them one by one and makes an invitation shown as a
 * QR code. The list lives in a module-level loader, while the invitation is kept in the component
 * and is gone when the card unmounts. Making and revoking both run through one usePress, which
 * supplies the busy flag and the message at the foot of the card.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, type Said, ScreenState, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { InvitationQr } from "../../ui/widgets/InvitationQr";
import { type Recruiter, recruiterInvite, recruiterRevoke, recruiterRoles } from "../api";

const recruiters = createLoader<readonly Recruiter[]>({
  async ask() {
    const reply = await recruiterRoles();
    // A failed reply is handed on as it is, so that the card can show an error with a retry. A
    // good reply without a list becomes an empty one, which reads as "none" and not as still
    // loading.
    return failed(reply) ? reply : (reply.recruiters ?? []);
  },
});

/** The staff who look for people in the company's name, and the code that makes somebody one of them. */
export function RecruitersCard() {
  // An error takes the place of the list only while there is no value; once rows are there, they
  // stay.
  const { value, error } = useLoaded(recruiters, { eachOpening: true });
  const [invitation, setInvitation] = useState<{ url: string; untilMs: number } | null>(null);
  // Shared by all buttons of the card: while one request runs, every revoke button is disabled and
  // the invitation block is told that it is busy.
  const { isBusy, said, run, hush } = usePress();

  async function invite(): Promise<Said | null> {
    const reply = await recruiterInvite();
    if (failed(reply)) return { text: t("rec_invite_err"), tone: "danger" };
    // A reply without expires_at is stored with 0 as its end time.
    setInvitation({ url: reply.url, untilMs: reply.expires_at ?? 0 });
    return null;
  }
  async function revoke(uid: string): Promise<Said | null> {
    const reply = await recruiterRevoke({ recruiterUid: uid });
    if (failed(reply)) return { text: t("rec_err"), tone: "danger" };
    // Awaited inside the action, so the card stays busy until the list has been asked for again;
    // the row is not removed here by hand.
    await recruiters.load();
    return null;
  }
  return (
    <Card testID="biz-recruiters">
      <Heading icon="users" title={t("rec_title")} />
      <Txt size={FS.sm} dim>
        {t("rec_hint")}
      </Txt>
      {!value && error && <ScreenState text={t("rec_err")} onRetry={() => void recruiters.load()} />}
      {!value && !error && <ScreenState busy />}
      {value?.length === 0 && <Txt dim>{t("rec_none")}</Txt>}
      {value?.map(({ uid, name, since }) => (
        <View key={uid} style={styles.row}>
          <View style={styles.name}>
            <Txt weight="700" numberOfLines={1}>
              {name || t("rec_unnamed")}
            </Txt>
            {since ? (
              <Txt size={FS.sm} dim>
                {dateText(since)}
              </Txt>
            ) : null}
          </View>
          <Btn title={t("rec_revoke")} disabled={isBusy} onPress={() => void run(() => revoke(uid))} />
        </View>
      ))}
      <InvitationQr
        invitation={invitation}
        title={t("rec_invite_btn")}
        again={t("rec_invite_new")}
        hint={t("rec_invite_hint")}
        isBusy={isBusy}
        onMake={() => void run(invite)}
        testID="rec-invite"
      />
      <SendSaid said={said} onSignedIn={hush} />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  name: { flex: 1 },
});
