// Everybody has a code and a link of their own: a friend who comes with it, and drives, earns them points.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { claimCode } from "../../sharing/claimCode";
import { CLAIM_KEY, claimWord, parse } from "../../sharing/links";
import { shareText } from "../../sharing/share";
import { useCopying } from "../../sharing/useCopying";
import { Btn, Card, Field, type Said, Seg, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { inviteLink, type ReferralStats, referral } from "../api";

/**
 * One loader for the whole module: `InviteScreen` has it loaded, and `OwnCode` reads the same
 * value without asking again.
 */
const stats = createLoader<ReferralStats>({ ask: referral });

/**
 * A loader's `ask` takes no argument, so the choice is fixed here when the loader is made, and
 * each choice gets its own.
 */
const linkFor = (gift: boolean) =>
  createLoader({
    async ask() {
      const reply = await inviteLink(gift);
      // A reply without a link is turned into an error, so that a loaded value has a `url` to
      // share and `OwnCode` needs no third case.
      return failed(reply) || reply.url ? reply : { error: "bad_json" };
    },
  });
/** Who gets the reward is in the link: each has one of its own. */
const LINKS = { off: linkFor(false), on: linkFor(true) };

/**
 * Holds the choice of who gets the reward. It is also the `key` of `OwnCode`, so switching mounts
 * that card anew and neither the old link nor its "copied" note carries over to the other one.
 */
export function InviteScreen() {
  const [gift, setGift] = useState<keyof typeof LINKS>("off");
  // An error is not read here: the figures just stay away, while `OwnCode` reports the trouble
  // with its own link.
  const { value } = useLoaded(stats, { eachOpening: true });
  return (
    <>
      <OwnCode key={gift} gift={gift} />
      <Card>
        <Txt weight="700">{t("invite_gift_mode")}</Txt>
        <Seg
          items={[
            { key: "off", label: t("invite_gift_keep") },
            { key: "on", label: t("invite_gift_give") },
          ]}
          value={gift}
          onChange={setGift}
          testID="invite-gift"
        />
        <Txt size={FS.cap} dim>
          {t("invite_gift_hint")}
        </Txt>
      </Card>
      {value && <Figures stats={value} />}
      <FriendsCode />
    </>
  );
}

/**
 * Shows the code and link for one choice. Until the link is there, sharing and copying are
 * disabled and the place of the code says whether it is loading or has failed.
 */
function OwnCode({ gift }: { gift: keyof typeof LINKS }) {
  const c = usePalette();
  const { value: link, error } = useLoaded(LINKS[gift], { eachOpening: true });
  const its = useSource(stats).value;

  // The figures come first, then what came with the link. A 0 from the figures counts as an
  // answer: with 0 there and 7 in the link, `days` is 0 and the gift is not mentioned.
  const days = its?.welcome?.days ?? link?.welcome?.days ?? 0;
  // The figures may come later than the link or not at all; the empty object leaves both values
  // undefined, and the line about earning is then left out.
  const { inviterPoints: pts, milestoneKm: km } = its ?? {};
  const url = link?.url ?? "";
  const { isCopied, onPress } = useCopying(url);
  // Put together on pressing, from what is loaded by then: 7 days give the text with `d` as 7, 0
  // days the plain one.
  const message = () => (days > 0 ? t("invite_msg", { d: days, url }) : t("invite_msg_plain", { url }));
  return (
    <Card>
      <Txt size={FS.sm} dim>
        {t("invite_code_lbl")}
      </Txt>
      {link ? (
        <Txt selectable size={FS.xxl} weight="800" color={c.accent} testID="invite-code">
          {link.code}
        </Txt>
      ) : (
        <Txt testID="invite-code">{t(error ? "net_err" : "loading")}</Txt>
      )}
      {link && (
        <Txt size={FS.sm} dim numberOfLines={1}>
          {url.replace(/^[a-z]+:\/\//i, "")}
        </Txt>
      )}
      {days > 0 && <Txt size={FS.sm}>{t("referral_gift", { d: days })}</Txt>}
      {Boolean(pts && km) && gift === "off" && (
        <Txt size={FS.sm}>{t("referral_earn", { pts: pts ?? 0, km: km ?? 0 })}</Txt>
      )}
      <Btn
        lg
        block
        variant="primary"
        title={t("invite_share")}
        disabled={!link}
        onPress={() => void shareText(message())}
        testID="invite-share"
      />
      <Btn block title={t("invite_copy")} disabled={!link} onPress={onPress} testID="invite-copy" />
      <StatusLine text={isCopied ? t("copied") : null} tone="accent" />
    </Card>
  );
}

/**
 * The defaults stand in for counts the server left out. Arrivals are named only above 0, and
 * `unlock` shows either that it was reached or how much is left, with 0 for a missing number.
 */
function Figures({ stats: { invited = 0, arrived = 0, unlock } }: { stats: ReferralStats }) {
  return (
    <Card>
      <Txt>{t("invite_invited", { n: invited })}</Txt>
      {arrived > 0 && <Txt>{t("referral_arrived", { n: arrived })}</Txt>}
      {unlock && (
        <Txt dim>
          {unlock.got
            ? t("referral_unlock_got")
            : t("referral_unlock_left", { n: unlock.left ?? 0, d: unlock.days ?? 0 })}
        </Txt>
      )}
    </Card>
  );
}

/**
 * The field takes no more than this, so `parse` never gets a longer text.
 */
const CODE_CHARS = 60;

/** For who was invited and installed the app without the link. */
function FriendsCode() {
  const [typed, setTyped] = useState("");
  const { isBusy, said, run } = usePress();
  // Only a text that `parse` takes for a code is claimed. Anything else becomes "bad" without a
  // call to `claimCode`, and both ways end in a text from `CLAIM_KEY` on the status line.
  const apply = async (): Promise<Said> => {
    const link = parse(typed);
    const word = link?.type === "code" ? claimWord(await claimCode(link.code, "typed")) : "bad";
    return { text: t(CLAIM_KEY[word]), tone: "accent" };
  };
  return (
    <Card>
      <Txt weight="700">{t("invite_have_code")}</Txt>
      <View style={styles.line}>
        <Field
          value={typed}
          onChange={setTyped}
          placeholder={t("invite_code_ph")}
          autoCapitalize="none"
          autoCorrect={false}
          maxLength={CODE_CHARS}
          style={styles.field}
          testID="invite-typed"
        />
        <Btn
          title={t("invite_apply")}
          disabled={isBusy || !typed.trim()}
          onPress={() => void run(apply)}
          testID="invite-apply"
        />
      </View>
      <StatusLine {...said} testID="invite-said" />
    </Card>
  );
}

/**
 * `minWidth: 0` lets the field shrink below the width of its content, so the button keeps its
 * place in the row.
 */
const styles = StyleSheet.create({
  line: { flexDirection: "row", gap: SP.s2 },
  field: { flex: 1, minWidth: 0 },
});
