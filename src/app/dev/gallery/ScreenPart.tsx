/*
 * Displays the larger building blocks of a screen: loading, empty and failed states, headed
 * sections, choices, tags and counters, and a surface that reports touches. Most of it is fixed
 * markup with empty handlers. The live parts keep their state in the component that draws them, so
 * nothing passes between the groups. The pieces get no palette as a prop here; a component that
 * needs a colour for itself reads it with usePalette.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { MENU } from "../../../navigation/menu";
import {
  Btn,
  Card,
  Chip,
  Chips,
  ChoiceRow,
  CountBadge,
  Field,
  Fold,
  Heading,
  Labelled,
  Link,
  MenuCard,
  Notice,
  Pair,
  ProgressBar,
  ScreenState,
  Seg,
  StatusLine,
  Tag,
  Tap,
  Txt,
} from "../../../ui/kit";
import { FS, SP, usePalette } from "../../../ui/theme";

/** What screens are put together from, around the pieces that answer to a finger. */
export function ScreenPart() {
  return (
    <>
      <States />
      <Sections />
      <Choosing />
      <Marks />
      <Holding />
    </>
  );
}

/**
 * One card for each form of ScreenState: busy, a text with an icon, a failure with a retry
 * handler, and a text with an action of its own. Among the status lines, one has no tone and the
 * last has an empty text, to show what the piece does with nothing to say. The handlers are empty,
 * so pressing retry or the action changes nothing here.
 */
function States() {
  return (
    <>
      <Card>
        <ScreenState busy />
      </Card>
      <Card>
        <ScreenState icon="star" text={t("fav_empty")} />
      </Card>
      <Card>
        <ScreenState icon="alert" text={t("net_err")} onRetry={() => {}} testID="failed" />
      </Card>
      <Card>
        <ScreenState icon="user" text={t("mk_err_login")} action={t("sf_login_btn")} onAction={() => {}} />
      </Card>
      <Card>
        <StatusLine tone="good" text={t("sf_reported")} />
        <StatusLine tone="danger" text={t("net_err")} />
        <StatusLine tone="accent" text={t("hs_in_wait")} />
        <StatusLine text={t("mk_renew_ok")} />
        <StatusLine text="" />
      </Card>
      <Notice icon="info" text={t("off_hint")} />
      <Notice tone="good" icon="check" text={t("mk_reserved_ok")} />
      <Notice tone="danger" icon="alert" text={t("mk_hidden_note")}>
        <Btn title={t("dm_retry")} />
      </Notice>
    </>
  );
}

/**
 * The captioned field is the one controlled input and is given a limit of 40 characters. The
 * segment control stays on "profile_off" because its handler is empty. The two pairs set short and
 * longer labels side by side, and the folds differ in their props: one starts open, the other is
 * given keeps.
 */
function Sections() {
  const [name, setName] = useState("");
  return (
    <Card>
      <Heading title={t("prof_sec_bio")} icon="user">
        <Link title={t("ev_descr_more")} onPress={() => {}} />
      </Heading>
      <Field caption={t("profile_name")} value={name} onChange={setName} maxLength={40} testID="caption" />
      <Labelled caption={t("profile_public")} note={t("profile_hint_private")}>
        <Seg
          items={["profile_off", "profile_on"].map((key) => ({ key, label: t(key) }))}
          value="profile_off"
          onChange={() => {}}
        />
      </Labelled>
      <Pair>
        <Btn block title={t("hs_accept")} variant="primary" />
        <Btn block title={t("hs_decline")} />
      </Pair>
      <Pair>
        <Btn block title={t("mk_reserve")} />
        <Btn block title={t("ev_rep_this_and_next")} variant="danger" />
      </Pair>
      <Fold title={t("presets_title")} startsOpen testID="fold">
        <Txt dim>{t("off_hint")}</Txt>
      </Fold>
      <Fold title={t("btn_workflow")} keeps>
        <Field placeholder={t("mail_addr_ph")} />
      </Fold>
    </Card>
  );
}

/**
 * Translation keys that double as the values of the choice; the initial reason in Choosing has to
 * be one of them, or nothing would start out selected.
 */
