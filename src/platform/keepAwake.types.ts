/** Keeps the screen from going dark; gives the function that ends it. */
export type KeepAwake = () => () => void;
