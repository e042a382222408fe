/** True in development builds. */
declare const __DEV__: boolean;
declare const require: (id: string) => unknown;

declare module "*.ttf" {
  /** How the bundler names the file to the platform's loader. */
  const file: number;
  export default file;
}

declare module "*.png" {
  const picture: import("react-native").ImageURISource;
  export default picture;
}

declare module "*.webp" {
  const picture: import("react-native").ImageURISource;
  export default picture;
}

declare module "*.woff2" {
  /** Its address in the browser. */
  const address: string;
  export default address;
}
