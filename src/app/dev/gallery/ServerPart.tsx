/*
 * Puts a paged list and a form through the faults of the simulated server in madeUpServer. Both
 * open in sheets from a card of buttons, and both carry the same chips for choosing how requests
 * are answered. The list and the form live in module-level stores there, so the components here
 * read them through useLoaded and send changes back through the stores' own methods. Refusals come
 * back as values and are turned into text by errText before they are shown.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { typedNumber } from "../../../core/screens/typedNumber";
import { useSource } from "../../../core/screens/useSource";
import { t } from "../../../i18n/engine";
import { errorTexts } from "../../../i18n/errorTexts";
import {
  Btn,
  Card,
  Chips,
  Field,
  IconBtn,
  List,
  ListMore,
  Notice,
  ScreenState,
  Sheet,
  StatusLine,
  ToggleRow,
  Txt,
  useLoaded,
  usePress,
} from "../../../ui/kit";
import { SP } from "../../../ui/theme";
import { addRow, changeElsewhere, deleteRow, FAULTS, fault, madeUpForm, madeUpList } from "./madeUpServer";

/**
 * The single table behind the buttons and the sheets: another entry gets both without further
 * code. Pages and Form are function declarations further down, which are hoisted and so can be
 * named here already; as const arrow functions they would not yet be initialised.
 */
const SHEETS = {
  pages: { title: "A list in pages", Content: Pages, fills: true },
  form: { title: "A form over a record", Content: Form, fills: false },
};

type Name = keyof typeof SHEETS;
/**
 * Object.keys is typed as string[], hence the cast. It holds as long as SHEETS is the plain
 * literal above.
 */
const names = Object.keys(SHEETS) as Name[];
const errText = errorTexts({ rate_limited: "sf_err_rate" });

/** What screens do when the server is slow, away or in a bad mood. */
export function ServerPart() {
  // A single name and not a flag for each sheet, so at most one of them is open; null means none.
  const [open, setOpen] = useState<Name | null>(null);
  return (
    <Card>
      {names.map((name) => (
        <Btn key={name} title={SHEETS[name].title} onPress={() => setOpen(name)} testID={`open-${name}`} />
      ))}
      {names.map((name) => {
        // The capital in Content matters: JSX takes a lowercase tag for a built-in element and a
        // capitalised one for a component held in a variable.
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

/** The next request meets it. */
const Faults = () => (
  <Chips
    items={FAULTS.map((key) => ({ key, label: key }))}
    value={useSource(fault)}
    onChange={fault.set}
    testID="fault"
  />
);

function Pages() {
  const { items, error, isLoading } = useLoaded(madeUpList, { eachOpening: true });
  const { isBusy, said, run } = usePress();
  // Runs the deletion through usePress, whose isBusy disables the delete button in every row and
  // whose said feeds the status line above the list.
  const remove = (row: number) =>
    run(async () => {
      const refusal = await deleteRow(row);
      // A null refusal is passed through, so success gives no message; otherwise the result is a
      // text with the danger tone.
      return refusal && { text: errText(refusal), tone: "danger" };
    });
  // An error appears in one of two places. If items were loaded earlier, they stay on view and a
  // notice above says that loading failed. If there are none yet, the notice is left out and the
  // empty slot of the list shows the error with a retry.
  return (
    <>
      <View style={styles.head}>
        <Faults />
        <View style={styles.row}>
          <Btn title="New row" onPress={addRow} testID="add-row" />
          <Btn title="Load anew" onPress={() => void madeUpList.load()} testID="reload" />
        </View>
        {items && error && <Notice text={errText(error)} tone="danger" testID="not-new" />}
        <StatusLine {...said} testID="said" />
      </View>
      <List
        items={items ?? []}
        keyOf={String}
        renderItem={(row) => (
          <Card style={styles.row} testID={`row-${row}`}>
            <Txt style={styles.fill}>{`${row}. ${t("btn_standing")}`}</Txt>
            <IconBtn
              icon="trash"
              label="Delete"
              disabled={isBusy}
              onPress={() => void remove(row)}
              testID={`delete-${row}`}
            />
          </Card>
        )}
        empty={
          error ? (
            <ScreenState text={errText(error)} onRetry={() => void madeUpList.load()} testID="failed" />
          ) : (
            <ScreenState busy={!items || isLoading} text={items ? t("fav_empty") : undefined} />
          )
        }
        footer={<ListMore list={madeUpList} testID="more" />}
        testID="pages"
      />
    </>
  );
}

/**
 * The text fields write to the store with edit and wait for the Save button, while the toggle is
 * sent at once through saveNow. The fields are drawn even before the first load, with whatever
 * values the store then holds.
 */
function Form() {
  const { values, isLoaded, isLoading, isSaving, isChanged, error, saveError } = useLoaded(madeUpForm, {
    eachOpening: true,
  });
  const { name, about, price, isPublic } = values;
  // An empty price is allowed and doesn't block saving; a text that typedNumber turns into null
  // does, and the line under the field then shows the error in place of the number read.
  const isReadable = !price || typedNumber(price) !== null;
  return (
    <>
      <Faults />
      <Btn title="Changed on another phone" onPress={changeElsewhere} testID="elsewhere" />
      <Btn title="Load anew" onPress={() => void madeUpForm.load()} testID="reload" />
      {!isLoaded && isLoading && <ScreenState busy />}
      {error && !isLoading && <Notice text={errText(error)} tone="danger" testID="not-new" />}
      <Card>
        <Field
          caption="Name"
          value={name}
          onChange={(text) => madeUpForm.edit({ name: text })}
          testID="name"
        />
        <Field
          multiline
          caption="About"
          value={about}
          onChange={(text) => madeUpForm.edit({ about: text })}
          testID="about"
        />
        <Field
          caption="Price"
          value={price}
          onChange={(text) => madeUpForm.edit({ price: text })}
          keyboardType="decimal-pad"
          testID="price"
        />
        <StatusLine
          text={isReadable ? `Read as ${typedNumber(price) ?? "none"}` : t("mk_err_bad_price")}
          tone={isReadable ? "dim" : "danger"}
          testID="read-price"
        />
        <ToggleRow
          title="Everybody can see it"
          value={isPublic}
          onChange={(on) => void madeUpForm.saveNow({ isPublic: on })}
          testID="public"
        />
        <Btn
          block
          variant="primary"
          title="Save"
          disabled={isSaving || !isChanged || !isReadable}
          onPress={() => void madeUpForm.save()}
          testID="save"
        />
        <StatusLine text={saveError && errText(saveError)} tone="danger" testID="not-saved" />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: SP.s2, padding: SP.s4, paddingBottom: SP.s2 },
  row: { flexDirection: "row", alignItems: "center", gap: SP.s2 },
  fill: { flex: 1 },
});
