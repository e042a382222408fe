/*
 * Lays out the basic controls of the kit in their variants, one card to a subject, with the
 * palette handed down from the caller as c. Controls that need a value to answer to a finger keep
 * it in local state inside their own card, so the cards don't influence one another. Others get a
 * fixed value and an empty handler, or none, and are there for their look. Labels come mostly from
 * existing translation keys, picked for their text and not for their meaning in the app.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import { MENU } from "../../../navigation/menu";
import { CatPicker } from "../../../places/CatPicker";
import {
  Btn,
  Card,
  Check,
  Chip,
  ChipRow,
  Field,
  IconBtn,
  MenuCard,
  MenuItem,
  Popup,
  Row,
  Seg,
  showDialog,
  ToggleRow,
  Txt,
} from "../../../ui/kit";
import { FS, FS_HUD, type Palette, R, SP } from "../../../ui/theme";
import { AdBadge } from "../../../ui/widgets/AdBadge";
import { BusinessContactButtons } from "../../../ui/widgets/BusinessContactButtons";
import { Eq } from "../../../ui/widgets/Eq";
import { LimitSign } from "../../../ui/widgets/LimitSign";
import { ResilientImage } from "../../../ui/widgets/ResilientImage";

const CONTACTS = {
  phone: "+66 81 234 5678",
  whatsapp: "+66 81 234 5678",
  telegram: "@pier",
  line: "@pier",
  wechat: "pier",
  email: "pier@example.com",
  instagram: "@pier",
  website: "pier.example",
};
/**
 * These names serve as the variant, the React key and the end of the testID, so renaming one also
 * changes an id such as "btn-primary". Without as const they would widen to string and no longer
 * fit a narrow variant type.
 */
const VARIANTS = ["primary", "soft", "ghost", "danger"] as const;

export function PiecesPart({ c }: { c: Palette }) {
  return (
    <>
      <Buttons c={c} />
      <Texts c={c} />
      <Choices c={c} />
      <Fields c={c} />
      <Menu c={c} />
      <Widgets c={c} />
      <Questions c={c} />
    </>
  );
}

/**
 * Each variant gets a row of three: plain, disabled and with an icon, which makes twelve buttons
 * for the four variants. The two below them try the large block form and the left-aligned one with
 * a longer text. No button here has an onPress.
 */
function Buttons({ c }: { c: Palette }) {
  return (
    <Card c={c}>
      {VARIANTS.map((variant) => (
        <View key={variant} style={styles.wrap}>
          <Btn c={c} title={t("mail_send_code")} variant={variant} testID={`btn-${variant}`} />
          <Btn c={c} title={t("cancel")} variant={variant} disabled />
          <Btn c={c} title={t("invite_title")} variant={variant} icon="gift" />
        </View>
      ))}
      <Btn c={c} title={t("invite_title")} variant="primary" icon="nav" lg block />
      <Btn c={c} title={t("back_exit_hint")} icon="info" left block />
    </Card>
  );
}

/**
 * Sizes run from the largest to the smallest while the weight falls by 100 a step and stops at
 * 400: xxl gets 800, xl 700, lg 600, md 500, and base, sm and cap stay at 400. Dimming begins at
 * index 5, so sm and cap are dim and base is not. The weight is turned into a string because React
 * Native text styles take weights like "800" in that form.
 */
function Texts({ c }: { c: Palette }) {
  return (
    <Card c={c}>
      {(["xxl", "xl", "lg", "md", "base", "sm", "cap"] as const).map((size, index) => (
        <Txt key={size} c={c} size={FS[size]} weight={String(800 - 100 * Math.min(index, 4))} dim={index > 4}>
          {t("btn_standing")}
        </Txt>
      ))}
      <Txt c={c} dim>
        {t("off_hint")}
      </Txt>
      <Txt c={c} size={FS_HUD.navEta} weight="800" fit={0.7}>
        {t("off_title")}
      </Txt>
      <Row c={c} k={t("btn_trips")} v="1 284" />
      <Row c={c} k={t("off_title")} v={t("off_hint")} />
    </Card>
  );
}

