import { hear } from "../here/here";

let count = 0;

/** The phone finds itself there, however far that is from where it was. */
export const setHere = (lat: number, lon: number): void =>
  void hear([{ lat, lon, ts: Date.now() + ++count, speed: null, heading: null, acc: 5, mock: true }]);
