/** The on-screen keyboard. */
export interface Keyboard {
  /** How much of the window's foot it covers, in points; 0 while it is not shown. */
  read(): number;
  /** Tells when it is shown and hidden; gives the function that ends it. */
  onChange(listener: (height: number) => void): () => void;
  /** The field that is being written in lets go of it. */
  dismiss(): void;
}
