// The sets of settings: one's own and the ready-made ones, switched on with one touch.
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { lang } from "../../core/language";
import { createLoader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { categoryList } from "../../drive/categories";
import { t } from "../../i18n/engine";
import { Btn, Card, Field, Heading, InSight, Txt, useLoaded } from "../../ui/kit";
import { FS, SP } from "../../ui/theme";
import { PresetCard } from "./PresetCard";
import {
  activePreset,
  applyBuiltin,
  applyPreset,
  deletePreset,
  fetchBuiltin,
  idOfBuiltin,
  type Preset,
  presetList,
  renamePreset,
  savePreset,
} from "./presetStore";
import { summarize, summarizeDef } from "./summary";

/**
 * The most characters that can be typed as a name. The names of ready-made sets do not pass
 * through the field and may be longer.
 */
const NAME_MAX = 24;

/**
 * Keeps two ids for all the rows, each empty for none. As `renamed` is shared, opening the name
 * editor of one set closes that of another. As `chosen` is kept here, `ReadyMade` can name a set
 * whose row does not exist yet.
 */
export function PresetsScreen() {
  const own = useSource(presetList);
  // While this list is empty the summaries are left empty as well, since they are made from the
  // categories.
  const cats = useSource(categoryList);
  const [renamed, setRenamed] = useState("");
  /** The set that was switched on here; it may stand far from the button that did it. */
  const [chosen, setChosen] = useState("");
  return (
    <>
      <View style={styles.hints}>
        <Txt size={FS.sm}>{t("presets_hint")}</Txt>
        <Txt size={FS.cap} dim>
          {t("presets_prev_note")}
        </Txt>
      </View>
      <NewPreset />
      <ReadyMade own={own} onChoose={setChosen} />
      {own.length === 0 && (
        <Card testID="no-presets">
          <Txt dim>{t("presets_empty")}</Txt>
        </Card>
      )}
      {own.map((preset) => (
        <OwnPreset
          key={preset.id}
          preset={preset}
          summary={cats.length > 0 ? summarize(preset, cats) : ""}
          isRenaming={renamed === preset.id}
          onRename={setRenamed}
          isChosen={chosen === preset.id}
          onChoose={setChosen}
        />
      ))}
    </>
  );
}

function NewPreset() {
  const [typed, setTyped] = useState("");
  const name = typed.trim();
  const save = () => {
    // The return key of the field gets here too, though the button is disabled without a name. The
    // name is trimmed, so spaces alone save nothing.
    if (!name) return;
    // At once, or a second touch would save another one.
    setTyped("");
    void savePreset(name);
  };
  return (
    <Card>
      <NameField value={typed} onChange={setTyped} onSubmit={save} testID="preset-name" />
      <Btn
        block
        variant="primary"
        icon="plus"
        title={t("preset_new")}
        disabled={!name}
        onPress={save}
        testID="preset-new"
      />
    </Card>
  );
}

interface NameFieldProps {
  value: string;
  onChange: (text: string) => void;
  onSubmit: () => void;
  autoFocus?: boolean;
  testID: string;
}

/**
 * Used for a new set and for renaming, so that both keep to the same length.
 */
const NameField = (props: NameFieldProps) => (
  <Field {...props} placeholder={t("preset_name_ph")} maxLength={NAME_MAX} returnKeyType="done" />
);

/** Those that the user has made none of their own of yet. */
function ReadyMade({ own, onChoose }: { own: readonly Preset[]; onChoose: (id: string) => void }) {
  const cats = useSource(categoryList);
  // They come in the language of the screen.
  const [ready] = useState(() => createLoader({ ask: () => fetchBuiltin(lang()) }));
  const { value: all } = useLoaded(ready);
  // A ready-made set `beach` is saved as `b_beach` when it is switched on. Once that id is among
  // the user's own sets it is no longer offered here, and deleting that set brings the offer back.
  const offered = all?.filter((builtin) => !own.some(({ id }) => id === idOfBuiltin(builtin))) ?? [];
  // Before the list has arrived, and when the user has all of the sets already, the heading goes
  // too.
  if (offered.length === 0) return null;
  return (
    <>
      <View style={styles.hints}>
        <Heading title={t("presets_ready")} />
        <Txt size={FS.sm} dim>
          {t("presets_ready_hint")}
        </Txt>
      </View>
      {offered.map((builtin) => (
        <PresetCard
          key={builtin.id}
          title={builtin.emoji ? `${builtin.emoji} ${builtin.name}` : builtin.name}
          hint={builtin.hint}
          summary={cats.length > 0 ? summarizeDef(builtin, cats) : ""}
          onApply={() => {
            // The id is that of the set to come: `applyBuiltin` saves it only later, and its row
            // then finds itself chosen as soon as it is active.
            onChoose(idOfBuiltin(builtin));
            void applyBuiltin(builtin);
          }}
          testID={`ready-${builtin.id}`}
        />
      ))}
    </>
  );
}

interface OwnPresetProps {
  preset: Preset;
  summary: string;
  isRenaming: boolean;
  /** Takes the id of the set whose name is to be edited; empty for none. */
  onRename: (id: string) => void;
  /** It was switched on here, the last of all. */
  isChosen: boolean;
  onChoose: (id: string) => void;
}

/**
 * A set that is active or being renamed gets no `onApply`, and `PresetCard` then leaves out the
 * button.
 */
function OwnPreset(props: OwnPresetProps) {
  const { preset, summary, isRenaming, onRename, isChosen, onChoose } = props;
  const { id, name } = preset;
  const isActive = useSource(activePreset, (active) => active.id === id);
  const apply = () => {
    onChoose(id);
    void applyPreset(id);
  };
  // Both are needed. A set may be active since long before the screen was opened, and a chosen one
  // is not in force until `applyPreset` or `applyBuiltin` has got that far.
  return (
    <InSight when={isActive && isChosen}>
      <PresetCard
        title={name}
        summary={summary}
        isActive={isActive}
        onApply={isActive || isRenaming ? undefined : apply}
        testID={`preset-${id}`}
      >
        {isRenaming ? (
          <NameEditor id={id} name={name} onDone={() => onRename("")} />
        ) : (
          <View style={styles.buttons}>
            <Btn title={t("preset_rename")} onPress={() => onRename(id)} testID={`preset-${id}-rename`} />
            <Btn
              variant="ghost"
              title={t("preset_delete")}
              onPress={() => void deletePreset(id)}
              testID={`preset-${id}-delete`}
            />
          </View>
        )}
      </PresetCard>
    </InSight>
  );
}

/**
 * Mounted anew for each renaming, so it starts from the present name and a cancelled text is
 * forgotten.
 */
function NameEditor({ id, name, onDone }: { id: string; name: string; onDone: () => void }) {
  const [typed, setTyped] = useState(name);
  const save = () => {
    // An empty name is not stored: the editor closes and the old name stays.
    if (typed.trim()) void renamePreset(id, typed.trim());
    onDone();
  };
  return (
    <>
      <NameField value={typed} onChange={setTyped} onSubmit={save} autoFocus testID="preset-rename" />
      <View style={styles.buttons}>
        <Btn title={t("ok")} onPress={save} testID="preset-rename-ok" />
        <Btn variant="ghost" title={t("cancel")} onPress={onDone} testID="preset-rename-cancel" />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  hints: { gap: SP.s1 },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
