import type { ImageProps } from 'expo-image';

type Size = { width: number; height: number };
/** What the package's script half hands to the phone's view. */
type Properties = Pick<ImageProps, 'recyclingKey' | 'allowDownscaling' | 'contentFit'> & {
  source: [{ uri: string } & Partial<Size>];
  transition: { duration: number };
};
type Timer = ReturnType<typeof setTimeout>;
/** It loads one picture at a time. There are two, and one whose picture is in no layer is used again. */
type Loader = { isUsed: boolean; load?: Timer };
type Layer = { picture?: string; loader?: Loader; fade?: Timer; afterFade?: () => void };

const FRAME_MS = 16;

const MOST_BYTES = 100 * 1024 * 1024;
/** Of a cheap graphics chip. */
const LONGEST_SIDE = 4096;

/** The properties of a picture's view, and the height at which it is laid out. */
export type Update = { properties: object; height: number; /** In pixels. */ file?: Size };
type Pace = {
  everyMs: number;
  /** What is in memory takes no time. */
  loadMs?: number;
};

/** What a picture's view on Android shows in the end, when one update follows another. */
export function picturesLeft(updates: Update[], { everyMs, loadMs = 0 }: Pace): string[] {
  jest.useFakeTimers();
  const view = nativePictureView(loadMs);
  for (const update of updates) {
    view.update(update);
    jest.advanceTimersByTime(everyMs);
  }
  jest.runAllTimers();
  jest.useRealTimers();
  return view.pictures();
}

/** As far as it decides what is to be seen: it has two layers that fade into each other. */
function nativePictureView(loadMs: number) {
  const layers: [Layer, Layer] = [{}, {}];
  const loaders: [Loader, Loader] = [{ isUsed: false }, { isUsed: false }];
  let last: { uri: string; recyclingKey?: string | null; height: number } | undefined;

  /** What its loader has begun since then ends, too, unless that is what takes its place. */
  function empty(layer: Layer, successor?: Loader): void {
    const { loader } = layer;
    layer.picture = layer.loader = undefined;
    if (!loader) return;
    loader.isUsed = false;
    if (loader !== successor) clearTimeout(loader.load);
  }

  /** It begins with the next frame, and takes over what was to follow one that has not begun. */
  function fade(layer: Layer, duration: number, afterFade = layer.afterFade): void {
    clearTimeout(layer.fade);
    layer.afterFade = afterFade;
    layer.fade = setTimeout(() => {
      const end = layer.afterFade;
      layer.afterFade = undefined;
      layer.fade = setTimeout(() => end?.(), duration);
    }, FRAME_MS);
  }

  function display(picture: string, loader: Loader, duration: number): void {
    const [first, second] = layers;
    const [next, previous] = first.picture ? [second, first] : [first, second];
    Object.assign(next, { picture, loader });
    loader.isUsed = true;
    if (duration === 0) return empty(previous, loader);
    const faded = previous.loader;
    fade(previous, duration, () => previous.loader === faded && empty(previous, loader));
    fade(next, duration);
  }

  function load(picture: string, loader: Loader, duration: number): void {
    clearTimeout(loader.load);
    if (loadMs === 0) return display(picture, loader, duration);
    loader.load = setTimeout(() => display(picture, loader, duration), loadMs);
  }

  return {
    /** It gets its properties first, and then its height. */
    update({ properties, height, file = { width: 1, height: 1 } }: Update): void {
      const { source, recyclingKey, allowDownscaling, contentFit, transition } =
        properties as Properties;
      const [{ uri, height: wanted = height }] = source;
      const isScaled = allowDownscaling !== false && contentFit !== 'fill' && contentFit !== 'none';
      const scale = isScaled ? Math.min(1, wanted / file.height) : 1;
      if (file.width * file.height * scale ** 2 * 4 > MOST_BYTES) {
        throw new Error('Canvas: trying to draw too large bitmap');
      }
      if (Math.max(file.width, file.height) * scale > LONGEST_SIDE) {
        throw new Error('Failed to allocate a hardware bitmap');
      }
      const loads = [uri !== last?.uri, last && height !== last.height && isScaled];
      if (last && recyclingKey !== last.recyclingKey) {
        empty(layers[0].picture ? layers[0] : layers[1]);
      }
      const loader = loaders[1].isUsed ? loaders[0] : loaders[1];
      for (const isDue of loads) if (isDue) load(uri, loader, transition.duration);
      last = { uri, recyclingKey, height };
    },
    pictures: () => layers.flatMap(({ picture }) => picture ?? []),
  };
}
