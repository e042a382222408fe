// The panel at the foot of the screen while a trip runs: collapsed under the driver's thumb, or pulled up.
import { useDeferredValue, useEffect, useState } from "react";
import { useSource } from "../../../core/screens/useSource";
import { guideState } from "../../../guide/guideState";
import { BottomPanel } from "../../../ui/kit";
import * as layout from "../../root/layout";
import { HudHandle } from "./HudHandle";
import { PanelBody } from "./PanelBody";
import { useHud } from "./useHud";

const FAST_KMH = 20;

const move = (isUp: boolean): void => layout.lay({ hudPos: isUp ? 1 : 0 });

/** Out of the way once the car picks up speed; whoever pulls it up while driving fast wants it so. */
function collapseWhenFast(): () => void {
  let wasFast = false;
  return guideState.onChange(({ speedKmh }) => {
    const isFast = speedKmh >= FAST_KMH;
    if (isFast && !wasFast) move(false);
    wasFast = isFast;
  });
}

export function DrivingPanel() {
  const [isHeld, setHeld] = useState(false);
  const { collapsed, expanded } = useHud();
  const isUp = useSource(layout, (its) => its.hudPos > 0);
  // Built anew on the road, such as for another language, it is down again.
  useEffect(() => move(false), []);
  useEffect(collapseWhenFast, []);
  // Nobody sees it yet: it is built when the trip is under way.
  const hasBody = useDeferredValue(true, false);
  return (
    <BottomPanel
      heights={[collapsed, expanded]}
      isUp={isUp}
      onMoved={move}
      handle={<HudHandle onHoldChange={setHeld} />}
      dragsByHandle={!isHeld}
    >
      {hasBody && <PanelBody />}
    </BottomPanel>
  );
}
