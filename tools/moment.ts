// All tests play at one moment in one time zone, so that they pass at any hour and in any place: in every process and
// thread that the tests' runner starts, and in the pages of journeys. From that moment on the clock runs.
import { pathToFileURL } from "node:url";

/** An ordinary midday on the coast. */
const USUAL = "2026-03-05T12:00 Asia/Bangkok";

const CLOCK = pathToFileURL(`${import.meta.dirname}/shiftDate.mjs`).href;

/** `TROVIK_MOMENT` names another one, in the same form. */
export function setClock(): void {
  const { NODE_OPTIONS = "", TROVIK_MOMENT = USUAL } = process.env;
  // The runner reads its configuration again whenever that was edited.
  if (NODE_OPTIONS.includes(CLOCK)) return;
  const [time = "", zone = ""] = TROVIK_MOMENT.split(" ");
  // By itself Node takes a zone that it does not know for Greenwich.
  new Intl.DateTimeFormat("en", { timeZone: zone });
  process.env["TZ"] = zone;
  const aheadMs = new Date(time).getTime() - Date.now();
  if (Number.isNaN(aheadMs)) throw new Error(`TROVIK_MOMENT is no moment like "${USUAL}": ${TROVIK_MOMENT}`);
  process.env["NODE_OPTIONS"] = `${NODE_OPTIONS} --import=${CLOCK}?aheadMs=${aheadMs}`;
}
