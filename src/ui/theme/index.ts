export { contrast, mix, withAlpha } from "./colour";
export * from "./palette";
export * from "./tokens";
