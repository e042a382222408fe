// Runs the browser's map as a phone's runs: the car glides and the camera with it, one finger takes the map
// over, and whatever is asked of it waits for nothing that React draws.
import type { GeoJSON } from "geojson";
import type { GeoJSONSource, MapMouseEvent, MapTouchEvent } from "maplibre-gl";
import { createGlide } from "../glide";
import type { CameraMove, MapViewProps, Region } from "../MapView.types";
import { BY_FOLLOWING, createFollowCamera } from "./followCamera";
import { writeMakers } from "./makers";
import { createMapLook, type Look, USER, uriOf } from "./mapLook";
import { endStart } from "./mapTiles";
import { createMovingCar } from "./movingCar";
import { openMap, takeOpened } from "./openMap";
import { browserFetch, controls } from "./phone";

const TOLD_WHILE_FOLLOWING_MS = 1000;
/** While nobody sees the map it goes on in such steps, so that all that lies on it is there afterwards. */
const COVERED_STEP_MS = 1000;
const DOUBLE_CLICK_MS = 600;
const LONG_PRESS_MS = 500;
const GROUND_MAX_MS = 2000;
/** What is smaller is not worth a frame. */
const LEAST_TURN_DEG = 0.5;
/** How much of the way to its new direction the arrow turns in a frame. */
const TURNING = 0.12;

const isGesture = (event: object): boolean => "originalEvent" in event && event.originalEvent !== undefined;
const isOwn = (event: object): boolean => "byFollowing" in event;

const NOTHING: GeoJSON = { type: "FeatureCollection", features: [] };

export type MapDriver = ReturnType<typeof createMapDriver>;