/**
 * The first segment control, the two toggles and the first two checks are live. Toggles and checks
 * come in pairs over one boolean, the second of each pair showing the opposite and negating what
 * it reports, so both sides of a pair move at one touch.
 */
function Choices({ c }: { c: Palette }) {
  // The state holds a translation key, which is at once the key of the segment and the source of
  // its label, so the starting value has to be one of the keys listed below.
  const [scheme, setScheme] = useState("theme_auto");
  const [isOn, setOn] = useState(true);
  const [isChecked, setChecked] = useState(true);
  // The later segment controls and the last two checks are pinned to a constant value with a
  // handler that does nothing, so a press leaves them as they are. In the chip row the slice takes
  // menu entries 8 to 17; index 1 there, entry 9 of the menu, is the one switched on, and icons go
  // to the even positions.
  return (
    <Card c={c}>
      <Seg
        c={c}
        items={["theme_dark", "theme_light", "theme_auto"].map((key) => ({ key, label: t(key) }))}
        value={scheme}
        onChange={setScheme}
        testID="scheme"
      />
      <Seg
        c={c}
        items={["mk_sort_new", "mk_sort_near", "mk_sort_price_asc"].map((key) => ({ key, label: t(key) }))}
        value="mk_sort_near"
        onChange={() => {}}
      />
      <Seg
        c={c}
        items={["btn_standing", "btn_listen_settings", "btn_workflow"].map((key) => ({ key, label: t(key) }))}
        value="btn_workflow"
        onChange={() => {}}
      />
      <ToggleRow
        c={c}
        title={t("off_title")}
        note={t("off_hint")}
        value={isOn}
        onChange={setOn}
        testID="toggle"
      />
      <ToggleRow c={c} title={t("drw_webcams")} value={!isOn} onChange={(value) => setOn(!value)} />
      <View style={[styles.wrap, styles.apart]}>
        <Check c={c} label={t("ev_title")} value={isChecked} onChange={setChecked} testID="check" />
        <Check c={c} label={t("catalog_title")} value={!isChecked} onChange={(value) => setChecked(!value)} />
        <Check c={c} label={t("chip_all")} value={false} mixed onChange={() => {}} />
        <Check c={c} name="Without a label" value onChange={() => {}} />
      </View>
      <ChipRow>
        {MENU.slice(8, 18).map(({ id, titleKey, icon }, index) => (
          <Chip key={id} c={c} label={t(titleKey)} on={index === 1} icon={index % 2 ? undefined : icon} />
        ))}
      </ChipRow>
    </Card>
  );
}

/**
 * The first field and the multiline one share text, so typing in either shows in both. The secure
 * field has a fixed value and no handler, and the read-only one can't be edited. An empty cat is
 * the starting choice of the picker.
 */
function Fields({ c }: { c: Palette }) {
  const [text, setText] = useState("");
  const [cat, setCat] = useState("");
  return (
    <Card c={c}>
      <Field c={c} value={text} onChange={setText} placeholder={t("mail_addr_ph")} testID="field" />
      <Field c={c} value="1234" secure label="PIN" />
      <Field c={c} value={t("invite_title")} editable={false} label="Read-only" />
      <Field c={c} value={text} onChange={setText} placeholder={t("off_hint")} multiline />
      <CatPicker c={c} title={t("place_f_cat")} value={cat} onChange={setCat} allowNone customKey="custom" />
    </Card>
  );
}

/**
 * The index 4 that marks the last item belongs to the slice of five: change one and the other must
 * follow, or the mark lands on the wrong item or on none.
 */
function Menu({ c }: { c: Palette }) {
  return (
    <MenuCard c={c}>
      {MENU.slice(0, 5).map(({ id, titleKey, icon }, index) => (
        <MenuItem
          key={id}
          c={c}
          icon={icon}
          title={t(titleKey)}
          note={index === 1 ? t("off_hint") : undefined}
          last={index === 4}
        />
      ))}
    </MenuCard>
  );
}

