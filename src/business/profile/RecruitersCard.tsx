import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { createLoader } from "../../core/loaded";
import { failed } from "../../core/server";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, type Said, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { QrSvg } from "../../ui/widgets/QrSvg";
import { type Recruiter, recruiterInvite, recruiterRevoke, recruiterRoles } from "../api";

const recruiters = createLoader<readonly Recruiter[]>({
  async ask() {
    const reply = await recruiterRoles();
    return failed(reply) ? reply : (reply.recruiters ?? []);
  },
});

const SECOND_MS = 1000;

/** What is left, as "4:05". */
export function mmss(leftMs: number): string {
  const seconds = Math.max(0, Math.ceil(leftMs / SECOND_MS));
  return `${Math.floor(seconds / 60)}:${`${seconds % 60}`.padStart(2, "0")}`;
}

/** The staff who look for people in the company's name, and the code that makes somebody one of them. */
export function RecruitersCard() {
  const { value } = useLoaded(recruiters, { eachOpening: true });
  const [invitation, setInvitation] = useState<{ url: string; untilMs: number } | null>(null);
  const { isBusy, said, run } = usePress();

  async function invite(): Promise<Said | null> {
    const reply = await recruiterInvite();
    if (failed(reply) || !reply.ok || !reply.url) return { text: t("rec_invite_err"), tone: "danger" };
    setInvitation({ url: reply.url, untilMs: reply.expires_at ?? 0 });
    return null;
  }
  async function revoke(uid: string): Promise<Said | null> {
    const reply = await recruiterRevoke({ recruiterUid: uid });
    if (failed(reply) || !reply.ok) return { text: t("rec_err"), tone: "danger" };
    await recruiters.load();
    return null;
  }
  const renew = () => void run(invite);
  return (
    <Card testID="biz-recruiters">
      <Heading icon="users" title={t("rec_title")} />
      <Txt size={FS.sm} dim>
        {t("rec_hint")}
      </Txt>
      {!value?.length && <Txt dim>{t(value ? "rec_none" : "loading")}</Txt>}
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
      {invitation ? (
        <Invitation
          key={invitation.url}
          {...invitation}
          onOver={() => setInvitation(null)}
          isBusy={isBusy}
          onRenew={renew}
        />
      ) : (
        <Btn
          block
          icon="qr"
          title={t("rec_invite_btn")}
          disabled={isBusy}
          onPress={renew}
          testID="rec-invite"
        />
      )}
      <StatusLine {...said} />
    </Card>
  );
}

interface InvitationProps {
  url: string;
  untilMs: number;
  onOver: () => void;
  isBusy: boolean;
  onRenew: () => void;
}

function Invitation({ url, untilMs, onOver, isBusy, onRenew }: InvitationProps) {
  const c = usePalette();
  const [nowMs, setNowMs] = useState(() => Date.now());
  const isOver = untilMs <= nowMs;
  useEffect(() => {
    const timer = setInterval(() => setNowMs(Date.now()), SECOND_MS);
    return () => clearInterval(timer);
  }, []);
  useEffect(() => {
    if (isOver) onOver();
  }, [isOver, onOver]);
  if (isOver) return null;
  return (
    <View style={styles.invitation}>
      <View style={styles.code}>
        <QrSvg text={url} size={220} label={t("rec_invite_btn")} />
      </View>
      <Txt center dim>
        {t("rec_invite_hint")}
      </Txt>
      <Txt size={FS.xl} weight="800" color={c.accent}>
        {mmss(untilMs - nowMs)}
      </Txt>
      <Btn block title={t("rec_invite_new")} disabled={isBusy} onPress={onRenew} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  name: { flex: 1 },
  invitation: { alignItems: "center", gap: SP.s2 },
  code: { padding: SP.s3, borderRadius: R.md, backgroundColor: "#fff" },
});
