/*
 * Offers people to follow as a row of small cards that can be followed or hidden one by one, or
 * put away all together. The cards come from the shared suggestedPeople loader, less those whom
 * useLeft takes out. Following or hiding drops a person from that shared list, so the row closes
 * up without being asked for again. Each card keeps its own busy state, and a running request on
 * one leaves the others usable.
 */
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { switches } from "../../core/kept/switches";
import { refusalUnless } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, Card, ChipRow, Heading, IconBtn, Tap, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP, usePalette } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { hideSugPerson, setSugOff } from "../suggestions";
import { follow, type PersonRow } from "./api";
import { changed } from "./changes";
import { useLeft } from "./gone";
import { openPerson } from "./openPerson";
import { dropSuggested, suggestedPeople } from "./suggestedPeople";

/** Nobody leafs through more; the next ones follow when some of them go. */
const SHOWN = 20;

/** In the settings they can be had back. */
const TIMES = { changes: switches.sugOff.source };

const handlesOf = ({ handle }: PersonRow): readonly string[] => [`@${handle}`];

/** People whom the user may want to follow; nothing where there are none. */
export function Suggestions() {
  const c = usePalette();
  const { value, atMs, isLoading } = useLoaded(suggestedPeople, TIMES);
  const people = useLeft(value, atMs, handlesOf);
  // Switched off, the block is gone at once. Otherwise a loaded list shows it only if somebody is
  // left in it, and with nothing loaded it is there just while loading, so a failed load leaves no
  // empty card behind.
  const isOff = useSource(switches.sugOff.source);
  // Its room is kept while it loads, or the posts below would move away under the finger.
  if (isOff || !(people ? people.length > 0 : isLoading)) return null;
  return (
    <Card testID="suggestions">
      <Heading title={t("sug_title")}>
        <IconBtn
          icon="x"
          label={t("sug_hide")}
          size={20}
          onPress={() => void setSugOff(true)}
          style={styles.cross}
          testID="suggestions-hide"
        />
      </Heading>
      <Txt size={FS.sm} dim>
        {t("sug_hint")}
      </Txt>
      <View style={styles.people}>
        {people ? (
          <ChipRow>
            {people.slice(0, SHOWN).map((person) => (
              <Person key={person.handle} person={person} />
            ))}
          </ChipRow>
        ) : (
          <ActivityIndicator color={c.muted} />
        )}
      </View>
    </Card>
  );
}

/**
 * Missing counts are drawn as 0, and a missing name gives way to the handle.
 */
function Person({ person: { handle, name, avatar, posts = 0, followers = 0 } }: { person: PersonRow }) {
  const nav = useNav();
  const { isBusy, run } = usePress();
  const show = () => openPerson(nav, handle);
  // Nothing is dropped before the follow is settled, so after a refusal the card stays and can be
  // pressed again.
  const start = () =>
    run(async () => {
      // Says whether the person is missing from the suggestions it is given. An empty list also
      // counts, since every holds for no entries.
      const isGone = (people: readonly PersonRow[]) => people.every((one) => one.handle !== handle);
      if (await refusalUnless(await follow(handle), suggestedPeople, isGone)) return null;
      dropSuggested(handle);
      changed();
      return null;
    });
  // The card goes first and the request is not waited for, so hiding feels immediate even on a
  // slow network.
  const hide = () => {
    dropSuggested(handle);
    void hideSugPerson(handle);
  };
  return (
    <View style={styles.person} testID={`suggested-${handle}`}>
      <Tap role="link" onPress={show} label={name || handle} style={styles.about}>
        <Avatar url={avatar} name={name || handle} size={96} />
        <Txt weight="700" center numberOfLines={1}>
          {name || handle}
        </Txt>
        <Txt size={FS.sm} dim center numberOfLines={1}>
          @{handle}
        </Txt>
        <Txt size={FS.cap} dim center numberOfLines={2}>
          {t("sug_stats", { posts, followers })}
        </Txt>
      </Tap>
      <Btn
        block
        title={t("sug_follow")}
        disabled={isBusy}
        onPress={() => void start()}
        testID={`follow-${handle}`}
      />
      <IconBtn
        icon="x"
        label={t("sug_hide_one")}
        size={16}
        onPress={hide}
        style={styles.hide}
        testID={`hide-${handle}`}
      />
    </View>
  );
}

/**
 * The minimum height holds the row's room while the spinner stands in it. The cross on a card is
 * placed absolutely, so it takes no room from the picture and the texts.
 */
const styles = StyleSheet.create({
  people: { minHeight: 210, justifyContent: "center" },
  cross: { marginRight: -SP.s3, marginVertical: -SP.s2 },
  person: { width: 168, gap: SP.s2, justifyContent: "space-between" },
  about: { alignItems: "center", gap: 2 },
  hide: { position: "absolute", top: -SP.s2, right: 0 },
});
