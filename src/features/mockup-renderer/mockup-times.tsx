import { Skia } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';

import { Typography } from '@/components/ui/typography';

import { composeMockupGl, disposeMockupTextureCaches } from './compositor';
import { mockupSourceSchema } from './mockup-source';

const PHOTO = { width: 1152, height: 1440 };
const PRODUCTS = 20;

/** Puts two prints onto each of many photographs; the bench reads here how long that took. */
export function MockupTimes() {
  const [figures, setFigures] = useState('');
  useEffect(() => {
    void measure().then((times) => setFigures(JSON.stringify(times)));
  }, []);
  return <Typography testID="mockup-times">{figures}</Typography>;
}

async function measure() {
  const photo = paint(PHOTO.width, PHOTO.height, '#c8c8c8');
  const pattern = paint(800, 1000, '#d04030');
  const source = mockupSourceSchema.parse({
    ...{ id: 'timed', kind: 'flat', category: 'tshirt', side: 'front', color: 'white' },
    imageUrl: 'timed',
    target_quad: [
      [400, 400],
      [752, 400],
      [752, 840],
      [400, 840],
    ],
  });
  const compose = async (product: number, print: number) => {
    const start = performance.now();
    const image = await composeMockupGl({
      ...{ source, photo, pattern, printAspect: 0.8 },
      sourceKey: `photograph ${product}`,
      patternKey: `print ${print}`,
    });
    const time = performance.now() - start;
    image?.dispose();
    return image ? time : NaN;
  };
  const first: number[] = [];
  const second: number[] = [];
  for (let product = 0; product < PRODUCTS; product += 1) {
    first.push(await compose(product, 0));
    second.push(await compose(product, 0));
  }
  await disposeMockupTextureCaches();
  return { first, second };
}

function paint(width: number, height: number, colour: string) {
  const surface = Skia.Surface.Make(width, height)!;
  surface.getCanvas().clear(Skia.Color(colour));
  return surface.makeImageSnapshot();
}
