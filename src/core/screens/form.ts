// What people type over a record of the server. What they touched stays theirs until it was saved; all else
// follows the server, whoever changes it there. Of several words, such as badges, they touched only those that they put
// in or took out. Everything that it sends waits in one line.

import { failed, isAnswer, isFinal, type Refusal } from "../asking/server";
import { createLine } from "../line";
import { caught } from "../navlog/record";
import { derive } from "../state/derive";
import { type Source, setFields } from "../state/state";
import { createAccountState, sameAccount } from "../who/accountState";

export interface FormState<T> {
  /** What the fields show. */
  values: T;
  /** The last load brought the record. Until one did, the fields hold what `empty` says. */
  isFresh: boolean;
  isLoaded: boolean;
  isLoading: boolean;
  isSaving: boolean;
  /** Something was typed that the server does not have. */
  isChanged: boolean;
  /** Why the last load brought nothing. */
  error: Refusal | null;
  /** Why the last save failed, until the next one begins or it is over. */
  saveError: Refusal | null;
}

export interface Form<T> extends Source<FormState<T>> {
  load(): Promise<void>;
  edit(part: Partial<T>): void;
  /** Gives up what was typed, in these fields or in all. */
  undo(...names: (keyof T)[]): void;
  /** Whatever was refused is over. */
  hush(): void;
  /** Saves what was typed. Gives why it failed; what was typed stays then. */
  save(): Promise<Refusal | null>;
  /** For switches, which save by themselves: sends these fields alone. If that fails they go back. */
  saveNow(part: Partial<T>): Promise<Refusal | null>;
  /** Other work on the record that has to wait its turn, such as a picture; gives the fields that it changed. */
  inTurn(work: () => Promise<Partial<T> | Refusal>): Promise<Refusal | null>;
}

export type Seen<T> = ReadonlyMap<keyof T, T>;

interface Options<T> {
  empty: T;
  load(): Promise<T | Refusal>;
  /** The server takes the record as one: a switch also saves what was typed, unless that is refused. */
  isWhole?: boolean;
  /**
   * Choices that stand even if the server had the same before: another phone may say something else meanwhile. Other
   * fields that are typed back count as untouched.
   */
  firm?: readonly (keyof T)[];
  /**
   * `changed` holds the touched fields alone, `all` the whole record with them; `seen` what stood on the screen when
   * each of them was first touched, or last, if it is firm. Gives what the server made of it.
   */
  save(changed: Partial<T>, all: T, seen: Seen<T>): Promise<Partial<T> | Refusal>;
}

const isSame = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) || (typeof a === "object" && JSON.stringify(a) === JSON.stringify(b));

const isWords = (value: unknown): value is readonly string[] =>
  Array.isArray(value) && value.every((one) => typeof one === "string");
const without = (all: readonly string[], others: readonly string[]) =>
  all.filter((one) => !others.includes(one));

/** The same touch on another record than the one over which it was typed. */
function moved<Value>(typed: Value, from: unknown, to: unknown): Value {
  if (!isWords(typed)) return typed;
  const [old, now] = [isWords(from) ? from : [], isWords(to) ? to : []];
  return [...without(now, without(old, typed)), ...without(without(typed, old), now)] as Value;
}

/** Servers cut blanks off the ends of a text. Somebody may be typing on behind one, so it stays. */
function withBlanks<T extends object>(its: T, shown: Partial<T>): T {
  const kept = Object.entries(shown).filter(([name, text]) => {
    const now: unknown = its[name as keyof T];
    return typeof now === "string" && typeof text === "string" && now.trim() === text.trim();
  });
  return { ...its, ...Object.fromEntries(kept) };
}

const namesOf = <T extends object>(part: Partial<T>) => Object.keys(part) as (keyof T)[];

