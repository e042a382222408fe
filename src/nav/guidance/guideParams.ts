// From which distance, speed or time on the guidance does what, for each vehicle.
import type { Vehicle } from "../../drive/vehicle";

/** Metres, km/h and milliseconds, as the names say. */
export interface GuideParams {
  /** Farther beside the line the driver has left it; half of it is on the line. */
  readonly OFF_ROUTE_M: number;
  /** Slower than this nobody is said to have left the line. */
  readonly OFF_ROUTE_MIN_KMH: number;
  /** This near the destination leaving the line does not matter any more. */
  readonly OFF_ROUTE_FINISH_M: number;
  readonly REPLAN_COOLDOWN_MS: number;
  /** From here a maneuver is announced with its distance, then once more without. */
  readonly MAN_FAR_M: number;
  readonly MAN_NEAR_M: number;
  /** A maneuver counts as reached. */
  readonly MAN_PASSED_M: number;
  /** The maneuver after the next one is shown when it follows this soon. */
  readonly THEN_MAN_M: number;
  readonly STOP_ARRIVE_M: number;
  readonly DEST_ARRIVE_M: number;
  readonly DEST_ARRIVE_MAX_KMH: number;
  readonly DEST_ALMOST_M: number;
  /** Who stands still this near has arrived. */
  readonly DEST_STOP_M: number;
  /** So many positions in a row with a wrong heading tell that the line was left. */
  readonly OFF_ROUTE_CONFIRM_FIXES: number;
}

const CAR: GuideParams = {
  OFF_ROUTE_M: 60,
  OFF_ROUTE_MIN_KMH: 10,
  OFF_ROUTE_FINISH_M: 350,
  REPLAN_COOLDOWN_MS: 20_000,
  MAN_FAR_M: 450,
  MAN_NEAR_M: 140,
  MAN_PASSED_M: 25,
  THEN_MAN_M: 300,
  STOP_ARRIVE_M: 80,
  DEST_ARRIVE_M: 60,
  DEST_ARRIVE_MAX_KMH: 20,
  DEST_ALMOST_M: 300,
  DEST_STOP_M: 250,
  OFF_ROUTE_CONFIRM_FIXES: 1,
};

const BIKE: GuideParams = {
  OFF_ROUTE_M: 60,
  OFF_ROUTE_MIN_KMH: 5,
  OFF_ROUTE_FINISH_M: 150,
  REPLAN_COOLDOWN_MS: 20_000,
  MAN_FAR_M: 200,
  MAN_NEAR_M: 60,
  MAN_PASSED_M: 15,
  THEN_MAN_M: 120,
  STOP_ARRIVE_M: 40,
  DEST_ARRIVE_M: 25,
  DEST_ARRIVE_MAX_KMH: 15,
  DEST_ALMOST_M: 150,
  DEST_STOP_M: 125,
  OFF_ROUTE_CONFIRM_FIXES: 1,
};

const WALK: GuideParams = {
  OFF_ROUTE_M: 40,
  OFF_ROUTE_MIN_KMH: 2,
  OFF_ROUTE_FINISH_M: 80,
  REPLAN_COOLDOWN_MS: 30_000,
  MAN_FAR_M: 100,
  MAN_NEAR_M: 30,
  MAN_PASSED_M: 10,
  THEN_MAN_M: 60,
  STOP_ARRIVE_M: 25,
  DEST_ARRIVE_M: 20,
  DEST_ARRIVE_MAX_KMH: 7,
  DEST_ALMOST_M: 80,
  DEST_STOP_M: 67,
  OFF_ROUTE_CONFIRM_FIXES: 2,
};

const PARAMS: Readonly<Record<Vehicle, GuideParams>> = { car: CAR, moto: CAR, bike: BIKE, walk: WALK };

export const guide = (vehicle: Vehicle): GuideParams => PARAMS[vehicle];

/** Nobody is warned of speeding on a bicycle or on foot. */
export const speedAlertsApply = (vehicle: Vehicle): boolean => vehicle === "car" || vehicle === "moto";
