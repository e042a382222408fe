// Whom the user follows, who follows them, and whom they blocked.

import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import type { Loaded } from "../../core/screens/loaded";
import { type TextKey, t } from "../../i18n/engine";
import { followsHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { useHandoff } from "../../navigation/ScreenSheet";
import { Btn, Card, List, ScreenState, StatusLine, Txt, useLoaded, usePress } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { Avatar } from "../../ui/widgets/Avatar";
import { follows, type PersonRow } from "./api";
import * as changes from "./changes";
import { errText } from "./errTexts";
import { nameOf, openPerson } from "./openPerson";
import { blockedPeople, letIn, peopleBy } from "./people";

/**
 * One object for both lists, and the same on every draw.
 */
const TIMES = { changes };

/** It fills its sheet. */
export function SocialFollows() {
  // Opened without a handoff, the sheet shows the followers.
  const kind = useHandoff(followsHandoff) ?? "followers";
  // The initializer runs once per mount, so redraws keep the same list and what it has loaded. It
  // also fixes `kind` for as long as the sheet is mounted.
  const [list] = useState(() => peopleBy(() => follows(kind)));
  const nav = useNav();
  return (
    <People
      its={useLoaded(list, TIMES)}
      onRetry={() => void list.load()}
      emptyKey="sf_list_empty"
      draw={(person) => <PersonTile person={person} onPress={() => openPerson(nav, person.handle)} />}
    />
  );
}

/** It fills its sheet. */
export function SocialBlocked() {
  // This list is shared by the module and outlives the sheet, unlike the one `SocialFollows` makes
  // for itself.
  const its = useLoaded(blockedPeople, TIMES);
  // One `isBusy` for all rows: while one person is being unblocked, the other buttons wait too.
  const { isBusy, said, run, hush } = usePress();
  const open = ({ handle }: PersonRow) =>
    run(async () => {
      const refusal = await letIn(handle);
      // `letIn` gives back a refusal or nothing; nothing passes through as it is, and no text is
      // shown.
      return refusal && { text: errText(refusal), tone: "danger" };
    });
  return (
    <People
      its={its}
      onRetry={() => void blockedPeople.load()}
      emptyKey="sf_blocked_empty"
      header={<SendSaid said={said} onSignedIn={hush} testID="blocked-said" />}
      draw={(person) => (
        <PersonTile person={person}>
          <Btn
            title={t("sf_unblock")}
            disabled={isBusy}
            onPress={() => void open(person)}
            testID={`unblock-${person.handle}`}
          />
        </PersonTile>
      )}
    />
  );
}

interface PeopleProps {
  its: Loaded<readonly PersonRow[]>;
  onRetry: () => void;
  emptyKey: TextKey;
  /**
   * Stands above the list's own error line, and stays when the list is empty.
   */
  header?: React.ReactElement;
  draw: (person: PersonRow) => React.ReactNode;
}

/**
 * Both sheets draw through this. With rows on screen an error is only a line above them. Without
 * rows it takes their place and offers another try, even if an empty list had been loaded before.
 * While a new try runs, a loaded empty list shows its empty text, and a list never loaded shows
 * the busy sign. Handles serve as keys, so each may occur only once in a list.
 */
function People({ its: { value, error, isLoading }, onRetry, emptyKey, header, draw }: PeopleProps) {
  return (
    <List
      items={value ?? []}
      keyOf={({ handle }) => handle}
      renderItem={draw}
      gap={SP.s2}
      header={
        <>
          {header}
          <StatusLine text={error && value?.length ? errText(error) : null} tone="danger" />
        </>
      }
      empty={
        error && !isLoading ? (
          <ScreenState text={errText(error)} onRetry={onRetry} />
        ) : value ? (
          <ScreenState icon="users" text={t(emptyKey)} testID="people-empty" />
        ) : (
          <ScreenState busy />
        )
      }
      testID="people"
    />
  );
}

interface PersonTileProps {
  person: PersonRow;
  /**
   * Left out where the tile holds a button of its own, as among the blocked; the card then gets no
   * `onPress` at all.
   */
  onPress?: () => void;
  children?: React.ReactNode;
}

/**
 * The handle has its own line only when there is a name; otherwise the tile has just the one line
 * from `nameOf`.
 */
function PersonTile({ person, onPress, children }: PersonTileProps) {
  const { handle, name, avatar } = person;
  return (
    <Card style={styles.tile} {...(onPress && { onPress })} testID={`person-${handle}`}>
      <Avatar url={avatar} name={name || handle} />
      <View style={styles.names}>
        <Txt weight="700" numberOfLines={1}>
          {nameOf(person)}
        </Txt>
        {name ? (
          <Txt size={FS.sm} dim numberOfLines={1}>
            @{handle}
          </Txt>
        ) : null}
      </View>
      {children}
    </Card>
  );
}

/**
 * `names` takes the free width, which keeps `children` at the end of the row and cuts long names
 * short.
 */
const styles = StyleSheet.create({
  tile: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  names: { flex: 1 },
});
