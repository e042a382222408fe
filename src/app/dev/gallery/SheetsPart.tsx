/*
 * Exercises the app's stacked sheets: opening one, several at once, and closing and reopening in
 * quick succession. SheetsPart holds the buttons and prints the current stack, while StackedSheets
 * mounts a ScreenSheet for each registered id and fills it with the same test content. The two are
 * joined through useNav, which supplies open, closeAll and the stack. Inside a sheet, Screen can
 * open the next one of the chain, raise sheets and popups of its own, or fail.
 */
import { memo, useState } from "react";
import { t } from "../../../i18n/engine";
import { MENU } from "../../../navigation/menu";
import { useNav } from "../../../navigation/NavContext";
import { ScreenSheet } from "../../../navigation/ScreenSheet";
import { SCREEN_IDS, type ScreenId } from "../../../navigation/screens";
import {
  Btn,
  Card,
  Chip,
  ChipRow,
  Field,
  MenuCard,
  MenuItem,
  Popup,
  Sheet,
  Txt,
  useSheetScrollTop,
} from "../../../ui/kit";
import { FS, type Palette } from "../../../ui/theme";

/** Opened one from the other. */
const CHAIN: readonly ScreenId[] = ["feed", "socialperson", "socialfollows"];

export function SheetsPart({ c }: { c: Palette }) {
  const { open, closeAll, stack } = useNav();
  return (
    <Card c={c}>
      <Txt
        c={c}
        dim
      >{`${SCREEN_IDS.length} sheets registered; on the stack: ${stack.map(({ id }) => id).join(", ") || "none"}`}</Txt>
      <Btn c={c} title="Open one" onPress={() => open("feed")} testID="open-one" />
      <Btn c={c} title="Open three at once" onPress={() => CHAIN.forEach(open)} testID="open-three" />
      <Btn
        c={c}
        title="Open, close and open again in mid-slide"
        onPress={() => {
          // The second call comes 400 ms after the first and the third 120 ms after that, so the
          // sheet is asked to return shortly after it was told to go. The delays count from the
          // press, not from the end of a movement.
          open("feed");
          setTimeout(closeAll, 400);
          setTimeout(() => open("feed"), 520);
        }}
        testID="reopen"
      />
    </Card>
  );
}

/**
 * Gives one screen a long hint as its title, takes the menu's title for the others, and falls back
 * to the bare id for screens that have no menu entry.
 */
function titleOf(id: ScreenId): string {
  if (id === "socialperson") return t("off_hint");
  const entry = MENU.find((one) => one.id === id);
  return entry ? t(entry.titleKey) : id;
}

/** One sheet for every screen of the app, as the root has them. */
export function StackedSheets({ c }: { c: Palette }) {
  // One flag is passed to all the sheets, but only "feed" gets a refresh handler, so a pull there
  // is what sets it. The timer ends the refresh after 1.5 seconds; nothing is loaded.
  const [refreshing, setRefreshing] = useState(false);
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), 1500);
  };
  return SCREEN_IDS.map((id) => (
    <ScreenSheet
      key={id}
      id={id}
      c={c}
      title={titleOf(id)}
      onRefresh={id === "feed" ? refresh : undefined}
      refreshing={refreshing}
      footer={
        id === "socialperson" && <Btn c={c} block variant="primary" title={t("dm_title")} icon="message" />
      }
    >
      <Screen c={c} id={id} />
    </ScreenSheet>
  ));
}

/**
 * The state belongs to one instance, so what is typed or opened in one sheet doesn't show in
 * another. The id is worked into most testIDs, since many of these screens can be mounted
 * together.
 */
function Screen({ c, id }: { c: Palette; id: ScreenId }) {
  const { open, closeAll } = useNav();
  const scrollToTop = useSheetScrollTop();
  const [text, setText] = useState("");
  const [isPicking, setPicking] = useState(false);
  const [isInviting, setInviting] = useState(false);
  const [isAsking, setAsking] = useState(false);
  const [isBroken, setBroken] = useState(false);
  // Thrown during render, because React error boundaries catch errors from rendering but not from
  // event handlers; the button therefore just sets the flag. The check stands after the hooks,
  // which keeps their order the same in each render.
  if (isBroken) throw new Error("Broken on purpose");
  // From "feed" this is "socialperson", and from "socialfollows" it is undefined, so no button is
  // drawn. For an id outside the chain indexOf gives -1, the sum is 0, and the button leads to
  // "feed".
  const next = CHAIN[CHAIN.indexOf(id) + 1];
  return (
    <>
      <ChipRow>
        {MENU.slice(0, 9).map(({ id: entry, titleKey }) => (
          <Chip key={entry} c={c} label={t(titleKey)} testID={`chip-${entry}-${id}`} />
        ))}
      </ChipRow>
      <Field c={c} value={text} onChange={setText} placeholder={t("mail_addr_ph")} testID={`text-${id}`} />
      {next && <Btn c={c} title={`Open ${next}`} onPress={() => open(next)} testID={`open-${next}`} />}
      <Btn c={c} title="A sheet of its own" onPress={() => setPicking(true)} testID={`pick-${id}`} />
      <Btn c={c} title="Another" onPress={() => setInviting(true)} testID={`invite-${id}`} />
      <Btn
        c={c}
        title="A popup, and soon a screen"
        onPress={() => {
          // The popup is still open when the screen is asked for 800 ms later, unless it was
          // closed by hand before that.
          setAsking(true);
          // As a message from outside would open one.
          setTimeout(() => open("eventpage"), 800);
        }}
        testID={`popup-${id}`}
      />
      <Popup c={c} open={isAsking} onClose={() => setAsking(false)} label={t("sign_out_confirm")}>
        <Txt c={c}>{t("sign_out_confirm")}</Txt>
      </Popup>
      <Btn c={c} title="Close all" variant="ghost" onPress={closeAll} />
      <Btn c={c} title="Break this screen" onPress={() => setBroken(true)} testID={`break-${id}`} />
      {Array.from({ length: 40 }, (_, index) => (
        <Entry key={index} c={c} place={index + 1} />
      ))}
      <Btn c={c} title="A sheet of its own" onPress={() => setPicking(true)} testID={`pick-${id}-last`} />
      <Btn c={c} title="To the top" onPress={scrollToTop} testID={`top-${id}`} />
      <Sheet c={c} open={isPicking} onClose={() => setPicking(false)} title={t("chip_all")}>
        <Btn c={c} title="The other" onPress={() => setInviting(true)} testID="invite-from-pick" />
        <MenuCard c={c}>
          {MENU.map(({ id: entry, titleKey, icon }) => (
            <MenuItem key={entry} c={c} icon={icon} title={t(titleKey)} onPress={() => setPicking(false)} />
          ))}
        </MenuCard>
      </Sheet>
      <Sheet c={c} open={isInviting} onClose={() => setInviting(false)} title={t("invite_title")} />
    </>
  );
}

/**
 * Forty of these make a screen long enough to scroll. As typing in the field above renders Screen
 * again on every change, memo spares the entries while c is the same object and place the same
 * number.
 */
const Entry = memo(function Entry({ c, place }: { c: Palette; place: number }) {
  return (
    <Card c={c}>
      <Txt c={c} size={FS.md} weight="700">{`${place}. ${t("btn_standing")}`}</Txt>
      <Txt c={c} dim>
        {t("off_hint")}
      </Txt>
    </Card>
  );
});
