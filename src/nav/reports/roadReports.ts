// What drivers tell each other of the road around: the list that the map shows and the voice warns of, adding to
// it, confirming and denying. Warnings stand in `warnings.ts`.
import * as v from "valibot";
import { createPatience } from "../../core/asking/patience";
import { createSendLater } from "../../core/asking/sendLater";
import { failed } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { mark } from "../../core/featureMarks";
import { switches } from "../../core/kept/switches";
import { caught } from "../../core/navlog/record";
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import type { RoadReport } from "../api";
import * as api from "../api";
import { labelOf, type ReportKind } from "./reportKinds";

export type { RoadReport };

export interface RoadReports {
  /** The same list until something in it changes. */
  readonly items: readonly RoadReport[];
  /** The map leaves out what is no danger. The voice warns of everything. */
  readonly hazardsOnly: boolean;
}

const RADIUS_M = 25_000;
const LOAD_EVERY_MS = 120_000;
const NON_HAZARD: ReadonlySet<string> = new Set(["camera", "roadwork", "jam", "police"]);

const list = createState<readonly RoadReport[]>([], caught("reports.emit"));

/** For screens: `useSource(roadReports, shown)`. */
export const roadReports: Source<RoadReports> = derive(
  [list, switches.hazardsOnly.source],
  (items, hazardsOnly) => ({ items, hazardsOnly }),
);

/** The report behind a feature of the map. */
export const at = (idx: number): RoadReport | null => list.read()[idx] ?? null;

/** What of the reports the map shows. */
export const shown = ({ items, hazardsOnly }: RoadReports): readonly RoadReport[] =>
  hazardsOnly ? items.filter(({ kind }) => !NON_HAZARD.has(kind)) : items;

const MINUTE_MS = 60_000;
/** What soon is no longer so. Others would be warned of nothing. */
const PASSING: ReadonlySet<string> = new Set(["animal", "jam", "accident"]);

const NewReport = v.object({
  kind: v.string(),
  lat: v.number(),
  lon: v.number(),
  tripId: v.optional(v.string()),
});
type NewReport = v.InferOutput<typeof NewReport>;

/** What the driver told, which may have been where there is no network. */
const told = createSendLater({
  key: KEYS.roadReports,
  what: NewReport,
  // None waits for another.
  threadOf: (what) => JSON.stringify(what),
  freshMs: ({ kind }) => (PASSING.has(kind) ? 30 : 24 * 60) * MINUTE_MS,
  async send({ id, what }, who) {
    const reply = await api.reportSend({ ...what, client_id: id }, who);
    if (!failed(reply)) arrived(what, reply.report);
    return reply;
  },
});
/** On their way into the store. */
const telling = new Set<NewReport>();

/** On the map at once; it has its id once the server answered. */
const asShown = ({ kind, lat, lon }: NewReport): RoadReport => ({
  id: undefined,
  kind,
  lat,
  lon,
  confirms: 1,
  myVote: "yes",
});
const isOf =
  (shown: RoadReport) =>
  ({ kind, lat, lon }: NewReport): boolean =>
    shown.kind === kind && shown.lat === lat && shown.lon === lon;

function arrived(what: NewReport, { id, confirms = 1 }: NonNullable<api.ReportReply["report"]> = {}): void {
  mark("report_road");
  const mine = list.read().find((one) => one.id === undefined && isOf(one)(what));
  if (mine && id !== undefined) replace(mine, { ...mine, id, confirms });
}

const patience = createPatience(LOAD_EVERY_MS);
let loadedAt = 0;
let isLoading = false;

/** Asks for the reports around, unless that was done a moment ago. Without an answer the list stays. */
export async function load(lat: number, lon: number, force = false): Promise<void> {
  if (isLoading || (!force && (patience.isResting() || isWithin(LOAD_EVERY_MS, loadedAt)))) return;
  loadedAt = Date.now();
  isLoading = true;
  const before = new Set(list.read());
  const reply = await api.reports({ lat, lon, r: RADIUS_M });
  isLoading = false;
  patience.note(!failed(reply));
  if (!reply.items) return;
  const unheard = [...(await told.waiting.read()).map(({ what }) => what), ...telling];
  // What the driver said meanwhile the server did not know yet.
  const own = list.read().filter((one) => !before.has(one) || unheard.some(isOf(one)));
  const ofLastRun = unheard.filter((what) => !own.some((one) => isOf(one)(what))).map(asShown);
  const others = reply.items.filter(({ id }) => !own.some((one) => one.id === id));
  list.set([...ofLastRun, ...own, ...others]);
}

/** Changes one report; others that turn out to be the same go. */
function replace(before: RoadReport, after: RoadReport): void {
  const items = list.read().filter((one) => one === before || one.id !== after.id);
  list.set(items.map((one) => (one === before ? after : one)));
}

const thank = (): void => sayApp(() => t("rep_thanks_say"));

/** Reports what is on the road. Without a network it reaches the server later. */
export async function send(
  kind: ReportKind,
  lat: number,
  lon: number,
  tripId?: string | null,
): Promise<void> {
  const what = { kind, lat, lon, ...(tripId && { tripId }) };
  list.set([asShown(what), ...list.read()]);
  thank();
  note(`метка: ${labelOf(kind)}`);
  telling.add(what);
  await told.add(what);
  telling.delete(what);
}

const Vote = v.object({ id: v.union([v.string(), v.number()]), vote: v.picklist(["yes", "no"]) });

const reportWith = (id: RoadReport["id"]) => list.read().find((one) => one.id === id);

function noteVote({ id, vote }: v.InferOutput<typeof Vote>): void {
  const report = reportWith(id);
  if (report) replace(report, { ...report, myVote: vote });
}

/** What the driver said of the reports of others. */
const votes = createSendLater({
  key: KEYS.roadVotes,
  what: Vote,
  threadOf: ({ id }) => String(id),
  freshMs: () => 30 * MINUTE_MS,
  async send({ what }, who) {
    const reply = await api.reportVote(what.id, what.vote, who);
    if (reply.alive === false) list.set(list.read().filter(({ id }) => id !== what.id));
    // The list may have come anew meanwhile, or a newer word.
    else if (!failed(reply) && !reportWith(what.id)?.myVote) noteVote(what);
    return reply;
  },
});

/** Says whether a report still holds. One that the server has not named yet cannot be voted on. */
export async function vote({ id }: RoadReport, yes: boolean): Promise<void> {
  if (id === undefined) return;
  const what = { id, vote: yes ? "yes" : "no" } as const;
  noteVote(what);
  thank();
  await votes.drop((one) => one.what.id === id);
  await votes.add(what);
}

/** What waits is sent from now on. Gives the function that ends it. */
export function start(): () => void {
  const ends = [told.start(), votes.start()];
  return () => {
    for (const end of ends) end();
  };
}
