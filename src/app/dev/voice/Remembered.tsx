// What the voice knows again after a restart: the medals that it has rung for, the user's name for each
// voice, and the categories that the guide speaks of.
import { useEffect, useState } from "react";
import { LANGS } from "../../../core/language";
import * as categories from "../../../drive/categories";
import { MedalPicture } from "../../../drive/voice/MedalPicture";
import * as medals from "../../../drive/voice/medals";
import { nameFor, syncFromProfile } from "../../../drive/voice/spokenName";
import { Btn, Chip, Field } from "../../../ui/kit";
import type { Palette } from "../../../ui/theme";
import { Fact, Section, Wrap } from "../diagnostics/parts";

/**
 * Both the label of the button and the step that it takes come from this number.
 */
const STEP_KM = 5;

/**
 * The kilometres live in this component alone and begin at 0 with each mounting. What is handed to
 * medals.check is the running total, not the single step.
 */
function Medals({ c }: { c: Palette }) {
  const [km, setKm] = useState(0);
  const [medal, setMedal] = useState<number | null>(null);
  // As when the app starts: what was driven before rings for nothing.
  useEffect(() => void medals.check(0), []);

  // The sum is kept in `driven` because setKm doesn't change `km` within this call: with 10 km
  // shown, a press gives 15 to the state and to the check alike.
  async function drive(): Promise<void> {
    const driven = km + STEP_KM;
    setKm(driven);
    const earned = await medals.check(driven);
    // Set also when nothing was earned, so that the medal of the step before goes away. It comes
    // before the ring, so the picture needn't wait for the sound to end.
    setMedal(earned);
    if (earned) await medals.ring(earned);
  }

  return (
    <Section title="Medals" c={c}>
      <Fact id="driven" k="Driven" v={`${km} km`} c={c} />
      <Fact id="medal" k="New medal" v={medal ? `${medal} km` : "none"} c={c} />
      <Wrap>
        <Btn title={`${STEP_KM} km more`} onPress={drive} c={c} />
        {medal && <MedalPicture key={medal} size={44} />}
      </Wrap>
    </Section>
  );
}

/**
 * Promise.all keeps the order of LANGS, which lets Names find a name by the index of its language.
 * One lookup that fails makes the whole list fail.
 */
const spokenNames = (): Promise<readonly string[]> => Promise.all(LANGS.map(nameFor));

function Names({ c }: { c: Palette }) {
  const [typed, setTyped] = useState("");
  const [spoken, setSpoken] = useState<readonly string[]>([]);
  useEffect(() => void spokenNames().then(setSpoken), []);

  async function takeOver(): Promise<void> {
    await syncFromProfile(typed);
    // Asked only once the sync is through; earlier, the names from before it could still come
    // back.
    setSpoken(await spokenNames());
  }

  return (
    <Section title="The user's name" c={c}>
      <Field value={typed} onChange={setTyped} placeholder="As in the profile" testID="name" c={c} />
      {LANGS.map((code, index) => (
        <Fact key={code} id={`name-${code}`} k={`Voice ${code}`} v={spoken[index] || "unknown"} c={c} />
      ))}
      <Wrap>
        <Btn title="Take it over" onPress={takeOver} c={c} />
      </Wrap>
    </Section>
  );
}

type Switches = Awaited<ReturnType<typeof categories.prefsFor>>;

/**
 * A press doesn't change the state here: the chips follow `look`, which runs at the start and on
 * each change reported. What is saved is the whole record with one entry turned over, so with a on
 * and b off, a press on b saves both as on.
 */
function Categories({ c }: { c: Palette }) {
  const [switches, setSwitches] = useState<Switches>({});
  useEffect(() => {
    const look = async () => setSwitches(await categories.prefsFor());
    void look();
    return categories.onChange(look);
  }, []);

  return (
    <Section title="The guide speaks of" c={c}>
      <Wrap>
        {Object.entries(switches).map(([key, its]) => (
          <Chip
            key={key}
            label={categories.labelOf(key)}
            on={its.v}
            onPress={() => categories.save({ ...switches, [key]: { ...its, v: !its.v } })}
            testID={`speaks-of-${key}`}
            c={c}
          />
        ))}
      </Wrap>
    </Section>
  );
}

export function Remembered({ c }: { c: Palette }) {
  return (
    <>
      <Medals c={c} />
      <Names c={c} />
      <Categories c={c} />
    </>
  );
}
