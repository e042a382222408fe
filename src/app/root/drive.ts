// Starts and stops trips for the screens: from the trip button, by motion, and after an hour at one place.
// What is recorded meanwhile belongs to `drive/trip`.
import type { UserProfile } from "../../account/identify";
import * as me from "../../account/me";
import { mark } from "../../core/featureMarks";
import { caught } from "../../core/navlog/record";
import { createState, setFields } from "../../core/state/state";
import { note as trace } from "../../core/trouble/traceLog";
import * as account from "../../core/who/account";
import { isOwnTrip } from "../../drive/trip/drivers";
import { beforeFirstMileage, sendMileage, unsyncedKm } from "../../drive/trip/mileage";
import { warnBeforeTrip } from "../../drive/trip/rainWarning";
import { runningTrip } from "../../drive/trip/running";
import type { TripSum } from "../../drive/trip/TripSummary";
import {
  currentKm,
  idleMs,
  isStopLocked,
  markActive,
  mockedCount,
  startTrip,
  stopTrip,
  type TripStartResult,
} from "../../drive/trip/trip";
import { getVehicle } from "../../drive/vehicle";
import { playStart, playStop } from "../../drive/voice/engineSounds";
import * as medals from "../../drive/voice/medals";
import * as guide from "../../guide/narrator";
import { t } from "../../i18n/engine";
import { clearDest } from "../../nav/route/destination";
import { getState as route } from "../../nav/routeState";
import { roundedKm } from "../../sharing/share";
import { clearNote, keepNote } from "../../ui/kit/note";
import * as geoTrouble from "../home/geoTrouble";
import { lay } from "./layout";

interface Drive {
  running: boolean;
  /** Of the running trip, afterwards of the last one. */
  km: number;
  /** A medal that was just reached. */
  medalKm: number | null;
  /** Nothing has moved for long: the driver is asked whether the trip goes on. */
  idlePrompt: boolean;
  /** What the driver is shown of the trip that ended. */
  summary: TripSum | null;
}

const IDLE: Drive = { running: false, km: 0, medalKm: null, idlePrompt: false, summary: null };
const state = createState<Drive>(IDLE, caught("root.drive"));
export const { read, onChange } = state;

const change = (part: Partial<Drive>): void => setFields(state, part);

const KM_EVERY_MS = 2000;
const IDLE_EVERY_MS = 60_000;
const MIN_MS = 60_000;
const IDLE_ASK_MS = 45 * MIN_MS;
const IDLE_STOP_MS = 60 * MIN_MS;

const sumsOf = (profile: UserProfile | null) =>
  profile && { km: profile.km_total ?? 0, points: profile.points_balance ?? 0 };

/** What the account had when the trip began; null until the server has told. */
let before: ReturnType<typeof sumsOf> = null;
let lastMedal: number | undefined;
let toldOfMock = false;
let isStarting = false;
let isStopping = false;
let timers: ReturnType<typeof setInterval>[] = [];

type StartSource = "center_btn" | "auto_motion";
type StopSource = "center_btn" | "idle_timeout" | "idle_prompt";

export async function startDrive(source: StartSource): Promise<void> {
  const isByItself = source === "auto_motion";
  if (isStarting || read().running || (isByItself && (isStopping || isStopLocked()))) return;
  isStarting = true;
  clearNote();
  try {
    const result = await startTrip(source);
    if (result.ok) begin(source, result);
    // Not so soon after a stop: then it was no problem but the driver's wish.
    else if (result.problem !== "cooldown") await sayWhyNot(result.problem);
  } catch (error) {
    // The phone gives no positions at all.
    caught("root.startDrive")(error);
    await sayWhyNot();
  } finally {
    isStarting = false;
  }
}

/** What can be mended is said at the top of the map, where the button for it stands. */
async function sayWhyNot(problem = ""): Promise<void> {
  const { trouble } = await geoTrouble.refresh();
  if (!trouble) keepNote(problem || t("status_need_geo"));
}

