// What comes before the map: the splash, the story cards of the day and, at the very first start, the
// question about the location. It has the whole screen to itself.

import { useEffect, useMemo, useState } from "react";
import { failed } from "../../core/asking/server";
import { switches } from "../../core/kept/switches";
import { lang } from "../../core/language";
import { localDay } from "../../core/localDay";
import { location } from "../../platform/location";
import * as api from "../api";
import { AskGeo } from "./AskGeo";
import { Splash } from "./Splash";
import { Stories } from "./Stories";
import { cardsToShow, markSeen, readSeen, type SeenStories, type StoryItem, storyCache } from "./storyCards";

/** How long somebody new waits for the server's cards. */
const WAIT_MS = 4000;
const SPLASH_MS = 5000;
const SOON_MS = 400;

interface WelcomeScreenProps {
  splash: boolean;
  /** The app was never used before. */
  onb: boolean;
  /** Shows cards that were seen before, too, and asks nothing. */
  again: boolean;
  /** Called once, at the end. */
  onDone: () => void;
}

export function WelcomeScreen({ splash, onb, again, onDone }: WelcomeScreenProps) {
  const [phase, setPhase] = useState<"splash" | "stories" | "geo">(splash ? "splash" : "stories");
  const stories = useStories(onb, again);

  const endSplash = () => {
    void forgetSplash();
    setPhase("stories");
  };
  const endStories = async (seen: readonly string[]) => {
    void markSeen(seen);
    const mayAsk = onb && !again && !(await isAllowed());
    if (mayAsk) setPhase("geo");
    else onDone();
  };

  if (phase === "splash") return <Splash ms={stories.splashMs} onDone={endSplash} />;
  if (phase === "geo") return <AskGeo onDone={onDone} />;
  if (!stories.cards) return null;
  if (stories.cards.length > 0)
    return <Stories cards={stories.cards} onEnd={(seen) => void endStories(seen)} />;
  return onb && !again ? <AskGeo onDone={onDone} /> : <AtOnce then={onDone} />;
}

function AtOnce({ then }: { then: () => void }) {
  useEffect(then, [then]);
  return null;
}

/** It shows once, unless the user wants it at every start. */
async function forgetSplash(): Promise<void> {
  if (!(await switches.splashPinned.read())) await switches.splash.write(false);
}

/** When nobody can tell, there is nothing to ask for. */
const isAllowed = (): Promise<boolean> =>
  location.foreground.get().then(
    ({ status }) => status === "granted",
    () => true,
  );

interface Known {
  seen: SeenStories;
  /** Null while no list is known. */
  items: readonly StoryItem[] | null;
}

/** The cards come from the last time at once, and from the server when it answers; null while it is too early to tell. */
function useStories(onb: boolean, again: boolean) {
  const [splashMs, setSplashMs] = useState(SPLASH_MS);
  const [known, setKnown] = useState<Known | null>(null);
  const [waits, setWaits] = useState(onb);

  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      const seen = await readSeen();
      const take = ({ items = null, splashMs }: Partial<Known> & { splashMs?: number }) => {
        if (splashMs) setSplashMs(splashMs);
        setKnown({ seen, items });
      };
      const cached = await storyCache.read();
      const answer = api.stories(lang(), onb, localDay());
      // The last ones would only flash up when others come at once.
      const isLate = new Promise<null>((resolve) => setTimeout(resolve, SOON_MS, null));
      const soon = cached.items?.length ? await Promise.race([answer, isLate]) : null;
      if (isWanted && (!soon || failed(soon))) take(cached);
      const reply = await answer;
      if (!isWanted || failed(reply)) return;
      take({ ...reply, items: reply.items ?? [] });
      await storyCache.write(reply);
    };
    void load();
    const timer = setTimeout(() => setWaits(false), WAIT_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [onb]);

  const cards = useMemo(() => {
    if (!known || (waits && !known.items)) return null;
    return cardsToShow({ ...known, isFirstRun: onb, again });
  }, [known, waits, onb, again]);
  return { cards, splashMs };
}