export function createMapDriver(container: HTMLElement, props: () => MapViewProps, look: Look) {
  const { initialView, contentInset, attribution } = props();
  const sources = new Map<string, GeoJSON>();
  const dataIn = (id: string): GeoJSON => sources.get(id) ?? NOTHING;
  const shown = createMapLook(look, dataIn);
  const sight = { ground: look.ground, initialView, contentInset };
  const opened = takeOpened(container, sight) ?? openMap(container, look.ground, sight);
  const { map } = opened;
  // What the library's own style sheet would say.
  Object.assign(map.getCanvas().style, { position: "absolute", touchAction: "none" });
  controls("map", { view: map });
  if (attribution) writeMakers(map, container, attribution);

  const camera = createFollowCamera(map);
  const glide = createGlide();
  let frame = 0;
  let toldMs = 0;
  let isTouched = false;
  let heading = 0;
  const car = createMovingCar(map, {
    source: USER,
    layers: () => props().user.layers,
    feed: (data) => feed(USER, data),
  });
  /** The ground is on the screen; the user and all else that lies on it come with the next frame. */
  let isOpen = false;
  let filling = 0;

  function feed(id: string, data: GeoJSON): void {
    if (sources.get(id) === data) return;
    sources.set(id, data);
    void map.getSource<GeoJSONSource>(id)?.setData(data);
  }
  function open(): void {
    if (isOpen) return;
    isOpen = true;
    opened.show();
    endStart();
    filling = requestAnimationFrame(() => {
      shown.open(map);
      car.shift();
      props().onStyleLoaded?.();
    });
  }
  let isBroken = false;
  function fail(): void {
    isBroken = !isOpen;
    props().onStyleFailed?.();
  }
  let isStyled = false;
  void opened.styled.then(() => {
    isStyled = true;
  });
  // The library reads its first style in the next frame. What it cannot read it passes over in silence.
  let looking = requestAnimationFrame(() => {
    looking = requestAnimationFrame(() => {
      if (!isStyled) fail();
    });
  });
  const lookAtFrame = () => {
    if (!map.loaded()) return;
    map.off("render", lookAtFrame);
    // Only with the next frame this one is on the screen.
    requestAnimationFrame(() => performance.mark("map shown"));
    open();
  };
  map.on("render", lookAtFrame);
  let opening: ReturnType<typeof setTimeout> | undefined;
  void opened.styled.then(() => {
    opening = setTimeout(open, GROUND_MAX_MS);
  });

  function region(byUser: boolean): Region {
    const bounds = map.getBounds();
    return {
      bounds: [bounds.getWest(), bounds.getSouth(), bounds.getEast(), bounds.getNorth()],
      zoom: map.getZoom(),
      bearing: map.getBearing(),
      byUser,
    };
  }

  /** Gives whether there is more to move in the next frame. */
  function draw(nowMs: number): boolean {
    const place = glide.at(nowMs);
    if (!place) return false;
    const turn = (((((props().user.headingDeg.read() ?? 0) - heading) % 360) + 540) % 360) - 180;
    const turns = Math.abs(turn) >= LEAST_TURN_DEG;
    heading += turns ? turn * TURNING : turn;
    const moves = turns || glide.isMoving(nowMs);
    if (camera.isOn() && !isTouched) camera.frame(place, nowMs);
    car.move(place, heading, !moves);
    return moves || camera.isMoving();
  }

  let resting: ReturnType<typeof setTimeout> | undefined;
  function run(): void {
    if (props().isCovered) resting ??= setTimeout(step, COVERED_STEP_MS);
    else step();
  }
  function step(): void {
    clearTimeout(resting);
    resting = undefined;
    frame ||= requestAnimationFrame(() => {
      frame = 0;
      const nowMs = performance.now();
      const goesOn = draw(nowMs);
      if (camera.isOn() && (nowMs - toldMs >= TOLD_WHILE_FOLLOWING_MS || !goesOn)) {
        toldMs = nowMs;
        props().onRegionChanged?.(region(false));
      }
      if (goesOn) run();
    });
  }

  function stopFollowing(): void {
    if (!camera.isOn()) return;
    camera.stop();
    // What was on its way there ended half-way.
    const { top = 0, bottom = 0 } = props().contentInset;
    inset(top, bottom);
    props().onFollowEnded?.();
  }

  let wasGesture = false;
  map.on("movestart", (event) => {
    if (!isGesture(event)) return;
    wasGesture = true;
    stopFollowing();
  });
  map.on("moveend", (event) => {
    if (isOwn(event) || isTouched) return;
    props().onRegionChanged?.(region(wasGesture));
    wasGesture = false;
  });

  // A frame of following would end a gesture that has just begun.
  const touch = () => {
    isTouched = true;
  };
  const letGo = (event: TouchEvent | MouseEvent) => {
    if (!isTouched || ("touches" in event && event.touches.length)) return;
    isTouched = false;
    if (!camera.isOn()) return;
    camera.start(glide.at(performance.now()), isOpen);
    run();
  };
  container.addEventListener("mousedown", touch, true);
  container.addEventListener("touchstart", touch, true);
  container.addEventListener("wheel", stopFollowing, { capture: true, passive: true });
  const ended = ["mouseup", "touchend", "touchcancel"] as const;
  for (const kind of ended) window.addEventListener(kind, letGo);

  let pressing: ReturnType<typeof setTimeout> | undefined;
  let wasLong = false;
  const tapOf = ({ point: { x, y }, lngLat: { lat, lng } }: MapMouseEvent | MapTouchEvent) => ({
    x,
    y,
    lat,
    lon: lng,
  });
  const press = (event: MapMouseEvent | MapTouchEvent) => {
    wasLong = false;
    clearTimeout(pressing);
    if ("points" in event && event.points.length > 1) return;
    pressing = setTimeout(() => {
      wasLong = true;
      props().onLongPress?.(tapOf(event));
    }, LONG_PRESS_MS);
  };
  map.on("mousedown", press);
  map.on("touchstart", press);
  map.on("touchend", ({ originalEvent }) => {
    // Or the browser would make a short touch of it as well.
    if (wasLong) originalEvent.preventDefault();
  });
  for (const kind of [...ended, "dragstart", "zoomstart"] as const)
    map.on(kind, () => clearTimeout(pressing));
  let [beforeMs, clickedMs] = [0, 0];
  map.on("dblclick", (event) => {
    // The first of the two was on a button that lay over the map.
    if (event.originalEvent.timeStamp - beforeMs > DOUBLE_CLICK_MS) event.preventDefault();
  });
  map.on("click", (event) => {
    [beforeMs, clickedMs] = [clickedMs, event.originalEvent.timeStamp];
    if (!wasLong) props().onPress?.(tapOf(event));
  });

  map.on("style.load", () => {
    if (isOpen) props().onStyleLoaded?.();
  });
  const pictures = new Map<string, Promise<void>>();
  async function loadPicture(name: string): Promise<void> {
    const picture = props().images[name];
    if (!picture) return;
    // On a phone they come with the app, network or not.
    const reply = await browserFetch(uriOf(picture.source));
    const data = await createImageBitmap(await reply.blob());
    if (!map.hasImage(name)) map.addImage(name, data, { pixelRatio: picture.scale });
  }
  // Asked for by every tile that shows it, and again when the network had failed.
  map.setMissingStyleImageResolver((name) => {
    const loading = pictures.get(name) ?? loadPicture(name).finally(() => pictures.delete(name));
    pictures.set(name, loading);
    return loading;
  });

  function inset(top: number, bottom: number): void {
    const padding = { ...map.getPadding(), top, bottom };
    if (padding.top === map.getPadding().top && padding.bottom === map.getPadding().bottom) return;
    if (!isOpen) {
      map.jumpTo({ padding }, BY_FOLLOWING);
    } else if (camera.isOn()) {
      camera.inset(top, bottom);
      run();
    } else if (map.isMoving()) {
      // It gets to where it was sent first.
      map.once("moveend", () => inset(top, bottom));
    } else {
      // Whoever looks around sees the map stay where it is.
      const { clientWidth, clientHeight } = container;
      const center = map.unproject([clientWidth / 2, (clientHeight + top - bottom) / 2]);
      map.jumpTo({ center, padding }, BY_FOLLOWING);
    }
  }

  return {
    map,
    feed,
    /** It never had a style that it could draw, and takes no other one. */
    isBroken: () => isBroken,
    change(next: Look): void {
      try {
        shown.change(next);
      } catch (error) {
        console.warn(String(error));
        fail();
      }
      car.shift();
    },
    run,
    /** The map is seen again: at once everything is where it belongs now. */
    show: step,
    hear(): void {
      const fix = props().user.position.read();
      if (!fix) return;
      glide.hear(fix, performance.now());
      run();
    },
    follow(): void {
      if (!camera.isOn()) camera.start(glide.at(performance.now()), isOpen);
      run();
    },
    stopFollowing,
    inset,
    async setCamera({ center, durationMs, ...rest }: CameraMove): Promise<void> {
      // Without a car to follow, nothing would move on to where it is sent.
      if (camera.isOn() && glide.at(performance.now())) {
        camera.send({ ...rest, durationMs });
        run();
        return;
      }
      const to = { ...rest, ...(center && { center: [...center] as [number, number] }) };
      if (durationMs === 0) {
        map.jumpTo(to);
        return;
      }
      const arrived = map.once("moveend");
      map.easeTo({ ...to, duration: durationMs, essential: true });
      await arrived;
    },
    end(): void {
      cancelAnimationFrame(frame);
      cancelAnimationFrame(filling);
      cancelAnimationFrame(looking);
      clearTimeout(pressing);
      clearTimeout(opening);
      clearTimeout(resting);
      shown.end();
      for (const kind of ended) window.removeEventListener(kind, letGo);
      opened.end();
    },
  };
}