function begin(source: StartSource, { problem }: TripStartResult): void {
  before = sumsOf(me.read());
  lastMedal = undefined;
  toldOfMock = false;
  lay({ hudPos: 0 });
  change({ ...IDLE, running: true });
  endTimers();
  timers = [
    setInterval(() => void followKm().catch(caught("root.followKm")), KM_EVERY_MS),
    setInterval(() => void checkIdle().catch(caught("root.checkIdle")), IDLE_EVERY_MS),
  ];
  guide.start();
  mark("drive_start");
  trace("поездка начата");
  if (source === "center_btn") {
    void getVehicle().then(playStart);
    void warnBeforeTrip();
  }
  if (problem && problem !== t("perm_bg_partial")) keepNote(problem);
}

function endTimers(): void {
  for (const timer of timers) clearInterval(timer);
  timers = [];
}

async function followKm(): Promise<void> {
  const km = await currentKm();
  if (!before) {
    const now = sumsOf(me.read());
    // The server's sum may hold a part of this trip. What the account had reached before it rings no bell.
    const toldKm = Math.max(0, km - (await unsyncedKm(km)));
    before = now && { ...now, km: now.km - toldKm };
    if (before) await medals.check(before.km);
  }
  const trip = runningTrip.read();
  const isOwn = !trip || (await isOwnTrip(trip));
  const medal = isOwn ? await medals.check((before?.km ?? 0) + km) : null;
  if (!read().running) return;
  change({ km });
  if (medal !== null) {
    lastMedal = medal;
    change({ medalKm: medal });
    void medals.ring(medal);
  }
  if (!toldOfMock && (await mockedCount()) > 0) {
    toldOfMock = true;
    keepNote(t("mock_gps_note"));
  }
}

/** The app came back: its timers stood still. */
export const returned = (): void => {
  if (read().running) void followKm().catch(caught("root.followKm"));
};

async function checkIdle(): Promise<void> {
  const idle = await idleMs();
  if (idle >= IDLE_STOP_MS) await stopDrive("idle_timeout");
  else if (read().running) change({ idlePrompt: idle >= IDLE_ASK_MS });
}

/** The driver answers the question whether the trip goes on. */
export function stayDriving(): void {
  change({ idlePrompt: false });
  void markActive();
}

export async function stopDrive(source: StopSource): Promise<void> {
  if (isStopping || !read().running) return;
  isStopping = true;
  const { dest } = route();
  endTimers();
  change({ running: false, medalKm: null, idlePrompt: false });
  guide.stop();
  mark("drive_stop");
  void getVehicle().then(playStop);
  try {
    const { km, tripId, startedAt } = await stopTrip(source);
    change({ km });
    // One chosen meanwhile is for the next trip.
    if (route().dest === dest) await clearDest();
    const min = startedAt ? (Date.now() - startedAt) / MIN_MS : 0;
    void settle({ tripId, km, min }, source !== "idle_timeout" && roundedKm(km) > 0);
  } finally {
    isStopping = false;
  }
}

const ANSWER_MS = 2000;

/** The points of a trip are the server's to give: they are shown when it answers soon, otherwise left out. */
async function settle(trip: Omit<TripSum, "pts">, isShown: boolean): Promise<void> {
  const had = before;
  const medal = lastMedal;
  const asked = sendMileage()
    .then(me.refreshMe)
    .then((profile) => {
      if (profile) void medals.check(profile.km_total ?? 0);
      return profile;
    })
    .catch((error: unknown) => {
      caught("root.afterTrip")(error);
      return null;
    });
  if (!isShown) return;
  const late = new Promise<null>((resolve) => setTimeout(() => resolve(null), ANSWER_MS));
  const profile = await Promise.race([asked, late]);
  if (read().running) return;
  const pts = profile && had ? Math.max(0, (profile.points_balance ?? 0) - had.points) : 0;
  change({ summary: { ...trip, pts, ...(medal !== undefined && { medal }) } });
}

export const closeSummary = (): void => change({ summary: null });
export const closeMedal = (): void => change({ medalKm: null });

/** What the account has reached already rings no bell. */
async function refreshSums() {
  const now = sumsOf(await me.refreshMe());
  if (now) await medals.check(now.km);
  return now;
}

/** Another account counts from its own sum, and a trip from what earlier ones came to, however late they were told. */
export function followAccount(): () => void {
  const ends = [
    account.onChange(() => {
      before = null;
    }),
    beforeFirstMileage(async () => {
      before = (await refreshSums()) ?? before;
    }),
    me.onChange((profile) => {
      // A moment later the server may know more of the trip than its sum holds.
      if (read().running) returned();
      else if (profile) void medals.check(profile.km_total ?? 0);
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}
