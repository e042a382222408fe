// Where the parts of the home screen lie, as they measured themselves: the map keeps its own controls and
// the car clear of them.
import { createState, setFields } from "../../core/state/state";

interface Layout {
  /** The height of what lies on the map's upper and lower edge, in points. */
  padTop: number;
  bottomHeight: number;
  /** Of the ad above that; 0 without one. */
  adHeight: number;
  /** The driving panel's handle strip. */
  handleHeight: number;
  /** The step of the driving panel: 0 collapsed, 1 expanded. */
  hudPos: number;
}

const state = createState<Layout>({
  padTop: 0,
  bottomHeight: 0,
  adHeight: 0,
  handleHeight: 124,
  hudPos: 0,
});
export const { read, onChange } = state;

export const lay = (change: Partial<Layout>): void => setFields(state, change);
