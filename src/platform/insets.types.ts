/** How much of each edge the system's bars and the camera cover, in points. */
export interface Insets {
  top: number;
  right: number;
  bottom: number;
  left: number;
}