export function createForm<T extends object>({
  empty,
  isWhole = false,
  firm = [],
  load,
  save,
}: Options<T>): Form<T> {
  interface Inside {
    record: T | null;
    typed: Partial<T>;
    seen: Seen<T>;
    isFresh: boolean;
    isLoading: boolean;
    waiting: number;
    error: Refusal | null;
    saveError: Refusal | null;
  }
  const state = createAccountState<Inside>({
    record: null,
    typed: {},
    seen: new Map(),
    isFresh: false,
    isLoading: false,
    waiting: 0,
    error: null,
    saveError: null,
  });
  const inLine = createLine();
  /** The last save of each switch: only that one may put it back. */
  const newest = new Map<keyof T, symbol>();

  const recordNow = (): T => state.read().record ?? empty;
  const typedWithout = (isOver: (name: keyof T) => boolean): Partial<T> => {
    const { typed } = state.read();
    const rest = { ...typed };
    for (const name of namesOf(typed)) if (isOver(name)) delete rest[name];
    return rest;
  };

  async function settled<R>(work: () => Promise<R | Refusal>): Promise<R | Refusal> {
    try {
      return await work();
    } catch (error) {
      caught("form.work")(error);
      return { error: "bad_json" };
    }
  }

  /** One turn: nothing of it is begun or noted once another account acts. */
  function turn(work: (isMine: () => boolean) => Promise<Refusal | null>): Promise<Refusal | null> {
    const isMine = sameAccount();
    setFields(state, { waiting: state.read().waiting + 1, saveError: null });
    return inLine(async () => {
      const refusal = isMine() ? await work(isMine) : { error: "login_required" };
      if (isMine()) setFields(state, { waiting: state.read().waiting - 1, saveError: refusal });
      return refusal;
    });
  }

  async function loadNow(isMine: () => boolean): Promise<Refusal | null> {
    const reply = await settled(load);
    if (!isMine()) return { error: "login_required" };
    if (failed(reply as object)) {
      setFields(state, { isFresh: false, isLoading: false, error: reply as Refusal });
      return reply as Refusal;
    }
    const old = recordNow();
    const record = withBlanks(reply as T, old);
    const typed = { ...state.read().typed };
    for (const name of namesOf(typed)) typed[name] = moved(typed[name], old[name], record[name]);
    setFields(state, { record, typed, isFresh: true, isLoading: false, error: null });
    return null;
  }

  /** The record is loaded first: fields that nobody touched must not undo what others saved meanwhile. */
  const saveWith = (pick: (typed: Partial<T>) => Partial<T>): Promise<Refusal | null> =>
    turn(async (isMine) => {
      const refusal = await loadNow(isMine);
      if (refusal) return refusal;
      const sent = pick(state.read().typed);
      const names = namesOf(sent);
      // The server has it all, if only the reply to this or an earlier try was lost.
      const seen = new Map([...state.read().seen].filter(([name]) => name in sent));
      const isThere = () => names.length > 0 && names.every((name) => isSame(sent[name], recordNow()[name]));
      let reply = isThere() ? {} : await settled(() => save(sent, { ...recordNow(), ...sent }, seen));
      if (!isMine()) return { error: "login_required" };
      if (failed(reply) && !isAnswer(reply) && !(await loadNow(isMine))) {
        // Where nothing was typed, what the server has is what was to be saved.
        const isAsShown = names.length === 0 && !isSame(recordNow(), empty);
        if (isThere() || isAsShown) reply = {};
      }
      if (!isMine()) return { error: "login_required" };
      if (failed(reply)) return reply as Refusal;
      setFields(state, {
        record: withBlanks({ ...recordNow(), ...sent, ...(reply as Partial<T>) }, sent),
        typed: typedWithout((name) => name in sent && isSame(sent[name], state.read().typed[name])),
      });
      return null;
    });

  function edit(part: Partial<T>): void {
    const { waiting, typed, seen } = state.read();
    const shown = { ...recordNow(), ...typed };
    const begun = namesOf(part).filter((name) => !(name in typed) || firm.includes(name));
    setFields(state, {
      typed: { ...typed, ...part },
      seen: new Map([...seen, ...begun.map((name) => [name, shown] as const)]),
    });
    // Typed back to what the server has, a field is untouched again; but what is on its way may change that.
    if (waiting === 0) {
      setFields(state, {
        typed: typedWithout(
          (name) => name in part && !firm.includes(name) && isSame(part[name], recordNow()[name]),
        ),
      });
    }
  }

  const source = derive(
    [state],
    ({ record, typed, isFresh, isLoading, waiting, ...errors }): FormState<T> => {
      const base = record ?? empty;
      return {
        values: { ...base, ...typed },
        isFresh,
        isLoaded: record !== null,
        isLoading,
        isSaving: waiting > 0,
        isChanged: namesOf(typed).some((name) => !isSame(typed[name], base[name])),
        ...errors,
      };
    },
  );

  return {
    ...source,
    async load() {
      const isMine = sameAccount();
      // Asked for twice, the second time is for what the first did not bring.
      const isSecond = state.read().isLoading;
      setFields(state, { isLoading: true });
      await inLine(async () => {
        if (isMine() && !(isSecond && state.read().isFresh)) await loadNow(isMine);
      });
    },
    edit,
    undo: (...names) =>
      setFields(state, { typed: typedWithout((name) => names.length === 0 || names.includes(name)) }),
    hush: () => setFields(state, { saveError: null }),
    save: () => saveWith((typed) => typed),
    async saveNow(part) {
      const names = namesOf(part);
      const its = Symbol();
      for (const name of names) newest.set(name, its);
      const isMine = sameAccount();
      const pick = (typed: Partial<T>): Partial<T> => {
        const now: Partial<T> = {};
        for (const name of names) now[name] = name in typed ? typed[name] : recordNow()[name];
        return now;
      };
      // It waits in line before the fields change, or one that was switched back would count as untouched.
      const saved = saveWith(isWhole ? (typed) => ({ ...typed, ...pick(typed) }) : pick);
      edit(part);
      let refusal = await saved;
      if (refusal && isFinal(refusal) && isWhole) refusal = await saveWith(pick);
      if (refusal && isMine()) {
        setFields(state, {
          typed: typedWithout((name) => names.includes(name) && newest.get(name) === its),
        });
      }
      return refusal;
    },
    inTurn: (work) =>
      turn(async (isMine) => {
        const reply = await settled(work);
        if (!isMine()) return { error: "login_required" };
        if (failed(reply as object)) return reply as Refusal;
        const { record } = state.read();
        if (record) setFields(state, { record: withBlanks({ ...record, ...(reply as Partial<T>) }, record) });
        return null;
      }),
  };
}
