import { createContext, type ReactNode, useContext, useId, useLayoutEffect } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  Text,
  type TextProps,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';

import { LAYOUT_BREAKPOINTS } from '@/components/ui/tokens';
import { disposableFolder } from '@/lib/disposable-folders';
import { nextFrame, pause } from '@/lib/pause';
import { type CaptureFormat, captureView } from '@/platform/capture-view';
import { newFileName, takeInFile } from '@/platform/files';

const FOLDER = disposableFolder('posters');
const LONGEST_WAIT_MS = 8000;
const LOOK_AGAIN_MS = 50;

type Picture = { state: 'loading' | 'loaded' | 'failed'; isNeeded: boolean };
export type Poster = ReturnType<typeof createPoster>;

/**
 * Something that is laid out to become a picture file. It is drawn in a `PosterView`, and all its
 * pictures are of the kind `PosterImage`, for which the capture waits.
 */
export function createPoster() {
  let view: View | null = null;
  const pictures = new Map<string, Picture>();
  const hasPictureIn = (state: Picture['state']) =>
    [...pictures.values()].some((picture) => picture.state === state);

  return {
    attach(to: View | null): void {
      view = to;
    },
    pictures,
    /** Gives a new file, or fails when a picture is missing without which the poster is worthless. */
    async capture(format: CaptureFormat = 'png'): Promise<string> {
      const end = Date.now() + LONGEST_WAIT_MS;
      while (hasPictureIn('loading') && Date.now() < end) await pause(LOOK_AGAIN_MS);
      const missing = [...pictures.values()].some(
        ({ state, isNeeded }) => isNeeded && state !== 'loaded',
      );
      if (missing) throw new Error('A picture of the poster has not loaded');
      // The last one to load is drawn with the next frame.
      await nextFrame();
      await nextFrame();
      if (!view) throw new Error('The poster is not laid out');
      const file = FOLDER + newFileName('poster', format);
      await takeInFile(await captureView(view, format), file);
      return file;
    },
  };
}

const PosterContext = createContext<Poster | null>(null);

type PosterViewProps = {
  poster: Poster;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Its content must not be scaled or faded; what lies around it may be. */
export const PosterView = ({ poster, style, children }: PosterViewProps) => (
  <PosterContext value={poster}>
    <View collapsable={false} ref={(view) => poster.attach(view)} style={style}>
      {children}
    </View>
  </PosterContext>
);

/** For a poster that nobody sees before it is sent. */
export const HiddenPoster = ({ children }: { children: ReactNode }) => (
  <View
    aria-hidden
    importantForAccessibility="no-hide-descendants"
    pointerEvents="none"
    style={{ position: 'absolute', top: 0, left: -9999 }}
  >
    {children}
  </View>
);

/**
 * For a poster that floats above its sheet, a part of the window's width. On a tablet or an open
 * folding phone it would be too large for its place, and its code for the band that holds it.
 */
export const usePosterWidth = (part: number) =>
  part * Math.min(useWindowDimensions().width, LAYOUT_BREAKPOINTS.medium);

type PosterImageProps = {
  /** An address, or a picture that ships with the app. Without one, only the style is drawn. */
  source: string | ImageSourcePropType | null | undefined;
  style: StyleProp<ImageStyle>;
  /** Without this picture there is no poster. */
  isNeeded?: boolean;
};

/** The platform's plain picture view: what others keep in graphics memory cannot be captured. */
export function PosterImage({ source, style, isNeeded = false }: PosterImageProps) {
  if (!source) return <View style={style} />;
  const picture = typeof source === 'string' ? { uri: source } : source;
  const key = typeof source === 'string' ? source : 'ours';
  return <LoadingImage isNeeded={isNeeded} key={key} source={picture} style={style} />;
}

type LoadingImageProps = Required<PosterImageProps> & { source: ImageSourcePropType };

function LoadingImage({ source, style, isNeeded }: LoadingImageProps) {
  const poster = useContext(PosterContext);
  const name = useId();
  const note = (state: Picture['state']) => poster?.pictures.set(name, { state, isNeeded });
  useLayoutEffect(() => {
    poster?.pictures.set(name, { state: 'loading', isNeeded });
    return () => void poster?.pictures.delete(name);
  }, [poster, name, isNeeded]);
  return (
    <Image
      fadeDuration={0}
      onError={() => note('failed')}
      onLoad={() => note('loaded')}
      resizeMode="cover"
      source={source}
      style={style}
    />
  );
}

/** Keeps its size whatever font size the phone is set to: every poster looks the same. */
export const PosterText = (props: TextProps) => (
  <Text allowFontScaling={false} className="system-font" {...props} />
);
