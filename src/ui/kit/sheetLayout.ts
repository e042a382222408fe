// The room that a sheet gives its content, whoever lays it out.
import type { ViewStyle } from "react-native";
import { SP } from "../theme";

/** On a tablet or in a wide browser window lines stay short enough to read. */
export const SHEET_COLUMN_WIDTH = 720;
export const SHEET_COLUMN: ViewStyle = { width: "100%", maxWidth: SHEET_COLUMN_WIDTH, alignSelf: "center" };

export const SHEET_PADDING = SP.s4;
export const SHEET_GAP = SP.s3;
/** Beside the system's bar: the last content can be scrolled well clear of it. */
export const SHEET_END = SP.s8;
