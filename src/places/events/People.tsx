/*
 * Shows people of an event as a titled card of rows, the first five at once and the rest on
 * request. A touch on a row hands the person's handle over and then opens their page. That step is
 * a hook of its own, so other screens can lead to a person in the same way.
 */
import { StyleSheet } from "react-native";
import { t } from "../../i18n/engine";
import { personHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { Card, FirstOf, Heading, Tap, Txt } from "../../ui/kit";
import { FS, SP, TAP } from "../../ui/theme";
import type { EventPerson } from "./api";
import { personLabel } from "./data/kinds";

interface PeopleProps {
  title: string;
  people: readonly EventPerson[] | undefined;
  testID: string;
}

/** Those who come, each with a way to their page. */
export function People({ title, people = [], testID }: PeopleProps) {
  // Undefined becomes an empty list through the default above, so people not loaded yet and nobody
  // at all both leave out the whole card, heading included.
  if (people.length === 0) return null;
  return (
    <Card testID={testID}>
      <Heading title={title} />
      <FirstOf
        items={people}
        first={5}
        keyOf={({ handle }) => handle}
        draw={(person) => <Guest person={person} />}
      />
    </Card>
  );
}

export function useOpenPerson(): (handle: string) => void {
  const { open } = useNav();
  return (handle) => {
    // The handle is set before the page opens, since `open` itself is given only the page's name.
    personHandoff.set(handle);
    open("socialperson");
  };
}

/**
 * Any state but "going", even a missing one, reads as maybe.
 */
function Guest({ person }: { person: EventPerson }) {
  const openPerson = useOpenPerson();
  return (
    <Tap onPress={() => openPerson(person.handle)} style={styles.person}>
      <Txt weight="600" style={styles.name}>
        {personLabel(person)}
      </Txt>
      <Txt size={FS.sm} dim>
        {t(person.state === "going" ? "ev_going" : "ev_maybe")}
      </Txt>
    </Tap>
  );
}

const styles = StyleSheet.create({
  person: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s3 },
  name: { flex: 1 },
});
