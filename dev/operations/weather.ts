// The public forecast service, as far as the app asks it.
import type { Forecast } from "../../src/drive/trip/rainWarning.ts";
import { type Operations, Reply } from "../operation.ts";
import { positionOf } from "../query.ts";

const RAIN = 61;
const FAIR = 1;

export const weather = {
  "GET /v1/forecast": ({ world, query }): Forecast | Reply => {
    // The forecast query says latitude and longitude, while `positionOf` is given lat and lon, so
    // the names are changed before the check.
    const at = new URLSearchParams({
      lat: query.get("latitude") ?? "",
      lon: query.get("longitude") ?? "",
    });
    if (!positionOf(at)) return new Reply(400, { error: true, reason: "Latitude must be a number" });
    const isRainy = world.scene === "rain";
    // Both lists share their index: entry 0 stays fair at 5, and the rain scene turns entry 1 from
    // 1 and 10 into 61 and 80.
    return {
      hourly: {
        weathercode: [FAIR, isRainy ? RAIN : FAIR],
        precipitation_probability: [5, isRainy ? 80 : 10],
      },
    };
  },
} satisfies Operations;
