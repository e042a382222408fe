export { startOption } from "./browser/phone";
