import {
  type ComponentRef,
  createContext,
  type ReactNode,
  type RefObject,
  use,
  useEffect,
  useRef,
} from "react";
import { type ScrollView, View } from "react-native";
import { SP } from "../theme";

type Scroller = ComponentRef<typeof ScrollView>;

/** What scrolls around the content. */
export const ScrollerContext = createContext<RefObject<Scroller | null>>({ current: null });

/** Leaves it where it is when all of it can be seen; otherwise it comes to the top, or as far as it goes. */
function bring(view: ComponentRef<typeof View>, scroller: Scroller): void {
  scroller.measureInWindow((_x, top, _width, room) => {
    view.measureInWindow((_x, y, _width, height) => {
      if (y >= top && y + height <= top + room) return;
      const content = scroller.getInnerViewRef();
      if (!content) return;
      view.measureLayout(content, (_x, at) =>
        scroller.scrollTo({ y: Math.max(0, at - SP.s4), animated: true }),
      );
    });
  });
}

interface InSightProps {
  when: boolean;
  children?: ReactNode;
}

/** Scrolls its content into sight once `when` holds: what a press brings up may lie beyond the screen's edge. */
export function InSight({ when, children }: InSightProps) {
  const view = useRef<ComponentRef<typeof View>>(null);
  const scroller = use(ScrollerContext);
  useEffect(() => {
    if (when && view.current && scroller.current) bring(view.current, scroller.current);
  }, [when, scroller]);
  return (
    <View ref={view} collapsable={false}>
      {children}
    </View>
  );
}
