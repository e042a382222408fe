/*
 * A whole trip is played through: a destination is searched, the route without highways chosen,
 * the drive simulated and the finished trip looked up again. The simulated car needs positions
 * along the very route the page asked for, so they are computed from the recorded `/routes`
 * request. Spoken words and sounds are read from the phone's log, and the distance is compared on
 * the summary, on the server and in the list.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { drive } from "../dev/drives/car.ts";
import { tripsOf } from "../dev/operations/trips.ts";
import { chance } from "../dev/region/make/chance.ts";
import { routeVariants } from "../dev/region/region.ts";
import { journey } from "./app.ts";
import { holdKnob, pullUpPanel } from "./driving.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();
const logged = (page: Page, kind: string): Promise<string[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "${kind}").map(({ text }) => text)`);

/** The way without highways, as the server found it, and as a car drives it that way. */
function wayAlongCoast() {
  // This works only after the page has asked for routes; before that there is nothing to read and
  // the function throws further down.
  const asked = app.server.requests.find(({ path }) => path === "/routes")?.query;
  // Both places come as "lat,lon" text and are split into numbers.
  const [from, to] = [asked?.["from"], asked?.["to"]].map((place = "") => {
    const [lat = 0, lon = 0] = place.split(",").map(Number);
    return { lat, lon };
  });
  if (!from || !to) throw new Error("Nobody asked for a way");
  const { points = [] } = routeVariants({ from, to }).find(({ tag }) => tag === "nohwy") ?? {};
  // A point halfway along the chosen route is enough to lead the car that way instead of over the
  // highway. The crash is reported at the same point.
  const [lat = 0, lon = 0] = points[Math.floor(points.length / 2)] ?? [];
  const middle = { lat, lon };
  // There is one position for each second. Every third is kept, counted from the end so that the
  // arrival is never lost: of 8 positions those at 1, 4 and 7 remain.
  const positions = drive({ mode: "car", through: [from, middle, to] }, chance("the coast"));
  // A phone in a car finds itself every few seconds.
  return { middle, rows: positions.filter((_, second) => (positions.length - 1 - second) % 3 === 0) };
}

test("half a name, the way along the coast, the knob: the road tells the rest, and the trip is among the others", async () => {
  const page = await app.open({ location: "granted" });
  await press(page, "dest-input");
  await page.keyboard.type("перламутр");
  await page.getByTestId("dest-hits").getByText("берег").click();
  await expect.poll(() => read(page, "dest-open")).toBe("Перламутровый берег\n17 км · 18 мин");
  await press(page, "route-variant-nohwy");
  await expect.poll(() => read(page, "way-length")).toMatch(/^15 км · в \d\d:\d\d$/);

  // So far nothing made a sound, and a call would still be in the car's loudspeakers.
  expect(await logged(page, "audio mode")).toEqual([]);
  const { middle, rows } = wayAlongCoast();
  // The report carries a foreign device id, as the warning is meant to come from another driver.
  const crash = { ...middle, kind: "accident", deviceId: "somebody-else" };
  await fetch(`${app.server.url}/svc/report`, {
    method: "POST",
    headers: { "content-type": "application/json" },
    body: JSON.stringify(crash),
  });
  // The distance to the turn is checked while the knob is held, inside the callback.
  await holdKnob(page, () => expect.poll(() => read(page, "turn-distance")).toBe("14.1 км"));
  await pullUpPanel(page, "way-length");
  await press(page, "mode-companion");
  await page.evaluate(`phone.drive.play({ rows: ${JSON.stringify(rows)} }, { speed: 1000 })`);
  await page.getByTestId("turn").getByRole("img", { name: "60" }).waitFor();
  // Anything from 50 to 69 passes, since the shown speed varies around the limit of 60.
  await expect.poll(() => read(page, "turn-speed")).toMatch(/^[56]\d$/);
  await expect.poll(() => logged(page, "drive ended")).toHaveLength(1);
  const landmarks = /^(Поющий песок|Впереди авария|Через \d+ метров, Поверните|Поверните|Вы приехали)/;
  // Each text is cut down to its landmark and texts without one are left out. What remains must
  // match in order and number, so a warning given twice would fail here.
  expect((await logged(page, "spoke")).flatMap((text) => landmarks.exec(text)?.[0] ?? [])).toEqual([
    "Поющий песок",
    "Впереди авария",
    "Через 400 метров, Поверните",
    "Поверните",
    "Вы приехали",
  ]);

  await page.getByTestId("trip-toggle").press("Enter");
  await expect
    .poll(() => read(page, "trip-summary"))
    .toMatch(/14\.5 км\n+\d\d мин в пути\n+\+7\.2 в кошелёк\n+Медали: 10 км/);
  await press(page, "close-summary");
  const [trip] = tripsOf(app.server.world).values();
  // The server's distance is unrounded. It is brought to one decimal to agree with the 14.5 on the
  // screens, and the trip must be closed there too.
  expect([trip?.km.toFixed(1), trip?.isOver]).toEqual(["14.5", true]);
  await press(page, "menu");
  await press(page, "drawer-tile-tripsbox");
  await expect
    .poll(() => read(page, `trip-${trip?.id}`))
    .toMatch(/^\d\d\.\d\d \d\d:\d\d\n+14\.5 км {2}· {2}Раттанавари\n+Баллы: \+7\.2$/);
  await press(page, `trip-${trip?.id}`);
  await page.getByText(/ · 14\.5 км · без остановок$/).waitFor();
});
