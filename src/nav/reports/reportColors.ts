/** The colour of each kind of road report. */
export const REPORT_COLORS: Readonly<Record<string, string>> = {
  camera: "#7a5cc7",
  water: "#1f9ec4",
  animal: "#2f9e44",
  roadwork: "#a0522d",
  jam: "#6b6f76",
  pit: "#d98200",
  accident: "#e02424",
  closed: "#8a8f98",
  railway: "#5b6b7c",
  bump: "#7a6a4f",
  toll: "#4a7a6a",
  border: "#6b5b8c",
  gate: "#7c6b5b",
  police: "#3f5fb0",
  hazard: "#a8760a",
};
