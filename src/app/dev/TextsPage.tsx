// Every text of the app in each language as the screens show it and as the voice speaks it. Search
// takes a key or any words of any language.
import { memo, useDeferredValue, useMemo, useRef, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { EXTRA_LANGS, LANGS, type Lang, type UiLang } from "../../core/language";
import { speak, textIn } from "../../i18n/engine";
import { texts } from "../../i18n/texts";
import { serverNames } from "../../i18n/texts/serverNames";
import { Card, Chip, Field, Txt } from "../../ui/kit";
import { FS, type Palette, SP } from "../../ui/theme";

/**
 * All that a card shows and all that the search looks at, worked out once per key so that typing
 * only has to filter.
 */
interface Entry {
  key: string;
  texts: readonly { code: UiLang; text: string; isLong: boolean }[];
  /** Where the voice gets another text than the screens. */
  spoken: readonly { code: Lang; text: string }[];
  /** Languages that are spoken as they are written. */
  spokenAlike: readonly Lang[];
  /**
   * True when at least one language is much longer than English; the filter chip goes by this.
   */
  hasLong: boolean;
  /**
   * Key, written texts and spoken texts in lower case, one per line. A query has to be put in
   * lower case too before it is compared.
   */
  searched: string;
}

/** Marks above and below letters take no width. */
const widthOf = (text: string): number => text.replace(/\p{M}/gu, "").length;
/**
 * Both limits have to be passed. The 8 keeps short words out: against a width of 4, a width of 10
 * is over 6 but not over 12, so it passes as normal, while 13 is marked. For long texts the factor
 * decides: against 40 it takes more than 60.
 */
const isMuchLonger = (text: string, than: string): boolean =>
  widthOf(text) > widthOf(than) * 1.5 && widthOf(text) > widthOf(than) + 8;

/**
 * The brackets around the whole pattern make split keep the placeholders, which then always have
 * odd indexes: "In {n} m" becomes "In ", "{n}", " m". Two placeholders side by side get an empty
 * text between them, so the rule still holds. spokenForm and Line both rely on it.
 */
const PLACEHOLDER = /(\{\w+\})/;

/** Placeholders mostly stand for numbers, by which the rewrite goes: a number stands there meanwhile. */
function spokenForm(text: string, code: Lang): string {
  const parts = text.split(PLACEHOLDER);
  // The index makes the number differ for each placeholder, so that each one can be found again
  // afterwards: index 1 gives 73001, index 3 gives 73003.
  const numberAt = (index: number) => `${73_000 + index}`;
  const isHole = (index: number) => index % 2 === 1;
  const spoken = speak(parts.map((part, index) => (isHole(index) ? numberAt(index) : part)).join(""), code);
  // Puts the placeholders back where their numbers are found. With "In {n} m" the voice rewrite
  // sees "In 73001 m", and 73001 turns into {n} again. Where the rewrite changed the number
  // itself, nothing is found and its spoken form stays in the text.
  return parts.reduce(
    (all, part, index) => (isHole(index) ? all.replace(numberAt(index), part) : all),
    spoken,
  );
}

function entryOf(key: string): Entry {
  // English is the measure for length. If a key has no English text, none of its languages is
  // marked as long.
  const english = textIn("en", key);
  const texts = [...LANGS, ...EXTRA_LANGS].flatMap((code) => {
    const text = textIn(code, key);
    // The server writes some names in the content languages itself.
    if (text === undefined) return [];
    return { code, text, isLong: english !== undefined && isMuchLonger(text, english) };
  });
  const spoken: Entry["spoken"][number][] = [];
  const spokenAlike: Lang[] = [];
  // Only these languages are looked at for the voice; the extra ones appear among the written
  // texts alone.
  for (const code of LANGS) {
    const written = textIn(code, key);
    if (written === undefined) continue;
    const text = spokenForm(written, code);
    // The comparison works because spokenForm gives back the very same text, placeholders
    // included, when the rewrite changes nothing.
    if (text === written) spokenAlike.push(code);
    else spoken.push({ code, text });
  }
  const searched = [key, ...texts.map(({ text }) => text), ...spoken.map(({ text }) => text)];
  return {
    key,
    texts,
    spoken,
    spokenAlike,
    hasLong: texts.some(({ isLong }) => isLong),
    searched: searched.join("\n").toLowerCase(),
  };
}

/**
 * The tables of texts are functions and have to be called, while the server names are a plain
 * table. Keys are not checked for repeats, so a key may stand in one table only: the list uses it
 * as the identity of its row.
 */
function allEntries(): Entry[] {
  const keys = [...texts.map((file) => file()), serverNames].flatMap((rows) => Object.keys(rows));
  return keys.sort().map(entryOf);
}

/**
 * The language code turns red for a text that is much longer than English. Placeholders, the parts
 * with odd indexes, get the accent colour.
 */
function Line({ code, text, isLong, c }: { code: string; text: string; isLong?: boolean; c: Palette }) {
  return (
    <View style={styles.line}>
      <Txt c={c} size={FS.sm} color={isLong ? c.danger : c.muted} weight="700" style={styles.code}>
        {code}
      </Txt>
      <Txt c={c} size={FS.sm} style={styles.text} selectable>
        {text.split(PLACEHOLDER).map((part, index) =>
          index % 2 ? (
            <Txt key={index} c={c} size={FS.sm} color={c.accent} weight="700">
              {part}
            </Txt>
          ) : (
            part
          ),
        )}
      </Txt>
    </View>
  );
}

/**
 * Entries are made once and keep their identity, so with an unchanged palette memo spares the
 * cards that stay in the list from being drawn again while somebody types.
 */
const EntryCard = memo(function EntryCard({ entry, c }: { entry: Entry; c: Palette }) {
  return (
    <Card c={c} style={styles.card}>
      <Txt c={c} size={FS.sm} weight="700" selectable>
        {entry.key}
      </Txt>
      {entry.texts.map(({ code, text, isLong }) => (
        <Line key={code} code={code} text={text} isLong={isLong} c={c} />
      ))}
      {entry.spoken.map(({ code, text }) => (
        <Line key={code} code={`${code} ♪`} text={text} c={c} />
      ))}
      {entry.spokenAlike.length > 0 && (
        <Txt c={c} size={FS.cap} dim>{`♪ as written: ${entry.spokenAlike.join(", ")}`}</Txt>
      )}
    </Card>
  );
});

export function TextsPage({ c }: { c: Palette }) {
  // Goes through all keys and languages, which is too much for every render. It needs no renewal
  // on a change of language, since textIn is told the language each time.
  const entries = useMemo(allEntries, []);
  const list = useRef<FlatList<Entry>>(null);
  const [query, setQuery] = useState("");
  const [onlyLong, setOnlyLong] = useState(false);
  // The field answers at once, the list follows when there is time.
  const wanted = useDeferredValue(query).trim().toLowerCase();
  // An empty query finds everything, because every text includes the empty one. The length filter
  // only narrows that down when its chip is on.
  const found = useMemo(
    () => entries.filter(({ searched, hasLong }) => searched.includes(wanted) && (hasLong || !onlyLong)),
    [entries, wanted, onlyLong],
  );

  // Goes back to the top on each change, as the old scroll position means nothing in a new list of
  // results.
  function search(text: string): void {
    setQuery(text);
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }

  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <Field
          placeholder="Key or words"
          value={query}
          onChange={search}
          autoCapitalize="none"
          c={c}
          testID="search"
        />
        <View style={styles.filter}>
          <Txt c={c} size={FS.sm} dim testID="found">{`${found.length} of ${entries.length}`}</Txt>
          <Chip label="Much longer than English" on={onlyLong} onPress={() => setOnlyLong(!onlyLong)} c={c} />
        </View>
      </View>
      <FlatList
        ref={list}
        data={found}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => <EntryCard entry={item} c={c} />}
        initialNumToRender={6}
        contentContainerStyle={styles.list}
        keyboardShouldPersistTaps="handled"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  head: { padding: SP.s4, paddingBottom: SP.s2, gap: SP.s2 },
  filter: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  list: { padding: SP.s4, paddingTop: SP.s1, gap: SP.s3 },
  card: { gap: SP.s1 },
  line: { flexDirection: "row", gap: SP.s2 },
  code: { width: 30 },
  text: { flex: 1 },
});