const REASONS = ["sf_reason_spam", "sf_reason_abuse", "sf_reason_illegal", "sf_reason_other"];

/**
 * One reason drives both chip rows and both lists, so a choice made in one of the four shows in
 * the others at once. The separate isOn belongs to the single bordered chip.
 */
function Choosing() {
  const [reason, setReason] = useState("sf_reason_abuse");
  const [isOn, setOn] = useState(true);
  // Labels are looked up during render and not beside REASONS, so they are translated anew
  // whenever this component renders. The list length also marks the last row: with four reasons
  // that is index 3.
  const items = REASONS.map((key) => ({ key, label: t(key) }));
  return (
    <>
      <Card>
        <Chips items={items} value={reason} onChange={setReason} testID="reason" />
        <Chips items={items} value={reason} onChange={setReason} look="bordered" />
        <View style={styles.line}>
          <Chip label={t("badge_live_cam")} look="bordered" on={isOn} onPress={() => setOn(!isOn)} />
          <Chip label={t("badge_discounts")} disabled />
        </View>
      </Card>
      {(["tick", "dot"] as const).map((mark) => (
        <MenuCard key={mark}>
          {items.map(({ key, label }, index) => (
            <ChoiceRow
              key={key}
              mark={mark}
              title={label}
              note={mark === "dot" && index === 1 ? t("off_hint") : undefined}
              on={key === reason}
              onPress={() => setReason(key)}
              last={index === items.length - 1}
            />
          ))}
        </MenuCard>
      ))}
    </>
  );
}

/**
 * The standalone counters get 0, 7 and 12, which covers nothing, one digit and two digits. Those
 * on a chip's corner get 9 and 10, the step from one digit to two. Shares are fractions of one, so
 * 0.38 stands for 38 percent.
 */
function Marks() {
  const c = usePalette();
  return (
    <Card>
      <View style={styles.line}>
        <Tag label={t("badge_discounts")} />
        <Tag label={t("badge_open_vacancies")} color={c.accent} />
        <Tag label={t("adc_st_live")} color={c.good} outline />
        <Tag label={t("adc_st_rejected")} color={c.danger} outline icon="x" />
      </View>
      <View style={styles.line}>
        {[0, 7, 12].map((count) => (
          <CountBadge key={count} count={count} />
        ))}
        {[9, 10].map((count) => (
          <View key={count}>
            <Chip label={t("dm_title")} icon="message" />
            <CountBadge count={count} onCorner />
          </View>
        ))}
      </View>
      <ProgressBar share={0.38} label={t("net_total")} />
      <ProgressBar share={0.95} color={c.danger} label={t("net_total")} />
      <ProgressBar share={0.6} height={3} label={t("net_total")} />
      <View style={styles.line}>
        {MENU.slice(0, 2).map(({ id, titleKey }) => (
          <Card key={id} onPress={() => {}} style={styles.tile}>
            <Txt weight="700">{t(titleKey)}</Txt>
          </Card>
        ))}
      </View>
    </Card>
  );
}

/** Tells what a finger does, in the order in which it is heard. */
function Holding() {
  const c = usePalette();
  const [heard, setHeard] = useState("");
  // Builds a handler for one kind of touch. The updater form appends to the latest value, so two
  // events that arrive before the next render are both kept; reading heard directly would lose the
  // first. From an empty string "down" gives " down", which trim cuts to "down", and a following
  // "up" gives "down up". The text grows until the component is mounted anew.
  const hear = (what: string) => () => setHeard((before) => `${before} ${what}`.trim());
  return (
    <Card>
      <Tap
        quiet
        delayLongPress={600}
        onPressIn={hear("down")}
        onPressOut={hear("up")}
        onPress={hear("press")}
        onLongPress={hear("held")}
        style={[styles.pad, { backgroundColor: c.card2 }]}
        testID="hold"
      >
        <Txt center>Touch or hold</Txt>
      </Tap>
      <Txt size={FS.sm} dim testID="heard">
        {heard}
      </Txt>
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: SP.s2 },
  tile: { flex: 1 },
  pad: { padding: SP.s4, borderRadius: SP.s2 },
});
