// The road report whose box is open: drivers confirm or deny it, an official notice tells more.
import { createState, type Source } from "../../core/state/state";
import type { RoadReport } from "../../nav/reports/roadReports";

const state = createState<RoadReport | null>(null);
export const openReport: Source<RoadReport | null> = state;
export const showReport = (report: RoadReport | null): void => state.set(report);
export const closeReport = (): void => state.set(null);
