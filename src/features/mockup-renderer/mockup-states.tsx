/*
 * Composes a fixed set of sample pictures through the real compositor and shows each one beside
 * the colours read from it. The samples are painted as plain rectangles, so no file or download is
 * needed. On mount the cases run one after another; each result is encoded and sampled before its
 * image is released, and the texture caches are emptied after the last case. The list appears only
 * when all cases are done, and a case without a picture reads "nothing".
 */
import { AlphaType, ColorType, Skia, type SkImage } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import {
  type MockupSource,
  mockupSourceSchema,
} from '@/features/quick-design/mockup-sources/schema';
import { State } from '@/features/ui-catalog/states/state-section';

import type { MockupMapImages } from './asset-cache';
import { composeMockupGl, disposeMockupTextureCaches } from './compositor';

type MapName = keyof MockupMapImages;
type Area = [colour: string, x: number, y: number, width: number, height: number];

const PHOTO = { width: 200, height: 240 };

/** A photo with a dark upper half, so that one drawn upside down is noticed. */
const PHOTO_AREAS: Area[] = [
  ['#505050', 0, 0, 200, 120],
  ['#c8c8c8', 0, 120, 200, 120],
];
/** Four different quarters tell a turned print from a mirrored one. */
const PRINT_AREAS: Area[] = [
  ['#ff0000', 0, 0, 100, 100],
  ['#00ff00', 100, 0, 100, 100],
  ['#0000ff80', 0, 100, 100, 100],
];

/**
 * The quad covers y 70 to 170 and the photo changes tone at y 120, so the upper quarters of the
 * print lie on the dark half and the lower ones on the light half. The bag category keeps cloth
 * fusion off.
 */
const flat = {
  id: 'flat',
  kind: 'flat',
  category: 'canvasbag',
  side: 'front',
  color: 'white',
  imageUrl: 'flat',
  target_quad: [
    [50, 70],
    [150, 70],
    [150, 170],
    [50, 170],
  ],
};
/**
 * These figures count only where cloth fusion is on. The class is neither black nor white, which
 * gives an automatic light strength of 0.45.
 */
const derivedStats = { garmentRgb: [200, 200, 200], garmentClass: 'color' };
/**
 * Changing the category to a shirt turns cloth fusion on, so the derived figures take effect.
 */
const shirt = { ...flat, category: 'tshirt', prebuilt: { derivedStats } };
/** Hair over the left half, and no cloth on the right one. */
const HIDDEN: Partial<Record<MapName, Area[]>> = {
  hair: [
    ['#ffffff', 0, 0, 100, 240],
    ['#000000', 100, 0, 100, 240],
  ],
  cloth: [
    ['#ffffff', 0, 0, 100, 240],
    ['#000000', 100, 0, 100, 240],
  ],
};
type Case = {
  name: string;
  source: object;
  maps?: Partial<Record<MapName, Area[]>>;
  maxOutputLongEdge?: number;
};
/**
 * Each name also serves as React key, testID and sourceKey, so it has to be unique.
 */
const CASES: Case[] = [
  { name: 'A print on a flat photo', source: flat },
  { name: 'At half the size', source: flat, maxOutputLongEdge: 120 },
  {
    name: 'In the light of the cloth',
    source: shirt,
    maps: { light: [['#bfbfbf', 0, 0, 200, 240]], photoLow: PHOTO_AREAS },
  },
  { name: 'In light that is read off the photo', source: shirt },
  { name: 'On a body, behind hair', source: { ...shirt, kind: 'model' }, maps: HIDDEN },
  { name: 'Without a place for the print', source: { ...flat, target_quad: null } },
];
/** Outside above and below, and the four quarters of the print. */
const POINTS = [
  [10, 20],
  [10, 220],
  [75, 95],
  [125, 95],
  [75, 145],
  [125, 145],
] as const;

/** Tells the colours of finished pictures, which unit tests cannot make. */
export function MockupStates() {
  const [results, setResults] = useState<{ name: string; colours: string; uri?: string }[]>([]);
  useEffect(() => {
    void composeAll().then(setResults);
  }, []);
  return results.map(({ name, colours, uri }) => (
    <State key={name} name={name}>
      <View className="flex-row gap-3">
        {uri && (
          <Image imageDelivery="source" source={{ uri }} style={{ width: 100, height: 120 }} />
        )}
        <Typography className="flex-1" testID={name} type="body-xs">
          {colours}
        </Typography>
      </View>
    </State>
  ));
}

async function composeAll() {
  const photo = paint(PHOTO, PHOTO_AREAS);
  const pattern = paint({ width: 200, height: 200 }, PRINT_AREAS);
  const results = [];
  for (const { name, source, maps = {}, maxOutputLongEdge } of CASES) {
    // Maps are painted at the size of the photo, so their areas use the same coordinates as the
    // photo's.
    const painted = Object.entries(maps).map(([map, areas]) => [map, paint(PHOTO, areas)]);
    const image = await composeMockupGl({
      source: mockupSourceSchema.parse(source) as MockupSource,
      sourceKey: name,
      photo,
      pattern,
      patternKey: 'sample',
      printAspect: 1,
      maps: Object.fromEntries(painted),
      maxOutputLongEdge,
    });
    // The picture has to be encoded and sampled before it is disposed below; the data URI then no
    // longer depends on it.
    const uri = image ? `data:image/png;base64,${image.encodeToBase64()}` : undefined;
    results.push({ name, colours: image ? coloursOf(image) : 'nothing', uri });
    image?.dispose();
  }
  await disposeMockupTextureCaches();
  return results;
}

/** A picture of plain rectangles. */
export function paint(
  { width, height }: { width: number; height: number },
  areas: Area[],
): SkImage {
  const surface = Skia.Surface.Make(width, height)!;
  const paintOf = (colour: string) => {
    const paint = Skia.Paint();
    paint.setColor(Skia.Color(colour));
    return paint;
  };
  // Later areas are drawn over earlier ones, and what no area covers stays transparent, such as
  // the lower right quarter of the print.
  for (const [colour, ...place] of areas) {
    surface.getCanvas().drawRect(Skia.XYWHRect(...place), paintOf(colour));
  }
  return surface.makeImageSnapshot();
}

function coloursOf(image: SkImage): string {
  // The points are given in pixels of the full photo. For a result 100 wide the scale is 0.5, and
  // the point (10, 220) is read at (5, 110).
  const scale = image.width() / PHOTO.width;
  const info = {
    width: 1,
    height: 1,
    colorType: ColorType.RGBA_8888,
    alphaType: AlphaType.Unpremul,
  };
  // A point that cannot be read leaves an empty entry between the commas, so the others keep their
  // places.
  return POINTS.map(([x, y]) => image.readPixels(x * scale, y * scale, info)?.join(' ')).join(', ');
}
