import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { type HomeOrWork, homework, sameAs } from "../../nav/saved/homework";
import { IconBtn, type usePress } from "../../ui/kit";
import { usePalette } from "../../ui/theme";
import { forget, type KeptPlace, keepAs } from "./homeWork";

interface HomeOrWorkBtnProps {
  kind: HomeOrWork;
  place: KeptPlace;
  run: ReturnType<typeof usePress>["run"];
}

/** Tells whether the place is the user's home or work, and changes it. */
export function HomeOrWorkBtn({ kind, place, run }: HomeOrWorkBtnProps) {
  const c = usePalette();
  const saved = useSource(homework, (places) => places[kind]);
  const isIt = sameAs(saved, place.pid, place.lat, place.lon);
  return (
    <IconBtn
      // The second of two quick touches must not take it back.
      key={String(isIt)}
      icon={kind === "home" ? "home" : "briefcase"}
      label={t(isIt ? `hw_remove_${kind}` : `hw_make_${kind}`)}
      color={isIt ? c.accent : c.muted}
      onPress={() => void run(() => (isIt ? forget(kind) : keepAs(kind, place)))}
      testID={`place-${kind}`}
    />
  );
}
