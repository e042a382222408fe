import type { SimulatedPhone } from "./simulatedPhone.types";

/** A real phone has its own switches. */
export const simulatedPhone: SimulatedPhone | null = null;
