declare module '*.webp' {
  /** The bundler's number of a picture that ships with the app. */
  const source: number;
  export default source;
}

declare module '*.png' {
  const source: number;
  export default source;
}

declare module '*.mp4' {
  const asset: number;
  export default asset;
}

declare module '*.wasm' {
  /** The address at which the browser finds the file. */
  const address: string;
  export default address;
}
