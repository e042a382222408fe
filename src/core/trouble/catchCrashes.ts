// Imported for its effect, by the entry point and before any feature: one that fails while it loads
// keeps the app from starting, and nobody would hear of it.
import { install } from "./crashReporter";

install();