function Widgets({ c }: { c: Palette }) {
  // Handed to ResilientImage as its fallback. It shares the picture style with the image, so the
  // round 44 by 44 space is the same whichever of the two is drawn.
  const initial = (
    <View style={[styles.picture, styles.initial, { backgroundColor: c.card2 }]}>
      <Txt c={c} color={c.accent} weight="800">
        A
      </Txt>
    </View>
  );
  return (
    <Card c={c}>
      <View style={[styles.wrap, styles.middle]}>
        <Eq color={c.accent} muted={c.muted} on />
        <Eq color={c.accent} muted={c.muted} on={false} />
        <Eq color={c.accent} muted={c.muted} on={false} isMuted />
        <LimitSign value={90} />
        <LimitSign value={110} size={40} />
        <ResilientImage uri="/missing.png" fallbackComponent={initial} style={styles.picture} />
        <View>
          <AdBadge c={c} />
        </View>
        <IconBtn c={c} icon="x" label={t("close")} />
        <IconBtn c={c} icon="more" label="More" disabled />
      </View>
      <BusinessContactButtons c={c} contacts={CONTACTS} />
    </Card>
  );
}

/**
 * Dialogs are opened by a call to showDialog and report through the callbacks of their buttons,
 * while the popup is a component whose visibility lives in isAtFoot. The answer text is shown once
 * a dialog button has been pressed and is overwritten by the next one; the popup does not touch
 * it.
 */
function Questions({ c }: { c: Palette }) {
  const [isAtFoot, setAtFoot] = useState(false);
  const [answer, setAnswer] = useState("");
  // Takes the text now and returns the handler that stores it later. With a plain setAnswer(text)
  // in the button lists, the answer would be set while the dialog was being opened and not when a
  // button was pressed.
  const say = (text: string) => () => setAnswer(text);
  const ask = () =>
    showDialog(t("drw_sign_out"), t("sign_out_confirm"), [
      { text: t("cancel"), style: "cancel", onPress: say("cancel") },
      { text: t("drw_sign_out"), style: "destructive", onPress: say("out") },
    ]);
  // Three mapped entries and the cancel entry make the four buttons. Each mapped button answers
  // with its translation key, so the line below shows "ev_title" and not the translated label.
  const choose = () =>
    showDialog(t("sf_blocked_title"), "", [
      ...["ev_title", "catalog_title", "drw_webcams"].map((key) => ({ text: t(key), onPress: say(key) })),
      { text: t("cancel"), style: "cancel" as const, onPress: say("cancel") },
    ]);
  return (
    <Card c={c}>
      <View style={styles.wrap}>
        <Btn c={c} title="Two buttons" onPress={ask} testID="ask" />
        <Btn c={c} title="Four buttons" onPress={choose} testID="choose" />
        <Btn c={c} title="No buttons" onPress={() => showDialog(t("drw_sign_out"), t("sign_out_trip"))} />
        <Btn c={c} title="From the foot" onPress={() => setAtFoot(true)} testID="foot" />
      </View>
      {answer ? (
        <Txt c={c} dim testID="answer">
          {answer}
        </Txt>
      ) : null}
      <Popup
        c={c}
        place="foot"
        open={isAtFoot}
        onClose={() => setAtFoot(false)}
        label={t("invite_title")}
        footer={<Btn c={c} block variant="primary" title={t("ok")} onPress={() => setAtFoot(false)} />}
      >
        <Txt c={c} size={FS.lg} weight="800">
          {t("invite_title")}
        </Txt>
        <Txt c={c} dim>
          {t("off_hint")}
        </Txt>
        <Field c={c} placeholder={t("mail_addr_ph")} />
      </Popup>
    </Card>
  );
}

/**
 * These are combined in arrays after wrap, where the later style wins: middle replaces the gap of
 * s2 with s4 in both directions, while apart widens just the space between columns and leaves s2
 * between the rows.
 */
const styles = StyleSheet.create({
  wrap: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
  apart: { columnGap: SP.s4 },
  middle: { alignItems: "center", gap: SP.s4 },
  picture: { width: 44, height: 44, borderRadius: R.pill },
  initial: { alignItems: "center", justifyContent: "center" },
});
