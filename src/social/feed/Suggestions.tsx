import { StyleSheet, View } from "react-native";
import { createLoader } from "../../core/loaded";
import { failed } from "../../core/server";
import { switches } from "../../core/switches";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, Card, ChipRow, Heading, IconBtn, Tap, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { hideSugPerson, setSugOff, sugHidden, sugOff } from "../suggestions";
import { follow, type PersonRow, suggest } from "./api";
import { changed } from "./changes";
import { openPerson } from "./openPerson";

const suggested = createLoader<readonly PersonRow[]>({
  async ask() {
    if (await sugOff()) return [];
    const [hidden, reply] = [await sugHidden(), await suggest()];
    return failed(reply) ? reply : (reply.people ?? []).filter(({ handle }) => !hidden.includes(handle));
  },
});

/** In the settings they can be had back. */
const TIMES = { changes: switches.sugOff.source };

const without = (handle: string): void =>
  suggested.change((people) => people.filter((person) => person.handle !== handle));

/** People whom the user may want to follow; nothing where there are none. */
export function Suggestions() {
  const { value: people } = useLoaded(suggested, TIMES);
  if (!people?.length) return null;
  const hideAll = () => {
    suggested.change(() => []);
    void setSugOff(true);
  };
  return (
    <Card testID="suggestions">
      <Heading title={t("sug_title")}>
        <IconBtn
          icon="x"
          label={t("sug_hide")}
          size={20}
          onPress={hideAll}
          style={styles.cross}
          testID="suggestions-hide"
        />
      </Heading>
      <Txt size={FS.sm} dim>
        {t("sug_hint")}
      </Txt>
      <ChipRow>
        {people.map((person) => (
          <Person key={person.handle} person={person} />
        ))}
      </ChipRow>
    </Card>
  );
}

function Person({ person: { handle, name, avatar, posts = 0, followers = 0 } }: { person: PersonRow }) {
  const nav = useNav();
  const { isBusy, run } = usePress();
  const show = () => openPerson(nav, handle);
  const start = () =>
    run(async () => {
      if (failed(await follow(handle))) return null;
      without(handle);
      changed();
      return null;
    });
  const hide = () => {
    without(handle);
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

const styles = StyleSheet.create({
  cross: { marginRight: -SP.s3, marginVertical: -SP.s2 },
  person: { width: 168, gap: SP.s2, justifyContent: "space-between" },
  about: { alignItems: "center", gap: 2 },
  hide: { position: "absolute", top: -SP.s2, right: 0 },
});
