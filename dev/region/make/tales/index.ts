/*
 * Joins the hand-written tales of coast, inland and town, in that order.
 */
import { COAST_TALES } from "./coast.ts";
import { INLAND_TALES } from "./inland.ts";
import type { Tale } from "./tale.ts";
import { TOWN_TALES } from "./town.ts";

export const TALES: Tale[] = [...COAST_TALES, ...INLAND_TALES, ...TOWN_TALES];
