/*
 * Tries the kit's sheets and lists with demanding content: thousands of rows, a conversation that
 * starts at its end, an empty list, a picture and a long form. One table describes the sheets, and
 * both the buttons and the sheets are made from it. A single state holds the name of the open one,
 * so two are never open together. The rows and messages are made up here, and what is typed or
 * sent lives only in the component's state.
 */
import { useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { t } from "../../../i18n/engine";
import {
  Btn,
  Card,
  Chips,
  Field,
  Heading,
  IconBtn,
  List,
  ScreenState,
  Seg,
  Sheet,
  SheetFooter,
  ToggleRow,
  Txt,
  useSheetScrollTop,
} from "../../../ui/kit";
import { FS, R, SP, usePalette } from "../../../ui/theme";
import { samplePicture } from "./samplePicture";

/**
 * A new entry brings its own button and sheet. The contents are function declarations further
 * down, which exist before this line runs; as const arrow functions they could not be used here
 * yet. The entries that fill the sheet are the lists and the picture, while the form is a plain
 * row of cards.
 */
const SHEETS = {
  rows: { title: "10,000 rows", Content: Rows, fills: true },
  conversation: { title: "A conversation", Content: Conversation, fills: true },
  empty: { title: "An empty list", Content: Nothing, fills: true },
  picture: { title: "A full-bleed picture", Content: Picture, fills: true },
  form: { title: "A long form", Content: Form, fills: false },
};

type Name = keyof typeof SHEETS;
/**
 * Object.keys promises only strings, hence the cast. The buttons stand in the order of the table.
 */
const names = Object.keys(SHEETS) as Name[];

export function ListsPart() {
  const [open, setOpen] = useState<Name | null>(null);
  return (
    <Card>
      {names.map((name) => (
        <Btn key={name} title={SHEETS[name].title} onPress={() => setOpen(name)} testID={`open-${name}`} />
      ))}
      {names.map((name) => {
        // Content needs its capital letter: JSX would take a lowercase tag for a built-in element
        // and not for this variable.
        const { title, Content, fills } = SHEETS[name];
        return (
          <Sheet key={name} fills={fills} open={open === name} title={title} onClose={() => setOpen(null)}>
            <Content />
          </Sheet>
        );
      })}
    </Card>
  );
}

/** As heavy as a screen gets: hundreds of controls, none of them in a list. */
function Form() {
  // One state for all the cards, so flipping one switch flips all 40 and draws the whole form
  // again.
  const [isOn, setOn] = useState(false);
  return Array.from({ length: 40 }, (_, index) => (
    <Card key={index}>
      <Heading title={`${index + 1}. ${t("btn_standing")}`} icon="star" />
      <ToggleRow title={t("off_title")} note={t("off_hint")} value={isOn} onChange={setOn} />
      <Field caption={t("profile_name")} testID={`form-${index}`} />
      <Seg items={CHOICES.slice(0, 3)} value="ev_title" onChange={() => {}} />
      <Chips items={CHOICES} value="catalog_title" onChange={() => {}} />
    </Card>
  ));
}

/**
 * The keys serve as labels too, untranslated. Form gives only the first three to Seg, so
 * "ev_title", which is chosen there, has to stay among them.
 */
const CHOICES = ["ev_title", "catalog_title", "drw_webcams", "mk_title", "sf_title"].map((key) => ({
  key,
  label: key,
}));

/**
 * Made once, outside the component: the list gets the same array at each drawing, and a change of
 * refreshing does not look like new items. The numbers differ, so String is enough for a key.
 */
const numbers = Array.from({ length: 10_000 }, (_, index) => index + 1);

function Rows() {
  const [refreshing, setRefreshing] = useState(false);
  const toTop = useSheetScrollTop();
  // Nothing is fetched; the sign of refreshing goes off after a second and a half.
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), 1500);
  };
  return (
    <List
      items={numbers}
      keyOf={String}
      renderItem={renderNumber}
      onRefresh={refresh}
      refreshing={refreshing}
      footer={<Btn title="To the top" onPress={toTop} testID="rows-top" />}
      testID="rows"
    />
  );
}

function Nothing() {
  return (
    <List
      items={[]}
      keyOf={String}
      renderItem={renderNumber}
      empty={<ScreenState icon="star" text={t("fav_empty")} />}
    />
  );
}

/**
 * Stays the same function from drawing to drawing. It returns an element and does not call
 * NumberRow itself, because each row needs a component of its own to hold its state.
 */
const renderNumber = (number: number) => <NumberRow number={number} />;

/** Rows of different heights, each with a state of its own. */
function NumberRow({ number }: { number: number }) {
  // Kept in the row, so opening one does not draw the others again. It lasts as long as the row is
  // mounted; one that is mounted anew starts closed.
  const [isOpen, setOpen] = useState(false);
  return (
    <Card>
      <View style={styles.row}>
        <Txt size={FS.md} weight="700" style={styles.fill}>{`${number}. ${t("btn_standing")}`}</Txt>
        <IconBtn icon="more" label="More" onPress={() => setOpen(!isOpen)} testID={`more-${number}`} />
      </View>
      {number % 3 === 0 && <Txt dim>{t("off_hint")}</Txt>}
      {isOpen && <Btn title={t("sf_report")} variant="ghost" icon="flag" testID={`menu-${number}`} />}
    </Card>
  );
}

interface Message {
  id: number;
  text: string;
  isMine: boolean;
}

function Conversation() {
  // Passed as a function, so that the 200 messages are built for the first drawing only. Numbers
  // 0, 7, 14 and so on get the other text, and 0, 3, 6 and so on are one's own.
  const [messages, setMessages] = useState<Message[]>(() =>
    Array.from({ length: 200 }, (_, id) => ({
      id,
      text: id % 7 ? `${id}. ${t("invite_title")}` : t("off_hint"),
      isMine: id % 3 === 0,
    })),
  );
  const [text, setText] = useState("");
  const send = () => {
    // The ids count up from 0 and no message is ever removed, so the length is the next free id:
    // the first one sent gets 200.
    setMessages([...messages, { id: messages.length, text, isMine: true }]);
    setText("");
  };
  return (
    <>
      <List
        items={messages}
        keyOf={({ id }) => String(id)}
        renderItem={renderMessage}
        startsAtEnd
        aboveFooter
        gap={SP.s2}
        testID="messages"
      />
      <SheetFooter>
        <View style={styles.row}>
          <View style={styles.fill}>
            <Field value={text} onChange={setText} placeholder={t("dm_title")} testID="message" />
          </View>
          <IconBtn icon="arrow-up" label="Send" onPress={send} testID="send" />
        </View>
      </SheetFooter>
    </>
  );
}

const renderMessage = (message: Message) => <MessageBubble {...message} />;

function MessageBubble({ text, isMine }: Message) {
  const c = usePalette();
  return (
    <View
      style={[
        styles.bubble,
        { backgroundColor: isMine ? c.accent : c.card2, alignSelf: isMine ? "flex-end" : "flex-start" },
      ]}
    >
      <Txt color={isMine ? c.accentInk : c.ink}>{text}</Txt>
    </View>
  );
}

function Picture() {
  return <Image source={{ uri: samplePicture(2, 900, 1600) }} style={styles.picture} />;
}

/**
 * A bubble leaves at least a fifth of the width free, so that even a long message shows which side
 * it belongs to. The grey marks the picture's area where no picture covers it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  fill: { flex: 1 },
  bubble: { maxWidth: "80%", paddingHorizontal: SP.s3, paddingVertical: SP.s2, borderRadius: R.md },
  picture: { flex: 1, backgroundColor: "#888" },
});
