/** A drawing's text, as the build hands it over. */
declare module '*.svg' {
  const text: string;
  export default text;
}
