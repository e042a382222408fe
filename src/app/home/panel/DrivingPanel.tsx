// The panel at the foot of the screen while a trip runs: collapsed under the driver's thumb, or pulled up.
import { useDeferredValue, useEffect, useRef, useState } from "react";
import { useSource } from "../../../core/useSource";
import { guideState } from "../../../drive/guide/guideState";
import { BottomPanel, type BottomPanelHandle } from "../../../ui/kit/BottomPanel";
import * as layout from "../../root/layout";
import { HudHandle } from "./HudHandle";
import { PanelBody } from "./PanelBody";
import { useHud } from "./useHud";

const FAST_KMH = 20;

const settled = (hudPos: number): void => layout.lay({ hudPos });

/** Out of the way once the car picks up speed; whoever pulls it up while driving fast wants it so. */
function collapseWhenFast(): () => void {
  let wasFast = false;
  return guideState.onChange(({ speedKmh }) => {
    const isFast = speedKmh >= FAST_KMH;
    if (isFast && !wasFast) settled(0);
    wasFast = isFast;
  });
}

export function DrivingPanel() {
  const panel = useRef<BottomPanelHandle>(null);
  const [isHeld, setHeld] = useState(false);
  const { collapsed, expanded } = useHud();
  const place = useSource(layout, (its) => its.hudPos);
  // Built anew on the road, such as for another language, it is down again.
  useEffect(() => settled(0), []);
  useEffect(() => panel.current?.snapTo(place), [place]);
  useEffect(collapseWhenFast, []);
  // Nobody sees it yet: it is built when the trip is under way.
  const hasBody = useDeferredValue(true, false);
  return (
    <BottomPanel
      ref={panel}
      heights={[collapsed, expanded]}
      onSnap={settled}
      handle={<HudHandle onHoldChange={setHeld} />}
      dragsByHandle={!isHeld}
    >
      {hasBody && <PanelBody />}
    </BottomPanel>
  );
}
