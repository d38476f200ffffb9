/*
 * Times the compositor on painted pictures and shows the figures as JSON. For each product the
 * same photograph and print are composed twice in a row, which separates the cost of a new
 * sourceKey from that of a repeated one. The text stays empty until all runs are done.
 */
import { useEffect, useState } from 'react';

import { Typography } from '@/components/ui/typography';
import { mockupSourceSchema } from '@/features/quick-design/mockup-sources/schema';

import { composeMockupGl, disposeMockupTextureCaches } from './compositor';
import { paint } from './mockup-states';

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
  const photo = paint(PHOTO, [['#c8c8c8', 0, 0, 1152, 1440]]);
  const pattern = paint({ width: 800, height: 1000 }, [['#d04030', 0, 0, 800, 1000]]);
  // The quad is 352 by 440, an aspect of 0.8, which matches both the 800 by 1000 pattern and
  // printAspect.
  const source = mockupSourceSchema.parse({
    id: 'timed',
    kind: 'flat',
    category: 'tshirt',
    side: 'front',
    color: 'white',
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
      source,
      photo,
      pattern,
      printAspect: 0.8,
      sourceKey: `photograph ${product}`,
      patternKey: `print ${print}`,
    });
    // The clock stops before the image is released, so disposal is not counted.
    const time = performance.now() - start;
    image?.dispose();
    // A run without a picture gives NaN, which JSON.stringify writes as null.
    return image ? time : NaN;
  };
  const first: number[] = [];
  const second: number[] = [];
  for (let product = 0; product < PRODUCTS; product += 1) {
    // Each run is awaited before the next begins, so the times do not overlap.
    first.push(await compose(product, 0));
    second.push(await compose(product, 0));
  }
  await disposeMockupTextureCaches();
  return { first, second };
}
