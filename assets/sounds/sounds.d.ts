/** The app's sounds, as `audio.play` takes them: the browser's bundle names them by their address. */
declare module "*.mp3" {
  const sound: string | number;
  export default sound;
}
declare module "*.wav" {
  const sound: string | number;
  export default sound;
}
