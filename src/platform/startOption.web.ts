export { keepStartOption, startOption } from "./browser/phone";
