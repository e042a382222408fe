import { Fragment } from "react";
import { startOption } from "./browser/phone";
import type { Insets } from "./insets.types";

/** A page has no bars over it; ?insets=32,24 leaves room for those of a phone, at its top and its foot. */
const [top = 0, bottom = 0] = (startOption("insets") ?? "").split(",").map(Number);
const insets: Insets = { top, right: 0, bottom, left: 0 };

export const InsetsProvider = Fragment;

export const useInsets = (): Insets => insets;
