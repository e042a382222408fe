export type AppStateName = "active" | "background" | "inactive";

export interface AppState {
  current(): AppStateName;
  /** Gives the function that ends it. */
  onChange(listener: (state: AppStateName) => void): () => void;
}
